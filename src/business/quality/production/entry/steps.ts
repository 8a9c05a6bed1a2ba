import type { backgroundCall } from '@/api/request'
import { hasValue } from '@/utils/judgeValue'
import type { EntryRow, EntryStep } from '../../entry/steps'
import { itemGroups, type EnteredItem, type EnteredSample, type EnteredTask, type Sample } from '../../records'
import { quality } from '../../service'

/** Entry step for an item of a task, or of one of its time slots. */
export interface ItemStep extends EntryStep {
  record: EnteredItem
}

const firstValue = <Value extends string | number | null | undefined>(...values: Value[]) => values.find(hasValue) ?? ''

/** Sample with uniform field names: the service sends each value in one of two fields. */
const sampleOf = (sample: EnteredSample): Sample => ({
  ...sample,
  checkoutValue: firstValue(sample.checkoutValue, sample.measuredValue),
  checkoutResult: String(firstValue(sample.checkoutResult, '0')),
  qualityDefectId: String(firstValue(sample.qualityDefectId, sample.defectCode)),
  qualityDefectIdStr: String(firstValue(sample.qualityDefectIdStr, sample.defectName)),
})

function stepOf(record: EnteredItem): ItemStep {
  const item = {
    ...record,
    standardValueStart: firstValue(record.standardValueStart, record.spcLsl),
    standardValueEnd: firstValue(record.standardValueEnd, record.spcUsl),
  }
  const samples = record.taskItemResultVoList ?? record.taskItemResultList ?? []
  const result = String(record.checkoutResult)
  return {
    id: String(record.id),
    name: record.checkDetail || '--',
    item,
    rows: samples.map((sample): EntryRow => ({ item, sample: sampleOf(sample) })),
    result,
    isDone: ['1', '2'].includes(result),
    record,
  }
}

/** Returns a function that loads a task with its current items, or with those of one of its time slots. */
export function itemLoader(taskCheckoutId: string) {
  /** Loaded only once, since nothing but its time slots changes. */
  let patrol: EnteredTask | null | undefined

  return async (
    taskSubId?: string,
    requestOptions?: typeof backgroundCall,
  ): Promise<{ task: EnteredTask; steps: ItemStep[] } | null> => {
    const findWithItems = async () => (await quality.getItems({ taskCheckoutId }, requestOptions)).data
    if (!taskSubId) {
      const task = await findWithItems()
      return task && { task: { ...task, id: taskCheckoutId }, steps: (task.checkoutItemList ?? []).map(stepOf) }
    }
    const [{ data: slot }, loadedPatrol] = await Promise.all([
      quality.getSlotResult({ taskCheckoutId, taskSubId }, requestOptions),
      patrol ?? findWithItems(),
    ])
    patrol = loadedPatrol
    if (!slot) return null
    // Order, material and drawings are taken from the patrol, and the quantities from the time slot.
    const batchNum = firstValue(slot.batchNum, patrol?.batchNum)
    const sampleNum = firstValue(slot.sampleNum, patrol?.sampleNum)
    const items = Object.values(itemGroups).flatMap(group => slot.taskCheckoutItemJson?.[group] ?? [])
    return { task: { ...patrol, batchNum, sampleNum, id: taskCheckoutId }, steps: items.map(stepOf) }
  }
}
