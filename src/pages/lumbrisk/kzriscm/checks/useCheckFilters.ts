/*
 * Holds what narrows the list of safety checks: status, place and a span of days. Status and place
 * both go through `pick`, days are set directly, and each choice is stored as a value with the
 * label to show for it.
 */
import { usePickList } from '@/components/form/usePickList'
import { useFilters } from '@/components/lists/useFilters'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { safety } from '../service'
import type { CheckFilters } from './checkQuery'
import { statuses } from './operations'

/** What the list of safety checks can be narrowed by. */
export function useCheckFilters(reload: () => unknown) {
  const filters = useFilters<CheckFilters>({ status: '', addressCode: '', days: [] }, reload)
  const places = usePickList(useReply(async () => (await safety.getAddressList()).data, []))

  async function pick(field: 'status' | 'addressCode', title: string, options: Option[]) {
    const picked = await pickOne(title, options, filters.query[field])
    // Closing the choice without picking leaves the filter as it was.
    if (picked) filters.choose(field, picked.value, picked.label)
  }
  return {
    ...filters,
    clear: (field: string) => filters.clear(field as keyof CheckFilters),
    pickStatus: () =>
      pick(
        'status',
        '状态',
        Object.entries(statuses).map(([value, { label }]) => ({ value, label })),
      ),
    async pickPlace() {
      // A place without a name is shown by its code.
      const options = (await places()).map(({ addressCode = '', addressName }) => ({
        value: addressCode,
        label: addressName || addressCode,
      }))
      await pick('addressCode', '检查地点', options)
    },
    // Both days form one filter, so they are set and cleared together.
    chooseDays: ({ startDate, endDate }: { startDate: string; endDate: string }) =>
      filters.choose('days', [startDate, endDate], `${startDate}至${endDate}`),
  }
}
