/*
 * Creates, changes, submits and deletes returns. Create and update first check the number or the
 * state, then share one path: the whole body is checked, the entry is written, and finally its
 * state is set or an approval started. The checks recalculate what the page sent, from quantities
 * through amounts to totals, and answer with the first fault. Changes and deletion are limited to
 * drafts.
 */
import type { FigureField, Quantity } from '@/business/sales/records'
import type { ReturnLine, SalesReturn } from '@/pages/vantrel/sales/returns/records'
import { succeed, refuse } from '../../../answers'
import type { Trade } from '../../../factory'
import type { Person } from '../../../people'
import { timeText } from '../../../records'
import { amountFault, roundingError, isNear } from '../../../sales/amounts'
import { customerOf, placesOf } from '../../../sales/customers'
import { productOf } from '../../../sales/products'
import type { ReturnRecord } from '../../../sales/returns'
import { sumOf } from '../../../warehouse/quantities'
import { orderApprovals, type ApprovalChoice } from '../orderApprovals'
import { orderedLines } from '../deliveries/orderedLines'
import { warehousesOf } from '../deliveries/places'
import { returnApprovals } from './approvals'

/** A return as it is sent, with totals. Two fields contain the same lines. */
interface ReturnBody extends Partial<SalesReturn>, ApprovalChoice {
  omReturnType?: string
  returnProductList?: ReturnLine[]
  productinfoCrFormList?: ReturnLine[]
  omReturnQuantity?: Quantity
  omReturnAmount?: Quantity
  omTaxReturnAmount?: Quantity
}

/**
 * The total omReturnQuantity adds up the quantities in sales units, not the line field that has
 * the same name as the total.
 */
const totalFields: [total: keyof ReturnBody, field: FigureField<ReturnLine>][] = [
  ['omReturnQuantity', 'returnUnitQuantity'],
  ['omReturnAmount', 'omReturnAmount'],
  ['omTaxReturnAmount', 'omTaxReturnAmount'],
]

