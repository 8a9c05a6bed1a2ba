/*
 * Builds the lines of a delivery in two steps. A line starts either from an order line, whose
 * prices it keeps, or from a product and the customer's prices when there is no order;
 * `deliveredLine` then adds a quantity with its packages and amounts. Both starting points set
 * sales unit fields only for "anyUnit", and the second step recognises that case by `deliverUnit`
 * and `meteringCoefficient`. Products, customers and currencies must exist, as the lookups are not
 * tested.
 */
import type { DeliveryLine } from '@/business/sales/deliveries/records'
import type { SalesOrderLine } from '@/business/sales/records'
import { currencyOf, customerOf, placesOf } from './customers'
import { roundTo } from './figures'
import type { OrderRecord } from './index'
import { auxiliaryUnitOf, mainUnitOf } from './lines'
import { customerPrices, priceFor, productOf } from './products'
import type { SalesRules } from './salesRules'

/** Fields that a delivery line takes from an order line, including the prices. */
export function orderedFields(order: OrderRecord, line: SalesOrderLine, counts: SalesRules['counts']): DeliveryLine {
  const { packageSize = 0, weight: pieceWeight = null, shots } = productOf(line.omProductmodel)!
  // Main units in one sales unit. It converts package size and weight below, which products state
  // per main unit.
  const factor = counts === 'anyUnit' ? Number(line.meteringCoefficient) : 1
  // The package size is kept only if it is a whole number of sales units: 24 pieces with a factor
  // of 12 give 2, but with a factor of 10 they give 0, meaning no packages. A missing weight stays
  // null instead of turning into 0.
  const sharedFields: DeliveryLine = {
    omProductinfoid: line.omProductinfoid,
    omProductindex: line.omProductindex,
    omOrder: order.omOrder,
    omFaccode: order.omFaccode,
    omFacname: order.omFacname,
    omProductmodel: line.omProductmodel,
    omProductname: line.omProductname,
    omProductspecification: line.omProductspecification,
    omCustmaterialno: line.omCustmaterialno,
    omCustProductName: line.omCustProductName,
    omPropertyValues: line.omPropertyValues,
    omGiftTag: line.omGiftTag,
    omUnit: line.omUnit,
    omUnitName: line.unitName,
    unitMeasure: line.unitMeasure,
    omFzUnitCode: line.fzUnitCode,
    omFzUnitName: line.fzUnitName,
    fzUnitCode: line.fzUnitCode,
    fzUnitMeasure: line.fzUnitMeasure,
    fzCoefficient: line.fzCoefficient,
    omPackageSize: packageSize % factor ? 0 : packageSize / factor,
    everyWeight: pieceWeight && roundTo(pieceWeight * factor, 3),
    ...shots,
    omTaxrate: line.omTaxrate,
    // 0 if the decimal places of the currency are not set.
    moneyDecimal: currencyOf(order.omSettlcurrency).moneyDecimal,
    remark: line.remark ?? '',
  }
  if (counts === 'anyUnit')
    return {
      ...sharedFields,
      deliverUnit: line.salesUnit,
      deliverUnitName: line.salesUnitName,
      deliverUnitMeasure: line.salesUnitMeasure,
      meteringCoefficient: line.meteringCoefficient,
      salesUnitprice: line.salesUnitprice,
      salesTaxUnitPrice: line.salesTaxUnitPrice,
    }
  // Prices for one unit of the sale, main or auxiliary.
  return { ...sharedFields, isDefault: line.isDefault, omUnitprice: line.omUnitprice, omTaxUnitPrice: line.omTaxUnitPrice }
}

