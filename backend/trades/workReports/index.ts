/*
 * Collects the trades for work reports into one list. The menu differs from the rest: it adds its
 * links to the shared `links` as a side effect of being called and contributes no handlers.
 */
import type { Trade } from '../../factory'
import { workAccounts } from './account'
import { confirmations } from './confirmation'
import { workedHours } from './hours'
import { reportedOrders } from './orders'
import { ownReports } from './reports'
import { groupReceipts } from './stockIn'
import { wageGroups } from './wages'

const menu: Trade = ({ links }) => {
  // Each entry pairs the label with its page path, in that order.
  links.push({
    module: 'wr',
    name: '车间报工',
    links: [
      ['工位报工', '/vqlwr/stationReport/index'],
      ['个人报工', '/vqlwr/userReport/index'],
      ['班组长报工', '/vqlwr/productionReport/productionReport'],
      ['待办事项', '/vqlwr/todoEvent/index'],
      ['工单进度', '/vqlwr/orderProgress/orderProgress'],
      ['不合格处理', '/vqlwr/userCubicle/index'],
      ['工时上报', '/vqlwr/timeReport/index'],
      ['工资小组', '/vqlwr/aggregateReport/index'],
      ['报工入库', '/vqlwr/reportWarehouse/index'],
      ['工作台账', '/vqlwr/workAccount/index'],
    ],
  })
  // The empty object fulfils the contract of a trade, which returns its handlers by path.
  return {}
}

/** Work reports of all editions: reports at the stations, their confirmation, and wages. */
export const workReports = [menu, reportedOrders, ownReports, confirmations, workAccounts, workedHours, wageGroups, groupReceipts]
