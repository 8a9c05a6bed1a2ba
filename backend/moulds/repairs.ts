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

export type SentRequest = Partial<RepairRequest> & { id?: Id; faultFileList?: RepairFile[] }
export type SentRepair = Partial<RepairHandling> & { id: Id; repairFileList?: RepairFile[] }

/** Repair orders of moulds: what a requester asks for, a repairer does, and the requester accepts. */
export function createMouldRepairs({ newId, newNumber }: Ids, moulds: Mould[]) {
  const orders: RepairOrder[] = []
  const mouldOf = ({ moldId }: Pick<RepairOrder, 'moldId'>) => moulds.find(({ id }) => id === String(moldId))
  const moveTo = (order: RepairOrder, repairStatus: string) => void (order.repairStatus = repairStatus)

  /** A mould that is good again is where it was. */
  function release(order: RepairOrder) {
    const mould = mouldOf(order)
    if (mould?.state !== 'repaired') return
    if (order.repairResult === '3') Object.assign(mould, { state: 'scrapped', place: undefined, outFor: undefined })
    else mould.state = mould.outFor ? 'out' : mould.place ? 'stored' : 'new'
  }

  /** Keeps what was written of a request, as a draft. */
  function write({ id, ...sent }: SentRequest, user: Person): RepairOrder | string {
    const known = id ? orders.find(order => order.id === id) : undefined
    if (id && !known) return '维修单不存在'
    if (known && known.repairStatus !== '1') return '维修单已提交，不能修改'
    const draft = {
      repairNo: newNumber('WX'),
      repairStatus: '1',
      ...known,
      ...sent,
      applyRepairUser: known?.applyRepairUser || user.id,
      applyRepairUserStr: known?.applyRepairUserStr || user.realName,
      applyRepairTime: sent.applyRepairTime || known?.applyRepairTime || timeText(),
    }
    if (known) return Object.assign(known, draft)
    const order: RepairOrder = { ...draft, id: newId('mouldRepair') }
    orders.unshift(order)
    return order
  }

  return {
    orders,
    find: (id?: Id) => orders.find(order => order.id === id),
    moveTo,
    release,
    write,
    /** Hands a request to the repairers, or says what it lacks. */
    submit(sent: SentRequest, user: Person): string | undefined {
      const mould = mouldOf(sent)
      if (!mould) return '请选择模具'
      if (!mouldFaults.some(({ id }) => id === sent.faultId)) return '请选择故障类型'
      if (!sent.emergencyLevel) return '请选择紧急程度'
      if (!isUsable(mould)) return '模具正在维修或已报废'
      const order = write(sent, user)
      if (typeof order === 'string') return order
      mould.state = 'repaired'
      return moveTo(order, '2')
    },
  }
}
export type MouldRepairs = ReturnType<typeof createMouldRepairs>
