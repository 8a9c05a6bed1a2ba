import type { Rule } from '@/utils/rules'
import { defectLevels } from '../kinds'
import { quality, type Defect } from '../service'
import { defectRules } from './rules'

interface NamedDefect {
  defectCode: string
  defectName: string
}

/** Defects of the same check type. */
export interface DefectGroup<DefectType> {
  /** Undefined if the catalogue has no groups. */
  name?: string
  defects: DefectType[]
}

/** Source of the defects for a form, and the rules for their lines. */
export interface DefectCatalogue<DefectType extends NamedDefect> {
  ask(keyword: string): Promise<DefectGroup<DefectType>[] | undefined>
  levelOf(defect: DefectType): string | undefined
  rules: readonly Rule<{ defectNum?: number | string }>[]
  picksOne?: boolean
  /** Whether the same defect can be listed more than once. */
  repeats?: boolean
}

/** Defect of a catalogue. Some services only send its code, not an id. */
export type CataloguedDefect = Omit<Defect, 'id'> & { id?: string }

export const catalogueOf = (businessScenario: number, picksOne?: boolean): DefectCatalogue<CataloguedDefect> => ({
  async ask(keyword) {
    const { data } = await quality.getDefectGroups({ businessScenario, defectName: keyword })
    return data?.map(({ checkoutType, checkoutTypeStr, defectList }) => ({
      name: checkoutTypeStr || checkoutType || '--',
      // The service may send these fields with the group only.
      defects: (defectList ?? []).map(defect => ({ ...defect, checkoutType, checkoutTypeStr })),
    }))
  },
  levelOf: ({ defectLevel, defectLevelStr }) =>
    defectLevelStr || defectLevels.find(({ code }) => code === String(defectLevel))?.label,
  rules: defectRules,
  picksOne,
})
