/*
 * Gives the two repair forms, the report of a fault and its handling, their initial values and
 * their input rules. The initial values come from functions, so the user and the time are read on
 * each call. A rule pairs a test that is true for bad input with its message.
 */
import { currentUser } from '@/api/userInfo'
import { formatTime } from '@/utils/dates'
import type { Rule } from '@/utils/rules'
import type { RepairHandling, RepairRequest } from '../records'

/** Id of the user, who is the default reporter and repairer. */
const ownId = () => String(currentUser().userId ?? '')

export type FaultForm = Omit<RepairRequest, 'deviceId'>
export const newFault = (): FaultForm => ({ faultType: '', faultContent: '', reportTime: formatTime(), reportBy: ownId() })

export const faultRules: Rule<FaultForm>[] = [
  [({ faultType }) => !faultType, '请选择故障类别'],
  [({ faultContent }) => !faultContent.trim(), '请输入故障描述'],
  [({ reportTime }) => !reportTime, '请选择上报时间'],
  [({ reportBy }) => !reportBy, '请选择上报人'],
]

export type HandlingForm = Omit<RepairHandling, 'id'>
export const newHandling = (): HandlingForm => ({
  repairBy: ownId(),
  timeConsuming: '',
  repairDate: formatTime(),
  handleContent: '',
  repairType: '',
  sparePart: '',
  repairCost: '',
  deviceFileList: [],
})

/**
 * Text of blanks alone counts as empty because of `trim()`. Fields without a rule, such as the
 * cost, may be sent empty.
 */
export const handlingRules: Rule<HandlingForm>[] = [
  [({ repairBy }) => !repairBy, '请选择维修人'],
  [({ repairDate }) => !repairDate, '请选择维修时间'],
  [({ handleContent }) => !handleContent.trim(), '请输入处理措施'],
]
