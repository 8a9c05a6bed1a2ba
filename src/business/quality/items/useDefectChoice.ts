import { usePickList } from '@/components/form/usePickList'
import { pickOne } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import type { Sample } from '../records'
import { quality } from '../service'

/** Says what is wrong with a bad sample, out of the defects of what is checked. */
export function useDefectChoice(businessScenario: number) {
  let checkoutType: string | undefined
  const defects = useReply(
    async () => (await quality.getDefects({ businessScenario, checkoutType: checkoutType ?? '' })).data,
    [],
  )
  const pickList = usePickList(defects)
  /** Bad samples of one item mostly have the same defect. */
  let last = ''

  return {
    /** For an item of another kind the list comes anew. */
    prepare(checkType = '') {
      if (checkType === checkoutType) return
      checkoutType = checkType
      defects.reset()
      void defects.ask()
    },
    async choose(sample: Sample, isThere: () => boolean) {
      const options = (await pickList()).map(({ id, defectName }) => ({ value: id, label: defectName }))
      if (!options.length || !isThere()) return
      const chosen = await pickOne('不良缺陷', options, sample.qualityDefectId || last)
      if (!chosen) return
      last = chosen.value
      Object.assign(sample, { qualityDefectId: chosen.value, qualityDefectIdStr: chosen.label })
    },
  }
}
