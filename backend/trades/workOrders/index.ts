import { reportBasics } from './basics'
import { orderChanges } from './changes'
import { noOrderReports } from './noOrder'
import { orderLists } from './orders'
import { salesProgress } from './progress'
import { orderReports } from './reports'
import { stockRequests } from './requests'
import { wages } from './wages'

/** Work orders of small factories, with their reports, wages and stock requests. */
export const workOrders = [
  orderLists,
  orderChanges,
  reportBasics,
  orderReports,
  wages,
  noOrderReports,
  stockRequests,
  salesProgress,
]
