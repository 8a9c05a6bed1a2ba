import type { SentLine } from '@/pages/_arvelin/kzrcom/deliveries/records'
import type { Person } from '../../../people'
import { amountFault, half, isNear, number } from '../../../sales/amounts'
import { rounded, type Places } from '../../../sales/figures'
import { productOf } from '../../../sales/products'
import { waysOf } from '../../../sales/ways'
import { sumOf, type Quantity } from '../../../warehouse/quantities'
import type { Stock } from '../../../warehouse/stock'
import { warehousesOf } from './places'

interface Ways {
  user: Person
  /** The line has to name its warehouse. */
  needsStock: boolean
  stock: Stock
  /** Those of the currency. */
  places: Places
}

/** Goods that are weighed leave in large packages of so many small packets, or by the kilogram. */
function batchFault(line: SentLine, { user, stock }: Ways) {
  const batches = line.batchNoList ?? []
  for (const batch of batches) {
    const record = stock.records.find(({ id, materialNo }) => id === batch.shelfModelId && materialNo === line.omProductmodel)
    if (!record) return `批次${batch.batchNo}不存在`
    if (line.omDeliverstock && record.warehouseCode !== line.omDeliverstock) return `批次${batch.batchNo}不在发货仓库`
    if (number(batch.quantity ?? 0) + number(batch.multipleQuantity || 0) > stock.available(record))
      return `批次${batch.batchNo}可用库存不足`
  }
  if (new Set(batches.map(({ shelfModelId }) => shelfModelId)).size < batches.length) return '批次重复'
  if (user.tenantVO.subIndustryItem !== 'B' || !user.account.startsWith('arvelin') || line.omOrder) return undefined
  if (!['byLargePackage', 'byKg'].includes(String(line.saleMethod))) return '销售方式不能为空'
  if (line.saleMethod === 'byKg') return undefined
  if (!(number(line.packageAmount) > 0) || !batches.length) return '按大包时，每大包、批次号不能为空'
  const packages = sumOf(batches, ({ unitNum }) => unitNum) / number(line.packageAmount)
  return isNear(line.omDeliverquantity, packages, half(Number(line.unitMeasure || 0))) ? undefined : '发货数量与批次不一致'
}

/** What is wrong first with a line that is to be delivered. */
export function lineFault(line: SentLine, ways: Ways) {
  const { unitMeasure, auxiliaryUnitMeasure } = productOf(line.omProductmodel)!
  const isInAnyUnit = waysOf(ways.user).counts === 'anyUnit'
  const quantity = number(line.omDeliverquantity)
  if (!(quantity > 0)) return '本次发货数量不能为零'
  if (rounded(quantity, unitMeasure) !== quantity) return '数量的小数位有误'
  if (isInAnyUnit) {
    const counted = number(line.deliverUnitQuantity) * number(line.meteringCoefficient)
    if (!isNear(quantity, counted, half(unitMeasure))) return '转换系数有误'
  }
  if (ways.needsStock && !line.omDeliverstock) return '发货仓库不能为空'
  if (line.omDeliverstock && !warehousesOf().some(({ sgCode }) => sgCode === line.omDeliverstock)) return '发货仓库不存在'
  // A part of a box costs as much of its price, though boxes are counted in whole numbers. What is weighed costs what it weighs.
  const boxes = quantity * number(line.fzCoefficient ?? 0)
  const counted = number(line.omFzDeliverQuantity ?? 0)
  const isCounted = !boxes || (auxiliaryUnitMeasure ? counted > 0 : isNear(boxes, counted, quantity / 2e6))
  const priced = isInAnyUnit
    ? { quantity: line.deliverUnitQuantity, price: line.deliverUnitPrice, taxPrice: line.deliverTaxUnitPrice }
    : {
        quantity: String(line.isDefault) === '1' ? (isCounted ? line.omFzDeliverQuantity : boxes) : quantity,
        price: line.omUnitprice,
        taxPrice: line.omTaxUnitPrice,
      }
  const { omDeliverAmount: amount, omTaxDeliverAmount: taxAmount, omTaxrate: taxRate } = line
  return batchFault(line, ways) ?? amountFault({ ...priced, amount, taxAmount, taxRate }, ways.places)
}

const totalled: Record<string, keyof SentLine> = {
  deliverUnitQuantityTotal: 'deliverUnitQuantity',
  omDeliverquantity: 'omDeliverquantity',
  omDeliverAmount: 'omDeliverAmount',
  omTaxDeliverAmount: 'omTaxDeliverAmount',
}
/** Who sends what all lines come to has to agree with them. */
export function totalsFault(sent: object, lines: SentLine[]) {
  const given = sent as Partial<Record<string, Quantity>>
  const wrong = Object.entries(totalled).find(
    ([total, field]) =>
      given[total] !== undefined &&
      !isNear(
        given[total],
        sumOf(lines, line => line[field] as Quantity),
        0,
      ),
  )
  return wrong && `发货单合计(${wrong[0]})与产品不一致`
}
