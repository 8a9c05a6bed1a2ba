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
import type { DocumentFlow } from './trades/flowable'
import { createIssues } from './warehouse/issues'
import { createReceipts } from './warehouse/receipts'
import { createStock } from './warehouse/stock'
import { createStockTakes } from './warehouse/stockTakes'
import { createWorkOrders } from './workOrders'
import { createWorkReports } from './workReports'

/** Menu entries for the screens of one module. */
export interface LinkGroup {
  /** Code of the module in screen addresses, such as "im". */
  module: string
  /** Folders of editions in which the module has another address than usual. */
  folders?: Partial<Record<Edition, string>>
  name: string
  /** Whether the group stands on the workbench tab "更多" instead of "业务". */
  more?: true
  /** Codes of entries for permission checks, by address. Default: the last word of the address other than "index". */
  codes?: Record<string, string>
  /** Prefix of the default codes in the menus of some editions, such as "mqr_". */
  codePrefix?: string
  /** Ids of the entries that the app itself refers to, by address. */
  ids?: Record<string, string>
  /** Buttons that the user may use on each entry. "simple_btn" becomes "iqc_simple_btn" for the entry "iqc". */
  buttons?: string[]
  /**
   * An address is relative to the edition's folder of the module, or to "/pages" if it begins with "/". If editions are listed,
   * only they have the entry.
   */
  links: [label: string, address: string, ...only: Edition[]][]
}

/** A message to one user, or to everybody if `toUser` is "0". */
export interface Message {
  id: string
  toUser: string
  title: string
  text: string
  /** "1" for an announcement, "2" for a business message. */
  type: string
  time: string
  readBy: string[]
}

/** State that several trades share. Records of a single trade are created in its own file. */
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
    /** Pending and decided applications for approval. */
    applications: [] as Application[],
    /** Approval flows of the documents of lumbrisk. */
    flows: [] as DocumentFlow[],
    /** Newest first. */
    messages: [] as Message[],
    stock,
    /** Stock-out documents. Problems that users report are in `reportedIssues`. */
    issues,
    receipts,
    stockTakes: createStockTakes(stock, ids),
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

/** A call with its user. Calls that need no sign-in get the user of the standard edition. */
export type UserCall = BackendCall & { user: Person }

/**
 * Answers a call. `data` is the body, or the query if there is none, with the values of "{name}" segments. The result may be
 * anything that `Backend.reply` accepts.
 */
export type Handler = (data: never, call: UserCall) => unknown

/** Handlers of a trade by path ending. */
export type Trade = (factory: Factory) => Record<string, Handler>
