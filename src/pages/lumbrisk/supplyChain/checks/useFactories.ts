import { usePickList } from '@/components/form/usePickList'
import { pickOne } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { safety } from '../service'

/** Lets the user select a factory for a safety check. `takesOnlyOne`: a single factory is returned without asking. */
export function useFactories() {
  const loadFactories = usePickList(
    useReply(
      async () => (await safety.queryValidFactoryList()).data?.map(({ facCode, facName = '' }) => ({ facCode, facName })),
      [],
    ),
  )
  return async (takesOnlyOne: boolean, currentCode?: string) => {
    const factories = await loadFactories()
    if (takesOnlyOne && factories.length === 1) return factories[0]
    const options = factories.map(({ facCode, facName }) => ({ value: facCode, label: facName || facCode }))
    const selection = await pickOne('工厂', options, currentCode)
    return factories.find(({ facCode }) => facCode === selection?.value)
  }
}
