import { roundToMeasure } from '@/components/batches/packs'
import { decimal, reserveDecimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import type { OtherStockLine } from './document'
import { fromAuxiliary, roundBoth, hasCoefficient, type Quantity } from './quantities'

export interface OtherStockInLine extends OtherStockLine {
  applyQuantity?: Quantity
  auxiliaryQuantity?: Quantity
  price?: Quantity
  amount?: Quantity
}

/** Currency of the tenant. */
export interface Currency {
  currencyCode: string
  /** Decimal places of amounts. */
  moneyDecimal: number
  /** Decimal places of unit prices. */
  unitDecimal: number
}

const isPositive = (value: Quantity) => decimal(value).gt(0)

/** Calculates the amount from quantity and price. Without a price, the stored amount is kept. */
function updateAmount(line: OtherStockInLine, { moneyDecimal }: Currency) {
  if (!isPositive(line.applyQuantity)) line.amount = ''
  else if (isPositive(line.price))
    line.amount = reserveDecimal(decimal(line.applyQuantity).times(decimal(line.price)), moneyDecimal)
}

/** Updates a line after its quantity in the main unit was typed. */
export function changeApplyQuantity(line: OtherStockInLine, currency: Currency) {
  const mainQuantity = decimal(roundToMeasure(line.applyQuantity, line))
  const auxiliary = mainQuantity.times(decimal(line.coefficient))
  const [applyQuantity, auxiliaryQuantity] = roundBoth(line, decimal(line.applyQuantity), auxiliary)
  line.applyQuantity = applyQuantity
  const isConverted = line.auxiliaryUnitCode && hasCoefficient(line)
  if (isConverted || !isPositive(applyQuantity)) line.auxiliaryQuantity = auxiliaryQuantity
  updateAmount(line, currency)
}

/** Updates a line after its quantity in the auxiliary unit was typed. */
export function changeAuxiliaryQuantity(line: OtherStockInLine, currency: Currency) {
  const [applyQuantity, auxiliaryQuantity] = fromAuxiliary(line, line.applyQuantity, line.auxiliaryQuantity)
  line.auxiliaryQuantity = auxiliaryQuantity
  if (applyQuantity === line.applyQuantity) return
  line.applyQuantity = applyQuantity
  updateAmount(line, currency)
}

export function changePrice(line: OtherStockInLine, currency: Currency) {
  line.price = isPositive(line.price) ? reserveDecimal(line.price, currency.unitDecimal) : ''
  line.amount = ''
  updateAmount(line, currency)
}

export const lineRules: Rule<OtherStockInLine>[] = [
  [line => !isPositive(line.applyQuantity), '申请入库数量不可为空或0'],
  [line => !line.factoryCode, '工厂不可为空'],
  [line => !line.warehouseCode, '仓库不可为空'],
]
