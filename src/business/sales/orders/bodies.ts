import type { ApprovalChoice } from '@/components/approval/flow'
import { isAlike } from '@/kit/typed'
import type { SalesEdition } from '../edition'
import { orderTotals } from '../lines/figures'
import { linesOf } from '../lines/newLine'
import type { OrderFile, SalesOrder, SalesOrderLine } from '../records'
import { isRefused, isUndecided } from './orderState'

/** A sales order as it is written. */
export interface OrderInHand {
  head: SalesOrder
  lines: SalesOrderLine[]
  files: OrderFile[]
}

/** What is sent of every order. */
type OrderBody = SalesOrder &
  ReturnType<typeof orderTotals> &
  Partial<ApprovalChoice> & {
    enclosureCrFormList?: OrderFile[]
  }
export type NewOrderBody = OrderBody & {
  productinfoCrFormList: SalesOrderLine[]
  /** Arvelin has the name of the merchandiser in `omMerchandiser`, and here which user he is. */
  preparedByUserId?: string
}
export type StoredOrderBody = OrderBody & {
  /** "updateorder" keeps what was changed, "confirm" submits it. */
  operationCode: 'updateorder' | 'confirm'
  /** Null: the lines stay as they are. */
  omProductInfoList: SalesOrderLine[] | null
  /** The codes of those products that need a bill of materials. */
  omProductList: string[] | null
  /** Who gets a copy, where an approver changes the lines. */
  ccUsers?: string[]
}

/** Lines as they are sent. */
export const sentLines = (lines: SalesOrderLine[], { counting }: SalesEdition) =>
  lines.map((line, index) => ({ ...line, ...counting.sent?.(line), row_id: undefined, index }))

/** Only lumbrisk and arvelin want to know more of the way than that and who gets a copy. */
export const sentChoice = (edition: SalesEdition, choice?: ApprovalChoice) => {
  if (!choice || edition.hasRemark) return choice
  const { processId, ccUserList } = choice
  return { processId, ccUserList }
}

/** A new order. `omState`: "0" keeps it, "2" submits it; with the way of its approval it is sent in "0". */
export const createBody = (
  { head, lines, files }: OrderInHand,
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

/** Without what the page fills in by itself. */
const written = (lines: SalesOrderLine[]) =>
  lines.map(line => ({ ...line, row_id: '', availableQuantity: '', omCustProductNameList: [] }))

/** A stored order. `stored`: the lines that it has. */
export const saveBody = (
  { head, lines, files }: OrderInHand,
  edition: SalesEdition,
  operationCode: StoredOrderBody['operationCode'],
  approval?: ApprovalChoice,
  stored?: SalesOrderLine[] | null,
): StoredOrderBody => ({
  ...head,
  operationCode,
  ...orderTotals(lines),
  omProductInfoList:
    // unconfirmed: the service takes the lines of a refused order
    isUndecided(head) || (isRefused(head) && !isAlike(written(lines), written(linesOf(stored, edition))))
      ? sentLines(lines, edition)
      : null,
  omProductList:
    String(head.omState) === '2'
      ? lines.filter(({ isDirectSelling }) => isDirectSelling !== 'Y').map(({ omProductmodel }) => omProductmodel)
      : null,
  ...(edition.filesGoAlong && { enclosureCrFormList: files }),
  ...sentChoice(edition, approval),
})

/** Whether its bills of material are complete is asked with the same, but for the files. */
export const withoutFiles = <Body extends object>(body: Body) => ({ ...body, enclosureCrFormList: undefined })
