/*
 * Finds the first thing wrong with a delivery's lines and returns it as a text for the user, or
 * undefined. lineFault takes one line through quantity, unit conversion, warehouse, batches and
 * finally amounts, so each step can rely on those before it. The user's rules decide which unit is
 * priced, and the stock is only read, never changed. totalsFault then compares sums over the lines
 * with the totals in the request.
 */
import type { SentLine } from '@/pages/arvelin/sales/deliveries/records'
import type { Person } from '../../../people'
import { amountFault, roundingError, isNear, toNumber } from '../../../sales/amounts'
import { roundTo, type Places } from '../../../sales/figures'
import { productOf } from '../../../sales/products'
import { salesRulesOf } from '../../../sales/salesRules'
import { sumOf, type Quantity } from '../../../warehouse/quantities'
import type { Stock } from '../../../warehouse/stock'
import { warehousesOf } from './places'

interface CheckContext {
  user: Person
  /** The line needs a warehouse. */
  needsStock: boolean
  stock: Stock
  /** Decimal places of the currency. */
  places: Places
}

/** Checks the batches of a line. Weighed goods are delivered in large packages of small packets, or by the kilogram. */
function batchFault(line: SentLine, { user, stock }: CheckContext) {
  const batches = line.batchNoList ?? []
  for (const batch of batches) {
    // Both id and material must match, so a batch of another product counts as missing.
    const record = stock.records.find(({ id, materialNo }) => id === batch.shelfModelId && materialNo === line.omProductmodel)
    if (!record) return `批次${batch.batchNo}不存在`
    if (line.omDeliverstock && record.warehouseCode !== line.omDeliverstock) return `批次${batch.batchNo}不在发货仓库`
    // Two batches of 4 from a record with 6 available would each pass here, so the duplicate check
    // after the loop is needed too.
    if (toNumber(batch.quantity ?? 0) + toNumber(batch.multipleQuantity || 0) > stock.available(record))
      return `批次${batch.batchNo}可用库存不足`
  }
  if (new Set(batches.map(({ shelfModelId }) => shelfModelId)).size < batches.length) return '批次重复'
  if (user.tenantVO.subIndustryItem !== 'B' || !user.account.startsWith('arvelin') || line.omOrder) return undefined
  if (!['byLargePackage', 'byKg'].includes(String(line.saleMethod))) return '销售方式不能为空'
  if (line.saleMethod === 'byKg') return undefined
  if (!(toNumber(line.packageAmount) > 0) || !batches.length) return '按大包时，每大包、批次号不能为空'
  // With 40 packets in the batches and 20 to a package, the delivered quantity has to be 2.
  const packages = sumOf(batches, ({ unitNum }) => unitNum) / toNumber(line.packageAmount)
  return isNear(line.omDeliverquantity, packages, roundingError(Number(line.unitMeasure || 0)))
    ? undefined
    : '发货数量与批次不一致'
}

/** Returns the first error of a delivery line, or undefined. */
export function lineFault(line: SentLine, context: CheckContext) {
  // The caller must have made sure that the product exists.
  const { unitMeasure, auxiliaryUnitMeasure } = productOf(line.omProductmodel)!
  const isInAnyUnit = salesRulesOf(context.user).counts === 'anyUnit'
  const quantity = toNumber(line.omDeliverquantity)
  // Written as a negation so that NaN is refused as well.
  if (!(quantity > 0)) return '本次发货数量不能为零'
  if (roundTo(quantity, unitMeasure) !== quantity) return '数量的小数位有误'
  if (isInAnyUnit) {
    // 3 sales units with a coefficient of 12 must come to 36 main units.
    const convertedQuantity = toNumber(line.deliverUnitQuantity) * toNumber(line.meteringCoefficient)
    if (!isNear(quantity, convertedQuantity, roundingError(unitMeasure))) return '转换系数有误'
  }
  if (context.needsStock && !line.omDeliverstock) return '发货仓库不能为空'
  if (line.omDeliverstock && !warehousesOf().some(({ sgCode }) => sgCode === line.omDeliverstock)) return '发货仓库不存在'
  // Boxes are counted in whole numbers, but a partly filled box is priced by its content. Weighed goods are priced by weight.
  const boxes = quantity * toNumber(line.fzCoefficient ?? 0)
  const boxCount = toNumber(line.omFzDeliverQuantity ?? 0)
  // A coefficient rounded to six decimals is off by up to 0.0000005, which times the quantity
  // gives this tolerance. 7 pieces at 0.1 make 0.7 boxes; if 1 box is sent and the auxiliary unit
  // has no decimals, the line is priced by 0.7.
  const isCounted = !boxes || (auxiliaryUnitMeasure ? boxCount > 0 : isNear(boxes, boxCount, quantity / 2e6))
  const pricedFields = isInAnyUnit
    ? { quantity: line.deliverUnitQuantity, price: line.deliverUnitPrice, taxPrice: line.deliverTaxUnitPrice }
    : {
        quantity: String(line.isDefault) === '1' ? (isCounted ? line.omFzDeliverQuantity : boxes) : quantity,
        price: line.omUnitprice,
        taxPrice: line.omTaxUnitPrice,
      }
  const { omDeliverAmount: amount, omTaxDeliverAmount: taxAmount, omTaxrate: taxRate } = line
  return batchFault(line, context) ?? amountFault({ ...pricedFields, amount, taxAmount, taxRate }, context.places)
}

const totalFields: Record<string, keyof SentLine> = {
  deliverUnitQuantityTotal: 'deliverUnitQuantity',
  omDeliverquantity: 'omDeliverquantity',
  omDeliverAmount: 'omDeliverAmount',
  omTaxDeliverAmount: 'omTaxDeliverAmount',
}
/** Checks the totals that the request contains. */
export function totalsFault(body: object, lines: SentLine[]) {
  const totals = body as Partial<Record<string, Quantity>>
  // Totals absent from the request are skipped, and the first one that differs is named in the
  // answer.
  const wrongTotal = Object.entries(totalFields).find(
    ([total, field]) =>
      totals[total] !== undefined &&
      !isNear(
        totals[total],
        sumOf(lines, line => line[field] as Quantity),
        0,
      ),
  )
  return wrongTotal && `发货单合计(${wrongTotal[0]})与产品不一致`
}
