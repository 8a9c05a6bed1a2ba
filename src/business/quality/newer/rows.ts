import type { EntryRow, EntryStep } from '../entry/steps'
import { sentSamples } from '../items/samples'
import { resultName } from '../kinds'
import type { CheckItem } from '../records'
import type { InspectedItem, InspectedSample, ItemResult, ItemStandard } from './records'

/** An item or a sample of the newer service, as an inspector works through it. */
export interface InspectionStep extends EntryStep {
  record: InspectedItem | InspectedSample
}

const codes: Record<string, string> = { OK: '1', NG: '2' }

const itemOf = (standard: ItemStandard, id: string): CheckItem => ({
  id,
  checkDetail: standard.itemName,
  checkType: standard.inspType,
  // Whatever is not measured is judged by eye.
  checkNature: standard.inspNature === 'MS' ? '2' : '1',
  unitMeasure: standard.unitMeasure,
  unitName: standard.unitName ?? '',
  standardValueStart: standard.spcLsl,
  standardValueEnd: standard.spcUsl,
})

const rowOf = (result: ItemResult, item: CheckItem): EntryRow => ({
  item,
  sample: {
    checkoutValue: result.measuredValue ?? '',
    checkoutResult: codes[result.inspResult ?? ''] ?? '0',
    qualityDefectId: result.defectCode ?? '',
    qualityDefectIdStr: result.defectName ?? '',
  },
})

/** An item with a row for each sample. */
export function stepOfItem(record: InspectedItem, at: number): InspectionStep {
  const id = String(record.id ?? at)
  const item = itemOf(record, id)
  return {
    id,
    name: record.itemName || '--',
    item,
    rows: (record.itemResults ?? []).map(result => rowOf(result, item)),
    result: codes[record.inspStatus ?? ''],
    isDone: !!record.inspStatus,
    record,
  }
}

/** A sample with a row for each item. */
export function stepOfSample(record: InspectedSample, at: number): InspectionStep {
  const id = String(record.id ?? at)
  return {
    id,
    name: `样本${at + 1}`,
    rows: (record.itemResults ?? []).map((result, row) => rowOf(result, itemOf(result, String(result.id ?? row)))),
    isDone: record.sampleStatus === '已完成',
    record,
  }
}

/** The results as they go back: the stored records with what was entered. */
export function sentResults({ record, rows }: InspectionStep): ItemResult[] {
  const samples = sentSamples(rows.map(({ sample }) => sample))
  return (record.itemResults ?? []).map((result, at) => ({
    ...result,
    measuredValue: samples[at].checkoutValue,
    inspResult: resultName(samples[at].checkoutResult) ?? null,
    defectCode: samples[at].qualityDefectId,
    defectName: samples[at].qualityDefectIdStr,
  }))
}
