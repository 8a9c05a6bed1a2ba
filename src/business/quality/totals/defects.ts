import type { Rule } from '@/utils/rules'
import { defectLevels } from '../kinds'
import { quality, type Defect } from '../service'
import { defectRules } from './rules'

interface NamedDefect {
  defectCode: string
  defectName: string
}

/** Defects that are found on the same kind of thing. */
export interface DefectGroup<Found> {
  /** Nothing: the catalogue has no groups. */
  name?: string
  defects: Found[]
}

/** Where a form finds the defects that it lists, and what holds for them. */
export interface DefectCatalogue<Found extends NamedDefect> {
  ask(keyword: string): Promise<DefectGroup<Found>[] | undefined>
  levelOf(defect: Found): string | undefined
  rules: readonly Rule<{ defectNum?: number | string }>[]
  picksOne?: boolean
  /** The same defect may be listed more than once. */
  repeats?: boolean
}

/** Some services know it only by its code. */
export type CataloguedDefect = Omit<Defect, 'id'> & { id?: string }

export const catalogueOf = (businessScenario: number, picksOne?: boolean): DefectCatalogue<CataloguedDefect> => ({
  async ask(keyword) {
    const { data } = await quality.getDefectGroups({ businessScenario, defectName: keyword })
    return data?.map(({ checkoutType, checkoutTypeStr, defectList }) => ({
      name: checkoutTypeStr || checkoutType || '--',
      // They may leave out what their group says of all.
      defects: (defectList ?? []).map(defect => ({ ...defect, checkoutType, checkoutTypeStr })),
    }))
  },
  levelOf: ({ defectLevel, defectLevelStr }) =>
    defectLevelStr || defectLevels.find(({ code }) => code === String(defectLevel))?.label,
  rules: defectRules,
  picksOne,
})
