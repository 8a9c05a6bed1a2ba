import type { SalesOrderLine } from '@/business/sales/records'
import { amountsOf, rounded, type Places } from './figures'
import { customerPrices, factorOf, priceFor, productOf, salesUnits, unitOf, type SoldProduct } from './products'
import type { SalesWays } from './ways'

export interface FirstLine {
  code: string
  /** In the unit of the sale, which is the main one if none is named. */
  quantity: number
  unitCode?: string
  discount?: number
  isGift?: boolean
  /** What has left the factory, in main units. */
  delivered?: number
  remark?: string
}

export const mainUnitOf = ({ unitName, unitMeasure }: SoldProduct) => ({
  unitCode: unitOf(unitName)!.unitCode,
  unitName,
  unitMeasure,
})
export const auxiliaryUnitOf = ({ auxiliaryUnitName, auxiliaryUnitMeasure, coefficient, fixedUnit }: SoldProduct) => ({
  fzUnitCode: unitOf(auxiliaryUnitName)?.unitCode ?? null,
  fzUnitName: auxiliaryUnitName || null,
  fzUnitMeasure: auxiliaryUnitName ? auxiliaryUnitMeasure : null,
  fzCoefficient: auxiliaryUnitName ? coefficient : null,
  fzFixedUnit: auxiliaryUnitName ? fixedUnit : null,
})

/** What of a line follows from its product, whoever buys it. */
function productFields(product: SoldProduct, custCode: string) {
  const [named] = customerPrices(custCode, product.materialNo)
  const { unitCode, ...unit } = mainUnitOf(product)
  return {
    omProductmodel: product.materialNo,
    omProductname: product.modelName,
    omProductspecification: product.modelSpec,
    omCustmaterialno: named?.itemNum ?? '',
    aliasName: named?.aliasName ?? '',
    omCustProductName: named?.aliasName ?? '',
    omBomtype: 'standardBom',
    omBomversion: 'V1.0',
    isDirectSelling: product.isBoughtIn ? 'Y' : 'N',
    bidPrice: priceFor(custCode, product.price),
    omPrice: Number(named?.custProPrice) || priceFor(custCode, product.price),
    omUnit: unitCode,
    ...unit,
    ...auxiliaryUnitOf(product),
    omPackageSize: product.packageSize ?? 0,
    omPackagesize: 0,
  }
}

/** The line of an order as the service would have stored it, with its figures as the edition keeps them. */
export function firstLine(
  line: FirstLine,
  counts: SalesWays['counts'],
  custCode: string,
  taxRate: number,
  places: Places,
): SalesOrderLine {
  const product = productOf(line.code)!
  const { quantity, unitCode = mainUnitOf(product).unitCode, discount = 1, isGift = false, delivered = 0, remark = '' } = line
  const factor = factorOf(product, unitCode)!
  const fields = productFields(product, custCode)
  const omQuantity = rounded(quantity * factor, product.unitMeasure)
  const inSale = counts === 'anyUnit' ? { quantity, factor } : { quantity: omQuantity, factor: 1 }
  const price = isGift ? 0 : rounded(fields.omPrice * inSale.factor * discount, places.price)
  const { taxPrice, ...amounts } = amountsOf({ price, listPrice: fields.omPrice, taxRate, ...inSale }, places)
  const { unitName: salesUnitName, unitMeasure: salesUnitMeasure } = salesUnits.find(unit => unit.unitCode === unitCode)!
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
          omUnitprice: rounded(amounts.omSaleAmount / omQuantity, 10),
          omTaxUnitPrice: rounded(amounts.omTaxSaleAmount / omQuantity, 10),
          priceType: 'NORMAL',
          priceTypeName: '标准价',
        }
      : { isDefault: '0', omUnitprice: price, omTaxUnitPrice: taxPrice }
  return {
    ...fields,
    ...unitPrices,
    ...amounts,
    omTaxPrice: rounded(fields.omPrice * (1 + taxRate / 100), places.price),
    omTaxrate: taxRate,
    omDiscountrate: discount,
    omGiftTag: String(isGift),
    omQuantity,
    fzQuantity: fields.fzCoefficient ? rounded(omQuantity * fields.fzCoefficient, fields.fzUnitMeasure ?? 0) : null,
    omStockout: delivered,
    haveDeliveredNumber: delivered,
    remark,
  }
}
