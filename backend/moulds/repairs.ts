import type { Id, RepairFile, RepairHandling, RepairOrder, RepairRequest } from '@/business/moulds/records'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { isUsable, type Mould } from '../production/moulds'
import { timeText } from '../records'

export const repairStates: Record<string, string> = {
  1: '待提交',
  2: '待维修',
  3: '重新维修',
  4: '维修中',
  5: '待验收',
  6: '已完成',
  7: '已关闭',
}

export const mouldFaults = ['表面划伤', '刃口磨损', '导柱松动', '型腔裂纹', '顶针断裂'].map((faultName, at) => ({
  id: `mouldFault-${at + 1}`,
  faultName,
}))

export type RequestBody = Partial<RepairRequest> & { id?: Id; faultFileList?: RepairFile[] }
export type HandlingBody = Partial<RepairHandling> & { id: Id; repairFileList?: RepairFile[] }

/** Repair orders of moulds: created by a requester, carried out by a repairer, and accepted by the requester. */
export function createMouldRepairs({ newId, newNumber }: Ids, moulds: Mould[]) {
  const orders: RepairOrder[] = []
  const mouldOf = ({ moldId }: Pick<RepairOrder, 'moldId'>) => moulds.find(({ id }) => id === String(moldId))
  const setStatus = (order: RepairOrder, repairStatus: string) => void (order.repairStatus = repairStatus)

  /** Returns a mould from repair to its previous state, or scraps it. */
  function release(order: RepairOrder) {
    const mould = mouldOf(order)
    if (mould?.state !== 'repaired') return
    if (order.repairResult === '3') Object.assign(mould, { state: 'scrapped', place: undefined, outForOrder: undefined })
    else mould.state = mould.outForOrder ? 'out' : mould.place ? 'stored' : 'new'
  }

  /** Saves a repair request as a draft. Returns an error message if the order does not exist or is already submitted. */
  function saveDraft({ id, ...body }: RequestBody, user: Person): RepairOrder | string {
    const storedOrder = id ? orders.find(order => order.id === id) : undefined
    if (id && !storedOrder) return '维修单不存在'
    if (storedOrder && storedOrder.repairStatus !== '1') return '维修单已提交，不能修改'
    const draft = {
      repairNo: newNumber('WX'),
      repairStatus: '1',
      ...storedOrder,
      ...body,
      applyRepairUser: storedOrder?.applyRepairUser || user.id,
      applyRepairUserStr: storedOrder?.applyRepairUserStr || user.realName,
      applyRepairTime: body.applyRepairTime || storedOrder?.applyRepairTime || timeText(),
    }
    if (storedOrder) return Object.assign(storedOrder, draft)
    const order: RepairOrder = { ...draft, id: newId('mouldRepair') }
    orders.unshift(order)
    return order
  }

  return {
    orders,
    find: (id?: Id) => orders.find(order => order.id === id),
    setStatus,
    release,
    saveDraft,
    /** Submits a repair request. Returns an error message if it is incomplete. */
    submit(body: RequestBody, user: Person): string | undefined {
      const mould = mouldOf(body)
      if (!mould) return '请选择模具'
      if (!mouldFaults.some(({ id }) => id === body.faultId)) return '请选择故障类型'
      if (!body.emergencyLevel) return '请选择紧急程度'
      if (!isUsable(mould)) return '模具正在维修或已报废'
      const order = saveDraft(body, user)
      if (typeof order === 'string') return order
      mould.state = 'repaired'
      return setStatus(order, '2')
    },
  }
}
export type MouldRepairs = ReturnType<typeof createMouldRepairs>
