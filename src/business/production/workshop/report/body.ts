import { joinedWorkers } from '../../common/workers'
import type { TaskReportBasis } from './taskReportBasis'
import type { ReportGroup, ReportLine } from './lines'
import type { CommitItem } from './service'
import type { ReportTold } from './told'
import { reportTotals, totalOf } from './totals'

/** What is said of a report as a whole. */
export interface ReportHead extends ReportTold {
  /** It goes to an inspection first. */
  isChecked: boolean
  /** Each of the reporters says what he has made. */
  isForEach: boolean
}

/** What somebody reports of a task. `Own`: what only one edition says of it. */
export interface TaskReport<Own> {
  basis: TaskReportBasis<Own>
  head: ReportHead
  own: Own
  groups: ReportGroup[]
  /** The task got its material, or needs none. */
  isFed: boolean
  /** The document of its material, which was scanned to find it. */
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

const inClass = ({ quality, label, sgName, sgCode }: ReportLine) =>
  quality && {
    itemType: label,
    pushWarehouse: sgName,
    pushWarehouseCode: sgCode,
    typeCode: quality.typeCode,
    stockType: quality.basicTypeCode,
    basicTypeDesc: quality.basicTypeDesc,
  }

const deviceOf = ({ device }: ReportHead) => ({ deviceCode: device?.itemCode ?? '', deviceName: device?.itemName ?? '' })

/** Also of classes in which nothing was made. `told`: what an edition adds to each line. */
export const reportLines = <Own>({ basis: { task }, head, groups }: TaskReport<Own>, told: object) =>
  groups.flatMap(({ material, worker, lines }) =>
    lines.map(line => ({
      ...told,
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
      ...inClass(line),
      ...(worker && joinedWorkers([worker])),
    })),
  )

/** `told`: what an edition adds to the report, and to each of its lines. */
export function reportBody<Own>(report: TaskReport<Own>, told: { report: object; lines: object }) {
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
    ...joinedWorkers(head.reporters),
    ...told.report,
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
    list: reportLines(report, told.lines),
    processSystem: { processCode, processName, productionOrderCode, processStockIn, processInputMaterial },
  }
}

/** What the service looks at before a report: each product with what is reported in all. */
export function commitItems<Own>({ basis, groups }: TaskReport<Own>): CommitItem[] {
  const { processCode, orderCode, productionOrderCode } = basis.task
  const repNum = totalOf(groups, 'mainQuantity')
  const repSubNum = totalOf(groups, 'secondQuantity')
  const told = { processCode, orderCode, productionOrderCode, repNum, repSubNum }
  return groups.map(({ material }) => ({ ...told, productCode: material.matCode }))
}
