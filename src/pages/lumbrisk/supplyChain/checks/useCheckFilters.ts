/*
 * Defines the filters for the list of safety checks, which all start empty. The states come from
 * the fixed table `statuses`, while the places are requested from the server through `loadPlaces`.
 */
import { useFilters } from '@/components/lists/useFilters'
import { safety } from '../service'
import type { CheckFilters } from './checkQuery'
import { statuses } from './operations'

async function loadPlaces() {
  const { data } = await safety.getAddressList()
  // A place without a name is shown by its code. Without data, the result is undefined.
  return data?.map(({ addressCode = '', addressName }) => ({ value: addressCode, label: addressName || addressCode }))
}

/** Filters for the list of safety checks. */
export const useCheckFilters = (reload: () => unknown) =>
  useFilters<CheckFilters>({ status: '', addressCode: '', days: [] }, reload, {
    rows: [
      { key: 'status', label: '状态', options: Object.entries(statuses).map(([value, { label }]) => ({ value, label })) },
      { key: 'addressCode', label: '检查地点', options: loadPlaces },
      { key: 'days', label: '检查时间' },
    ],
  })
