/*
 * Serves the lists and details of work orders and adds the links of this module to the menu. A
 * page request passes through filterOrders and pageOf before orderRow builds the rows, while
 * requests for one order go through forOrder, which refuses unknown codes. Orders are only read
 * here; the views come from orderViews.
 */
import type { OrderQuery } from '@/business/workOrders/service'
import type { PageRequest } from '@/kit/pagedList'
import { define } from '../../../src/api/define'
import type { Edition } from '../../accounts'
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { prodLines, workshops } from '../../production/machines'
import { pageOf } from '../../records'
import { materialOf } from '../../warehouse/materials'
import type { WorkOrder } from '../../workOrders/orders'
import { settingsOf } from './settings'
import { orderViews } from './views'

/**
 * Shared refusal for an order code that cannot be found, also used by the handlers that change
 * orders and book reports.
 */
export const unknownOrder = refuse(400, '工单不存在')

const withProgress: Edition[] = ['arvelin', 'arvelin-b', 'ostrelk']
const editions: Edition[] = ['standard', 'kelvarn', ...withProgress]

/**
 * Translates the column names of a request into the fields of an order. All three fields hold
 * text, which the sorting relies on.
 */
const sortKeys = { planStartTime: 'start', planEndTime: 'end', createTime: 'createTime' } as const

/** Lists and details of work orders, and the settings of the tenants. */
export const orderLists: Trade = factory => {
  const { keyOf } = factory
  const { orders, reports, findOrder } = factory.workOrders
  const { orderRow, orderDetail, inspectionsOf, stepView } = orderViews(factory)
  // Runs once for each call of orderLists, not for each request. The editions after the path name
  // those a link is meant for.
  factory.links.push({
    module: 'wm',
    name: '工单管理',
    ids: { 'reportNoOrder/index': define.workReportEntry },
    links: [
      ['工单管理', 'wmOrder/index', ...editions],
      ['报工管理', 'wmReport/index', ...editions],
      ['审批管理', 'wmApply/index', ...editions],
      ['无工单报工', 'reportNoOrder/index', 'arvelin', 'arvelin-b'],
      ['领料申请', 'productionPicking/index', ...editions],
      ['入库申请', 'productionWarehousing/index', ...editions],
      ['订单进度', 'orderProcess/index', ...withProgress],
      ['员工工资', 'staffWages/index', 'kelvarn'],
    ],
  })

  // Every parameter is optional, and an empty one does not restrict the list.
  function filterOrders({ sidx, sort, keyword = '', ...query }: Partial<OrderQuery>) {
    // The status is tested as text because 0 is a valid filter. The planned times select
    // overlapping periods: an order from the 10th to the 20th is found for the 15th to the 25th. A
    // production unit can be a workshop or a line, and the keyword can occur in the order code,
    // material number, model name or sales order.
    const matchingOrders = orders.filter(
      ({ orderCode, status, materialNo, workshopCode, lineCode, start, end, steps, salesLine }) =>
        (!String(query.orderStatus ?? '') || status === Number(query.orderStatus)) &&
        (!query.workShopCode || workshopCode === query.workShopCode) &&
        (!query.productionUnitCode || [workshopCode, lineCode].includes(query.productionUnitCode)) &&
        (!query.planStartTime || end >= query.planStartTime) &&
        (!query.planEndTime || start <= query.planEndTime) &&
        (!query.hasRecord || steps.some(step => reports.reportsOf(step).length)) &&
        [orderCode, materialNo, materialOf(materialNo)!.modelName, salesLine?.omOrder].some(text => text?.includes(keyword)),
    )
    if (!sidx) return matchingOrders
    const textOf = (order: WorkOrder) => order[sortKeys[sidx]]
    // Any direction other than 'ascending' sorts in descending order.
    const sign = sort === 'ascending' ? 1 : -1
    // sort works in place, but on the new array from filter, so the shared list of orders keeps
    // its sequence.
    return matchingOrders.sort((one, other) => sign * textOf(one).localeCompare(textOf(other)))
  }

  /** Handler for an existing order. */
  const forOrder =
    (answer: (order: WorkOrder) => unknown) =>
    ({ orderCode }: { orderCode: string }) => {
      // `answer` receives only the order. A handler that also needs the user, such as
      // queryOrderDetail, therefore creates its own closure for each request.
      const order = findOrder(orderCode)
      return order ? answer(order) : unknownOrder
    }

  return {
    'kzrWmSystemSetting/query': (_: object, { user }) => settingsOf(user),

    'kzrWmWorkOrder/queryPage': (query: OrderQuery & PageRequest, { user }) => {
      // Paging comes first, so orderRow only runs for the orders on the requested page.
      const { list, total } = pageOf(filterOrders(query), query)
      return { list: list.map(order => orderRow(order, user)), total }
    },
    'kzrWmWorkOrder/queryWorkShopList': () =>
      workshops.map(({ workshopCode, workshopName }) => ({ workshopCode, workshopDesc: workshopName })),
    'kzrWmWorkOrder/queryWorkCellList': () =>
      workshops.map(({ workshopCode, workshopName }) => ({
        workshopCode,
        workshopDesc: workshopName,
        factoryId: keyOf('workCell', workshopCode),
        lineList: prodLines
          .filter(line => line.workshopCode === workshopCode)
          .map(({ plCode, plDesc }) => ({ workshopCode: plCode, workshopDesc: plDesc, factoryId: keyOf('workCell', plCode) })),
      })),

    'kzrWmWorkOrder/queryOrderDetail': ({ orderCode }: { orderCode: string }, { user }) =>
      forOrder(order => orderDetail(order, user))({ orderCode }),
    'kzrWmWorkOrder/queryInspectionList': forOrder(inspectionsOf),
    'kzrWmWorkOrder/queryProcessList': forOrder(order => order.steps.map(step => stepView(order, step))),
  }
}
