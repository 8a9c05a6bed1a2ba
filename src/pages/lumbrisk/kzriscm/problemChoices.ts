/*
 * Offers two lists, categories and levels, for picking and for finding the name of a code. Each
 * list has one reply that both uses share: `nameOf` reads what has arrived so far, while `pick`
 * waits for the list.
 */
import { usePickList } from '@/components/form/usePickList'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { safety } from './service'

/** What a problem is about, and how bad it is. */
export function useProblemChoices() {
  const choice = (title: string, ask: () => Promise<Option[] | undefined>) => {
    const reply = useReply(ask, [])
    // Asked at once, so that `nameOf` can find names before anybody opens the list.
    void reply.ask()
    const list = usePickList(reply)
    return {
      title,
      options: reply,
      /** Empty while the list is not there, or where it does not know the code. */
      nameOf: (code?: string | null) => reply.data.find(({ value }) => value === String(code))?.label ?? '',
      // Gives undefined without asking the user when the list is empty. Codes are compared as
      // strings: a chosen 5 is passed as "5".
      async pick(chosen?: string | null) {
        const options = await list()
        return options.length ? pickOne(title, options, String(chosen ?? '')) : undefined
      },
    }
  }
  return {
    category: choice('问题分类', async () =>
      (await safety.queryProblemCategoryList()).data?.map(({ id, problemCategoryName }) => ({
        label: problemCategoryName,
        value: String(id),
      })),
    ),
    level: choice('问题等级', async () =>
      (await safety.queryDictionaryList({ typeCode: 'problemLevel' })).data?.map(({ enCode, fullName }) => ({
        label: fullName,
        value: enCode,
      })),
    ),
  }
}

export type ProblemChoices = ReturnType<typeof useProblemChoices>
