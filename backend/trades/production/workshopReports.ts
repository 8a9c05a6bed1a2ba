/*
 * Takes production reports from the workshop page and supplies the data its form needs, such as
 * output materials, machines, groups and workers. A report is validated, checked against the steel
 * available to its task and only then recorded. If it is to be inspected, one final inspection is
 * opened per product, and its result is later posted back to the batches through a callback. The
 * steel check and its error reply are exported so that corrections of reports follow the same
 * rule.
 */
import { accountOf } from '../../accounts'
import { refuse } from '../../answers'
import type { Trade, UserCall } from '../../factory'
import type { Person } from '../../people'
import { machinesFor, prodLines } from '../../production/machines'
import type { ReportedBatch, ReportedLine } from '../../production/reports'
import type { ProductionTask } from '../../production/tasks'
import { timeText } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { round, sumOf } from '../../warehouse/quantities'
import { steelPerPiece } from './output'
import { outputOf } from './reporting'
import { taskHandler, type TaskReference } from './tasks'
import { workersFor } from './workers'

/**
 * The sort numbers, not the order of the entries, put good products first. The type codes 1 and 3
 * are also the stock types that an inspection result is posted with.
 */
const classes = [
  { sort: 2, typeCode: '3', typeDesc: '不良', basicTypeCode: '3', basicTypeDesc: '不良', sgCode: 'W105', sgName: '不良品仓' },
  { sort: 3, typeCode: '31', typeDesc: '划伤', basicTypeCode: '3', basicTypeDesc: '不良', sgCode: 'W105', sgName: '不良品仓' },
  { sort: 1, typeCode: '1', typeDesc: '良品', basicTypeCode: '1', basicTypeDesc: '良品', sgCode: 'W102', sgName: '成品仓' },
].map(entry => ({ ...entry, isStockIn: '1' }))

interface ReportLineBody extends ReportedLine {
  pushWarehouse?: string
  palletsNum?: string
  surplusPalletsNum?: string
  modeNum?: string
  remark?: string
}

interface ReportBody extends TaskReference {
  checkFQCFlag: string
  repWorkAccount: string
  repWorkName: string
  repGroupCode?: string
  repGroupName?: string
  list: ReportLineBody[]
}

/**
 * Looked up once on loading, so this material must exist in the master data.
 */
const steel = materialOf('M-1001')!
/** Steel that a report needs, and how much of it is missing. Tasks that started without steel need none. */
export function steelFor(task: ProductionTask, madeQuantity: number) {
  const batches = task.fedBatches.filter(({ materialNo }) => materialNo === steel.materialNo)
  const fedQuantity = sumOf(batches, ({ quantity }) => quantity)
  const neededQuantity = round(madeQuantity * steelPerPiece)
  const missingQuantity =
    fedQuantity && madeQuantity > 0
      ? round((task.reportedQuantity + madeQuantity) * steelPerPiece - fedQuantity - task.issuedQuantity(steel.materialNo))
      : 0
  // Surplus steel makes the difference negative. It is cut to 0, which callers read as enough
  // steel.
  return { neededQuantity, missingQuantity: Math.max(0, missingQuantity) }
}

/** Error reply for missing steel. For vantrel the details are in the message, for lumbrisk in a field of their own. */
export function steelShortage(user: Person, { neededQuantity, missingQuantity }: ReturnType<typeof steelFor>) {
  const material = { itemName: steel.modelName, itemCode: steel.materialNo, sgName: '线边仓' }
  if (accountOf(user).account !== 'vantrel')
    return refuse(700, '倒冲物料不足', {
      extra: { list: [{ ...material, needQty: neededQuantity, shortageQty: missingQuantity }] },
    })
  // The message itself is JSON here, so the client has to parse it to show the material and the
  // lacking quantity.
  const details = { pickProperty: 'BF', list: [{ ...material, lackQty: missingQuantity }] }
  return refuse(700, JSON.stringify(details), { data: false })
}

