/*
 * Joins the trades of the separate areas into one flat list. Each trade is a function that takes a
 * factory and returns its handlers by path, so loading this list does not yet create any handlers
 * or records.
 */
import type { Trade } from '../factory'
import { approvals } from './approvals'
import { boards } from './boards'
import { equipment } from './equipment'
import { files } from './files'
import { flowable } from './flowable'
import { issues } from './issues'
import { menus } from './menus'
import { messages } from './messages'
import { moulds } from './moulds'
import { outsourcing } from './outsourcing'
import { rejections } from './outsourcing/rejections'
import { outsourcedSteps } from './outsourcing/steps'
import { production } from './production'
import { purchasing } from './purchasing'
import { quality } from './quality'
import { newerQuality } from './quality/newer'
import { olderQuality } from './quality/older'
import { productionInspections } from './quality/production'
import { safety } from './safety'
import { sales } from './sales'
import { users } from './users'
import { warehouse } from './warehouse'
import { workOrders } from './workOrders'
import { workReports } from './workReports'

/**
 * Entries with a spread are modules that export an array of trades, the others export a single
 * one. Spreading a single trade would fail on loading, because a function is not iterable.
 */
export const trades: Trade[] = [
  users,
  menus,
  messages,
  approvals,
  flowable,
  files,
  ...warehouse,
  outsourcing,
  outsourcedSteps,
  rejections,
  ...production,
  quality,
  productionInspections,
  newerQuality,
  olderQuality,
  safety,
  ...purchasing,
  ...sales,
  ...boards,
  ...workOrders,
  ...workReports,
  ...equipment,
  ...moulds,
  ...issues,
]
