import type { Edition } from './accounts'
import type { BackendCall } from './answers'
import type { Application } from './flows'
import { createEquipment } from './equipment'
import { createIds } from './ids'
import { createReportedIssues } from './issues'
import { createMouldCare } from './moulds'
import { createPeople, type Person } from './people'
import { createProduction } from './production'
import { createPurchases } from './purchasing'
import { createInspections } from './quality'
import { createSales, createSalesLines } from './sales'
import { createDeliveries } from './sales/deliveries'
import { createReturns } from './sales/returns'
import { createSessions } from './sessions'
import type { LedFlow } from './trades/flowable'
import { createIssues } from './warehouse/issues'
import { createReceipts } from './warehouse/receipts'
import { createStock } from './warehouse/stock'
import { createTakes } from './warehouse/takes'
import { createWorkOrders } from './workOrders'
import { createWorkReports } from './workReports'

/** Links of the menus to the screens of one module. */
export interface LinkGroup {
  /** The module's word in screen addresses, such as "im". */
  module: string
  /** Where an edition names its folder of the module otherwise. */
  folders?: Partial<Record<Edition, string>>
  name: string
  /** On the workbench tab "更多" in place of "业务". */
  more?: true
  /** The code of an entry, by its address, where rights are looked up by it; else the last word of the address but "index". */
  codes?: Record<string, string>
  /** What stands before that word in the menus of some editions, such as "mqr_". */
  codePrefix?: string
  /** Where the app itself knows an entry by its id, by the address. */
  ids?: Record<string, string>
  /** Buttons that the user may use in each of its menus, such as "simple_btn" for "iqc_simple_btn". */
  buttons?: string[]
  /**
   * The address stands below the edition's folder of the module, or with a leading "/" below "/pages". Editions are named where
   * only they have the screen.
   */
  links: [label: string, address: string, ...only: Edition[]][]
}

/** A message to one user, or to "0": everybody. */
export interface Message {
  id: string
  toUser: string
  title: string
  text: string
  /** "1" for an announcement, else something of the business. */
  type: string
  time: string
  readBy: string[]
}

/** What several trades share. What a trade has alone stands in its own file. */
export function createFactory() {
  const ids = createIds()
  const stock = createStock(ids)
  const people = createPeople()
  const inspections = createInspections(ids)
  const issues = createIssues(stock, ids)
  const receipts = createReceipts(stock, ids)
  const salesLines = createSalesLines()
  const sales = createSales(ids, people)
  const deliveries = createDeliveries(ids, { people, sales, issues, stock, inspections })
  const production = createProduction(ids, stock, issues, receipts, inspections)
  return {
    people,
    sessions: createSessions(),
    links: [] as LinkGroup[],
    /** What waits for approval, or did. */
    applications: [] as Application[],
    /** The same for the documents of lumbrisk. */
    flows: [] as LedFlow[],
    /** Newest first. */
    messages: [] as Message[],
    stock,
    issues,
    receipts,
    takes: createTakes(stock, ids),
    inspections,
    production,
    equipment: createEquipment(ids, people, production.machines),
    moulds: createMouldCare(ids, people, production.moulds),
    sales,
    deliveries,
    returns: createReturns(ids, { people, sales, deliveries, receipts }),
    salesLines,
    workOrders: createWorkOrders(ids, { people, salesLines, issues, receipts }),
    workReports: createWorkReports(ids, people),
    reportedIssues: createReportedIssues(ids, people),
    purchases: createPurchases({ ...ids, stock, inspections }, people),
    ...ids,
  }
}

export type Factory = ReturnType<typeof createFactory>

/** A call with the user who sent it; the standard edition's where anybody may call. */
export type UserCall = BackendCall & { user: Person }

/** Gets the body (without one the query) together with the "{name}" fields of its ending; gives what `reply` takes too. */
export type Handler = (data: never, call: UserCall) => unknown

/** The replies of a trade by the ending of the path. */
export type Trade = (factory: Factory) => Record<string, Handler>
