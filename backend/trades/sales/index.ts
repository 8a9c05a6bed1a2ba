import type { Trade } from '../../factory'
import { approvals } from './approvals'
import { deliveries } from './deliveries'
import { links } from './links'
import { lookups } from './lookups'
import { lumbriskDocuments } from './lumbriskDocuments'
import { orders } from './orders'
import { productReplies } from './products'
import { productShow } from './productShow'
import { returns } from './returns'
import { shortages } from './shortages'
import { steps } from './steps'
import { writing } from './writing'

/** Services of sales: customers, orders, deliveries, returns and shortages. */
export const sales: Trade[] = [
  links,
  lookups,
  productReplies,
  orders,
  writing,
  steps,
  approvals,
  shortages,
  ...deliveries,
  ...returns,
  lumbriskDocuments,
  productShow,
]
