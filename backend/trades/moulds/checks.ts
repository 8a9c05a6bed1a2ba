/*
 * Serves spot checks of moulds and the handling of failed ones. Results can be saved repeatedly
 * while a check has status '1'; submitting saves them in the same way and then finishes the check.
 * Handlings follow the same pattern, with `moulds.handle` as the final step. The shared save
 * functions return either the stored record or a refusal, and their callers tell the two apart by
 * a field that only the record has.
 */
import type { SpotCheckHandling } from '@/business/moulds/records'
import type { SpotCheckQuery, SpotCheckBody } from '@/business/moulds/service'
import { succeed, refuse } from '../../answers'
import type { Trade, UserCall } from '../../factory'
import type { Check } from '../../moulds/checks'
import { mouldFields } from '../../moulds/fields'
import { containsKeyword, isOfType, rowsOf, type PageParams } from './lookups'

const notFound = refuse(400, '点检单不存在')
/**
 * Zero and false count as entered values, which a plain truth test would reject.
 */
const isEmpty = (value: unknown) => value === undefined || value === null || value === ''

function checkView({ mould, ...check }: Check) {
  // The material is renamed to `materialAttributes`, the name that the filter of the list uses.
  const { materialProperties, ...fields } = mouldFields(mould)
  // The items are blanked because the list does not need them; they have their own request. The
  // mould is replaced by its flat fields.
  return { ...check, items: undefined, ...fields, materialAttributes: materialProperties }
}

/** Spot checks of moulds, and the handling of failed ones. */
export const spotChecks: Trade = ({ people, moulds }) => {
  const { checks, handlings, findCheck, findHandling } = moulds

  /** Saves the entered results. Returns the check, or a refusal. */
  function saveResults({ id, routineItemList }: SpotCheckBody, { user }: UserCall) {
    // All refusals come before the first write, so a refused request leaves the check unchanged.
    const check = findCheck(id)
    if (!check) return notFound
    if (check.status !== '1') return refuse(400, '点检单已点检或已作废')
    // A check without an executor can be done by any user.
    if (check.executorUser && check.executorUser !== user.id)
      return refuse(400, `只能由${people.find(person => person.id === check.executorUser)?.realName}点检`)
    // Goes through the stored items, so entries with unknown ids are ignored. For an item without
    // an entry, `find` gives undefined, which `Object.assign` skips, and the item keeps its
    // values.
    for (const item of check.items)
      Object.assign(
        item,
        routineItemList.find(entry => entry.id === item.id),
      )
    return check
  }
  // Relies on refusals having no `items` field.
  const isCheck = (result: object): result is Check => 'items' in result

  function saveHandling(body: SpotCheckHandling) {
    const handling = findHandling(body.id)
    if (!handling) return refuse(400, '处理单不存在')
    if (handling.status !== '1') return refuse(400, '异常已处理')
    // Writes into the stored handling and returns that same object, whose `check` field tells
    // callers that saving worked.
    return Object.assign(handling, body)
  }
  // Removes the linked check from the reply only. The stored handling must keep the field, since
  // the save handlers test for it.
  const handlingView = (handling: (typeof handlings)[number]) => ({
    ...handling,
    check: undefined,
    statusStr: handling.status === '1' ? '待处理' : '已处理',
  })

  return {
    'routineImplementHead/queryPageIn': ({ keyword, ...filters }: SpotCheckQuery & PageParams, { user }) => {
      // The filters work on the view, not the stored check, because the mould fields exist only
      // there. The time limits are cut to their first ten characters, compared as text and
      // inclusive at both ends. A check without a planned time drops out as soon as a limit is
      // set.
      const matchingChecks = checks
        .map(checkView)
        .filter(
          check =>
            (!filters.id || check.id === filters.id) &&
            containsKeyword(keyword, check.routineNo, check.moldName, check.moldNo, check.moldCode) &&
            (!filters.status || check.status === filters.status) &&
            isOfType(filters.moldTypeCode, check.moldTypeCode) &&
            (!filters.materialAttributes || check.materialAttributes === filters.materialAttributes) &&
            (!filters.executorUser || check.executorUser === filters.executorUser) &&
            (!filters.queryStartTime || check.planRoutineTime! >= filters.queryStartTime.slice(0, 10)) &&
            (!filters.queryEndTime || check.planRoutineTime! <= filters.queryEndTime.slice(0, 10)),
        )
      // For a single check, the service of lumbrisk returns only the result.
      const isWithoutStatus = filters.id && user.account.startsWith('lumbrisk')
      return rowsOf(isWithoutStatus ? matchingChecks.map(check => ({ ...check, status: undefined })) : matchingChecks, filters)
    },
    'routineImplementItem/queryItemList': ({ headId }: { headId: string }) => findCheck(headId)?.items ?? notFound,
    'routineImplementItem/saveItem': (body: SpotCheckBody, call) => {
      const check = saveResults(body, call)
      return isCheck(check) ? succeed('保存成功') : check
    },
    'routineImplementItem/saveSubItem': (body: SpotCheckBody, call) => {
      // Saving accepts gaps, submitting does not. Tested first, so that an incomplete submission
      // stores nothing.
      if (body.routineItemList.some(({ routineVal }) => isEmpty(routineVal))) return refuse(400, '请完善点检值')
      const check = saveResults(body, call)
      if (!isCheck(check)) return check
      // Has to follow the saving, so that the check is finished with the results just entered.
      moulds.finish(check)
      return succeed('提交成功')
    },
    'routineImplementHead/toVoid': ({ ids }: { ids: string[] }, { user }) => {
      if (!user.businessManager) return refuse(400, '作废失败，非业务管理员')
      const selectedChecks = ids.map(findCheck)
      // An empty selection is refused, and a single unknown id refuses the whole request.
      if (!selectedChecks.length || selectedChecks.some(check => !check)) return notFound
      // Tested for all selected checks before the first one changes, so either all are voided or
      // none. Those with `routineCycle` '7' cannot be voided.
      if (selectedChecks.some(check => check!.status === '3' || check!.routineCycle === '7'))
        return refuse(400, '单据已作废或不能作废')
      for (const check of selectedChecks) check!.status = '3'
      return succeed('作废成功')
    },

    'routineHandleHead/queryPageIn': ({ id, keyword, ...page }: { id?: string; keyword?: string } & PageParams) =>
      rowsOf(
        handlings
          .filter(handling => !id || handling.id === id)
          .filter(({ routineNo, moldNo, moldName }) => containsKeyword(keyword, routineNo, moldNo, moldName))
          .map(handlingView),
        page,
      ),
    'routineHandleHead/saveHead': (body: SpotCheckHandling) => {
      const handling = saveHandling(body)
      return 'check' in handling ? succeed('保存成功') : handling
    },
    'routineHandleHead/saveSubHead': (body: SpotCheckHandling, { user }) => {
      const handling = saveHandling(body)
      if (!('check' in handling)) return handling
      // Returns the reason as text if the handling cannot be completed. The entered values have
      // been stored by then and stay.
      const fault = moulds.handle(handling, user)
      return fault ? refuse(400, fault) : succeed('提交成功')
    },
  }
}
