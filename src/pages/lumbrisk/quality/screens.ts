/*
 * Builds the inspection pages of lumbrisk from shared parts. One service and one edition with its
 * settings are handed to the builders, whose results are merged into a single table.
 */
import type { InspectionEdition } from '@/business/quality/newer/edition'
import { plainInspectionEntry } from '@/business/quality/newer/entry/screens'
import { materialChoice } from '@/business/quality/newer/lists/screens'
import { resultsWithConsumption } from '@/business/quality/newer/results/formSettings'
import { inspectionScreens } from '@/business/quality/newer/screens'
import { createInspectionService } from '@/business/quality/newer/service'

const service = createInspectionService('/yqms/iqc/web')
const edition: InspectionEdition = {
  service,
  results: resultsWithConsumption,
  // A missing reply, a missing list and an empty list all count as no items.
  hasItems: async id => !!(await service.getItems({ id })).data?.inspItems?.length,
  formatValue: value => value,
  defectsFor: () => ({}),
}

export default {
  ...inspectionScreens(edition),
  ...plainInspectionEntry(edition),
  ...materialChoice(service),
}
