import type { OrderFile, SalesOrder, SalesOrderLine } from '@/business/sales/records'
import { refuse } from '../../answers'
import type { Factory } from '../../factory'
import type { Person } from '../../people'
import type { OrderRecord } from '../../sales/index'
import { headFault, incompleteProducts, linesFault, totalsFault } from '../../sales/checks'
import { placesOf } from '../../sales/customers'
import { salesRulesOf } from '../../sales/salesRules'
import type { ApprovalChoice } from './orderApprovals'

/** An order as it is sent. New orders have their lines in `productinfoCrFormList`, stored ones in `omProductInfoList`. */
export interface OrderBody extends SalesOrder, ApprovalChoice {
  productinfoCrFormList?: SalesOrderLine[]
  omProductInfoList?: SalesOrderLine[] | null
  /** Codes of the products that need a bill of materials. */
  omProductList?: string[] | null
  enclosureCrFormList?: OrderFile[]
  operationCode?: string
  /** Accounts that get a copy, if an approver changes the order. */
  ccUsers?: string[]
  /** arvelin sends the id of the merchandiser of a new order here, and the name in `omMerchandiser`. */
  preparedByUserId?: string
}
export type OrderChangeBody = OrderBody & { id: string }

/** Whether the lines of an order can still be changed. */
export const canChangeLines = ({ omState }: OrderRecord) => ['0', '2', '3'].includes(omState)
/** Lines of an order after a change. An approved order keeps its lines, and so does a returned one (state "3") if none are sent. */
export const linesAfterChange = (order: OrderRecord, { omProductInfoList: bodyLines }: OrderBody) =>
  canChangeLines(order) ? (bodyLines ?? (order.omState === '3' ? order.omProductInfoList : [])) : order.omProductInfoList

/** Fields that cannot be changed once the order is approved. */
const fixedFields = ['custCode', 'omFaccode', 'omMerchandiser', 'omOrderdate', 'omSettlcurrency', 'omOrdertaxrate'] as const

/** Checks of orders that are created or changed. Each returns an error message, or undefined. */
export function createChecks({ people, sales }: Factory) {
  const filesFault = (files: OrderFile[] = []) =>
    files.every(({ omEnclosurename, omEnclosuretext }) => omEnclosurename && omEnclosuretext) ? undefined : '附件有误'

  function newFault(body: OrderBody, user: Person) {
    const { productinfoCrFormList: lines = [], omOrder, omState } = body
    if (!['0', '2'].includes(omState)) return '订单状态有误'
    if (omOrder && sales.find(user, omOrder)) return `订单号${omOrder}已存在`
    return (
      headFault(body, people) ??
      linesFault(lines, salesRulesOf(user), placesOf(body.omSettlcurrency)) ??
      totalsFault(body, lines) ??
      filesFault(body.enclosureCrFormList)
    )
  }

  function changeFault(order: OrderRecord, body: OrderBody, user: Person) {
    const { omState, omStateCn } = order
    if (body.omState !== omState) return '订单状态已变化，请刷新'
    if (!canChangeLines(order) && fixedFields.some(field => String(body[field]) !== String(order[field])))
      return `订单${omStateCn}，不能修改`
    if (!canChangeLines(order) && body.omProductInfoList && !salesRulesOf(user).sendsAllLines)
      return `订单${omStateCn}，不能修改产品`
    const lines = linesAfterChange(order, body)
    const producedCodes = lines
      .filter(({ isDirectSelling }) => isDirectSelling !== 'Y')
      .map(({ omProductmodel }) => omProductmodel)
    if (String(body.omProductList ?? []) !== String(omState === '2' ? producedCodes : [])) return '产品编码列表有误'
    return (
      headFault(body, people) ??
      (lines === order.omProductInfoList ? undefined : linesFault(lines, salesRulesOf(user), placesOf(body.omSettlcurrency))) ??
      totalsFault(body, lines) ??
      filesFault(body.enclosureCrFormList)
    )
  }

  /** Warning that the user has to accept before the order is submitted. Undefined if there is none, or it was accepted. */
  function warningOf(lines: SalesOrderLine[], { examineFlag }: OrderBody) {
    const incomplete = String(examineFlag) === 'true' ? [] : incompleteProducts(lines)
    const codes = incomplete.map(({ omProductmodel }) => omProductmodel).join('、')
    return codes ? `产品${codes}的BOM不完整，是否继续？` : undefined
  }

  return { filesFault, newFault, changeFault, warningOf }
}

/** Wraps a handler that needs an order of the user. Fails if the order does not exist. */
export const orderHandler =
  <Body extends { id: string }>({ sales }: Factory, act: (order: OrderRecord, body: Body, user: Person) => unknown) =>
  (body: Body, { user }: { user: Person }) => {
    const order = sales.ordersOf(user).find(({ id }) => id === body.id)
    return order ? act(order, body, user) : refuse(404, '订单不存在')
  }
