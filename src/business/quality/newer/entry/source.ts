/*
 * Connects the service to the shared item entry: details are loaded once per mode, progress at
 * each load, and the merged rows become the steps that the user fills in. Saved results are
 * written back to the cached details, so the next load starts from them even if the progress
 * leaves them out. `isPeriod` selects the calls for a period of a patrol instead of a whole
 * inspection.
 */
import type { backgroundCall } from '@/api/request'
import { decimal, reserveDecimal } from '@/utils/decimal'
import { hasValue } from '@/utils/judgeValue'
import { missingEntry } from '../../entry/steps'
import type { EntrySource } from '../../entry/useItemEntry'
import type { InspectionEdition } from '../edition'
import type { Inspection, ItemStandard } from '../records'
import { listOf, resultsBody, stepsOf, type EntryMode, type InspectionStep } from '../rows'
import { withProgress } from './progress'

/** Rounds a value to the decimal places of its item. */
function rounded(value: string, { unitMeasure }: ItemStandard) {
  const places = value.split('.')[1]?.length ?? 0
  // With two places, '0.054' has three and becomes '0.05', while '0.1' is returned as typed, as is
  // a value whose item has no `unitMeasure`.
  if (!hasValue(unitMeasure) || places <= Number(unitMeasure)) return value
  return decimal(reserveDecimal(value, Number(unitMeasure))).toFixed()
}

/** Loads and saves the items or samples of an inspection, or of one period of a patrol. */
export function inspectionSource(
  { service, formatValue = rounded, defectsFor = inspType => ({ inspType }) }: InspectionEdition,
  id: string,
  isPeriod: boolean,
) {
  const getDetail = isPeriod
    ? { item: service.getPeriodItems, sample: service.getPeriodSamples }
    : { item: service.getItems, sample: service.getSamples }
  const getProgress = async (mode: EntryMode, requestOptions?: typeof backgroundCall) => {
    const request = isPeriod
      ? service.getPeriodProgress({ id }, requestOptions)
      : service.getProgress({ id, type: mode === 'item' ? '1' : '2' }, requestOptions)
    return (await request).data
  }
  const saveResults = isPeriod ? service.savePeriodResults : service.saveResults

  /** Loaded only once, since nothing but the progress changes. */
  const details = new Map<EntryMode, Inspection>()

  const source: Omit<EntrySource<Inspection, InspectionStep, EntryMode>, 'leaveEmpty'> = {
    async load(mode, requestOptions) {
      const list = listOf[mode]
      const [detail, progress] = await Promise.all([
        details.get(mode) ?? getDetail[mode]({ id }).then(({ data }) => data),
        getProgress(mode, requestOptions),
      ])
      if (!detail) return null
      details.set(mode, detail)
      const task = { ...detail, id: detail.id ?? id, [list]: withProgress(detail[list] ?? [], progress?.[list]) }
      return { task, steps: stepsOf(task, mode, isPeriod) }
    },
    async save(step) {
      const itemResults = resultsBody(step)
      const reply = await saveResults({ id, itemResults })
      // The progress may not include results, so they are kept in the loaded data.
      const records = details.get(step.item ? 'item' : 'sample')?.[step.item ? 'inspItems' : 'inspSamples'] ?? []
      // An entry without an id is found by its position, so the first one matches step '0'.
      const record = records.find((each, at) => String(each.id ?? at) === step.id)
      // Reached only after the service has accepted the results, so a failed save leaves the
      // cached entry as it was.
      if (record) Object.assign(record, { itemResults })
      return reply
    },
    faultOf: missingEntry,
    formatValue: (value, { record }) => formatValue(value, record),
    defectsOf: async inspType => (await service.getDefects(defectsFor(inspType))).data ?? undefined,
  }
  // Without this, a switch back to an earlier mode would start from the details cached then, with
  // the results saved since.
  return { ...source, forget: () => details.clear() }
}