/** Delivery line for a product that is delivered without an order. */
export function customerFields(custCode: string, code: string, counts: SalesRules['counts']): DeliveryLine {
  const product = productOf(code)!
  // Without an order, the customer's settlement currency sets the decimal places.
  const { price: places, money } = placesOf(customerOf(custCode)!.settlementCurrency!)
  const [customerPrice] = customerPrices(custCode, code)
  const { unitCode, unitName, unitMeasure } = mainUnitOf(product)
  const auxiliary = auxiliaryUnitOf(product)
  // If the customer has no price for the product, `Number(undefined)` is NaN and the general price
  // applies. A customer price of 0 falls through in the same way.
  const price = Number(customerPrice?.custProPrice) || priceFor(custCode, product.price)
  // The factor must match the `omTaxrate` of 13 below, since `deliveredLine` uses that rate to
  // take the tax out again.
  const taxPrice = roundTo(price * 1.13, places)
  return {
    omProductmodel: code,
    omProductname: product.modelName,
    omProductspecification: product.modelSpec,
    omCustmaterialno: customerPrice?.itemNum ?? '',
    omCustProductName: customerPrice?.aliasName ?? '',
    omUnit: unitCode,
    omUnitName: unitName,
    unitMeasure,
    ...auxiliary,
    omFzUnitCode: auxiliary.fzUnitCode,
    omFzUnitName: auxiliary.fzUnitName,
    omPackageSize: product.packageSize ?? 0,
    everyWeight: product.weight ?? null,
    ...product.shots,
    omTaxrate: 13,
    moneyDecimal: money,
    remark: '',
    ...(counts === 'anyUnit'
      ? {
          deliverUnit: unitCode,
          deliverUnitName: unitName,
          deliverUnitMeasure: unitMeasure,
          meteringCoefficient: 1,
          deliverUnitPrice: price,
          deliverTaxUnitPrice: taxPrice,
        }
      : { omUnitprice: price, omTaxUnitPrice: taxPrice }),
  }
}

/** The line with a delivered quantity in main units and its amounts, as a page would send it. */
export function deliveredLine(line: DeliveryLine, omDeliverquantity: number): DeliveryLine {
  // Turns main units into sales units: 36 pieces with a coefficient of 12 are 3. Lines without a
  // coefficient keep the main quantity.
  const quantity = omDeliverquantity / Number(line.meteringCoefficient ?? 1)
  // Prices set on the delivery take precedence over those from the order. The defaults apply only
  // to undefined, so a price of 0 is kept.
  const { deliverUnitPrice = line.salesUnitprice, deliverTaxUnitPrice = line.salesTaxUnitPrice } = line
  const taxPrice = Number(deliverTaxUnitPrice ?? line.omTaxUnitPrice)
  const salesUnitFields: Partial<DeliveryLine> = { deliverUnitQuantity: quantity, deliverUnitPrice, deliverTaxUnitPrice }
  // `orderedFields` stores 0 for dollars, whose places are not set, and this turns it into 6.
  const places = Number(line.moneyDecimal) || 6
  // The amount with tax comes first, and the net amount is derived from it, the relation that
  // `amountFault` checks. For 3 units at 113 with 13% tax, that is 339 and then 300.
  const omTaxDeliverAmount = roundTo(taxPrice * quantity, places)
  const packageSize = Number(line.omPackageSize)
  // Only full packages count, and the rest becomes `omRemainder`: 25 in packages of 10 give 2 and
  // 5. A package size of 0 gives no packages, which avoids a division by zero and leaves the whole
  // quantity as remainder.
  const omPackageNum = packageSize ? Math.floor(quantity / packageSize) : 0
  return {
    ...line,
    ...(line.deliverUnit && salesUnitFields),
    omDeliverquantity,
    omFzDeliverQuantity: line.fzCoefficient
      ? roundTo(omDeliverquantity * Number(line.fzCoefficient), Number(line.fzUnitMeasure))
      : null,
    omPackageNum,
    omRemainder: quantity - omPackageNum * packageSize,
    omTaxDeliverAmount,
    omDeliverAmount: roundTo(omTaxDeliverAmount / (1 + Number(line.omTaxrate) / 100), places),
  }
}
