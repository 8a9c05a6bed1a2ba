import type { ApprovalChoice } from '@/components/approval/flow'
import { isAlike } from '@/kit/mergeForm'
import type { SalesEdition } from '../edition'
import { orderTotals } from '../lines/figures'
import { linesOf } from '../lines/newLine'
import type { OrderFile, SalesOrder, SalesOrderLine } from '../records'
import { isRefused, isUndecided } from './orderState'

/** The data of an order form. */
export interface OrderFormData {
  head: SalesOrder
  lines: SalesOrderLine[]
  files: OrderFile[]
}

/** The request fields that new and stored orders have in common. */
type OrderBody = SalesOrder &
  ReturnType<typeof orderTotals> &
  Partial<ApprovalChoice> & {
    enclosureCrFormList?: OrderFile[]
  }
export type NewOrderBody = OrderBody & {
  productinfoCrFormList: SalesOrderLine[]
  /** Arvelin sends the id of the responsible user here, and the name in `omMerchandiser`. */
  preparedByUserId?: string
}
export type StoredOrderBody = OrderBody & {
  /** "updateorder" saves changes, "confirm" submits the order. */
  operationCode: 'updateorder' | 'confirm'
  /** Null leaves the stored lines unchanged. */
  omProductInfoList: SalesOrderLine[] | null
  /** Codes of the products that need a bill of materials. */
  omProductList: string[] | null
  /** Copy recipients, sent when an approver changes the lines. */
  ccUsers?: string[]
}

/** The lines for a request body. */
export const sentLines = (lines: SalesOrderLine[], { counting }: SalesEdition) =>
  lines.map((line, index) => ({ ...line, ...counting.fieldsForRequest?.(line), row_id: undefined, index }))

/** The chosen approval template for a request body. Only lumbrisk and arvelin send more than its id and the copy recipients. */
export const sentChoice = (edition: SalesEdition, choice?: ApprovalChoice) => {
  if (!choice || edition.hasRemark) return choice
  const { processId, ccUserList } = choice
  return { processId, ccUserList }
}

/** Request body of a new order. `omState`: "0" saves a draft, "2" submits the order. With an approval it is "0" as well. */
export const createBody = (
  { head, lines, files }: OrderFormData,
  edition: SalesEdition,
  omState: '0' | '2',
  approval?: ApprovalChoice,
): NewOrderBody => ({
  ...head,
  omState,
  ...orderTotals(lines),
  enclosureCrFormList: files,
  productinfoCrFormList: sentLines(lines, edition),
  ...sentChoice(edition, approval),
  ...(approval && { requiredApproval: 'true' }),
})

/** The lines without the fields that the page itself fills in. */
const comparableLines = (lines: SalesOrderLine[]) =>
  lines.map(line => ({ ...line, row_id: '', availableQuantity: '', omCustProductNameList: [] }))

/** Request body of a stored order. `storedLines`: its lines as the service has them. */
export const saveBody = (
  { head, lines, files }: OrderFormData,
  edition: SalesEdition,
  operationCode: StoredOrderBody['operationCode'],
  approval?: ApprovalChoice,
  storedLines?: SalesOrderLine[] | null,
): StoredOrderBody => ({
  ...head,
  operationCode,
  ...orderTotals(lines),
  omProductInfoList:
    // unconfirmed: whether the service accepts the lines of a rejected order
    isUndecided(head) || (isRefused(head) && !isAlike(comparableLines(lines), comparableLines(linesOf(storedLines, edition))))
      ? sentLines(lines, edition)
      : null,
  omProductList:
    String(head.omState) === '2'
      ? lines.filter(({ isDirectSelling }) => isDirectSelling !== 'Y').map(({ omProductmodel }) => omProductmodel)
      : null,
  ...(edition.sendsFilesWithOrder && { enclosureCrFormList: files }),
  ...sentChoice(edition, approval),
})

/** A request body without the files, as the check of the bills of materials needs it. */
export const withoutFiles = <Body extends object>(body: Body) => ({ ...body, enclosureCrFormList: undefined })
