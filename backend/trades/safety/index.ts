/*
 * Answers the requests for safety checks: listing them, entering results place by place, moving
 * them from status to status, and filling the forms. One catalogue and one list of checks are
 * created at setup, and the handlers share them and change them in memory. Handlers that edit a
 * check by its id are wrapped in change, which finds the check and refuses it once it is
 * submitted. New or changed results must pass faultOf before they are stored. Refusals are
 * returned as replies, so a handler has to return them at once to stop.
 */
import { refuse } from '../../answers'
import type { Handler, Trade } from '../../factory'
import { pageOf, timeText } from '../../records'
import { factories } from '../../warehouse/places'
import { createCatalogue, problemLevels, recordAddressType } from './catalogue'
import { createChecks, isOpen, type Check, type EntryBody } from './checks'

interface Filters {
  status?: string
  addressCode?: string
  startRecordDate?: string
  endRecordDate?: string
  keyWord?: string
}
type PageQuery = { pageNo: number; pageSize: number }
type PlaceQuery = { recordId?: string; facCode?: string; addressId?: string; addressCode?: string }

/** Statuses from which a safety check can change to each status. */
const steps: Record<string, string[]> = {
  CONFIRMING: ['CHECKING', 'RETURNED'],
  CONFIRMED: ['CONFIRMING'],
  RETURNED: ['CONFIRMING', 'CONFIRMED'],
}

