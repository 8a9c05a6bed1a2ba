import type { RecordQuery } from '@/business/production/workshop/reported/service'
import type { PageAsked } from '@/kit/pagedList'
import { done, refuse } from '../../answers'
import type { Factory, Trade } from '../../factory'
import type { Reported, ReportedLine } from '../../production/reports'
import { pageOf } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { sumOf } from '../../warehouse/quantities'
import { workshopList } from './workplaces'
import { steelFor, tooLittle } from './workshopReports'

/** What else vantrel and lumbrisk say of what they have made. */
interface Told extends ReportedLine {
  repWorkAccount?: string
  repWorkName?: string
  repTime?: string
  reportTime?: string
  deviceCode?: string
}

type Asked = RecordQuery & PageAsked

function recordView({ people }: Factory, { id, task, line, quantity, batchNo, reporter, time }: Reported) {
  const { modelName, modelSpec, unitName, auxiliaryUnitName } = materialOf(line.productCode)!
  const told = line as Told
  return {
    palletsNum: '',
    palletsPerNum: 12,
    surplusPalletsNum: '',
    modeCavity: 2,
    modeNum: '',
    modeWeight: 0.5,
    shiftName: '早班',
    ...told,
    id,
    batchNo,
    itemType: line.itemType ?? '',
    matCode: line.productCode,
    matName: modelName,
    matSpec: modelSpec,
    mainQuantity: quantity.toFixed(6),
    mainQuantityName: unitName,
    secondQuantityName: line.secondQuantityName || auxiliaryUnitName,
    repWorkAccount: told.repWorkAccount ?? people.find(({ realName }) => realName === reporter)?.account,
    repWorkName: told.repWorkName ?? reporter,
    reportTime: told.reportTime ?? told.repTime ?? time.slice(0, 10),
    workShopCode: task.workshopCode,
    orderCode: task.order.orderCode,
    processCode: task.process.processCode,
    productionOrderCode: task.code,
    createTime: time,
  }
}
type RecordView = ReturnType<typeof recordView>

const isAmong = (list: string[] | string | undefined, ...values: (string | undefined)[]) =>
  !list?.length || values.some(value => value && [list].flat().includes(value))
const fits = (asked: Asked) => (record: RecordView) =>
  [record.productionOrderCode, record.batchNo, record.matName].some(text => text.includes(asked.keyword ?? '')) &&
  isAmong(asked.productionOrderCode, record.productionOrderCode) &&
  isAmong(asked.orderCode, record.orderCode) &&
  isAmong(asked.processCode, record.processCode) &&
  record.matCode.includes(asked.productCode ?? '') &&
  record.matName.includes(asked.productName ?? '') &&
  record.reportTime >= (asked.reportTimeStart ?? '') &&
  record.reportTime <= (asked.reportTimeEnd || '9') &&
  isAmong(asked.repWorkAccountList, ...(record.repWorkAccount ?? '').split(',')) &&
  isAmong(asked.deviceName, record.deviceCode) &&
  isAmong(asked.workShopCode, record.workShopCode)

/** What vantrel and lumbrisk have reported, to be found again and corrected. */
export const workshopRecords: Trade = factory => {
  const { reports } = factory.production
  const find = (asked: Asked) => {
    const found = reports.all.map(reported => ({ ...recordView(factory, reported), recordId: reported.recordId }))
    return found.filter(fits(asked))
  }
  const gone = refuse(400, '产品已出库或已检验，不能变更')
  const unknown = refuse(400, '报工记录不存在')

  const unitsOf = ({ itemCodes }: { itemCodes: string[] }) =>
    itemCodes.flatMap(code => {
      const material = materialOf(code)
      if (!material) return []
      const { unitName, unitMeasure, auxiliaryUnitName, auxiliaryUnitMeasure, coefficient, fixedUnit } = material
      return {
        itemCode: code,
        meteringName: unitName,
        meteringUnitMeasure: unitMeasure,
        unitName: auxiliaryUnitName,
        unitMeasure: auxiliaryUnitMeasure,
        coefficient,
        fixedUnit,
      }
    })

  return {
    'ime/web/kzrMeWorkOrderOperateRecord/getReportRecord': (asked: Asked) => {
      const found = find(asked)
      const groups = [...new Set(found.map(({ recordId }) => recordId))].map(id => {
        const details = found.filter(({ recordId }) => recordId === id)
        return { ...details[0], details }
      })
      return {
        ...pageOf(groups, asked),
        mainQuantity: sumOf(found, ({ mainQuantity }) => mainQuantity),
        secondQuantity: sumOf(found, ({ secondQuantity }) => secondQuantity),
      }
    },
    'ime/web/kzrMeWorkOrderOperateRecord/getDetailReportRecord': (asked: Asked) => pageOf(find(asked), asked),
    'ime/web/kzrMeWorkOrderOperateRecord/updateRep': ({ id, ...line }: Told & { id: string }, { user }) => {
      const reported = reports.all.find(known => known.id === id)
      if (!reported) return unknown
      const isProduct = reported.line.productCode === reported.task.order.materialNo
      const used = steelFor(reported.task, isProduct ? Number(line.mainQuantity) - reported.quantity : 0)
      if (used.missing) return tooLittle(user, used)
      return reports.correct(reported, { ...reported.line, ...line }) ? done('变更成功') : gone
    },
    'ime/web/kzrMeWorkOrderOperateRecord/deleteRep': ({ id }: { id: string }) => {
      const reported = reports.all.find(known => known.id === id)
      if (!reported) return unknown
      return reports.remove(reported) ? done('删除成功') : gone
    },
    'ime/web/kzrMeWorkOrderOperateRecord/getUnitsByItemcodes': unitsOf,
    'ime/web/kzrMeWorkOrderOperateRecord/getUnitsByItemCodes': unitsOf,
    'ime/web/kzrMeWorkOrderOperateRecord/getWorkShopBySetting': () => workshopList,
  }
}
