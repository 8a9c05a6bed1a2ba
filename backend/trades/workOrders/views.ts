/*
 * Converts work orders into the records that the clients show, in three layers: a step, a row that
 * contains its steps, and a detail that extends the row. Quantities come from the shared reports,
 * while materials, workshops and inspections are looked up as needed. The user matters only for
 * fields that differ between editions, which are chosen by the folder of the account. Nothing here
 * changes an order.
 */
import dayjs from 'dayjs'
import type { WorkOrder as WorkOrderRecord, WorkOrderProcess } from '@/business/workOrders/records'
import { accountOf } from '../../accounts'
import type { Factory } from '../../factory'
import type { Person } from '../../people'
import { prodLines, workshops } from '../../production/machines'
import { stateOf } from '../../quality/tasks'
import { materialOf } from '../../warehouse/materials'
import { progress, round, sumOf } from '../../warehouse/quantities'
import { finished, type WorkOrder } from '../../workOrders/orders'
import type { Step } from '../../workOrders/steps'
import { fileAddress } from '../files'
import { basicInfo } from './basics'

/**
 * The numbers have gaps, and a status without an entry would leave orderStatusCn undefined.
 */
const statusNames: Record<number, string> = {
  0: '未发布',
  1: '准备',
  2: '生产中',
  3: '临时下线',
  5: '完工',
  11: '物料异常',
  12: '工艺异常',
}

const portalFile = 'product.png'

const packingMethod = {
  packingMethodName: '木箱',
  packingRemark: '每箱 10 件，内衬防潮纸',
  fileList: [{ thumbnailUrlForApp: portalFile }, { thumbnailUrlForApp: portalFile }],
}

/** Picture of an order, in the field that the edition expects. Some orders have none. */
function picturesFor({ folder }: { folder: string }, order: WorkOrder) {
  // This test comes first, so the material has no picture in any edition.
  if (order.materialNo === 'M-2004') return {}
  // Editions are matched by the start of the folder name, so variants with the same prefix share a
  // field layout.
  if (folder.startsWith('_arvelin')) return { filelist: [{ thumbnailUrlForApp: portalFile }, { thumbnailUrlForApp: portalFile }] }
  if (folder.startsWith('_ostrelk')) return { thumbnailUrl: portalFile, thumbnailUrlForApp: portalFile }
  // This edition gets an address built by fileAddress, where the two above get the bare file name.
  return folder.startsWith('_kelvarn') ? { imgUrl: fileAddress(`/uploads/${portalFile}`) } : {}
}

function delayOf({ end, status }: WorkOrder) {
  // Counts whole days from the planned end to the start of today. If the end is midnight of the
  // 10th, the 12th gives 2, and the 10th itself gives 0, which is not yet late.
  const days = dayjs().startOf('day').diff(dayjs(end), 'day')
  // A finished order reads as normal however late it was.
  return days > 0 && status !== finished ? `逾期${days}天` : '正常'
}

/** Status of the warehouse: "已领料", "部分领料" or "未领料" for the verb "领料". */
function stateName(quantities: [requested: number, handled: number][], verb: string) {
  // The result of `progress` picks the prefix, so `done` with the verb "入库" gives "已入库".
  const state = progress(quantities)
  return `${{ todo: '未', partial: '部分', done: '已' }[state]}${verb}`
}

