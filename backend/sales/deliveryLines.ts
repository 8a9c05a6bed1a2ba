import type { DeliveryLine } from '@/business/sales/deliveries/records'
import type { SalesOrderLine } from '@/business/sales/records'
import { currencyOf, customerOf, placesOf } from './customers'
import { rounded } from './figures'
import type { KeptOrder } from './index'
import { auxiliaryUnitOf, mainUnitOf } from './lines'
import { customerPrices, priceFor, productOf } from './products'
import type { SalesWays } from './ways'

/** What a delivery takes over from the line of an order, with the prices that it was sold for. */
export function orderedFields(order: KeptOrder, line: SalesOrderLine, counts: SalesWays['counts']): DeliveryLine {
  const { packageSize = 0, weight: everyWeight = null, shots } = productOf(line.omProductmodel)!
  const factor = counts === 'anyUnit' ? Number(line.meteringCoefficient) : 1
  const shared: DeliveryLine = {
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
    everyWeight: everyWeight && rounded(everyWeight * factor, 3),
    ...shots,
    omTaxrate: line.omTaxrate,
    // 0 where nobody has set it.
    moneyDecimal: currencyOf(order.omSettlcurrency).moneyDecimal,
    remark: line.remark ?? '',
  }
  if (counts === 'anyUnit')
    return {
      ...shared,
      deliverUnit: line.salesUnit,
      deliverUnitName: line.salesUnitName,
      deliverUnitMeasure: line.salesUnitMeasure,
      meteringCoefficient: line.meteringCoefficient,
      salesUnitprice: line.salesUnitprice,
      salesTaxUnitPrice: line.salesTaxUnitPrice,
    }
  // The price of the unit in which it was sold, whichever that is.
  return { ...shared, isDefault: line.isDefault, omUnitprice: line.omUnitprice, omTaxUnitPrice: line.omTaxUnitPrice }
}

/** A product that a customer gets without having ordered it. */
export function customerFields(custCode: string, code: string, counts: SalesWays['counts']): DeliveryLine {
  const product = productOf(code)!
  const { price: places, money } = placesOf(customerOf(custCode)!.settlementCurrency!)
  const [named] = customerPrices(custCode, code)
  const { unitCode, unitName, unitMeasure } = mainUnitOf(product)
  const auxiliary = auxiliaryUnitOf(product)
  const price = Number(named?.custProPrice) || priceFor(custCode, product.price)
  const taxPrice = rounded(price * 1.13, places)
  return {
    omProductmodel: code,
    omProductname: product.modelName,
    omProductspecification: product.modelSpec,
    omCustmaterialno: named?.itemNum ?? '',
    omCustProductName: named?.aliasName ?? '',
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

/** The same with so many main units that leave, as a page would send it. */
export function deliveredLine(line: DeliveryLine, omDeliverquantity: number): DeliveryLine {
  const quantity = omDeliverquantity / Number(line.meteringCoefficient ?? 1)
  const { deliverUnitPrice = line.salesUnitprice, deliverTaxUnitPrice = line.salesTaxUnitPrice } = line
  const taxPrice = Number(deliverTaxUnitPrice ?? line.omTaxUnitPrice)
  const inUnits: Partial<DeliveryLine> = { deliverUnitQuantity: quantity, deliverUnitPrice, deliverTaxUnitPrice }
  const places = Number(line.moneyDecimal) || 6
  const omTaxDeliverAmount = rounded(taxPrice * quantity, places)
  const size = Number(line.omPackageSize)
  const omPackageNum = size ? Math.floor(quantity / size) : 0
  return {
    ...line,
    ...(line.deliverUnit && inUnits),
    omDeliverquantity,
    omFzDeliverQuantity: line.fzCoefficient
      ? rounded(omDeliverquantity * Number(line.fzCoefficient), Number(line.fzUnitMeasure))
      : null,
    omPackageNum,
    omRemainder: quantity - omPackageNum * size,
    omTaxDeliverAmount,
    omDeliverAmount: rounded(omTaxDeliverAmount / (1 + Number(line.omTaxrate) / 100), places),
  }
}
