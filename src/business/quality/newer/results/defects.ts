/*
 * Adapts the defects of the inspection service to the catalogue that the form for totals searches.
 */
import type { DefectCatalogue } from '../../totals/defects'
import type { FoundDefect } from '../records'
import type { InspectionService } from '../service'
import { defectRules } from './rules'
import { levelOf } from './verdict'

/** Catalogue with all defects of a service, without groups. */
export const allDefects = (service: InspectionService): DefectCatalogue<FoundDefect> => ({
  // The service is asked for everything and the keyword is applied here, so an empty one keeps all
  // defects. Without a match there is no group at all, instead of an empty one.
  async ask(keyword) {
    const { data } = await service.getDefects({})
    const defects = (data ?? [])
      .filter(({ label }) => (label ?? '').includes(keyword))
      .map(({ label, value, extField }) => ({ ...extField, defectName: label, defectCode: value }))
    return defects.length ? [{ defects }] : []
  },
  levelOf: defect => defect.defectLevelLabel || levelOf(defect).label,
  rules: defectRules,
  repeats: true,
})
