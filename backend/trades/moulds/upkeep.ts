/*
 * Answers the requests about mould upkeep: listing, opening, filling in, submitting and deleting.
 * Opening, saving and submitting pass through `findOpenUpkeep`, which returns either the upkeep or
 * a refusal, and `isUpkeep` tells the two apart. Submitting saves the form first and then sets
 * status '3', after which the upkeep can be neither changed nor deleted.
 */
import type { UpkeepBody, UpkeepQuery } from '@/business/moulds/service'
import { accountOf } from '../../accounts'
import { succeed, refuse } from '../../answers'
import type { Trade, UserCall } from '../../factory'
import { mouldFields } from '../../moulds/fields'
import { upkeepStates, type Upkeep } from '../../moulds/upkeep'
import { containsKeyword, isOfType, mouldKeepers, rowsOf, type PageParams } from './lookups'

const notFound = refuse(400, '保养单不存在')
const results: Record<string, string> = { 1: '正常', 2: '异常' }

/**
 * Merges the upkeep with the fields of its mould, which win where names are equal. The mould
 * object itself is left out, and `materialProperties` is renamed to `materialAttributes`, the name
 * that the list filter uses.
 */
function view({ mould, ...upkeep }: Upkeep) {
  const { materialProperties, ...fields } = mouldFields(mould)
  return {
    ...upkeep,
    ...fields,
    materialAttributes: materialProperties,
    maintainStatusStr: upkeepStates[upkeep.maintainStatus!],
    maintainResultStr: results[upkeep.maintainResult ?? ''] ?? '',
  }
}

/**
 * One of three conditions is enough: the folder of the account, the role of manager, or an entry
 * in `mouldKeepers`. The `\b` admits a folder such as 'lumbrisk-b' but not 'lumbrisk2'.
 */
const canDoUpkeep = (user: UserCall['user']) =>
  /^(vantrel|lumbrisk)\b/.test(accountOf(user).folder) || !!user.businessManager || mouldKeepers.flat().includes(user.account)

/** The upkeep of moulds. */
export const mouldUpkeep: Trade = ({ moulds: { upkeeps, findUpkeep } }) => {
  /** Returns an upkeep that the user can do now, or a refusal. */
  function findOpenUpkeep(id: UpkeepBody['id'], { user }: UserCall) {
    const upkeep = findUpkeep(id)
    if (!upkeep) return notFound
    // The state is checked before the person, so for a finished upkeep everyone gets the message
    // about the state.
    if (upkeep.maintainStatus !== '2') return refuse(400, '保养单不是待保养状态')
    return canDoUpkeep(user) ? upkeep : refuse(400, '非模具负责人，不能保养')
  }
  // Works because an upkeep carries its `mould` and a refusal does not; `view` removes that field,
  // so its result must not be tested with this.
  const isUpkeep = (result: object): result is Upkeep => 'mould' in result

  function saveUpkeep({ id, maintainExecuteItemList, ...body }: UpkeepBody, call: UserCall) {
    const upkeep = findOpenUpkeep(id, call)
    if (!isUpkeep(upkeep)) return upkeep
    Object.assign(upkeep, body)
    // Items are merged by id, and the stored list decides which exist. An item that was not sent
    // keeps its values, since `Object.assign` ignores undefined, and sent entries with unknown ids
    // are dropped.
    for (const item of upkeep.maintainExecuteItemList!)
      Object.assign(
        item,
        maintainExecuteItemList.find(entry => entry.id === item.id),
      )
    return upkeep
  }

  return {
    'maintainExecuteHead/queryPage': ({ keyword, ...filters }: UpkeepQuery & PageParams) => {
      // `view` has to run before the filter, because the mould number, type and material come from
      // the mould.
      const matchingUpkeeps = upkeeps
        .map(view)
        .filter(
          upkeep =>
            containsKeyword(keyword, upkeep.maintainNo, upkeep.moldName, upkeep.moldNo, upkeep.moldCode) &&
            (!filters.maintainStatus || upkeep.maintainStatus === filters.maintainStatus) &&
            (!filters.maintainResult || upkeep.maintainResult === filters.maintainResult) &&
            isOfType(filters.moldTypeCode, upkeep.moldTypeCode) &&
            (!filters.materialAttributes || upkeep.materialAttributes === filters.materialAttributes) &&
            (!filters.maintainUser || upkeep.maintainUser === filters.maintainUser) &&
            (!filters.queryStartTime || upkeep.maintainPlanTime! >= filters.queryStartTime.slice(0, 10)) &&
            (!filters.queryEndTime || upkeep.maintainPlanTime! <= filters.queryEndTime.slice(0, 10)),
        )
      const { list, total } = rowsOf(matchingUpkeeps, filters)
      return { records: list, total }
    },
    'maintainExecuteHead/queryInfo': ({ id }: { id: string }) => {
      const upkeep = findUpkeep(id)
      return upkeep ? view(upkeep) : notFound
    },
    'maintainExecuteHead/updateAndQueryInfo': ({ id }: { id: string }, call) => {
      const upkeep = findOpenUpkeep(id, call)
      // Opening checks state and person but changes nothing, so an upkeep can be opened and left
      // again.
      return isUpkeep(upkeep) ? view(upkeep) : upkeep
    },
    'maintainExecuteHead/update': (body: UpkeepBody, call) => {
      const upkeep = saveUpkeep(body, call)
      return isUpkeep(upkeep) ? succeed('保存成功') : upkeep
    },
    'maintainExecuteHead/submit': (body: UpkeepBody, call) => {
      const upkeep = saveUpkeep(body, call)
      if (!isUpkeep(upkeep)) return upkeep
      // Comes after saving because an upkeep in status '3' would be refused there. The caller is
      // recorded as the person who did it, whatever the form contained.
      Object.assign(upkeep, { maintainStatus: '3', maintainUser: call.user.id })
      return succeed('提交成功')
    },
    'maintainExecuteHead/deleteBatch': ({ ids }: { ids: string[] }) => {
      const selectedUpkeeps = ids.map(findUpkeep)
      if (!selectedUpkeeps.length || selectedUpkeeps.some(upkeep => !upkeep)) return notFound
      if (selectedUpkeeps.some(upkeep => upkeep!.maintainStatus === '3')) return refuse(400, '已保养的单据不能删除')
      for (const upkeep of selectedUpkeeps) upkeeps.splice(upkeeps.indexOf(upkeep!), 1)
      return succeed('删除成功')
    },
  }
}
