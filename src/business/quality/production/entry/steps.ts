import type { aside } from '@/api/request'
import { isGiven } from '@/utils/judgeValue'
import type { EntryRow, EntryStep } from '../../entry/steps'
import { itemGroups, type EnteredItem, type EnteredSample, type EnteredTask, type Sample } from '../../records'
import { quality } from '../../service'

/** An item of a task, or of one of its time slots. */
export interface ItemStep extends EntryStep {
  record: EnteredItem
}

const firstGiven = <Value extends string | number | null | undefined>(...values: Value[]) => values.find(isGiven) ?? ''

/** Under one of its names each field comes. */
const sampleOf = (sample: EnteredSample): Sample => ({
  ...sample,
  checkoutValue: firstGiven(sample.checkoutValue, sample.measuredValue),
  checkoutResult: String(firstGiven(sample.checkoutResult, '0')),
  qualityDefectId: String(firstGiven(sample.qualityDefectId, sample.defectCode)),
  qualityDefectIdStr: String(firstGiven(sample.qualityDefectIdStr, sample.defectName)),
})

function stepOf(record: EnteredItem): ItemStep {
  const item = {
    ...record,
    standardValueStart: firstGiven(record.standardValueStart, record.spcLsl),
    standardValueEnd: firstGiven(record.standardValueEnd, record.spcUsl),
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

/** Gives a task with its items, or with those of one of its time slots, as they stand by then. */
export function itemLoader(taskCheckoutId: string) {
  /** Asked for once, since only its slots change. */
  let patrol: EnteredTask | null | undefined

  return async (taskSubId?: string, how?: typeof aside): Promise<{ task: EnteredTask; steps: ItemStep[] } | null> => {
    const findWithItems = async () => (await quality.getItems({ taskCheckoutId }, how)).data
    if (!taskSubId) {
      const task = await findWithItems()
      return task && { task: { ...task, id: taskCheckoutId }, steps: (task.checkoutItemList ?? []).map(stepOf) }
    }
    const [{ data: slot }, found] = await Promise.all([
      quality.getSlotResult({ taskCheckoutId, taskSubId }, how),
      patrol ?? findWithItems(),
    ])
    patrol = found
    if (!slot) return null
    // Order, material and drawings are those of the patrol: a slot only says how much of it was inspected.
    const batchNum = firstGiven(slot.batchNum, patrol?.batchNum)
    const sampleNum = firstGiven(slot.sampleNum, patrol?.sampleNum)
    const items = Object.values(itemGroups).flatMap(group => slot.taskCheckoutItemJson?.[group] ?? [])
    return { task: { ...patrol, batchNum, sampleNum, id: taskCheckoutId }, steps: items.map(stepOf) }
  }
}
