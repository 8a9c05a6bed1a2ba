import { screen } from '@/kit/pages/screens'
import { plainWorkOrders, type WorkOrderEdition } from './edition'
import { batchReport, processRecords, processReport, requestDetail, workOrderDetail } from './links'
import { lineProgress, salesOrderLines } from './progress/links'

/**
 * The work order screens of most editions. Small factories produce by work orders. The folder `report` contains the form for a
 * report on a step: a quantity keeps the unit in which it was typed, and all other values are derived from it. Arvelin builds
 * larger forms from the same parts, also for work without an order.
 */
export function workOrderScreens(differences: Partial<WorkOrderEdition> = {}) {
  const edition = { ...plainWorkOrders, ...differences }
  return {
    'wmOrder/index': screen(() => import('./lists/OrderList.vue'), { edition }),
    'wmReport/index': screen(() => import('./lists/ReportList.vue'), { edition }),
    'wmApply/index': screen(() => import('./lists/ApprovalList.vue'), { edition }),

    'orderReport/detail': screen(() => import('./detail/OrderDetail.vue'), { edition }, workOrderDetail),
    'orderReport/report': screen(() => import('./report/ProcessReport.vue'), {}, processReport),
    'orderReport/reportBatch': screen(() => import('./report/BatchReport.vue'), {}, batchReport),
    'orderReport/reportRecord': screen(() => import('./reported/ProcessRecords.vue'), {}, processRecords),

    'my/reportRecord': screen(() => import('./reported/OwnReports.vue'), { edition }),
    'my/applyRecord': screen(() => import('./reported/OwnApprovals.vue')),

    'productionPicking/index': screen(() => import('./requests/RequestList.vue'), { kind: 'picking' }),
    'productionPicking/detail': screen(() => import('./requests/RequestDetail.vue'), { kind: 'picking' }, requestDetail),
    'productionWarehousing/index': screen(() => import('./requests/RequestList.vue'), { kind: 'warehousing' }),
    'productionWarehousing/detail': screen(() => import('./requests/RequestDetail.vue'), { kind: 'warehousing' }, requestDetail),
  }
}

/** The screens for the progress of sales orders. */
export const progressScreens = {
  // unconfirmed: the address of the list
  'orderProcess/index': screen(() => import('./progress/SalesOrders.vue')),
  'orderProcess/detail': screen(() => import('./progress/SalesOrderLines.vue'), {}, salesOrderLines),
  'orderProcess/innerDetail': screen(() => import('./progress/LineProgress.vue'), {}, lineProgress),
}
