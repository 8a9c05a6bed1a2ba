/*
 * Turns products that were chosen without an order into return lines. Each line gets an id made
 * here, since no order gives it one, and starts with a quantity of 1 in the product's own unit.
 * `begun` then completes it in the same way as the lines of orders.
 */
import type { CustomerProduct } from '@/business/sales/deliveries/records'
import { placesOf } from '@/business/sales/lines/counting/counted'
import type { Places } from '@/business/sales/lines/currency'
import { plainNames } from '@/business/sales/lines/newLine'
import { storedNumber } from '@/utils/decimal'
import type { ReturnLine } from '../records'
import { begun } from './count'

/** A product as it comes back without an order: one of it, for what the customer pays, or for 1 where nobody knows it. */
function productReturn(product: CustomerProduct, omProductinfoid: string, places: Places): ReturnLine {
  const { unitCode, unitName, aliasName, fzUnitCode, fzUnitName, fzCoefficient, omUnitprice } = product
  const names = plainNames(product)
  // A price of 0 counts as unknown too and becomes 1; '2.500000' becomes 2.5.
  const price = storedNumber(omUnitprice) || 1
  // The tax rate is 0, so one price serves with and without tax. The unit of the return is the
  // main unit, hence the factor 1.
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
  // `fzQuantity` is still 0 and the amounts are absent until here.
  return begun(line, 'customer', places)
}

export function productReturns(chosen: CustomerProduct[], places: Places) {
  // The service knows a line by this. No two have the same, also where many were chosen at once.
  const [now, first] = [Date.now(), Math.floor(Math.random() * 10_000)]
  // The remainder keeps the counter below 10,000: from 9999 the next is 0. Within one choice the
  // ids differ for up to 10,000 lines, even if a product occurs twice.
  return chosen.map((product, at) => productReturn(product, `${now}${(first + at) % 10_000}`, places))
}
