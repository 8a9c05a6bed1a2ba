import { usePickList } from '@/components/form/usePickList'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { safety } from './service'

/** Selection of the category and the level of a problem. */
export function useProblemChoices() {
  const choice = (title: string, load: () => Promise<Option[] | undefined>) => {
    const reply = useReply(load, [])
    void reply.ask()
    const loadOptions = usePickList(reply)
    return {
      title,
      options: reply,
      /** Returns the name of a code. Empty if the list is not loaded or does not contain the code. */
      nameOf: (code?: string | null) => reply.data.find(({ value }) => value === String(code))?.label ?? '',
      async pick(currentValue?: string | null) {
        const options = await loadOptions()
        return options.length ? pickOne(title, options, String(currentValue ?? '')) : undefined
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
