import { storedNumber } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import type { Id, WageCoefficient, WageGroupForm } from '../records'
import { hoursOf, membersOf, type Member } from './members'
import type { Unit } from './units'

/** What can be entered of a wage group. */
export interface GroupDraft {
  groupName: string
  timeDay: string
  /** Picked for a new group. */
  unit?: Unit
  members: Member[]
  /** Those that were confirmed here and are not saved yet. */
  coefficients: WageCoefficient[]
}

/** Its wages are computed: nothing of the group can be changed. */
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

/** `stored`: what the service has of it, which goes along. */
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
  // Without news of them, those that are stored hold.
  userWagesList: draft.coefficients.length
    ? draft.coefficients.map(row => ({ ...row, wageCoefficient: storedNumber(row.wageCoefficient) }))
    : undefined,
})
