import { pickEntry, type Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { usePickList } from './usePickList'

/** Lets the user pick an entry of a list that depends on the form, and is therefore loaded each time. Returns the whole entry. */
export function usePickEntry<Entry>(
  title: string,
  ask: () => Promise<Entry[] | null | undefined>,
  optionOf: (entry: Entry) => Option,
) {
  const entries = useReply<Entry[]>(ask, [])
  const loadEntries = usePickList(entries)

  return async (selectedValue?: string): Promise<Entry | undefined> => {
    entries.reset()
    return pickEntry(title, await loadEntries(), optionOf, selectedValue)
  }
}
