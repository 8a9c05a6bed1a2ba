/*
 * Maps the page paths of arvelin to their screens. The shared work order and progress screens come
 * first, configured with the texts and fields of arvelin, and its own pages for reports,
 * allocation and reports without an order follow. Pages are imported only when they are needed.
 */
import { screen } from '@/kit/pages/screens'
import { batchReport, processReport } from '@/business/workOrders/links'
import { progressScreens, workOrderScreens } from '@/business/workOrders/screens'
import { reporting } from '@/business/workOrders/statuses'
import { goodAllocation, noOrderRecords, noOrderReport, productCard } from './links'

/**
 * The order matters: an entry replaces a shared one with the same path if it stands below it.
 */
export default {
  ...workOrderScreens({
    listFields: [['订单备注', 'orderRemark']],
    // `show` passes the mode on as it is, while `isReport` is 1 for reporting and 0 otherwise.
    modeQuery: mode => ({ show: mode, isReport: mode === reporting ? 1 : 0 }),
    unreadableText: '该工位数据返回错误',
    plannedWord: '任务',
  }),
  ...progressScreens,

  'orderReport/report': screen(() => import('./report/OrderReport.vue'), {}, processReport),
  'orderReport/reportBatch': screen(
    () => import('@/business/workOrders/report/BatchReport.vue'),
    { alwaysCounts: true },
    batchReport,
  ),
  'orderReport/gpAllocation': screen(() => import('./allocation/GoodAllocation.vue'), {}, goodAllocation),

  // Reports without a work order.
  'reportNoOrder/index': screen(() => import('./choices/ReportNoOrder.vue')),
  'wmReport/productChoose': screen(() => import('./choices/ChooseProduct.vue')),
  'wmReport/orderChoose': screen(() => import('./choices/ChooseSalesLine.vue')),
  'wmReport/cardDetail': screen(() => import('./choices/ProductCard.vue'), {}, productCard),
  'wmReport/report': screen(() => import('./report/NoOrderReport.vue'), {}, noOrderReport),
  'wmReport/reportRecord': screen(() => import('./NoOrderRecords.vue'), {}, noOrderRecords),
}
