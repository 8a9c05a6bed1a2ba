import { refuse } from '../../answers'
import type { Handler, Trade } from '../../factory'
import { pageOf, timeText } from '../../records'
import { factories } from '../../warehouse/places'
import { createCatalogue, problemLevels, recordAddressType } from './catalogue'
import { createChecks, isOpen, type Check, type Sent } from './checks'

interface Filters {
  status?: string
  addressCode?: string
  startRecordDate?: string
  endRecordDate?: string
  keyWord?: string
}
type PageQuery = { pageNo: number; pageSize: number }
type Wanted = { recordId?: string; facCode?: string; addressId?: string; addressCode?: string }

/** From where a safety check comes to each status. */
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
  const { checks, entry, entryView, view, find, faultOf } = createChecks(ids, catalogue, people)

  const gone = refuse(400, '检查记录不存在')
  /** Changes a safety check that is still open. */
  const change =
    <Data>(idOf: (sent: Data) => string | undefined, act: (check: Check, ...call: Parameters<Handler>) => unknown): Handler =>
    (sent, call) => {
      const check = find(idOf(sent))
      if (!check) return gone
      return isOpen(check) ? act(check, sent, call) : refuse(400, '检查记录已提交，不能修改')
    }
  const ofRecord = ({ recordId }: { recordId?: string }) => recordId

  const placeOf = ({ addressId, addressCode }: Wanted, facCode?: string) =>
    places.find(place => (addressId ? place.id === addressId : place.addressCode === addressCode) && place.facCode === facCode)
  const unknown = refuse(400, '该地点不属于此工厂')
  const formOf = ({ id, addressCode, addressName, items }: (typeof places)[number]) => ({
    addressId: id,
    addressCode,
    addressName,
    projects: items,
  })

  const matches = (check: Check, { status, addressCode, startRecordDate, endRecordDate, keyWord }: Filters) => {
    const entries = check.details.map(found => entryView(check, found))
    return (
      (!status || check.status === status) &&
      (!addressCode || entries.some(found => found.addressCode === addressCode)) &&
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
      return { list: list.map(view), total }
    },
    'web/record/detail/{id}': ({ id }: { id: string }) => {
      const check = find(id)
      return check ? { ...view(check), details: check.details.map(found => entryView(check, found)) } : gone
    },
    'web/record/updateStatus': ({ id, status }: { id: string; status: string }) => {
      const check = find(id)
      if (!check) return gone
      if (!steps[status]?.includes(check.status)) return refuse(400, '检查记录状态已变化，请刷新')
      check.status = status
    },
    'web/record/deleteRecord/{id}': change(
      ({ id }: { id: string }) => id,
      check => void checks.splice(checks.indexOf(check), 1),
    ),
    'web/record/deleteRecordAddress/{id}': ({ id }: { id: string }) => {
      const check = checks.find(({ details }) => details.some(found => found.id === id))
      if (!check) return refuse(400, '检查地点不存在')
      if (!isOpen(check)) return refuse(400, '检查记录已提交，不能修改')
      check.details = check.details.filter(found => found.id !== id)
    },
    'app/record/updateRecord': change(
      ({ id }: { id: string }) => id,
      (check, { facCode }: { facCode: string }) => void (check.facCode = facCode),
    ),

    'app/record/addRecord': ({ facCode, address }: { facCode: string; address: Sent }, { user }) => {
      if (!placeOf(address, facCode)) return unknown
      const fault = faultOf(address)
      if (fault) return refuse(400, fault)
      const id = ids.newId('safetyCheck')
      const details = [entry(address, user)]
      checks.unshift({ id, facCode, status: 'CHECKING', createdBy: user.realName, createTime: timeText(), details })
      return { id }
    },
    'app/record/addRecordProject': change(ofRecord, (check, { addressId, img, remark, projects }: Sent, { user }) => {
      const sent = { addressId, img, remark, projects }
      const fault = faultOf(sent)
      if (fault) return refuse(400, fault)
      check.details.push(entry(sent, user))
    }),
    'app/record/updateRecordAddress': change(ofRecord, (check, { id, img, remark, projects }: Sent & { id: string }) => {
      const fault = faultOf({ addressId: '', projects })
      if (fault) return refuse(400, fault)
      const found = check.details.find(known => known.id === id)
      if (!found) return refuse(400, '检查地点不存在')
      Object.assign(found, { img, remark, projects })
    }),

    /** A place that is checked already comes as it was entered. */
    'app/record/queryAddress': change(ofRecord, (check, wanted: Wanted) => {
      const place = placeOf(wanted, check.facCode)
      if (!place) return unknown
      const known = check.details.find(({ addressId }) => addressId === place.id)
      return known ? entryView(check, known) : { recordId: check.id, ...formOf(place) }
    }),
    'app/record/queryAddressForNew': (wanted: Wanted) => {
      const place = placeOf(wanted, wanted.facCode)
      return place ? formOf(place) : unknown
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
  return Object.fromEntries(Object.entries(replies).map(([ending, handler]) => [`yscm/${ending}`, handler]))
}