/** Creates the functions that convert work orders into replies. */
export function orderViews({ workOrders: { reports } }: Pick<Factory, 'workOrders'>) {
  function stepView(order: WorkOrder, step: Step): WorkOrderProcess {
    const good = reports.goodOf(step)
    // The approval text needs the check for an empty list, because `every` is true for no reports
    // and would show an unreported step as approved. A single unconfirmed report keeps the step at
    // "待审批".
    const stepReports = reports.reportsOf(step)
    // processPercent is a fraction, not a percentage: 10 good pieces of 20 give 0.5. The sequence
    // flag is null for steps without sequence control, and otherwise tells whether arrivedAt
    // yields anything for the step.
    return {
      processId: step.id,
      processCode: step.processCode,
      processName: step.processName,
      orderCode: order.orderCode,
      productCode: order.materialNo,
      workShopCode: order.workshopCode,
      stationList: step.stations,
      processPercent: round(good / order.quantity),
      needNumber: order.quantity,
      confirmNumber: good,
      unqualifiedNumber: reports.badOf(step),
      toDoNumber: reports.openOf(order, step),
      seqControlFlag: step.isSequential ? (reports.arrivedAt(order, step) ? '1' : '0') : null,
      accountStatus: stepReports.length ? (stepReports.every(({ confirmedBy }) => confirmedBy) ? '已审批' : '待审批') : undefined,
    }
  }

  function orderRow(order: WorkOrder, user: Person): WorkOrderRecord {
    const { modelName, modelSpec } = materialOf(order.materialNo)!
    // Only the last step counts towards the order, since the same piece passes through every step.
    // With 10, 8 and 5 good pieces in three steps of an order for 10, the order has 5 and stands
    // at 0.5. An order therefore needs at least one step.
    const good = reports.goodOf(order.steps.at(-1)!)
    // The workshop code has to exist in `workshops`, as the lookup has no fallback.
    return {
      orderCode: order.orderCode,
      orderStatus: order.status,
      orderStatusCn: statusNames[order.status],
      planStartTime: order.start,
      planEndTime: order.end,
      productCode: order.materialNo,
      productName: modelName,
      productSpec: modelSpec,
      confirmNumber: good,
      productionNumber: order.quantity,
      completePercent: round(good / order.quantity),
      delayContent: delayOf(order),
      workOrderRemark: order.remark,
      orderRemark: order.salesLine ? '按合同交期分批发货' : '',
      salesOrder: order.salesLine?.omOrder ?? '',
      workShopCode: order.workshopCode,
      workShopName: workshops.find(({ workshopCode }) => workshopCode === order.workshopCode)!.workshopName,
      processList: order.steps.map(step => stepView(order, step)),
      ...picturesFor(accountOf(user), order),
    }
  }

  /** Inspections of an order with their current results. */
  const inspectionsOf = ({ inspections }: WorkOrder) =>
    inspections.map(task => ({
      checkCode: task.checkoutCode,
      checkType: String(task.businessScenario),
      createdTime: task.createTime,
      checkoutTime: task.checkoutTime,
      result: stateOf(task) === '4' ? (task.checkoutResult === '1' ? '成功(OK)' : '失败(NG)') : null,
    }))

  /** Details of an order, in addition to the fields of its row. */
  function orderDetail(order: WorkOrder, user: Person): WorkOrderRecord {
    // Takes the first match in list order, not the earliest by time. The type is compared as text
    // because inspectionsOf converts the scenario to a string, and the result stays null until the
    // task reaches state '4'.
    const firstInspection = inspectionsOf(order).find(({ checkType, result }) => checkType === '5' && result)
    // The lines of all issues are pooled, so the picking status covers the order as a whole and
    // not a single document.
    const issueLines = order.issues.flatMap(({ lines }) => lines)
    // Receipts of 40 and 30 pieces give 70, which is then held against the planned quantity.
    const receivedQuantity = sumOf(
      order.receipts.flatMap(({ lines }) => lines),
      line => line.receivedQuantity,
    )
    // The row is spread first, so a field of the same name added below would replace that of the
    // row.
    return {
      ...orderRow(order, user),
      productionUnitName: prodLines.find(({ plCode }) => plCode === order.lineCode)!.plDesc,
      productLineName: order.steps.map(({ processName }) => processName).join('-'),
      pickingStatusCn: stateName(
        issueLines.map(line => [line.requestedQuantity, line.issuedQuantity]),
        '领料',
      ),
      // Compared with the planned quantity, not only with the goods that were handed over.
      inventoryStatusCn: stateName([[order.quantity, receivedQuantity]], '入库'),
      stockInQuantity: receivedQuantity,
      redundantNumber: 0,
      basicInfo: basicInfo(order.materialNo),
      packingMethodVo: accountOf(user).folder.startsWith('_arvelin') ? packingMethod : null,
      // An inspection without a result does not count yet.
      firstCheck: !!firstInspection,
      firstCheckTime: firstInspection?.checkoutTime,
      firstCheckResult: firstInspection ? firstInspection.result === '成功(OK)' : null,
    }
  }

  return { stepView, orderRow, orderDetail, inspectionsOf }
}
