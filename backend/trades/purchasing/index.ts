import type { Trade } from '../../factory'
import { arrivals } from './arrivals'
import { deliveries } from './deliveries'
import { inspections } from './inspections'
import { links } from './links'
import { lookups } from './lookups'
import { orderForm } from './orderForm'
import { orders } from './orders'

/** Purchasing: orders, arrivals, and the deliveries that suppliers announce. */
export const purchasing: Trade[] = [links, orders, orderForm, arrivals, inspections, deliveries, lookups]
