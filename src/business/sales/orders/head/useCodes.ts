import type { ApiResponse } from '@/api/request'
import { usePickList } from '@/components/form/usePickList'
import { pickEntry, type Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { isSameId } from '@/utils/tool'

/**
 * A list of the service from which one entry is picked, such as the currencies. The form stores its code. `onLoaded` is called
 * with the loaded entries. `isSame`: compares two codes, if they are no plain ids.
 */
export function useCodes<Entry>(
  title: string,
  ask: () => Promise<ApiResponse<Entry[] | null>>,
  optionOf: (entry: Entry) => Option,
  onLoaded?: (entries: Entry[]) => void,
  isSame = isSameId,
) {
  const entries = useReply<Entry[]>(async () => (await ask()).data, [], onLoaded)
  const loadOptions = usePickList(entries)
  const find = (code: unknown) => entries.data.find(entry => isSame(optionOf(entry).value, code))
  return {
    entries,
    find,
    nameOf(code: unknown) {
      const entry = find(code)
      return entry && optionOf(entry).label
    },
    async pick(code: unknown) {
      const options = await loadOptions()
      const currentEntry = find(code)
      return pickEntry(title, options, optionOf, currentEntry && optionOf(currentEntry).value)
    },
  }
}
