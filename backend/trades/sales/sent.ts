import type { OrderFile, SalesOrder, SalesOrderLine } from '@/business/sales/records'
import { refuse } from '../../answers'
import type { Factory } from '../../factory'
import type { Person } from '../../people'
import type { KeptOrder } from '../../sales'
import { headFault, incompleteProducts, linesFault, totalsFault } from '../../sales/checks'
import { placesOf } from '../../sales/customers'
import { waysOf } from '../../sales/ways'
import type { SentChoice } from './approvalWays'

/** An order as it is sent: a new one with its lines in one field, a stored one in another. */
export interface SentOrder extends SalesOrder, SentChoice {
  productinfoCrFormList?: SalesOrderLine[]
  omProductInfoList?: SalesOrderLine[] | null
  /** The products that have a bill of materials. */
  omProductList?: string[] | null
  enclosureCrFormList?: OrderFile[]
  operationCode?: string
  /** Who gets a copy, where somebody changes an order while he decides about it. */
  ccUsers?: string[]
  /** Arvelin names here who looks after a new order, and his name in the other field. */
  preparedByUserId?: string
}
export type SentChange = SentOrder & { id: string }

/**
 * Lines are taken until the order was passed. Later none are sent, and the totals have to be those of the stored ones. An order that
 * was refused keeps its own where none are sent.
 */
export const takesLines = ({ omState }: KeptOrder) => ['0', '2', '3'].includes(omState)
export const linesAfter = (order: KeptOrder, { omProductInfoList: sent }: SentOrder) =>
  takesLines(order) ? (sent ?? (order.omState === '3' ? order.omProductInfoList : [])) : order.omProductInfoList

/** What nobody changes any more once the order was passed. */
const settled = ['custCode', 'omFaccode', 'omMerchandiser', 'omOrderdate', 'omSettlcurrency', 'omOrdertaxrate'] as const

/** What is wrong with an order that somebody sends. */
export function createChecks({ people, sales }: Factory) {
  const filesFault = (files: OrderFile[] = []) =>
    files.every(({ omEnclosurename, omEnclosuretext }) => omEnclosurename && omEnclosuretext) ? undefined : '附件有误'

  function newFault(sent: SentOrder, user: Person) {
    const { productinfoCrFormList: lines = [], omOrder, omState } = sent
    if (!['0', '2'].includes(omState)) return '订单状态有误'
    if (omOrder && sales.find(user, omOrder)) return `订单号${omOrder}已存在`
    return (
      headFault(sent, people) ??
      linesFault(lines, waysOf(user), placesOf(sent.omSettlcurrency)) ??
      totalsFault(sent, lines) ??
      filesFault(sent.enclosureCrFormList)
    )
  }

  function changeFault(order: KeptOrder, sent: SentOrder, user: Person) {
    const { omState, omStateCn } = order
    if (sent.omState !== omState) return '订单状态已变化，请刷新'
    if (!takesLines(order) && settled.some(field => String(sent[field]) !== String(order[field])))
      return `订单${omStateCn}，不能修改`
    if (!takesLines(order) && sent.omProductInfoList && !waysOf(user).comesWhole) return `订单${omStateCn}，不能修改产品`
    const lines = linesAfter(order, sent)
    const made = lines.filter(({ isDirectSelling }) => isDirectSelling !== 'Y').map(({ omProductmodel }) => omProductmodel)
    if (String(sent.omProductList ?? []) !== String(omState === '2' ? made : [])) return '产品编码列表有误'
    return (
      headFault(sent, people) ??
      (lines === order.omProductInfoList ? undefined : linesFault(lines, waysOf(user), placesOf(sent.omSettlcurrency))) ??
      totalsFault(sent, lines) ??
      filesFault(sent.enclosureCrFormList)
    )
  }

  /** Of what the user is warned before he submits an order, unless he has accepted it. */
  function warningOf(lines: SalesOrderLine[], { examineFlag }: SentOrder) {
    const incomplete = String(examineFlag) === 'true' ? [] : incompleteProducts(lines)
    const codes = incomplete.map(({ omProductmodel }) => omProductmodel).join('、')
    return codes ? `产品${codes}的BOM不完整，是否继续？` : undefined
  }

  return { filesFault, newFault, changeFault, warningOf }
}

/** Answers what is about one of the user's orders. */
export const ofOrder =
  <Sent extends { id: string }>({ sales }: Factory, act: (order: KeptOrder, sent: Sent, user: Person) => unknown) =>
  (sent: Sent, { user }: { user: Person }) => {
    const order = sales.ordersOf(user).find(({ id }) => id === sent.id)
    return order ? act(order, sent, user) : refuse(404, '订单不存在')
  }
