/*
 * Builds a stored order line from a short description of it. Product data and the customer's first
 * agreed price come first, then the unit factor, the price, the amounts and last the merged
 * record. The edition's `counts` decides whether price and quantity are kept per sales unit or per
 * main unit; `omQuantity` is in main units either way.
 */
import type { SalesOrderLine } from '@/business/sales/records'
import { amountsOf, roundTo, type Places } from './figures'
import { customerPrices, factorOf, priceFor, productOf, salesUnits, unitOf, type SoldProduct } from './products'
import type { SalesRules } from './salesRules'

export interface FirstLine {
  code: string
  /** In sales units. The default is the main unit. */
  quantity: number
  unitCode?: string
  /**
   * Multiplier of the price, not a percentage taken off: 0.9 charges 90%.
   */
  discount?: number
  isGift?: boolean
  /** Shipped quantity, in main units. */
  deliveredQuantity?: number
  remark?: string
}

export const mainUnitOf = ({ unitName, unitMeasure }: SoldProduct) => ({
  unitCode: unitOf(unitName)!.unitCode,
  unitName,
  unitMeasure,
})
/**
 * Without an auxiliary unit name every field is null. A name that `salesUnits` does not list loses
 * only its code.
 */
export const auxiliaryUnitOf = ({ auxiliaryUnitName, auxiliaryUnitMeasure, coefficient, fixedUnit }: SoldProduct) => ({
  fzUnitCode: unitOf(auxiliaryUnitName)?.unitCode ?? null,
  fzUnitName: auxiliaryUnitName || null,
  fzUnitMeasure: auxiliaryUnitName ? auxiliaryUnitMeasure : null,
  fzCoefficient: auxiliaryUnitName ? coefficient : null,
  fzFixedUnit: auxiliaryUnitName ? fixedUnit : null,
})

/** Fields of an order line that come from the product. */
function productFields(product: SoldProduct, custCode: string) {
  // Only the first entry counts: KH-001 gets 178 for M-3002, not 182.5. An entry without a price
  // has null, which `Number` turns into 0, so `omPrice` falls back to the converted list price.
  const [customerPrice] = customerPrices(custCode, product.materialNo)
  const { unitCode, ...unit } = mainUnitOf(product)
  return {
    omProductmodel: product.materialNo,
    omProductname: product.modelName,
    omProductspecification: product.modelSpec,
    omCustmaterialno: customerPrice?.itemNum ?? '',
    aliasName: customerPrice?.aliasName ?? '',
    omCustProductName: customerPrice?.aliasName ?? '',
    omBomtype: 'standardBom',
    omBomversion: 'V1.0',
    isDirectSelling: product.isBoughtIn ? 'Y' : 'N',
    bidPrice: priceFor(custCode, product.price),
    omPrice: Number(customerPrice?.custProPrice) || priceFor(custCode, product.price),
    omUnit: unitCode,
    ...unit,
    ...auxiliaryUnitOf(product),
    omPackageSize: product.packageSize ?? 0,
    omPackagesize: 0,
  }
}

/** An order line as the service stores it, with quantities and prices in the fields that the edition uses. */
export function firstLine(
  line: FirstLine,
  counts: SalesRules['counts'],
  custCode: string,
  taxRate: number,
  places: Places,
): SalesOrderLine {
  const product = productOf(line.code)!
  const {
    quantity,
    unitCode = mainUnitOf(product).unitCode,
    discount = 1,
    isGift = false,
    deliveredQuantity = 0,
    remark = '',
  } = line
  // The unit must be one that `factorOf` knows for this product, as the result is multiplied
  // without a check.
  const factor = factorOf(product, unitCode)!
  const fields = productFields(product, custCode)
  const omQuantity = roundTo(quantity * factor, product.unitMeasure)
  // With quantity 3 and factor 12, `anyUnit` keeps 3 and 12, while the other editions get 36 and
  // 1.
  const saleFields = counts === 'anyUnit' ? { quantity, factor } : { quantity: omQuantity, factor: 1 }
  // `omPrice` is for one main unit, so 0.45 with factor 12 and discount 0.9 gives 4.86 per sales
  // unit. A gift costs 0 but keeps its list price in `omPrice`.
  const price = isGift ? 0 : roundTo(fields.omPrice * saleFields.factor * discount, places.price)
  const { taxPrice, ...amounts } = amountsOf({ price, listPrice: fields.omPrice, taxRate, ...saleFields }, places)
  const { unitName: salesUnitName, unitMeasure: salesUnitMeasure } = salesUnits.find(unit => unit.unitCode === unitCode)!
  // Main unit prices are divided back from the amounts, with ten decimals to limit rounding loss:
  // 14.58 for 36 main units gives 0.405.
  const unitPrices =
    counts === 'anyUnit'
      ? {
          salesUnit: unitCode,
          salesUnitName,
          salesUnitMeasure,
          salesUnitQuantity: quantity,
          meteringCoefficient: factor,
          salesUnitprice: price,
          salesTaxUnitPrice: taxPrice,
          omUnitprice: roundTo(amounts.omSaleAmount / omQuantity, 10),
          omTaxUnitPrice: roundTo(amounts.omTaxSaleAmount / omQuantity, 10),
          priceType: 'NORMAL',
          priceTypeName: '标准价',
        }
      : { isDefault: '0', omUnitprice: price, omTaxUnitPrice: taxPrice }
  return {
    ...fields,
    ...unitPrices,
    ...amounts,
    omTaxPrice: roundTo(fields.omPrice * (1 + taxRate / 100), places.price),
    omTaxrate: taxRate,
    omDiscountrate: discount,
    omGiftTag: String(isGift),
    omQuantity,
    fzQuantity: fields.fzCoefficient ? roundTo(omQuantity * fields.fzCoefficient, fields.fzUnitMeasure ?? 0) : null,
    omStockout: deliveredQuantity,
    haveDeliveredNumber: deliveredQuantity,
    remark,
  }
}
