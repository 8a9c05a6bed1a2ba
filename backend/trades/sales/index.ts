import type { Trade } from '../../factory'
import { approvals } from './approvals'
import { links } from './links'
import { lookups } from './lookups'
import { orders } from './orders'
import { productReplies } from './products'
import { shortages } from './shortages'
import { steps } from './steps'
import { writing } from './writing'

/** Selling: customers, what they order, and what is missing for it. */
export const sales: Trade[] = [links, lookups, productReplies, orders, writing, steps, approvals, shortages]
