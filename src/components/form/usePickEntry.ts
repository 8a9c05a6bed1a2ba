import { pickEntry, type Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { usePickList } from './usePickList'

/** Lets the user pick an entry of a list that depends on the form: it is asked for anew each time. Gives the whole entry. */
export function usePickEntry<Entry>(
  title: string,
  ask: () => Promise<Entry[] | null | undefined>,
  optionOf: (entry: Entry) => Option,
) {
  const entries = useReply<Entry[]>(ask, [])
  const pick = usePickList(entries)

  return async (chosen?: string): Promise<Entry | undefined> => {
    entries.reset()
    return pickEntry(title, await pick(), optionOf, chosen)
  }
}
