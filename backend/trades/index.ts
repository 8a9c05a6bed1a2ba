import type { Trade } from '../factory'
import { approvals } from './approvals'
import { boards } from './boards'
import { files } from './files'
import { flowable } from './flowable'
import { menus } from './menus'
import { messages } from './messages'
import { outsourcing } from './outsourcing'
import { production } from './production'
import { purchasing } from './purchasing'
import { quality } from './quality'
import { newerQuality } from './quality/newer'
import { olderQuality } from './quality/older'
import { productionInspections } from './quality/production'
import { safety } from './safety'
import { users } from './users'
import { warehouse } from './warehouse'
import { workOrders } from './workOrders'
import { workReports } from './workReports'

export const trades: Trade[] = [
  users,
  menus,
  messages,
  approvals,
  flowable,
  files,
  ...warehouse,
  outsourcing,
  ...production,
  quality,
  productionInspections,
  newerQuality,
  olderQuality,
  safety,
  ...purchasing,
  ...boards,
  ...workOrders,
  ...workReports,
]