/** The safety checks of lumbrisk. */
export const safety: Trade = ({ people, links, ...ids }) => {
  links.push({ module: 'scm', name: '安全管理', links: [['安全检查', 'safety_manage/safety_check/index', 'lumbrisk']] })
  const catalogue = createCatalogue(ids)
  const { places, categories, problems } = catalogue
  // The checks must get this same catalogue, because the handlers compare the place ids of entries
  // with those in places.
  const { checks, entry, entryView, view, findCheck, faultOf } = createChecks(ids, catalogue, people)

  const notFound = refuse(400, '检查记录不存在')
  /** Handler that changes a safety check. Refuses if it is already submitted. */
  const change =
    <Data>(idOf: (data: Data) => string | undefined, act: (check: Check, ...call: Parameters<Handler>) => unknown): Handler =>
    (data, call) => {
      const check = findCheck(idOf(data))
      if (!check) return notFound
      // The check comes before the usual arguments of a handler, and what act returns is the
      // reply. The status is read on each call, so an edit is refused as soon as the check has
      // been submitted.
      return isOpen(check) ? act(check, data, call) : refuse(400, '检查记录已提交，不能修改')
    }
  const recordIdOf = ({ recordId }: { recordId?: string }) => recordId

  // An addressId takes precedence, and the code counts only without one. Either way the factory
  // must match: AQ-F2-13 is not found for a check of F1. Without a facCode no place is found.
  const placeOf = ({ addressId, addressCode }: PlaceQuery, facCode?: string) =>
    places.find(place => (addressId ? place.id === addressId : place.addressCode === addressCode) && place.facCode === facCode)
  const wrongPlace = refuse(400, '该地点不属于此工厂')
  // Uses the same field names as entryView, so the app can show a new place and a checked one in
  // the same form.
  const formOf = ({ id, addressCode, addressName, items }: (typeof places)[number]) => ({
    addressId: id,
    addressCode,
    addressName,
    projects: items,
  })

  // Empty filters are skipped. The dates are compared as text, so the filters need the format that
  // timeText gives. The keyword is searched in the finished views, so it also finds names that are
  // not stored in the check, such as those of the place or the factory.
  const matches = (check: Check, { status, addressCode, startRecordDate, endRecordDate, keyWord }: Filters) => {
    const entries = check.details.map(detail => entryView(check, detail))
    return (
      (!status || check.status === status) &&
      (!addressCode || entries.some(detail => detail.addressCode === addressCode)) &&
      (!startRecordDate || check.createTime >= startRecordDate) &&
      (!endRecordDate || check.createTime <= endRecordDate) &&
      (!keyWord || JSON.stringify([view(check), entries]).includes(keyWord))
    )
  }

  const replies: Record<string, Handler> = {
    'web/record/page': ({ pageNo, pageSize, ...filters }: PageQuery & Filters) => {
      const { list, total } = pageOf(
        checks.filter(check => matches(check, filters)),
        { pageNo, pageSize },
      )
      // Filtering comes before paging, so the pages contain matching checks only. The rows have no
      // details, which the next request provides for one check.
      return { list: list.map(view), total }
    },
    'web/record/detail/{id}': ({ id }: { id: string }) => {
      const check = findCheck(id)
      return check ? { ...view(check), details: check.details.map(detail => entryView(check, detail)) } : notFound
    },
    'web/record/updateStatus': ({ id, status }: { id: string; status: string }) => {
      // This can't use change, because confirming and returning start from a submitted check,
      // which change would refuse.
      const check = findCheck(id)
      if (!check) return notFound
      // The table is read by the new status. Confirming a check twice fails, since CONFIRMED can
      // only follow CONFIRMING. A status without a row, such as CHECKING, is refused as well.
      if (!steps[status]?.includes(check.status)) return refuse(400, '检查记录状态已变化，请刷新')
      check.status = status
    },
    'web/record/deleteRecord/{id}': change(
      ({ id }: { id: string }) => id,
      check => void checks.splice(checks.indexOf(check), 1),
    ),
    'web/record/deleteRecordAddress/{id}': ({ id }: { id: string }) => {
      // The request names only the entry, so its check is searched through the details, and the
      // test for an open check is repeated here.
      const check = checks.find(({ details }) => details.some(detail => detail.id === id))
      if (!check) return refuse(400, '检查地点不存在')
      if (!isOpen(check)) return refuse(400, '检查记录已提交，不能修改')
      check.details = check.details.filter(detail => detail.id !== id)
    },
    'app/record/updateRecord': change(
      ({ id }: { id: string }) => id,
      (check, { facCode }: { facCode: string }) => void (check.facCode = facCode),
    ),

    'app/record/addRecord': ({ facCode, address }: { facCode: string; address: EntryBody }, { user }) => {
      // The place and the results are tested before an id is taken, so a refused request leaves
      // nothing behind.
      if (!placeOf(address, facCode)) return wrongPlace
      const fault = faultOf(address)
      if (fault) return refuse(400, fault)
      const id = ids.newId('safetyCheck')
      const details = [entry(address, user)]
      // Added at the front to keep the newest check first.
      checks.unshift({ id, facCode, status: 'CHECKING', createdBy: user.realName, createTime: timeText(), details })
      return { id }
    },
    'app/record/addRecordProject': change(recordIdOf, (check, { addressId, img, remark, projects }: EntryBody, { user }) => {
      // Picks the fields of an entry, so the recordId of the request is not stored with them.
      // entryView adds it from the check.
      const body = { addressId, img, remark, projects }
      const fault = faultOf(body)
      if (fault) return refuse(400, fault)
      check.details.push(entry(body, user))
    }),
    'app/record/updateRecordAddress': change(recordIdOf, (check, { id, img, remark, projects }: EntryBody & { id: string }) => {
      // faultOf reads only the projects. The empty addressId is there to satisfy the type.
      const fault = faultOf({ addressId: '', projects })
      if (fault) return refuse(400, fault)
      const detail = check.details.find(place => place.id === id)
      if (!detail) return refuse(400, '检查地点不存在')
      // The projects are replaced as a whole, not merged, and a field that the request lacks
      // clears the stored one. The place, the author and the creation time stay as they were.
      Object.assign(detail, { img, remark, projects })
    }),

    /** Form for a place. If the place is already checked, it contains the entered results. */
    'app/record/queryAddress': change(recordIdOf, (check, query: PlaceQuery) => {
      // The factory comes from the check, so a facCode in the query has no effect. Although this
      // only reads, change refuses it for a submitted check.
      const place = placeOf(query, check.facCode)
      if (!place) return wrongPlace
      const storedEntry = check.details.find(({ addressId }) => addressId === place.id)
      return storedEntry ? entryView(check, storedEntry) : { recordId: check.id, ...formOf(place) }
    }),
    'app/record/queryAddressForNew': (query: PlaceQuery) => {
      // There is no check yet, so the query itself must name the factory.
      const place = placeOf(query, query.facCode)
      return place ? formOf(place) : wrongPlace
    },
    'app/record/queryValidFactoryList': () => factories.map(({ code, name }) => ({ facCode: code, facName: name })),
    'app/record/queryAddressList': () => places,

    'web/address/page': ({ keyword = '', facCode, ...page }: PageQuery & { keyword?: string; facCode?: string }) =>
      pageOf(
        places.filter(
          place =>
            (!facCode || place.facCode === facCode) &&
            [place.addressName, place.addressCode].some(text => text.includes(keyword.trim())),
        ),
        page,
      ),
    'web/problemCategory/list': () => categories,
    'web/problemMeasure/page': ({
      problemDesc = '',
      problemLevelCode,
      problemCategoryId,
      ...page
    }: PageQuery & Partial<(typeof problems)[number]>) =>
      pageOf(
        problems.filter(
          problem =>
            problem.problemDesc.includes(problemDesc) &&
            (!problemLevelCode || problem.problemLevelCode === problemLevelCode) &&
            (!problemCategoryId || problem.problemCategoryId === problemCategoryId),
        ),
        page,
      ),
    'web/systemConfig/currentConfig': () => ({ recordAddressType }),
    'web/common/queryDictionaryDataList/{typeCode}': () => problemLevels,
    'web/config/queryProductionPersonnelList': () => people.map(({ id, realName }) => ({ id, name: realName })),
  }
  // The keys above leave out the common prefix: 'web/record/page' is served as
  // 'yscm/web/record/page'.
  return Object.fromEntries(Object.entries(replies).map(([ending, handler]) => [`yscm/${ending}`, handler]))
}
