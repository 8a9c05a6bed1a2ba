/*
 * Supplies the parameters with which the linked quality pages can be opened in tests, looked up
 * from records of the service instead of fixed ids. Pages shared by several kinds take the kind
 * from the visited address, while the others ask for a fixed one. Most entries only read, but the
 * statistics entry sends measured values first.
 */
import { linkFixture, type FixtureContext } from '@/testing/given'
import { inspectionKinds, type InspectionKind } from './kinds'
import { approvalLaunch, checkItems, itemSamples, newSlot, newTask, simpleFill, slotItems, taskForm } from './links'
import { finishedItems, inspectionDetail, itemEntry, totalsEntry } from './newer/links'
import type { Inspection } from './newer/records'
import { taskItems } from './production/entry/links'
import { itemStatistics } from './production/statistics/links'
import type { BasicInfo, ItemStatistics } from './production/statistics/statistics'
import type { InspectionTask } from './records'

/**
 * The scenario code narrows the list to one kind: "ipqc" asks for 4. Without a status, the task
 * may be in any state.
 */
const taskOf = ({ first }: FixtureContext, kind: InspectionKind, status?: '4') =>
  first<InspectionTask & { id: string }>(
    'qr/taskCheckout/list',
    { businessScenario: inspectionKinds[kind].scenario, status },
    'records',
  )
/** Kind of inspection that an address belongs to. */
const kindOf = (address: string) => /\/(\w+)\/(detailEdit|addCheckTime)\//.exec(address)![1] as InspectionKind
const toTask = async (visit: FixtureContext) => ({ type: 'fqc' as const, id: (await taskOf(visit, 'fqc')).id })

/**
 * Needs a patrol task with at least one time slot, since the first slot is read without a check.
 */
async function slotOf(visit: FixtureContext) {
  const { id, taskCheckoutSubArr } = await taskOf(visit, 'ipqc')
  return { taskId: id, taskSubId: taskCheckoutSubArr![0].taskSubId }
}

/** An inspection of the newer service. */
const inspection = ({ first }: FixtureContext) => first<Inspection>('iqc/web/inspTask/queryListPage', { standardType: 'FQC' })

export default [
  linkFixture(taskForm)(async visit => ({ id: (await taskOf(visit, kindOf(visit.address))).id, isEdit: 'true' })),
  linkFixture(checkItems)(async visit => ({
    taskCheckoutId: (await taskOf(visit, kindOf(visit.address))).id,
    isEdit: 'true',
  })),
  linkFixture(slotItems)(slotOf),
  linkFixture(itemSamples)(async visit => {
    const kind = kindOf(visit.address)
    const { taskId: taskCheckoutId, taskSubId } = await slotOf(visit)
    // The items of a patrol belong to a slot, so they are asked for by task and slot. For other
    // kinds the task from the list already carries its items.
    const owner = await (kind === 'ipqc'
      ? visit.ask<InspectionTask>('qr/taskCheckoutSub/thisTaskApp', { taskCheckoutId, taskSubId })
      : taskOf(visit, kind))
    // The item comes from the first entry of this group, so the group must not be empty.
    const [{ id }] = owner.taskCheckoutItemJson!.exteriorList!
    // The list holds just this item at index 0, so a step to -1 or 1 finds no neighbour in it.
    return { param: { id, nowIndedx: 0, prIdList: [{ id }] } }
  }),
  linkFixture(newTask)(async () => ({ type: 'fqc' })),
  linkFixture(newSlot)(async visit => ({ taskCheckoutId: (await taskOf(visit, 'ipqc')).id })),
  linkFixture(simpleFill)(toTask),
  // Only a task that already has a result can be approved.
  linkFixture(approvalLaunch)(async visit => ({ type: 'fqc', id: (await taskOf(visit, 'fqc', '4')).id })),

  linkFixture(taskItems)(async visit => ({ standardType: 'FQC', id: (await taskOf(visit, 'fqc')).id })),
  linkFixture(itemStatistics)(async visit => {
    // Taken from the size group, and used twice: its id for both calls, and the item itself as the
    // basic info of the page.
    const [item] = (await taskOf(visit, 'fqc')).taskCheckoutItemJson!.sizeList!
    // Becomes index 0 with 24.99 and index 1 with 25.01, both between the limits 24 and 26. They
    // are sent before the statistics are queried, so the order of the two calls matters.
    const values = [24.99, 25.01].map((measureValue, index) => ({ index, measureValue }))
    await visit.ask('qr/taskItemResult/pushCpk', { id: item.id, spcLsl: 24, spcUsl: 26, analyzeList: values })
    return {
      displayParam: await visit.ask<ItemStatistics>('qr/taskItemResult/queryCpkById', { id: item.id }),
      basicInfo: item as BasicInfo,
    }
  }),

  linkFixture(inspectionDetail)(async visit => ({ type: 'fqc', item: await inspection(visit) })),
  linkFixture(itemEntry)(async visit => ({ id: (await inspection(visit)).id })),
  linkFixture(finishedItems)(async visit => ({ id: (await inspection(visit)).id })),
  linkFixture(totalsEntry)(async visit => ({ id: (await inspection(visit)).id })),
]
