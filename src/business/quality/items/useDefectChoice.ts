import { usePickList } from '@/components/form/usePickList'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import type { Sample } from '../records'
import { quality } from '../service'

type DefectFields = Required<Pick<Sample, 'qualityDefectId' | 'qualityDefectIdStr'>>

export const defectsOf = (businessScenario: number) => async (checkoutType: string) =>
  (await quality.getDefects({ businessScenario, checkoutType })).data?.map(({ id, defectName }) => ({
    value: id,
    label: defectName,
  }))

/** Lets the user pick the defect of an NG sample, out of the defects of its check type. */
export function useDefectChoice(load: (checkType: string) => Promise<Option[] | undefined>, title = '不良缺陷') {
  let loadedType: string | undefined
  const defects = useReply(() => load(loadedType ?? ''), [])
  const pickList = usePickList(defects)
  /** Preselected for the next sample, since NG samples of one item mostly have the same defect. */
  let lastDefectId = ''

  /** Loads the defects of a check type, unless they are already there. */
  function prepare(checkType = '') {
    if (checkType === loadedType) return
    loadedType = checkType
    defects.reset()
    void defects.ask()
  }

  return {
    prepare,
    async choose(sample: Sample, checkType: string | undefined, isStillNeeded: () => boolean): Promise<DefectFields | undefined> {
      prepare(checkType)
      const options = await pickList()
      if (!options.length || !isStillNeeded()) return undefined
      const defect = await pickOne(title, options, sample.qualityDefectId || lastDefectId)
      if (!defect) return undefined
      lastDefectId = defect.value
      return { qualityDefectId: defect.value, qualityDefectIdStr: defect.label }
    },
  }
}
