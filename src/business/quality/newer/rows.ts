import { countsOf, type EntryRow, type EntryStep } from '../entry/steps'
import { sentSamples } from '../items/samples'
import { resultName } from '../kinds'
import type { CheckItem } from '../records'
import type { InspectedItem, InspectedSample, Inspection, ItemResult, ItemStandard } from './records'

/** What is checked, with all that the service says of it. */
interface InspectedCheck extends CheckItem {
  record: ItemStandard
}

/** An item or a sample of the newer service, as an inspector works through it. */
export interface InspectionStep extends EntryStep {
  item?: InspectedCheck
  rows: (EntryRow & { item: InspectedCheck; result: ItemResult })[]
  record: InspectedItem | InspectedSample
}

/** An inspection is entered by its items or by its samples: where it has them. */
export const listOf = { item: 'inspItems', sample: 'inspSamples' } as const
export type EntryWay = keyof typeof listOf

const codes: Record<string, string> = { OK: '1', NG: '2' }

const checkOf = (record: ItemStandard, id: string): InspectedCheck => ({
  id,
  checkDetail: record.itemName,
  checkType: record.inspType,
  // Whatever is not measured is judged by eye.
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

/** An item with a row for each sample. */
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
    // Any state says so of an item of a period.
    isDone: !!(isPeriod ? record.inspStatus : result),
    record,
  }
}

/** A sample with a row for each item. */
function stepOfSample(record: InspectedSample, at: number): InspectionStep {
  return {
    id: String(record.id ?? at),
    name: `样本${at + 1}`,
    // Here a value is kept as it was typed.
    rows: (record.itemResults ?? []).map((result, row) =>
      rowOf(result, checkOf({ ...result, unitMeasure: null }, String(result.id ?? row))),
    ),
    isDone: record.sampleStatus === '已完成',
    record,
  }
}

export const stepsOf = (inspection: Inspection, way: EntryWay, isPeriod = false): InspectionStep[] =>
  way === 'item'
    ? (inspection.inspItems ?? []).map((record, at) => stepOfItem(record, at, isPeriod))
    : (inspection.inspSamples ?? []).map(stepOfSample)

/** The results as they go back: the stored records with what was entered. */
export function sentResults({ rows }: InspectionStep): ItemResult[] {
  const samples = sentSamples(rows.map(({ sample }) => sample))
  return rows.map(({ result }, at) => ({
    ...result,
    measuredValue: samples[at].checkoutValue || null,
    inspResult: resultName(samples[at].checkoutResult) ?? null,
    defectCode: samples[at].qualityDefectId || null,
    defectName: samples[at].qualityDefectIdStr || null,
  }))
}

/** The whole as it goes back, with how many are bad of each item or sample. */
export const sentInspection = (inspection: Inspection, steps: InspectionStep[], way: EntryWay): Inspection => ({
  ...inspection,
  [listOf[way]]: steps.map(step => ({ ...step.record, itemResults: sentResults(step), nonConform: countsOf(step).bad })),
})
