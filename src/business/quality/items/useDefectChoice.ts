import { usePickList } from '@/components/form/usePickList'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import type { Sample } from '../records'
import { quality } from '../service'

type Named = Required<Pick<Sample, 'qualityDefectId' | 'qualityDefectIdStr'>>

export const defectsOf = (businessScenario: number) => async (checkoutType: string) =>
  (await quality.getDefects({ businessScenario, checkoutType })).data?.map(({ id, defectName }) => ({
    value: id,
    label: defectName,
  }))

/** Says what is wrong with a bad sample, out of the defects of what is checked. */
export function useDefectChoice(load: (checkType: string) => Promise<Option[] | undefined>, title = '不良缺陷') {
  let loaded: string | undefined
  const defects = useReply(() => load(loaded ?? ''), [])
  const pickList = usePickList(defects)
  /** Bad samples of one item mostly have the same defect. */
  let last = ''

  /** For an item of another kind the list comes anew. */
  function prepare(checkType = '') {
    if (checkType === loaded) return
    loaded = checkType
    defects.reset()
    void defects.ask()
  }

  return {
    prepare,
    async choose(sample: Sample, checkType: string | undefined, isThere: () => boolean): Promise<Named | undefined> {
      prepare(checkType)
      const options = await pickList()
      if (!options.length || !isThere()) return undefined
      const chosen = await pickOne(title, options, sample.qualityDefectId || last)
      if (!chosen) return undefined
      last = chosen.value
      return { qualityDefectId: chosen.value, qualityDefectIdStr: chosen.label }
    },
  }
}
