import type { RepairOrder } from '@/business/moulds/records'
import type { RepairsAsked } from '@/business/moulds/service'
import { done, refuse } from '../../answers'
import type { Handler, Trade, UserCall } from '../../factory'
import { repairStates, type SentRepair, type SentRequest } from '../../moulds/repairs'
import { holds, isOfType, rowsOf, type Paged } from './lookups'

const unknown = refuse(400, '维修单不存在')
const isStale = refuse(400, '维修单状态已变更，请刷新后重试')
const levels: Record<string, string> = { 1: '一般', 2: '紧急' }

/** What a requester and a repairer do with the repair orders of moulds. */
export const mouldRepairs: Trade = ({ moulds: { repairs, repairsSeenBy, moulds } }) => {
  const view = (order: RepairOrder) => ({
    ...order,
    moldSpec: moulds.find(({ id }) => id === String(order.moldId))?.moldSpec,
    emergencyLevelStr: levels[order.emergencyLevel ?? ''] ?? '',
    repairStatusStr: repairStates[order.repairStatus!],
  })
  /** Answers about an order that is in one of these states. */
  const about =
    <Sent extends { id: RepairOrder['id'] }>(
      states: string,
      act: (order: RepairOrder, sent: Sent, call: UserCall) => unknown,
    ): Handler =>
    (sent: Sent, call) => {
      const order = repairs.find(sent.id)
      if (!order) return unknown
      return states.includes(order.repairStatus!) ? act(order, sent, call) : isStale
    }
  const isRepairer = ({ repairBy }: RepairOrder, { user }: UserCall) => !repairBy || repairBy === user.id
  const taken = refuse(400, '维修单已由他人接取')

  const write = (order: RepairOrder, { id, ...sent }: SentRepair, { user }: UserCall) =>
    Object.assign(order, sent, { id, repairBy: user.id, repairStatus: '4' })

  return {
    'moldRepair/queryPage': ({ keyword, ...asked }: RepairsAsked & Paged, { user }) => {
      const found = repairsSeenBy(user).filter(
        order =>
          holds(keyword, order.repairNo, order.moldName, order.moldNo, order.moldCode) &&
          (!asked.repairStatus || order.repairStatus === asked.repairStatus) &&
          isOfType(asked.moldTypeCode, order.moldTypeCode) &&
          (!asked.faultId || order.faultId === asked.faultId) &&
          (!asked.emergencyLevel || order.emergencyLevel === asked.emergencyLevel) &&
          (!asked.applyRepairUser || order.applyRepairUser === asked.applyRepairUser) &&
          (!asked.queryStartDate || order.applyRepairTime! >= asked.queryStartDate) &&
          (!asked.queryEndDate || order.applyRepairTime!.slice(0, 10) <= asked.queryEndDate.slice(0, 10)),
      )
      const { list, total } = rowsOf(found, asked)
      return { records: list.map(view), total }
    },
    'moldRepair/queryInfo': about('1234567', view),

    'moldRepair/save': (sent: SentRequest, { user }) => {
      const order = repairs.write(sent, user)
      return typeof order === 'string' ? refuse(400, order) : done('保存成功')
    },
    'moldRepair/submit': (sent: SentRequest, { user }) => {
      const fault = repairs.submit(sent, user)
      return fault ? refuse(400, fault) : done('提交成功')
    },
    'moldRepair/withdraw': about('23', (order, _, { user }) => {
      if (order.applyRepairUser !== user.id) return refuse(400, '只能撤回自己的报修')
      repairs.release(order)
      order.repairBy = null
      repairs.moveTo(order, '1')
    }),
    'moldRepair/check': about('5', (order, { repairStatus }: { id: string; repairStatus: string }, { user }) => {
      if (order.applyRepairUser !== user.id) return refuse(400, '只能验收自己的报修')
      if (!['3', '6'].includes(repairStatus)) return refuse(400, '请选择验收结果')
      repairs.moveTo(order, repairStatus)
      if (repairStatus === '6') repairs.release(order)
    }),
    'moldRepair/deleteBatch': ({ ids }: { ids: string[] }) => {
      const found = ids.map(repairs.find)
      if (!found.length || found.some(order => !order)) return unknown
      if (found.some(order => !['1', '7'].includes(order!.repairStatus!))) return refuse(400, '只能删除待提交或已关闭的维修单')
      for (const order of found) repairs.orders.splice(repairs.orders.indexOf(order!), 1)
      return done('删除成功')
    },

    'moldRepair/getBatch': ({ ids }: { ids: string[] }, { user }) => {
      const found = ids.map(repairs.find)
      if (!found.length || found.some(order => !order)) return unknown
      if (found.some(order => order!.repairStatus !== '2')) return isStale
      if (found.some(order => order!.repairBy)) return taken
      for (const order of found) order!.repairBy = user.id
      return done('接取成功')
    },
    'moldRepair/updateAndQueryInfo': about('234', (order, _, call) => {
      if (!isRepairer(order, call)) return taken
      return view(Object.assign(order, { repairBy: call.user.id, repairStatus: '4' }))
    }),
    'moldRepair/saveRepair': about('234', (order, sent: SentRepair, call) => {
      if (!isRepairer(order, call)) return taken
      write(order, sent, call)
      return done('保存成功')
    }),
    'moldRepair/submitRepair': about('234', (order, sent: SentRepair, call) => {
      if (!isRepairer(order, call)) return taken
      if (!sent.repairTime) return refuse(400, '请选择维修时间')
      if (!sent.repairFaultId) return refuse(400, '请选择故障类型')
      write(order, sent, call)
      repairs.moveTo(order, '5')
      return done('提交成功')
    }),
  }
}
