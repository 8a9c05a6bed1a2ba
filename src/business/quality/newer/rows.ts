import { countsOf, type EntryRow, type EntryStep } from '../entry/steps'
import { samplesBody } from '../items/samples'
import { resultName } from '../kinds'
import type { CheckItem } from '../records'
import type { InspectedItem, InspectedSample, Inspection, ItemResult, ItemStandard } from './records'

/** Check item with the inspection standard that the service has sent. */
interface InspectedCheck extends CheckItem {
  record: ItemStandard
}

/** Entry step for an item or a sample of the newer inspections. */
export interface InspectionStep extends EntryStep {
  item?: InspectedCheck
  rows: (EntryRow & { item: InspectedCheck; result: ItemResult })[]
  record: InspectedItem | InspectedSample
}

/** Field of an inspection that holds its items or samples. */
export const listOf = { item: 'inspItems', sample: 'inspSamples' } as const
export type EntryMode = keyof typeof listOf

const codes: Record<string, string> = { OK: '1', NG: '2' }

const checkOf = (record: ItemStandard, id: string): InspectedCheck => ({
  id,
  checkDetail: record.itemName,
  checkType: record.inspType,
  // Any other item is judged by eye.
  checkNature: record.inspNature === 'MS' ? '2' : '1',
  unitName: record.unitName ?? '',
  standardValueStart: record.spcLsl,
  standardValueEnd: record.spcUsl,
  record,
})

const rowOf = (result: ItemResult, item: InspectedCheck) => ({
  item,
  result,
  sample: {
    id: result.id,
    checkoutValue: String(result.measuredValue ?? ''),
    checkoutResult: codes[result.inspResult ?? ''] ?? '0',
    qualityDefectId: result.defectCode ?? '',
    qualityDefectIdStr: result.defectName ?? '',
  },
})

/** Entry step for an item, with a row for each sample. */
function stepOfItem(record: InspectedItem, at: number, isPeriod: boolean): InspectionStep {
  const id = String(record.id ?? at)
  const item = checkOf(record, id)
  const result = codes[record.inspStatus ?? '']
  return {
    id,
    name: record.itemName || '--',
    item,
    rows: (record.itemResults ?? []).map(each => rowOf(each, item)),
    result,
    // An item of a period is done as soon as it has any status.
    isDone: !!(isPeriod ? record.inspStatus : result),
    record,
  }
}

/** Entry step for a sample, with a row for each item. */
function stepOfSample(record: InspectedSample, at: number): InspectionStep {
  return {
    id: String(record.id ?? at),
    name: `样本${at + 1}`,
    // Without decimal places, so that values are kept as typed.
    rows: (record.itemResults ?? []).map((result, row) =>
      rowOf(result, checkOf({ ...result, unitMeasure: null }, String(result.id ?? row))),
    ),
    isDone: record.sampleStatus === '已完成',
    record,
  }
}

export const stepsOf = (inspection: Inspection, mode: EntryMode, isPeriod = false): InspectionStep[] =>
  mode === 'item'
    ? (inspection.inspItems ?? []).map((record, at) => stepOfItem(record, at, isPeriod))
    : (inspection.inspSamples ?? []).map(stepOfSample)

/** Request body for the results of a step: the stored records with the entered values. */
export function resultsBody({ rows }: InspectionStep): ItemResult[] {
  const samples = samplesBody(rows.map(({ sample }) => sample))
  return rows.map(({ result }, at) => ({
    ...result,
    measuredValue: samples[at].checkoutValue || null,
    inspResult: resultName(samples[at].checkoutResult) ?? null,
    defectCode: samples[at].qualityDefectId || null,
    defectName: samples[at].qualityDefectIdStr || null,
  }))
}

/** Request body for an inspection, with the number of bad entries of each item or sample. */
export const inspectionBody = (inspection: Inspection, steps: InspectionStep[], mode: EntryMode): Inspection => ({
  ...inspection,
  [listOf[mode]]: steps.map(step => ({ ...step.record, itemResults: resultsBody(step), nonConform: countsOf(step).bad })),
})
