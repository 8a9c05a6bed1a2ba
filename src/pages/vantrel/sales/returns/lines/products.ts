/*
 * Creates return lines for products that were not picked from an order. Each product gets a
 * generated id and starts as one piece in its main unit; withFigures then derives its quantities
 * and amounts. No delivered quantity is known for such a line, so none limits it.
 */
import type { CustomerProduct } from '@/business/sales/deliveries/records'
import { placesOf } from '@/business/sales/lines/counting/countedFields'
import type { Places } from '@/business/sales/lines/currency'
import { plainNames } from '@/business/sales/lines/newLine'
import { storedNumber } from '@/utils/decimal'
import type { ReturnLine } from '../records'
import { withFigures } from './count'

/** Return line of a product without an order: one piece at the customer's price, or at 1 if there is none. */
function returnOfProduct(product: CustomerProduct, omProductinfoid: string, places: Places): ReturnLine {
  // omUnitprice sets the prices of the line; omUnitPrice, with a capital P, is a separate field
  // that just fills omProductAmount.
  const { unitCode, unitName, aliasName, fzUnitCode, fzUnitName, fzCoefficient, omUnitprice } = product
  const names = plainNames(product)
  // A price of 0 also falls back to 1, while "2.500000" gives 2.5.
  const price = storedNumber(omUnitprice) || 1
  // The return unit is the main unit, hence the coefficient 1. With a tax rate of 0, the prices
  // with and without tax start out equal.
  const line: ReturnLine = {
    row_id: omProductinfoid,
    omProductinfoid,
    omProductmodel: product.itemCode,
    omProductname: product.itemName,
    omProductspecification: product.itemSpec,
    omCustmaterialno: product.itemNum,
    itemDesc: product.itemDesc,
    aliasName,
    omCustProductNameList: names,
    omCustProductName: names[0]?.value ?? '',
    omProductAmount: product.omUnitPrice,
    omUnitprice,
    omReturnPrice: price,
    omTaxReturnPrice: price,
    returnUnitPrice: price,
    returnTaxUnitPrice: price,
    omTaxrate: 0,
    returnUnitQuantity: 1,
    returnUnit: unitCode,
    returnUnitName: unitName,
    returnUnitMeasure: placesOf(product.unitMeasure),
    meteringCoefficient: 1,
    hasCoefficient: true,
    omUnit: unitCode,
    omUnitName: unitName,
    unitMeasure: placesOf(product.unitMeasure),
    fzQuantity: 0,
    fzUnitCode,
    fzUnitName,
    fzUnitMeasure: placesOf(product.fzUnitMeasure),
    fzCoefficient,
    coefficient: fzCoefficient,
    omReturnStock: product.sgCode ?? '',
    omReturnstock: product.sgCode,
    omReturnstockName: product.sgName,
    omFaccode: '',
    omFacname: '',
    moneyDecimal: places.money,
    isCustomer: true,
    remark: '',
  }
  // Replaces the auxiliary quantity of 0 set above: one piece of 0.125 kg gives 0.13 at two
  // decimal places.
  return withFigures(line, 'customer', places)
}

export function returnsOfProducts(products: CustomerProduct[], places: Places) {
  // The service identifies a line by this id. Consecutive numbers keep it unique for products added together.
  const [timestamp, firstNumber] = [Date.now(), Math.floor(Math.random() * 10_000)]
  // The remainder wraps the number around: from 9998, three products get 9998, 9999 and 0. Up to
  // 10,000 products per call stay distinct.
  return products.map((product, at) => returnOfProduct(product, `${timestamp}${(firstNumber + at) % 10_000}`, places))
}
