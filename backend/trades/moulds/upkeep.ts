import type { UpkeepBody, UpkeepsAsked } from '@/business/moulds/service'
import { accountOf } from '../../accounts'
import { done, refuse } from '../../answers'
import type { Trade, UserCall } from '../../factory'
import { mouldFields } from '../../moulds/fields'
import { upkeepStates, type Upkeep } from '../../moulds/upkeep'
import { holds, isOfType, personnel, rowsOf, type Paged } from './lookups'

const unknown = refuse(400, '保养单不存在')
const results: Record<string, string> = { 1: '正常', 2: '异常' }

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

const mayKeepUp = (user: UserCall['user']) =>
  /^(vantrel|lumbrisk)\b/.test(accountOf(user).folder) || !!user.businessManager || personnel.flat().includes(user.account)

/** The upkeep of moulds. */
export const mouldUpkeep: Trade = ({ moulds: { upkeeps, findUpkeep } }) => {
  /** An upkeep that the user can do now, or why he cannot. */
  function open(id: UpkeepBody['id'], { user }: UserCall) {
    const upkeep = findUpkeep(id)
    if (!upkeep) return unknown
    if (upkeep.maintainStatus !== '2') return refuse(400, '保养单不是待保养状态')
    return mayKeepUp(user) ? upkeep : refuse(400, '非模具负责人，不能保养')
  }
  const isUpkeep = (opened: object): opened is Upkeep => 'mould' in opened

  function write({ id, maintainExecuteItemList, ...sent }: UpkeepBody, call: UserCall) {
    const upkeep = open(id, call)
    if (!isUpkeep(upkeep)) return upkeep
    Object.assign(upkeep, sent)
    for (const item of upkeep.maintainExecuteItemList!)
      Object.assign(
        item,
        maintainExecuteItemList.find(entry => entry.id === item.id),
      )
    return upkeep
  }

  return {
    'maintainExecuteHead/queryPage': ({ keyword, ...asked }: UpkeepsAsked & Paged) => {
      const found = upkeeps
        .map(view)
        .filter(
          upkeep =>
            holds(keyword, upkeep.maintainNo, upkeep.moldName, upkeep.moldNo, upkeep.moldCode) &&
            (!asked.maintainStatus || upkeep.maintainStatus === asked.maintainStatus) &&
            (!asked.maintainResult || upkeep.maintainResult === asked.maintainResult) &&
            isOfType(asked.moldTypeCode, upkeep.moldTypeCode) &&
            (!asked.materialAttributes || upkeep.materialAttributes === asked.materialAttributes) &&
            (!asked.maintainUser || upkeep.maintainUser === asked.maintainUser) &&
            (!asked.queryStartTime || upkeep.maintainPlanTime! >= asked.queryStartTime.slice(0, 10)) &&
            (!asked.queryEndTime || upkeep.maintainPlanTime! <= asked.queryEndTime.slice(0, 10)),
        )
      const { list, total } = rowsOf(found, asked)
      return { records: list, total }
    },
    'maintainExecuteHead/queryInfo': ({ id }: { id: string }) => {
      const upkeep = findUpkeep(id)
      return upkeep ? view(upkeep) : unknown
    },
    'maintainExecuteHead/updateAndQueryInfo': ({ id }: { id: string }, call) => {
      const upkeep = open(id, call)
      return isUpkeep(upkeep) ? view(upkeep) : upkeep
    },
    'maintainExecuteHead/update': (sent: UpkeepBody, call) => {
      const upkeep = write(sent, call)
      return isUpkeep(upkeep) ? done('保存成功') : upkeep
    },
    'maintainExecuteHead/submit': (sent: UpkeepBody, call) => {
      const upkeep = write(sent, call)
      if (!isUpkeep(upkeep)) return upkeep
      Object.assign(upkeep, { maintainStatus: '3', maintainUser: call.user.id })
      return done('提交成功')
    },
    'maintainExecuteHead/deleteBatch': ({ ids }: { ids: string[] }) => {
      const found = ids.map(findUpkeep)
      if (!found.length || found.some(upkeep => !upkeep)) return unknown
      if (found.some(upkeep => upkeep!.maintainStatus === '3')) return refuse(400, '已保养的单据不能删除')
      for (const upkeep of found) upkeeps.splice(upkeeps.indexOf(upkeep!), 1)
      return done('删除成功')
    },
  }
}
