/*
 * Lists, shows and saves the groups whose members share wages, and supplies the coefficients for
 * the form. `addCombInfo` both creates and changes a group: it looks up the stored one, lets
 * `faultOf` check the form, and only then writes members and coefficients. The form gets the ids
 * of coefficients from `getUserCoefficient` and sends them back on saving, so both handlers must
 * derive them in the same way. New groups go to the front of the shared list.
 */
import type { WageCoefficient, WageGroupForm } from '@/pages/standard/workReports/records'
import { succeed, refuse } from '../../answers'
import type { Trade } from '../../factory'
import { timeText } from '../../records'
import type { Group } from '../../workReports/groups'
import { hoursView, isInvalidDuration } from './hours'

interface GroupBody extends WageGroupForm {
  userWagesList?: WageCoefficient[]
}

/** Groups that share the wages of a day. */
export const wageGroups: Trade = ({ newId, keyOf, workReports }) => {
  const { isStaff, nameOf, groups: book } = workReports
  const { groups } = book
  // Derived from the account instead of stored, so that a returned id can be matched by computing
  // the ids of the members again.
  const coefficientId = (account: string) => keyOf('wageCoefficient', account)

  // Without `group` the form is for a new one. The first fault found is returned, and undefined
  // means that the form can be saved.
  function faultOf(body: GroupBody, group?: Group) {
    const members = body.wageDurationRecordListVOS ?? []
    if (group?.isSettled) return '小组工资已结算，不能修改'
    if (!body.groupName?.trim()) return '请输入小组名称'
    // One unknown account is enough to refuse the form, as is an empty list.
    if (!members.length || members.some(({ userAccount }) => !isStaff(userAccount))) return '请添加员工'
    if (members.some(({ timeDuration }) => isInvalidDuration(timeDuration))) return '工时需在0到24小时之间'
    // Needed for a new group only, since a stored one keeps its line.
    if (!group && !body.productLineId) return '请选择生产单元'
    // The group itself is left out, or saving it again under its own name would fail. The same
    // name may be used on another day.
    const isNameTaken = groups.some(other => other !== group && other.name === body.groupName && other.day === body.timeDay)
    return isNameTaken ? '该日期已有同名小组' : undefined
  }

  return {
    'vqlwr/wage_comb/getList': () => ({
      list: groups.map(({ id, name, lineName, members, createdTime }) => ({
        id,
        groupName: name,
        productLineName: lineName,
        userCount: members.length,
        creatortime: createdTime,
      })),
      total: groups.length,
    }),
    'vqlwr/wage_comb/combDetail': ({ combInfoId }: { combInfoId: string }): unknown => {
      const group = book.find(combInfoId)
      if (!group) return refuse(400, '小组不存在')
      const { id, name, day, lineId, lineName, isSettled, members } = group
      const detail: WageGroupForm = {
        id,
        groupName: name,
        timeDay: day,
        productLineId: lineId,
        productLineName: lineName,
        isUpdate: isSettled ? 2 : 1,
        wageDurationRecordListVOS: members.map(hoursView(workReports)),
      }
      return detail
    },
    'vqlwr/wage_comb/addCombInfo': (body: GroupBody) => {
      const storedGroup = body.id ? book.find(String(body.id)) : undefined
      // An id that matches nothing is refused instead of silently creating another group.
      if (body.id && !storedGroup) return refuse(400, '小组不存在')
      const fault = faultOf(body, storedGroup)
      if (fault) return refuse(400, fault)
      const lineId = String(body.productLineId)
      // A stored group keeps its name, day and line; the steps below change its members and
      // coefficients. A new group starts empty and is filled by the same steps.
      const group: Group = storedGroup ?? {
        id: newId('comb'),
        name: body.groupName.trim(),
        day: body.timeDay,
        lineId,
        lineName: body.productLineName ?? '',
        isSettled: false,
        createdTime: timeText(),
        members: [],
        coefficients: {},
        receipts: [],
      }
      // The right side is evaluated before the assignment, so `group.members` is still the old
      // list when the ids are looked up. Members who stay keep their id, new ones get one, and
      // those missing from the form drop out.
      group.members = body.wageDurationRecordListVOS!.map(({ userAccount: account, timeDuration }) => ({
        id: group.members.find(member => member.account === account)?.id ?? newId('workedHours'),
        account,
        hours: Number(timeDuration),
      }))
      // Has to follow the update of the members, because an id is matched against the new list.
      // Coefficients of people outside the group are ignored. Type 2 is stored as `isFirst`, the
      // reverse of what `getUserCoefficient` sends.
      for (const { id, wageCoefficient, type } of body.userWagesList ?? []) {
        const member = group.members.find(({ account }) => coefficientId(account) === id)
        if (member) group.coefficients[member.account] = { value: Number(wageCoefficient), isFirst: Number(type) === 2 }
      }
      // A stored group is in the list already and was changed in place.
      if (!storedGroup) groups.unshift(group)
      return succeed('保存成功')
    },
    'vqlwr/wage_comb/getUserCoefficient': ({ userAccounts = '', combId }: { userAccounts?: string; combId?: string }) => {
      const group = book.find(combId ?? '')
      // Blank parts are removed, so 'a,,b' gives two accounts and an empty text gives none.
      return userAccounts
        .split(',')
        .filter(Boolean)
        .map((account): WageCoefficient => {
          // Accounts without a stored coefficient, or without a group, get 1 and type 1.
          const { value = 1, isFirst = false } = group?.coefficients[account] ?? {}
          return { id: coefficientId(account), userName: nameOf(account), wageCoefficient: value, type: isFirst ? 2 : 1 }
        })
    },
  }
}
