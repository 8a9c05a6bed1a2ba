import type { ApiResponse } from '@/api/request'
import { usePickList } from '@/components/form/usePickList'
import { pickEntry, type Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { isSameId } from '@/utils/tool'

/** A list of the service, out of which an order takes a code. More of an entry may count than its name. */
export function useCodes<Entry>(
  title: string,
  ask: () => Promise<ApiResponse<Entry[] | null>>,
  optionOf: (entry: Entry) => Option,
  taken?: (entries: Entry[]) => void,
) {
  const entries = useReply<Entry[]>(async () => (await ask()).data, [], taken)
  const listed = usePickList(entries)
  const find = (code: unknown) => entries.data.find(entry => isSameId(optionOf(entry).value, code))
  return {
    entries,
    find,
    nameOf(code: unknown) {
      const found = find(code)
      return found && optionOf(found).label
    },
    pick: async (chosen: unknown) => pickEntry(title, await listed(), optionOf, String(chosen)),
  }
}
