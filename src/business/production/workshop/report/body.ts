import { workersToText } from '../../common/workers'
import type { TaskReportBasis } from './taskReportBasis'
import type { ReportGroup, ReportLine } from './lines'
import type { CommitItem } from './service'
import type { SharedReportFields } from './sharedFields'
import { reportTotals, totalOf } from './totals'

/** Head of a report, which applies to all its lines. */
export interface ReportHead extends SharedReportFields {
  /** Whether the products are inspected first. */
  isChecked: boolean
  /** Whether each reporter has separate quantities. */
  isForEach: boolean
}

/** An entered report. `Own`: fields of a single edition. */
export interface TaskReport<Own> {
  basis: TaskReportBasis<Own>
  head: ReportHead
  ownFields: Own
  groups: ReportGroup[]
  /** Whether the task was fed, or needs no material. */
  isFed: boolean
  /** Picking document that was scanned to find the task. */
  pickTaskNo?: string
}

const figuresOf = (line: ReportLine) => ({
  mainQuantity: line.mainQuantity,
  secondQuantity: line.secondQuantity,
  palletsNum: line.palletsNum,
  surplusPalletsNum: line.surplusPalletsNum,
  palletsPerNum: line.palletsPerNum,
  modeNum: line.modeNum,
  modeWeight: line.modeWeight,
  modeCavity: line.modeCavity,
  coefficient: line.coefficient,
  remark: line.remark,
})

const classFields = ({ quality, label, sgName, sgCode }: ReportLine) =>
  quality && {
    itemType: label,
    pushWarehouse: sgName,
    pushWarehouseCode: sgCode,
    typeCode: quality.typeCode,
    stockType: quality.basicTypeCode,
    basicTypeDesc: quality.basicTypeDesc,
  }

const deviceOf = ({ device }: ReportHead) => ({ deviceCode: device?.itemCode ?? '', deviceName: device?.itemName ?? '' })

/** Lines of a report, including quality classes without a quantity. `editionFields`: fields that an edition adds to each line. */
export const reportLines = <Own>({ basis: { task }, head, groups }: TaskReport<Own>, editionFields: object) =>
  groups.flatMap(({ material, worker, lines }) =>
    lines.map(line => ({
      ...editionFields,
      shiftName: head.shift,
      ...deviceOf(head),
      repTime: head.date,
      checkTaskNo: '',
      reportType: '2',
      productCode: material.matCode,
      productName: material.matName,
      productSpec: material.matSpec,
      mainQuantityName: material.mainUnitName,
      mainQuantityCode: material.mainUnitCode,
      secondQuantityName: material.unitName,
      secondQuantityCode: material.unitCode,
      unitUsage: material.unitUsage,
      batchNo: material.batchNo,
      proBatchNo: material.batchNo,
      fixedUnit: material.fixedUnit,
      batchPropertyList: task.batchPropertyList ?? [],
      batchType: material.batchType ?? '',
      proBatchNoList: [],
      ...figuresOf(line),
      ...classFields(line),
      ...(worker && workersToText([worker])),
    })),
  )

/** Request body of a report. `editionFields`: fields that an edition adds to the report and to its lines. */
export function reportBody<Own>(report: TaskReport<Own>, editionFields: { report: object; lines: object }) {
  const { basis, head, groups, pickTaskNo } = report
  const { orderCode, processCode, processName, productionOrderCode, cartonNum, ingredientsBatch } = basis.task
  const { processStockIn, processInputMaterial } = basis.switches
  return {
    checkFQCFlag: head.isChecked ? '1' : '0',
    reportTime: head.date,
    shiftName: head.shift,
    ...deviceOf(head),
    initDeviceName: basis.isDeviceFixed,
    ingredientsBatch: ingredientsBatch ?? '',
    ...workersToText(head.reporters),
    ...editionFields.report,
    ...reportTotals(groups),
    isRepType: '1',
    repTime: 8,
    repType: '1',
    orderCode,
    processCode,
    processName,
    productionOrderCode,
    cartonNum,
    pickTaskNo,
    list: reportLines(report, editionFields.lines),
    processSystem: { processCode, processName, productionOrderCode, processStockIn, processInputMaterial },
  }
}

/** Products for the check before a report, each with the total quantities of the report. */
export function commitItems<Own>({ basis, groups }: TaskReport<Own>): CommitItem[] {
  const { processCode, orderCode, productionOrderCode } = basis.task
  const repNum = totalOf(groups, 'mainQuantity')
  const repSubNum = totalOf(groups, 'secondQuantity')
  const commonFields = { processCode, orderCode, productionOrderCode, repNum, repSubNum }
  return groups.map(({ material }) => ({ ...commonFields, productCode: material.matCode }))
}
