/*
 * Keeps the quantities, price and amount of an incoming line in step while they are typed, and
 * holds the rules checked before sending. Each change function writes into the line it is given
 * and ends in `countAmount`, except where the main quantity stays as it was.
 */
import { toUnit } from '@/components/batches/packs'
import { decimal, reserveDecimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import type { OtherStockLine } from './document'
import { fromAuxiliary, inUnits, isRelated, type Quantity } from './quantities'

export interface OtherStockInLine extends OtherStockLine {
  applyQuantity?: Quantity
  auxiliaryQuantity?: Quantity
  price?: Quantity
  amount?: Quantity
}

/** The money that the tenant counts in. */
export interface Currency {
  currencyCode: string
  /** Decimal places of amounts. */
  moneyDecimal: number
  /** Decimal places of unit prices. */
  unitDecimal: number
}

const isSome = (value: Quantity) => decimal(value).gt(0)

/** Without a price, an amount that came with the line stays. */
function countAmount(line: OtherStockInLine, { moneyDecimal }: Currency) {
  if (!isSome(line.applyQuantity)) line.amount = ''
  else if (isSome(line.price)) line.amount = reserveDecimal(decimal(line.applyQuantity).times(decimal(line.price)), moneyDecimal)
}

/** The quantity in the main unit was typed. */
export function changeApplyQuantity(line: OtherStockInLine, currency: Currency) {
  // Both quantities start from the main one as `toUnit` gives it, so the auxiliary one fits what
  // is shown, not the raw input.
  const counted = decimal(toUnit(line.applyQuantity, line))
  const auxiliary = counted.times(decimal(line.coefficient))
  const [applyQuantity, auxiliaryQuantity] = inUnits(line, decimal(line.applyQuantity), auxiliary)
  line.applyQuantity = applyQuantity
  const follows = line.auxiliaryUnitCode && isRelated(line)
  // Without an auxiliary unit or a relation above 0, a typed auxiliary quantity stays, unless the
  // main one was emptied.
  if (follows || !isSome(applyQuantity)) line.auxiliaryQuantity = auxiliaryQuantity
  countAmount(line, currency)
}

/** The quantity in the auxiliary unit was typed. */
export function changeAuxiliaryQuantity(line: OtherStockInLine, currency: Currency) {
  const [applyQuantity, auxiliaryQuantity] = fromAuxiliary(line, line.applyQuantity, line.auxiliaryQuantity)
  line.auxiliaryQuantity = auxiliaryQuantity
  // With `fixedUnit` "0" or no relation the main quantity comes back unchanged, and so the amount
  // stays too.
  if (applyQuantity === line.applyQuantity) return
  line.applyQuantity = applyQuantity
  countAmount(line, currency)
}

export function changePrice(line: OtherStockInLine, currency: Currency) {
  line.price = isSome(line.price) ? reserveDecimal(line.price, currency.unitDecimal) : ''
  // Emptied first, since `countAmount` leaves the amount alone without a price: a deleted price
  // would otherwise keep its old amount.
  line.amount = ''
  countAmount(line, currency)
}

export const lineRules: Rule<OtherStockInLine>[] = [
  [line => !isSome(line.applyQuantity), '申请入库数量不可为空或0'],
  [line => !line.factoryCode, '工厂不可为空'],
  [line => !line.warehouseCode, '仓库不可为空'],
]
