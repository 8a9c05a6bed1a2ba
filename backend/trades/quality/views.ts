import type { Person } from '../../people'
import { figuresOf, groupByType, type Defects, type Item } from '../../quality/items'
import { stateOf, type Slot, type Task, type Totals } from '../../quality/tasks'

export const statusNames: Record<string, string> = { 1: '检验中', 2: '待检验', 3: '待认领', 4: '已完成', 5: '审批中' }
const slotStatusNames: Record<string, string> = { 1: '进行中', 2: '已完成', 4: '已完成' }

/** Creates the functions that convert tasks and time slots into replies. */
export function createView(people: Person[], defects: Defects, schemeName: (id: string) => string) {
  const nameOf = (id: string) => people.find(person => person.id === id)?.realName ?? ''

  /** Figures of a result: the entered totals if there are any, else those of the samples. */
  function resultOf({ items, totals }: { items: Item[]; totals?: Totals }) {
    const { taskSimpleResultDTOList = [], ...numbers } = totals ?? {}
    const rows = taskSimpleResultDTOList.map(row => ({ ...defects.byId(row.qualityDefectId), ...row, id: undefined }))
    return { ...figuresOf(items, defects), ...(totals && { penInspectionCount: 0 }), ...numbers, taskSimpleResultVOList: rows }
  }

  const slotView = ({ items, totals, ...slot }: Slot) => ({
    ...slot,
    ...resultOf({ items, totals }),
    subCheckStatusStr: slotStatusNames[slot.subCheckStatus],
    subCheckoutResultStr: { 1: 'OK', 2: 'NG' }[slot.subCheckoutResult] ?? '',
    subCheckoutUserStr: nameOf(slot.subCheckoutUser),
    subProcessSchemeIdStr: schemeName(slot.subProcessSchemeId),
  })

  function taskView({ items, slots, totals, application, ...task }: Task) {
    const status = stateOf({ application, status: task.status })
    return {
      ...task,
      ...resultOf({ items, totals }),
      status,
      statusStr: statusNames[status],
      approvalStatus: application ? String(application.flowState) : '',
      checkoutUserStr: nameOf(task.checkoutUser),
      checkoutUserArr: task.checkoutUser ? [{ userId: task.checkoutUser, userName: nameOf(task.checkoutUser) }] : [],
      processSchemeIdStr: schemeName(task.processSchemeId),
      updateTime: task.checkoutTime,
      taskCheckoutItemJson: groupByType(items),
      taskCheckoutSubArr: slots.map(slotView),
    }
  }

  /** Result of a time slot, without the order and the material of its task. `record`: the slot whose full record is included. */
  function slotResult(task: Task, slot: Slot, record = slot) {
    const view = slotView(slot)
    return {
      ...resultOf(slot),
      batchNum: task.batchNum,
      status: stateOf(task),
      taskSubId: slot.taskSubId,
      updateTime: slot.subCheckoutTime,
      checkoutTime: slot.subCheckoutTime,
      checkoutResult: slot.subCheckoutResult,
      checkoutUserStr: view.subCheckoutUserStr,
      processSchemeIdStr: view.subProcessSchemeIdStr,
      taskCheckoutItemJson: groupByType(slot.items),
      taskCheckoutSubVO: slotView(record),
    }
  }

  /** Result of a time slot, together with its task. */
  const slotWithTask = (task: Task, slot: Slot) => ({ ...taskView(task), ...slotResult(task, slot) })

  return { taskView, slotResult, slotWithTask }
}
