import { currentUser } from '@/api/userInfo'
import { formatTime } from '@/utils/dates'
import type { Rule } from '@/utils/rules'
import type { DeviceFile, Id, RepairHandling, RepairRequest } from '../records'

export interface Worker {
  id: string
  name: string
}

/** As the service keeps people. */
const idsOf = (people: Worker[]) => people.map(({ id }) => id).join(',')

/** Mostly it is he himself, and just now. */
function me(): Worker[] {
  const { userId, userName = '' } = currentUser()
  return userId ? [{ id: String(userId), name: userName }] : []
}

export interface FaultForm extends Omit<RepairRequest, 'deviceId' | 'reportBy'> {
  reportBy: Worker[]
}
export const newFault = (): FaultForm => ({ faultType: '', faultContent: '', reportTime: formatTime(), reportBy: me() })

export const faultRules: Rule<FaultForm>[] = [
  [({ faultType }) => !faultType, '请选择故障类别'],
  [({ faultContent }) => !faultContent.trim(), '请输入故障描述'],
  [({ reportTime }) => !reportTime, '请选择上报时间'],
  [({ reportBy }) => !reportBy.length, '请选择上报人'],
]

export const repairRequest = (deviceId: Id, form: FaultForm): RepairRequest => ({
  ...form,
  deviceId,
  reportBy: idsOf(form.reportBy),
})

export interface HandlingForm extends Omit<RepairHandling, 'id' | 'repairBy' | 'deviceFileList'> {
  repairBy: Worker[]
  files: DeviceFile[]
}
export const newHandling = (): HandlingForm => ({
  repairBy: me(),
  timeConsuming: '',
  repairDate: formatTime(),
  handleContent: '',
  repairType: '',
  sparePart: '',
  repairCost: '',
  files: [],
})

export const handlingRules: Rule<HandlingForm>[] = [
  [({ repairBy }) => !repairBy.length, '请选择维修人'],
  [({ repairDate }) => !repairDate, '请选择维修时间'],
  [({ handleContent }) => !handleContent.trim(), '请输入处理措施'],
]

export const repairHandling = (id: Id, { files, ...form }: HandlingForm): RepairHandling => ({
  ...form,
  id,
  repairBy: idsOf(form.repairBy),
  timeConsuming: String(form.timeConsuming),
  deviceFileList: files,
})
