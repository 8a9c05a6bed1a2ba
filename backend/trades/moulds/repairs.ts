/*
 * Answers the requests about mould repair orders, from the requester's draft to acceptance. An
 * order in status '2', '3' or '4' can be worked on, which sets '4'; submitting the repair sets
 * '5', and the requester then accepts it with '6' or sends it back with '3'. Several handlers are
 * wrapped in `forOrder`, which finds the order and checks its status before their own code runs.
 * The orders live in the shared `repairs` store and are changed in place.
 */
import type { RepairOrder } from '@/business/moulds/records'
import type { RepairOrderQuery } from '@/business/moulds/service'
import { succeed, refuse } from '../../answers'
import type { Handler, Trade, UserCall } from '../../factory'
import { repairStates, type HandlingBody, type RequestBody } from '../../moulds/repairs'
import { containsKeyword, isOfType, rowsOf, type PageParams } from './lookups'

const notFound = refuse(400, '维修单不存在')
const statusChanged = refuse(400, '维修单状态已变更，请刷新后重试')
const levels: Record<string, string> = { 1: '一般', 2: '紧急' }

/** Repair orders of moulds, for requesters and repairers. */
export const mouldRepairs: Trade = ({ moulds: { repairs, repairsFor, moulds } }) => {
  // Adds the texts a page shows. `moldId` is turned into a string to match the mould ids; without
  // a matching mould the specification is undefined, and an unknown urgency gives an empty text.
  const view = (order: RepairOrder) => ({
    ...order,
    moldSpec: moulds.find(({ id }) => id === String(order.moldId))?.moldSpec,
    emergencyLevelStr: levels[order.emergencyLevel ?? ''] ?? '',
    repairStatusStr: repairStates[order.repairStatus!],
  })
  /** Handler for an order. Refuses if the order has none of the `states`. */
  const forOrder =
    <Body extends { id: RepairOrder['id'] }>(
      states: string,
      act: (order: RepairOrder, body: Body, call: UserCall) => unknown,
    ): Handler =>
    (body: Body, call) => {
      const order = repairs.find(body.id)
      if (!order) return notFound
      // `states` is a string of one-character codes: '234' admits an order in status '2', '3' or
      // '4'. A code of two characters would not work here.
      return states.includes(order.repairStatus!) ? act(order, body, call) : statusChanged
    }
  // An order without a repairer is open to whoever handles it first; after that it belongs to that
  // user.
  const isRepairer = ({ repairBy }: RepairOrder, { user }: UserCall) => !repairBy || repairBy === user.id
  const takenByOther = refuse(400, '维修单已由他人接取')

  // The id, repairer and status come after the body, so values sent for them cannot win. Callers
  // have to check `isRepairer` first, because this makes the caller the repairer.
  const saveRepair = (order: RepairOrder, { id, ...body }: HandlingBody, { user }: UserCall) =>
    Object.assign(order, body, { id, repairBy: user.id, repairStatus: '4' })

  return {
    'moldRepair/queryPage': ({ keyword, ...filters }: RepairOrderQuery & PageParams, { user }) => {
      // An empty filter lets all orders pass. Dates are compared as text, with the end cut to the
      // day on both sides: '2026-12-01 10:00:00' sorts after '2026-12-01', so without the cut the
      // last day would be lost.
      const matchingOrders = repairsFor(user).filter(
        order =>
          containsKeyword(keyword, order.repairNo, order.moldName, order.moldNo, order.moldCode) &&
          (!filters.repairStatus || order.repairStatus === filters.repairStatus) &&
          isOfType(filters.moldTypeCode, order.moldTypeCode) &&
          (!filters.faultId || order.faultId === filters.faultId) &&
          (!filters.emergencyLevel || order.emergencyLevel === filters.emergencyLevel) &&
          (!filters.applyRepairUser || order.applyRepairUser === filters.applyRepairUser) &&
          (!filters.queryStartDate || order.applyRepairTime! >= filters.queryStartDate) &&
          (!filters.queryEndDate || order.applyRepairTime!.slice(0, 10) <= filters.queryEndDate.slice(0, 10)),
      )
      const { list, total } = rowsOf(matchingOrders, filters)
      return { records: list.map(view), total }
    },
    'moldRepair/queryInfo': forOrder('1234567', view),

    'moldRepair/save': (body: RequestBody, { user }) => {
      // The store returns either the saved order or the refusal as a string, hence the check of
      // the type.
      const order = repairs.saveDraft(body, user)
      return typeof order === 'string' ? refuse(400, order) : succeed('保存成功')
    },
    'moldRepair/submit': (body: RequestBody, { user }) => {
      const fault = repairs.submit(body, user)
      return fault ? refuse(400, fault) : succeed('提交成功')
    },
    'moldRepair/withdraw': forOrder('23', (order, _, { user }) => {
      if (order.applyRepairUser !== user.id) return refuse(400, '只能撤回自己的报修')
      repairs.release(order)
      // Clearing the repairer makes the order free again, so that after a new submission it can be
      // taken by someone else.
      order.repairBy = null
      repairs.setStatus(order, '1')
    }),
    'moldRepair/check': forOrder('5', (order, { repairStatus }: { id: string; repairStatus: string }, { user }) => {
      if (order.applyRepairUser !== user.id) return refuse(400, '只能验收自己的报修')
      if (!['3', '6'].includes(repairStatus)) return refuse(400, '请选择验收结果')
      repairs.setStatus(order, repairStatus)
      // The mould is released on acceptance alone. With '3' it stays in repair and the order keeps
      // its repairer, who can submit once more.
      if (repairStatus === '6') repairs.release(order)
    }),
    'moldRepair/deleteBatch': ({ ids }: { ids: string[] }) => {
      const selectedOrders = ids.map(repairs.find)
      // The whole batch is checked before anything is removed, so one unknown order or one in a
      // wrong status stops the deletion of the others. An empty selection is refused too.
      if (!selectedOrders.length || selectedOrders.some(order => !order)) return notFound
      if (selectedOrders.some(order => !['1', '7'].includes(order!.repairStatus!)))
        return refuse(400, '只能删除待提交或已关闭的维修单')
      for (const order of selectedOrders) repairs.orders.splice(repairs.orders.indexOf(order!), 1)
      return succeed('删除成功')
    },

    'moldRepair/getBatch': ({ ids }: { ids: string[] }, { user }) => {
      const selectedOrders = ids.map(repairs.find)
      if (!selectedOrders.length || selectedOrders.some(order => !order)) return notFound
      if (selectedOrders.some(order => order!.repairStatus !== '2')) return statusChanged
      if (selectedOrders.some(order => order!.repairBy)) return takenByOther
      // Taking orders sets the repairer but leaves the status at '2', so the requester can still
      // withdraw them until the work is opened.
      for (const order of selectedOrders) order!.repairBy = user.id
      return succeed('接取成功')
    },
    'moldRepair/updateAndQueryInfo': forOrder('234', (order, _, call) => {
      if (!isRepairer(order, call)) return takenByOther
      // Opening an order for work already claims it and sets '4', from which it can no longer be
      // withdrawn.
      return view(Object.assign(order, { repairBy: call.user.id, repairStatus: '4' }))
    }),
    'moldRepair/saveRepair': forOrder('234', (order, body: HandlingBody, call) => {
      if (!isRepairer(order, call)) return takenByOther
      saveRepair(order, body, call)
      return succeed('保存成功')
    }),
    'moldRepair/submitRepair': forOrder('234', (order, body: HandlingBody, call) => {
      if (!isRepairer(order, call)) return takenByOther
      // Both required fields are checked before saving, so a refused submission leaves the order
      // as it was.
      if (!body.repairTime) return refuse(400, '请选择维修时间')
      if (!body.repairFaultId) return refuse(400, '请选择故障类型')
      saveRepair(order, body, call)
      // Must follow `saveRepair`, which sets '4'. In the reverse order the repair would end at '4'
      // and could not be accepted.
      repairs.setStatus(order, '5')
      return succeed('提交成功')
    }),
  }
}
