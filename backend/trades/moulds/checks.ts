import type { SpotCheckHandling } from '@/business/moulds/records'
import type { ChecksAsked, SpotCheckBody } from '@/business/moulds/service'
import { done, refuse } from '../../answers'
import type { Trade, UserCall } from '../../factory'
import type { Check } from '../../moulds/checks'
import { mouldFields } from '../../moulds/fields'
import { holds, isOfType, rowsOf, type Paged } from './lookups'

const unknown = refuse(400, '点检单不存在')
const isEmpty = (value: unknown) => value === undefined || value === null || value === ''

function checkView({ mould, ...check }: Check) {
  const { materialProperties, ...fields } = mouldFields(mould)
  return { ...check, items: undefined, ...fields, materialAttributes: materialProperties }
}

/** Spot checks of moulds, and how people handle what they have found. */
export const spotChecks: Trade = ({ people, moulds }) => {
  const { checks, handlings, findCheck, findHandling } = moulds

  /** Keeps what was entered, or says why not. */
  function write({ id, routineItemList }: SpotCheckBody, { user }: UserCall) {
    const check = findCheck(id)
    if (!check) return unknown
    if (check.status !== '1') return refuse(400, '点检单已点检或已作废')
    if (check.executorUser && check.executorUser !== user.id)
      return refuse(400, `只能由${people.find(person => person.id === check.executorUser)?.realName}点检`)
    for (const item of check.items)
      Object.assign(
        item,
        routineItemList.find(sent => sent.id === item.id),
      )
    return check
  }
  const isCheck = (written: object): written is Check => 'items' in written

  function writeHandling(sent: SpotCheckHandling) {
    const handling = findHandling(sent.id)
    if (!handling) return refuse(400, '处理单不存在')
    if (handling.status !== '1') return refuse(400, '异常已处理')
    return Object.assign(handling, sent)
  }
  const handlingView = (handling: (typeof handlings)[number]) => ({
    ...handling,
    check: undefined,
    statusStr: handling.status === '1' ? '待处理' : '已处理',
  })

  return {
    'routineImplementHead/queryPageIn': ({ keyword, ...asked }: ChecksAsked & Paged, { user }) => {
      const found = checks
        .map(checkView)
        .filter(
          check =>
            (!asked.id || check.id === asked.id) &&
            holds(keyword, check.routineNo, check.moldName, check.moldNo, check.moldCode) &&
            (!asked.status || check.status === asked.status) &&
            isOfType(asked.moldTypeCode, check.moldTypeCode) &&
            (!asked.materialAttributes || check.materialAttributes === asked.materialAttributes) &&
            (!asked.executorUser || check.executorUser === asked.executorUser) &&
            (!asked.queryStartTime || check.planRoutineTime! >= asked.queryStartTime.slice(0, 10)) &&
            (!asked.queryEndTime || check.planRoutineTime! <= asked.queryEndTime.slice(0, 10)),
        )
      // Of a single check, lumbrisk's service says only what came out.
      const isBare = asked.id && user.account.startsWith('lumbrisk')
      return rowsOf(isBare ? found.map(check => ({ ...check, status: undefined })) : found, asked)
    },
    'routineImplementItem/queryItemList': ({ headId }: { headId: string }) => findCheck(headId)?.items ?? unknown,
    'routineImplementItem/saveItem': (sent: SpotCheckBody, call) => {
      const check = write(sent, call)
      return isCheck(check) ? done('保存成功') : check
    },
    'routineImplementItem/saveSubItem': (sent: SpotCheckBody, call) => {
      if (sent.routineItemList.some(({ routineVal }) => isEmpty(routineVal))) return refuse(400, '请完善点检值')
      const check = write(sent, call)
      if (!isCheck(check)) return check
      moulds.finish(check)
      return done('提交成功')
    },
    'routineImplementHead/toVoid': ({ ids }: { ids: string[] }, { user }) => {
      if (!user.businessManager) return refuse(400, '作废失败，非业务管理员')
      const found = ids.map(findCheck)
      if (!found.length || found.some(check => !check)) return unknown
      if (found.some(check => check!.status === '3' || check!.routineCycle === '7')) return refuse(400, '单据已作废或不能作废')
      for (const check of found) check!.status = '3'
      return done('作废成功')
    },

    'routineHandleHead/queryPageIn': ({ id, keyword, ...page }: { id?: string; keyword?: string } & Paged) =>
      rowsOf(
        handlings
          .filter(handling => !id || handling.id === id)
          .filter(({ routineNo, moldNo, moldName }) => holds(keyword, routineNo, moldNo, moldName))
          .map(handlingView),
        page,
      ),
    'routineHandleHead/saveHead': (sent: SpotCheckHandling) => {
      const handling = writeHandling(sent)
      return 'check' in handling ? done('保存成功') : handling
    },
    'routineHandleHead/saveSubHead': (sent: SpotCheckHandling, { user }) => {
      const handling = writeHandling(sent)
      if (!('check' in handling)) return handling
      const fault = moulds.handle(handling, user)
      return fault ? refuse(400, fault) : done('提交成功')
    },
  }
}
