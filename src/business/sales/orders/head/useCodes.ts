import type { ApiResponse } from '@/api/request'
import { usePickList } from '@/components/form/usePickList'
import { pickEntry, type Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { isSameId } from '@/utils/tool'

/**
 * A list of the service, out of which an order takes a code. More of an entry may count than its name. `isSame`: whether two codes are,
 * where they are no mere texts.
 */
export function useCodes<Entry>(
  title: string,
  ask: () => Promise<ApiResponse<Entry[] | null>>,
  optionOf: (entry: Entry) => Option,
  taken?: (entries: Entry[]) => void,
  isSame = isSameId,
) {
  const entries = useReply<Entry[]>(async () => (await ask()).data, [], taken)
  const listed = usePickList(entries)
  const find = (code: unknown) => entries.data.find(entry => isSame(optionOf(entry).value, code))
  return {
    entries,
    find,
    nameOf(code: unknown) {
      const found = find(code)
      return found && optionOf(found).label
    },
    async pick(chosen: unknown) {
      const options = await listed()
      const found = find(chosen)
      return pickEntry(title, options, optionOf, found && optionOf(found).value)
    },
  }
}
