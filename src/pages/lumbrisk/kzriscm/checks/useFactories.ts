import { usePickList } from '@/components/form/usePickList'
import { pickOne } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { safety } from '../service'

/** Lets the user pick one of the factories in which he may check. `isSure`: where there is only one, he is not asked. */
export function useFactories() {
  const list = usePickList(
    useReply(
      async () => (await safety.queryValidFactoryList()).data?.map(({ facCode, facName = '' }) => ({ facCode, facName })),
      [],
    ),
  )
  return async (isSure: boolean, chosen?: string) => {
    const factories = await list()
    if (isSure && factories.length === 1) return factories[0]
    const options = factories.map(({ facCode, facName }) => ({ value: facCode, label: facName || facCode }))
    const picked = await pickOne('工厂', options, chosen)
    return factories.find(({ facCode }) => facCode === picked?.value)
  }
}