/** Creates, changes and submits returns. */
export const writing: Trade = factory => {
  const { returns, newId } = factory
  const { choiceFault } = orderApprovals(factory)
  const approvals = returnApprovals(factory)
  // This adds an application each time it runs, so it belongs here, where the trade is set up
  // once, and not in returnApprovals, which the reading side calls too.
  approvals.addInitial()

  // Gives the first fault of a line, or undefined. The order counts: later steps rely on the
  // product being known, and on the customer, which bodyFault has checked before.
  function lineFault(line: ReturnLine, { custCode, omReturndiMension }: ReturnBody, user: Person, existing?: ReturnRecord) {
    if (!productOf(line.omProductmodel)) return '产品不存在'
    if (!warehousesOf().some(({ sgCode }) => sgCode === line.omReturnStock)) return '退货仓库不能为空'
    // Written as a negated comparison so that a missing or unreadable quantity, which becomes NaN,
    // is refused along with zero and negative ones.
    if (!(Number(line.returnUnitQuantity) > 0)) return '本次退货数量不能为零'
    // The entered quantity times the factor must give omReturnQuantity: 3 units with a factor of
    // 12 are 36. The permitted deviation depends on the product's own unit.
    const convertedQuantity = Number(line.returnUnitQuantity) * Number(line.meteringCoefficient)
    if (!isNear(line.omReturnQuantity, convertedQuantity, roundingError(productOf(line.omProductmodel)!.unitMeasure)))
      return '转换系数有误'
    let currency = customerOf(custCode)!.settlementCurrency!
    // A return by customer needs no order line and is calculated in the customer's settlement
    // currency. Otherwise the line must belong to an order of the same customer, and the currency
    // of that order applies.
    if (omReturndiMension !== 'customer') {
      const orderedLine = orderedLines(factory, user).find(
        ({ line: { omProductinfoid } }) => omProductinfoid === line.omProductinfoid,
      )
      if (!orderedLine || orderedLine.order.custCode !== custCode) return '订单明细不存在'
      // The limit is compared with the converted quantity, not the entered one. With 20 shipped
      // and 4 returned, 16 passes and 17 is refused.
      const returnableQuantity = Number(orderedLine.line.omStockout) - returns.returnedQuantity(user, orderedLine.line, existing)
      if (Number(line.omReturnQuantity) > returnableQuantity) return '退货数量不能大于(已发货出库数量-已退货数量）'
      currency = orderedLine.order.omSettlcurrency
    }
    const { returnUnitQuantity: quantity, returnUnitPrice: price, returnTaxUnitPrice: taxPrice, omTaxrate: taxRate } = line
    const amounts = { amount: line.omReturnAmount, taxAmount: line.omTaxReturnAmount }
    // The currency chosen above determines to how many decimal places the amounts are checked.
    return amountFault({ quantity, price, taxPrice, taxRate, ...amounts }, placesOf(currency))
  }

  function bodyFault(body: ReturnBody, user: Person, existing?: ReturnRecord) {
    const { returnProductList: lines = [], omState } = body
    // Has to come before the lines, because lineFault and saveReturn use the customer without
    // checking again.
    if (!customerOf(body.custCode)) return '客户有误'
    if (!['draft', 'warehousing', 'waitAudit'].includes(omState!)) return '退货单状态有误'
    if (body.omReturnType !== 'hasDeliverReturn') return '退货类型有误'
    if (!lines.length) return '请选择产品信息'
    // The comparison is textual, so even a different order of the properties counts as a
    // difference. As lines is not empty here, leaving out the second field is refused too.
    if (JSON.stringify(lines) !== JSON.stringify(body.productinfoCrFormList)) return '产品信息有误'
    for (const line of lines) {
      const lineError = lineFault(line, body, user, existing)
      if (lineError) return `${line.omProductmodel}：${lineError}`
    }
    // Totals are compared with 0 as the permitted deviation, whereas the converted quantity of a
    // line gets a rounding error.
    const wrongTotal = totalFields.find(
      ([total, field]) =>
        !isNear(
          body[total],
          sumOf(lines, line => line[field]),
          0,
        ),
    )
    if (wrongTotal) return `退货单合计(${wrongTotal[0]})与产品不一致`
    if (omState === 'draft') return undefined
    // A page cannot send a return straight to the warehouse; that state is reached through a
    // passed approval. For waitAudit, the chosen template and copies are checked.
    return omState === 'warehousing' ? '退货单需要审批，请选择审批模板' : choiceFault(body, user)
  }

  function saveReturn(body: ReturnBody, user: Person, existing?: ReturnRecord) {
    // Nothing may be written before this check, because the stored entry is changed in place
    // below.
    const error = bodyFault(body, user, existing)
    if (error) return refuse(400, error)
    // The state is taken out so that the assignment cannot set it directly; it changes only
    // through setState or the start of an approval.
    const { omState, processId, ccUserList, submitRemark, productinfoCrFormList: _same, ...enteredFields } = body
    const { customerName: custName, customerAbbr: custAbbr } = customerOf(body.custCode)!
    // Later sources win, so an existing return keeps its id, number and date whatever was sent.
    // Assigning to the existing object keeps it in its place in the list.
    const entry = Object.assign(existing ?? { createdBy: user.id, createdByName: user.realName }, enteredFields, {
      id: existing?.id ?? newId('salesReturn'),
      omReturnNo: existing?.omReturnNo ?? body.omReturnNo,
      omReturnDate: existing?.omReturnDate ?? timeText().slice(0, 10),
      omReturndiMension: body.omReturndiMension ?? 'order',
      custName,
      custAbbr,
    }) as ReturnRecord
    // New returns go to the front, before their state is set or their approval starts.
    if (!existing) returns.returnsOf(user).unshift(entry)
    if (omState === 'draft') returns.setState(entry, 'draft')
    else approvals.start(entry, user, { processId, ccUserList, submitRemark })
    return succeed(omState === 'draft' ? '保存成功' : '提交成功')
  }

  return {
    'ReturnOrder/create': (body: ReturnBody, { user }) => {
      if (!body.omReturnNo) return refuse(400, '退货单号不能为空')
      if (returns.find(user, body.omReturnNo)) return refuse(400, `退货单号${body.omReturnNo}已存在`)
      return saveReturn(body, user)
    },
    'ReturnOrder/update': (body: ReturnBody, { user }) => {
      // Looks for the id only, unlike the find used for create and delete, which also accepts a
      // number.
      const existing = returns.returnsOf(user).find(({ id }) => id === body.id)
      if (!existing) return refuse(404, '退货单不存在')
      return existing.omState === 'draft'
        ? saveReturn(body, user, existing)
        : refuse(400, `退货单${existing.omStatename}，不能修改`)
    },
    'ReturnOrder/delete/{id}': ({ id }: { id: string }, { user }) => {
      const entry = returns.find(user, id)
      if (!entry) return refuse(404, '退货单不存在')
      if (entry.omState !== 'draft') return refuse(400, '只能删除草稿')
      const book = returns.returnsOf(user)
      // Removes the entry from the same list that saveReturn puts new ones into; working on a copy
      // would leave the return stored.
      book.splice(book.indexOf(entry), 1)
      return succeed('删除成功')
    },
  }
}
