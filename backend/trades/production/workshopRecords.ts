/*
 * Turns reported batches into flat records that combine the report line, its task, the material
 * and the reporter, then filters them for the list pages. One list groups the records by report,
 * the other shows them singly. Corrections and deletions look up the batch by its id and leave the
 * decision whether it may still change to the report store.
 */
import type { RecordQuery } from '@/business/production/workshop/reported/service'
import type { PageRequest } from '@/kit/pagedList'
import { succeed, refuse } from '../../answers'
import type { Factory, Trade } from '../../factory'
import type { ReportedBatch, ReportedLine } from '../../production/reports'
import { pageOf } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { sumOf } from '../../warehouse/quantities'
import { workshopList } from './workplaces'
import { steelFor, steelShortage } from './workshopReports'

/** Additional fields of report lines from vantrel and lumbrisk. */
interface ReportLine extends ReportedLine {
  repWorkAccount?: string
  repWorkName?: string
  repTime?: string
  reportTime?: string
  deviceCode?: string
}

type ReportQuery = RecordQuery & PageRequest

function recordView({ people }: Factory, { id, task, line, quantity, batchNo, reporter, time }: ReportedBatch) {
  const { modelName, modelSpec, unitName, auxiliaryUnitName } = materialOf(line.productCode)!
  // The cast only makes the additional fields readable; each of them may still be undefined.
  const reportLine = line as ReportLine
  // The order of the fields matters. Those above the spread are defaults that the line may
  // replace, while those below it replace what the line says, so the main quantity comes from the
  // batch, as text with six decimals.
  return {
    palletsNum: '',
    palletsPerNum: 12,
    surplusPalletsNum: '',
    modeCavity: 2,
    modeNum: '',
    modeWeight: 0.5,
    shiftName: '早班',
    ...reportLine,
    id,
    batchNo,
    itemType: line.itemType ?? '',
    matCode: line.productCode,
    matName: modelName,
    matSpec: modelSpec,
    mainQuantity: quantity.toFixed(6),
    mainQuantityName: unitName,
    secondQuantityName: line.secondQuantityName || auxiliaryUnitName,
    repWorkAccount: reportLine.repWorkAccount ?? people.find(({ realName }) => realName === reporter)?.account,
    repWorkName: reportLine.repWorkName ?? reporter,
    reportTime: reportLine.reportTime ?? reportLine.repTime ?? time.slice(0, 10),
    workShopCode: task.workshopCode,
    orderCode: task.order.orderCode,
    processCode: task.process.processCode,
    productionOrderCode: task.code,
    createTime: time,
  }
}
type RecordView = ReturnType<typeof recordView>

/**
 * Accepts a single code or a list of codes. A blank filter lets the record through, but once a
 * filter is set, a record without a value fails it. A single code is wrapped in a list, so it must
 * match exactly and not just as a part.
 */
const isIncluded = (list: string[] | string | undefined, ...values: (string | undefined)[]) =>
  !list?.length || values.some(value => value && [list].flat().includes(value))
/**
 * Dates are compared as text. Without an end date the limit is '9', which sorts after any date
 * whose year starts with 1 or 2. Reporter accounts may be joined by commas, so a record of two
 * workers is found by either of them.
 */
const matches = (query: ReportQuery) => (record: RecordView) =>
  [record.productionOrderCode, record.batchNo, record.matName].some(text => text.includes(query.keyword ?? '')) &&
  isIncluded(query.productionOrderCode, record.productionOrderCode) &&
  isIncluded(query.orderCode, record.orderCode) &&
  isIncluded(query.processCode, record.processCode) &&
  record.matCode.includes(query.productCode ?? '') &&
  record.matName.includes(query.productName ?? '') &&
  record.reportTime >= (query.reportTimeStart ?? '') &&
  record.reportTime <= (query.reportTimeEnd || '9') &&
  isIncluded(query.repWorkAccountList, ...(record.repWorkAccount ?? '').split(',')) &&
  isIncluded(query.deviceName, record.deviceCode) &&
  isIncluded(query.workShopCode, record.workShopCode)

/** Lists, corrects and deletes the reports of vantrel and lumbrisk. */
export const workshopRecords: Trade = factory => {
  const { reports } = factory.production
  const findRecords = (query: ReportQuery) => {
    // The record id is added here because the view itself lacks it, and the grouped list needs it.
    const records = reports.all.map(reported => ({ ...recordView(factory, reported), recordId: reported.recordId }))
    return records.filter(matches(query))
  }
  const batchLocked = refuse(400, '产品已出库或已检验，不能变更')
  const reportNotFound = refuse(400, '报工记录不存在')

  const unitsOf = ({ itemCodes }: { itemCodes: string[] }) =>
    itemCodes.flatMap(code => {
      // Unknown codes are dropped, so the answer can be shorter than the request. The metering
      // fields carry the main unit, the plain unit fields the auxiliary one.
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
    'ime/web/kzrMeWorkOrderOperateRecord/getReportRecord': (query: ReportQuery) => {
      const records = findRecords(query)
      // Grouping follows the filter, so a report shows only its matching lines. Its head fields
      // come from the first of them.
      const groups = [...new Set(records.map(({ recordId }) => recordId))].map(id => {
        const details = records.filter(({ recordId }) => recordId === id)
        return { ...details[0], details }
      })
      // The totals cover the matching records of all pages, not just the page returned.
      return {
        ...pageOf(groups, query),
        mainQuantity: sumOf(records, ({ mainQuantity }) => mainQuantity),
        secondQuantity: sumOf(records, ({ secondQuantity }) => secondQuantity),
      }
    },
    'ime/web/kzrMeWorkOrderOperateRecord/getDetailReportRecord': (query: ReportQuery) => pageOf(findRecords(query), query),
    'ime/web/kzrMeWorkOrderOperateRecord/updateRep': ({ id, ...line }: ReportLine & { id: string }, { user }) => {
      const reportedBatch = reports.all.find(candidate => candidate.id === id)
      if (!reportedBatch) return reportNotFound
      const isProduct = reportedBatch.line.productCode === reportedBatch.task.order.materialNo
      // Only the change in quantity is checked for steel, as the old quantity is already reported.
      // Raising 40 to 45 asks for 5 more pieces, lowering it to 15 gives -25 and needs none. Lines
      // for other products pass 0.
      const steel = steelFor(reportedBatch.task, isProduct ? Number(line.mainQuantity) - reportedBatch.quantity : 0)
      if (steel.missingQuantity) return steelShortage(user, steel)
      // Fields that the request leaves out keep their value from the old line. A falsy result
      // means that the store refused the change.
      return reports.correct(reportedBatch, { ...reportedBatch.line, ...line }) ? succeed('变更成功') : batchLocked
    },
    'ime/web/kzrMeWorkOrderOperateRecord/deleteRep': ({ id }: { id: string }) => {
      const reportedBatch = reports.all.find(candidate => candidate.id === id)
      if (!reportedBatch) return reportNotFound
      // The store decides here too, and a refusal gives the same message as for a correction.
      return reports.remove(reportedBatch) ? succeed('删除成功') : batchLocked
    },
    'ime/web/kzrMeWorkOrderOperateRecord/getUnitsByItemcodes': unitsOf,
    'ime/web/kzrMeWorkOrderOperateRecord/getUnitsByItemCodes': unitsOf,
    'ime/web/kzrMeWorkOrderOperateRecord/getWorkShopBySetting': () => workshopList,
  }
}
