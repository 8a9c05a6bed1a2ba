import { storedNumber } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import type { Id, WageCoefficient, WageGroupForm } from '../records'
import { hoursOf, membersOf, type Member } from './members'
import type { Unit } from './units'

/** Input for a wage group. */
export interface GroupDraft {
  groupName: string
  timeDay: string
  /** Only selected for a new group. */
  unit?: Unit
  members: Member[]
  /** Coefficients that the user has confirmed, but not saved yet. */
  coefficients: WageCoefficient[]
}

/** Whether the wages of a group are settled, which makes it read-only. */
export const isSettled = (isUpdate: WageGroupForm['isUpdate']) => Number(isUpdate) === 2

export const draftOf = ({ groupName, timeDay, wageDurationRecordListVOS }: WageGroupForm): GroupDraft => ({
  groupName,
  timeDay,
  members: membersOf(wageDurationRecordListVOS ?? []),
  coefficients: [],
})

export const newGroupRules: Rule<GroupDraft>[] = [
  [({ groupName }) => !groupName.trim(), '请输入小组名称'],
  [({ unit }) => !unit, '请选择生产单元'],
]

/** Request body of a group. The other fields of the `stored` record are sent unchanged. */
export const groupBody = (stored: WageGroupForm, draft: GroupDraft, id?: Id) => ({
  ...stored,
  ...(id !== undefined && { id }),
  ...(draft.unit && { productLineId: draft.unit.id, productLineName: draft.unit.name }),
  groupName: draft.groupName.trim(),
  timeDay: draft.timeDay,
  wageDurationRecordListVOS: draft.members.map(member => ({
    ...(member.stored ?? { userName: member.userName }),
    ...hoursOf(member),
  })),
  // If omitted, the stored coefficients stay.
  userWagesList: draft.coefficients.length
    ? draft.coefficients.map(row => ({ ...row, wageCoefficient: storedNumber(row.wageCoefficient) }))
    : undefined,
})
