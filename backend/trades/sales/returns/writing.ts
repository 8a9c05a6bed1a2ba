import type { FigureField, Quantity } from '@/business/sales/records'
import type { ReturnLine, SalesReturn } from '@/pages/vantrel/kzriom/returns/records'
import { done, refuse } from '../../../answers'
import type { Trade } from '../../../factory'
import type { Person } from '../../../people'
import { timeText } from '../../../records'
import { amountFault, half, isNear } from '../../../sales/amounts'
import { customerOf, placesOf } from '../../../sales/customers'
import { productOf } from '../../../sales/products'
import type { KeptReturn } from '../../../sales/returns'
import { sumOf } from '../../../warehouse/quantities'
import { orderApprovals, type SentChoice } from '../approvalWays'
import { orderedLines } from '../deliveries/orderedLines'
import { warehousesOf } from '../deliveries/places'
import { returnApprovals } from './approvals'

/** A return as it is sent: its lines in two fields, with what they come to. */
interface SentReturn extends Partial<SalesReturn>, SentChoice {
  omReturnType?: string
  returnProductList?: ReturnLine[]
  productinfoCrFormList?: ReturnLine[]
  omReturnQuantity?: Quantity
  omReturnAmount?: Quantity
  omTaxReturnAmount?: Quantity
}

const totalled: [total: keyof SentReturn, field: FigureField<ReturnLine>][] = [
  ['omReturnQuantity', 'returnUnitQuantity'],
  ['omReturnAmount', 'omReturnAmount'],
  ['omTaxReturnAmount', 'omTaxReturnAmount'],
]

/** Writing returns, and submitting them. */
export const writing: Trade = factory => {
  const { returns, newId } = factory
  const { choiceFault } = orderApprovals(factory)
  const approvals = returnApprovals(factory)
  approvals.applyFirst()

  function lineFault(line: ReturnLine, { custCode, omReturndiMension }: SentReturn, user: Person, known?: KeptReturn) {
    if (!productOf(line.omProductmodel)) return '产品不存在'
    if (!warehousesOf().some(({ sgCode }) => sgCode === line.omReturnStock)) return '退货仓库不能为空'
    if (!(Number(line.returnUnitQuantity) > 0)) return '本次退货数量不能为零'
    const counted = Number(line.returnUnitQuantity) * Number(line.meteringCoefficient)
    if (!isNear(line.omReturnQuantity, counted, half(productOf(line.omProductmodel)!.unitMeasure))) return '转换系数有误'
    let currency = customerOf(custCode)!.settlementCurrency!
    if (omReturndiMension !== 'customer') {
      const ordered = orderedLines(factory, user).find(
        ({ line: { omProductinfoid } }) => omProductinfoid === line.omProductinfoid,
      )
      if (!ordered || ordered.order.custCode !== custCode) return '订单明细不存在'
      const left = Number(ordered.line.omStockout) - returns.returned(user, ordered.line, known)
      if (Number(line.omReturnQuantity) > left) return '退货数量不能大于(已发货出库数量-已退货数量）'
      currency = ordered.order.omSettlcurrency
    }
    const { returnUnitQuantity: quantity, returnUnitPrice: price, returnTaxUnitPrice: taxPrice, omTaxrate: taxRate } = line
    const amounts = { amount: line.omReturnAmount, taxAmount: line.omTaxReturnAmount }
    return amountFault({ quantity, price, taxPrice, taxRate, ...amounts }, placesOf(currency))
  }

  function fault(sent: SentReturn, user: Person, known?: KeptReturn) {
    const { returnProductList: lines = [], omState } = sent
    if (!customerOf(sent.custCode)) return '客户有误'
    if (!['draft', 'warehousing', 'waitAudit'].includes(omState!)) return '退货单状态有误'
    if (sent.omReturnType !== 'hasDeliverReturn') return '退货类型有误'
    if (!lines.length) return '请选择产品信息'
    if (JSON.stringify(lines) !== JSON.stringify(sent.productinfoCrFormList)) return '产品信息有误'
    for (const line of lines) {
      const wrong = lineFault(line, sent, user, known)
      if (wrong) return `${line.omProductmodel}：${wrong}`
    }
    const wrong = totalled.find(
      ([total, field]) =>
        !isNear(
          sent[total],
          sumOf(lines, line => line[field]),
          0,
        ),
    )
    if (wrong) return `退货单合计(${wrong[0]})与产品不一致`
    if (omState === 'draft') return undefined
    return omState === 'warehousing' ? '退货单需要审批，请选择审批模板' : choiceFault(sent, user)
  }

  function keep(sent: SentReturn, user: Person, known?: KeptReturn) {
    const wrong = fault(sent, user, known)
    if (wrong) return refuse(400, wrong)
    const { omState, processId, ccUserList, submitRemark, productinfoCrFormList: _same, ...written } = sent
    const { customerName: custName, customerAbbr: custAbbr } = customerOf(sent.custCode)!
    const entry = Object.assign(known ?? { createdBy: user.id, createdByName: user.realName }, written, {
      id: known?.id ?? newId('salesReturn'),
      omReturnNo: known?.omReturnNo ?? sent.omReturnNo,
      omReturnDate: known?.omReturnDate ?? timeText().slice(0, 10),
      omReturndiMension: sent.omReturndiMension ?? 'order',
      custName,
      custAbbr,
    }) as KeptReturn
    if (!known) returns.returnsOf(user).unshift(entry)
    if (omState === 'draft') returns.turn(entry, 'draft')
    else approvals.start(entry, user, { processId, ccUserList, submitRemark })
    return done(omState === 'draft' ? '保存成功' : '提交成功')
  }

  return {
    'ReturnOrder/create': (sent: SentReturn, { user }) => {
      if (!sent.omReturnNo) return refuse(400, '退货单号不能为空')
      if (returns.find(user, sent.omReturnNo)) return refuse(400, `退货单号${sent.omReturnNo}已存在`)
      return keep(sent, user)
    },
    'ReturnOrder/update': (sent: SentReturn, { user }) => {
      const known = returns.returnsOf(user).find(({ id }) => id === sent.id)
      if (!known) return refuse(404, '退货单不存在')
      return known.omState === 'draft' ? keep(sent, user, known) : refuse(400, `退货单${known.omStatename}，不能修改`)
    },
    'ReturnOrder/delete/{id}': ({ id }: { id: string }, { user }) => {
      const entry = returns.find(user, id)
      if (!entry) return refuse(404, '退货单不存在')
      if (entry.omState !== 'draft') return refuse(400, '只能删除草稿')
      const book = returns.returnsOf(user)
      book.splice(book.indexOf(entry), 1)
      return done('删除成功')
    },
  }
}