const savedView = ({ id, line, quantity }: ReportedBatch) => {
  // These fields are not part of the general line type, so the cast makes them readable. They are
  // undefined if the report did not send them.
  const { pushWarehouse, palletsNum, surplusPalletsNum, modeNum, remark } = line as ReportLineBody
  return {
    id,
    productCode: line.productCode,
    productName: materialOf(line.productCode)?.modelName,
    orderStatus: 2,
    typeName: line.itemType || '待检',
    mainCount: quantity,
    secondCount: line.secondQuantity,
    palletsNum,
    surplusPalletsNum,
    modeNum,
    stockInWarehouseName: pushWarehouse,
    remark,
  }
}

/** Production reports of vantrel and lumbrisk. */
export const workshopReports: Trade = factory => {
  const { tasks, machines, moulds, reports } = factory.production
  // Gives the codes BZ01 and BZ02. The worker list hands the groups out in turn, by position after
  // filtering.
  const groups = ['甲班', '乙班'].map((groupName, at) => ({ groupCode: `BZ0${at + 1}`, groupName }))
  const withTask = taskHandler(factory)

  /**
   * Posts the result of a final inspection: accepted products go into stock, the rest counts as rejects and has to be produced
   * again.
   */
  function postInspection(batches: ReportedBatch[], accepted: number) {
    // The accepted quantity is used up batch by batch in report order. With batches of 40 and 20
    // and 50 accepted, the first gets 40 and the second 10, leaving 10 rejected.
    let remaining = accepted
    // Batches deleted since the inspection was opened are skipped, as are those that already have
    // a result, so nothing is posted twice. The rest must have a check, which holds because only
    // inspected reports pass this callback on.
    for (const reportedBatch of batches.filter(batch => reports.all.includes(batch) && !batch.check!.parts)) {
      const acceptedQuantity = Math.min(remaining, reportedBatch.quantity)
      remaining = round(remaining - acceptedQuantity)
      const [rejectedQuantity, remark] = [round(reportedBatch.quantity - acceptedQuantity), '']
      reports.check(reportedBatch, [
        {
          stockInNum: acceptedQuantity,
          stockType: '1',
          qualityType: '良品',
          warehouseCode: 'W102',
          warehouseName: '成品仓',
          remark,
        },
        { stockInNum: rejectedQuantity, stockType: '3', qualityType: '不良', warehouseCode: '', warehouseName: '', remark },
      ])
    }
  }

  const submit = withTask((task, { checkFQCFlag, list, ...body }: ReportBody, { user }) => {
    const { repWorkAccount, repWorkName, repGroupCode, repGroupName } = body
    const isChecked = checkFQCFlag === '1'
    // Lines with an empty, zero or unreadable quantity are dropped silently. The report is refused
    // only if none is left.
    const madeLines = list.filter(({ mainQuantity }) => Number(mainQuantity) > 0)
    if (!madeLines.length) return refuse(400, '请填写报工数量')
    // With an inspection the warehouse may stay open, because accepted goods are posted to W102
    // once the result is known.
    if (!isChecked && madeLines.some(({ pushWarehouseCode }) => !pushWarehouseCode)) return refuse(400, '请选择入库仓库')
    // Steel is counted only for the product of the order. Other reported materials are recorded
    // without needing any.
    const products = madeLines.filter(({ productCode }) => productCode === task.order.materialNo)
    const quantity = sumOf(products, ({ mainQuantity }) => mainQuantity)
    const steelNeed = steelFor(task, quantity)
    // This has to come before the report is recorded, or a refused report would leave its batches
    // behind.
    if (steelNeed.missingQuantity) return steelShortage(user, steelNeed)
    // The reporter and group of the whole report are defaults, since a line that has its own
    // values overrides them.
    const lines = madeLines.map(line => ({ repWorkAccount, repWorkName, repGroupCode, repGroupName, ...line }))
    const reportedBatches = reports.report(user, task, lines, isChecked)
    // The set gives one inspection per product even if it was reported in several lines: 40 and 20
    // of the same product are inspected together as 60. Without inspection the loop has nothing to
    // run over.
    for (const productCode of isChecked ? new Set(madeLines.map(line => line.productCode)) : []) {
      const productBatches = reportedBatches.filter(({ line }) => line.productCode === productCode)
      const batchNum = sumOf(productBatches, batch => batch.quantity)
      const productBatch = productBatches.map(({ batchNo }) => batchNo).join()
      // The callback keeps the batches themselves, not their quantities, so a later correction
      // counts when the result arrives.
      const onSettled = (accepted: number) => postInspection(productBatches, accepted)
      const inspection = tasks.inspectNewer(user, task, productCode, { standardType: 'FQC', batchNum, productBatch, onSettled })
      // Each batch is linked to its inspection after both exist, as the inspection needs the batch
      // numbers and the batches need the inspection.
      for (const { check } of productBatches) check!.task = inspection
    }
    return reportedBatches.map(savedView)
  })

  // Among these handlers, checkProcess tells whether a task is the last step of its order: with 5
  // steps the code must end in #50. The # keeps a code ending in #110 from passing for #10. The
  // commit check receives a list but looks only at its first task.
  return {
    'ime/web/basic/queryCurrentShiftInfo': () => ({ shiftName: '早班', reportDate: timeText().slice(0, 10) }),
    'ime/web/kzrMeWorkOrderOperateRecord/getProcessOutputMaterial': withTask(task => ({
      processStockIn: outputOf(task, factory).processStockIn.map(output => {
        const material = materialOf(output.matCode)!
        return {
          ...output,
          mainUnitCode: material.unitName,
          mainUnitName: material.unitName,
          mainUnitMeasure: material.unitMeasure,
          unitCode: material.auxiliaryUnitName,
          unitName: material.auxiliaryUnitName,
          unitMeasure: material.auxiliaryUnitMeasure,
          fixedUnit: material.fixedUnit,
          palletsPerNum: 12,
          modeWeight: 0.5,
        }
      }),
      reportUserInfo: [],
    })),
    'ime/web/kzrMeWorkOrderOperateRecord/batchGetQualityData': (queries: { matCode: string }[]) =>
      Object.fromEntries(queries.map(({ matCode }) => [matCode, classes])),
    'ime/web/kzrMeWorkOrderOperateRecord/checkProcess': withTask(task => task.code.endsWith(`#${task.order.steps * 10}`)),
    'ime/web/kzrMeWorkOrderOperateRecord/queryDeviceInfo': withTask(({ machine, process }) => {
      // Without an assigned machine, the mould is looked for on any machine that suits the
      // process. The cavities can then be known while the machine fields stay undefined.
      const candidates = machine ? [machine] : machinesFor(machines, process.processCode)
      return {
        productionEquip: machine?.deviceCode,
        productionEquipName: machine?.deviceName,
        modeCavity: moulds.find(mould => mould.machine && candidates.includes(mould.machine))?.cavities,
        equipMode: '1',
      }
    }),
    'ime/web/kzrMeWorkOrderProduction/queryPrintTemplate': ({ scenesMark }: { scenesMark: string }) =>
      scenesMark === '生产管理-APP报工打印' ? [{ templateCode: 'BG-1', templateName: '报工单' }] : [],
    'ime/web/kzrMeWorkOrderOperateRecord/getGroupList': () => groups,
    'ime/web/kzrMeWorkOrderOperateRecord/queryUserList': ({ employeeNo = '' }: { employeeNo?: string }, { user }) => ({
      list: workersFor(factory, user)
        .filter(worker => worker.employeeNo.includes(employeeNo))
        .map((worker, at) => ({ ...worker, ...groups[at % groups.length] })),
    }),
    'ime/web/kzrMeWorkOrderOperateRecord/getWorkCellList': ({ workshopCode }: { workshopCode: string }) =>
      prodLines.filter(line => line.workshopCode === workshopCode),
    'ime/web/kzrMeWorkOrderOperateRecord/getUserWorkCellList': ({ workshopCode }: { workshopCode: string }) =>
      prodLines.filter(line => line.workshopCode === workshopCode).slice(0, 1),
    'ime/web/kzrMeWorkOrderOperateRecord/checkCommit': ([taskReference]: TaskReference[], call: UserCall) =>
      withTask(task => (task.isFinished ? refuse(400, '生产任务已完成') : null))(taskReference, call),
    'ime/web/kzrMeWorkOrderOperateRecord/submitReport': submit,
    'ime/web/kzrMeWorkOrderOperateRecord/submitReportBatch': submit,
  }
}
