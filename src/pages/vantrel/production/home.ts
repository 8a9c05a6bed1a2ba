/*
 * Configures the task list: which filters it offers, how their values become a query, which extra
 * fields a task shows, and where its documents and issues come from. The keys in `filters` are the
 * names under which `filterQuery` finds the chosen values, so both have to be changed together.
 */
import { createIssueService } from '@/api/issues'
import type { HomeEdition } from '@/business/production/workshop/home/edition'
import { taskChoices } from '@/business/production/workshop/home/taskChoices'

/** Task list of vantrel: filters, fields and documents. */
export const home: HomeEdition = {
  filters(service) {
    const { processes, workshops, devices, reporters } = taskChoices(service)
    return [
      { key: 'processCodeList', ...processes },
      { key: 'productCode', label: '产品编码', typed: true },
      { key: 'productName', label: '产品名称', typed: true },
      { key: 'days', label: '计划时间' },
      { key: 'workShopCodeList', ...workshops },
      { key: 'deviceName', ...devices },
      { key: 'operatorsBy', ...reporters },
    ]
  },
  filterQuery({ query, queryStr }) {
    const { processCodeList, productCode, productName, days, workShopCodeList, deviceName, operatorsBy } = query
    // `days` has to be an array; if it is empty, start and end are undefined. Devices and
    // reporters are left out when none is selected, while processes and workshops are sent even as
    // empty lists. `processName` is the text belonging to the selected processes.
    return {
      processCodeList,
      processName: queryStr.processCodeList ?? '',
      productCode,
      productName,
      startTime: days[0],
      endTime: days[1],
      workShopCodeList,
      deviceName: deviceName.length ? deviceName : undefined,
      operatorsBy: operatorsBy.length ? operatorsBy : undefined,
    }
  },
  fields: [
    ['工单备注', 'workOrderRemark'],
    ['操作人', 'operatorBy'],
    ['生产名称', 'orderProductionName'],
  ],
  // The process code of the task is passed as `routeOpCode`.
  getDocuments: (service, { orderCode, processCode, productionOrderCode }) =>
    service.getApprovedDocuments({ orderCode, routeOpCode: processCode, productionOrderCode, status: 'Y', type: 'sop' }),
  issues: createIssueService('/ipem/ipm/web'),
}
