import { number, placesOf } from '../../lines/counting/countedFields'
import { plainNames } from '../../lines/newLine'
import type { CustomerProduct, DeliveryLine } from '../records'

/** The fields that a line has in vantrel and in lumbrisk. The product is delivered in its main unit. */
function commonFields({ itemCode, itemName, itemSpec, itemNum, verNo, aliasName, ...product }: CustomerProduct): DeliveryLine {
  const names = plainNames({ aliasName })
  const { unitCode, unitName, unitMeasure, fzUnitCode, fzUnitName, fzCoefficient } = product
  return {
    omProductmodel: itemCode,
    omProductname: itemName,
    omProductspecification: itemSpec,
    omCustmaterialno: itemNum,
    omBomversion: verNo,
    omCustProductNameList: names,
    omCustProductName: names[0]?.value ?? '',
    omUnit: unitCode,
    omUnitName: unitName,
    deliverUnit: unitCode,
    deliverUnitName: unitName,
    deliverUnitMeasure: unitMeasure,
    omFzUnitCode: fzUnitCode,
    omFzUnitName: fzUnitName,
    hasCoefficient: true,
    meteringCoefficient: 1,
    coefficient: fzCoefficient,
    remark: '',
  }
}

/** Creates a line in vantrel, which starts with one piece at the customer's price. */
export const vantrelProductLine = (product: CustomerProduct): DeliveryLine => ({
  ...product,
  ...commonFields(product),
  deliverUnitQuantity: 1,
  deliverUnitPrice: number(product.omUnitPrice),
  omTaxrate: number(product.omTaxrate),
  moneyDecimal: 2,
  isCustomer: true,
})

/** Creates a line in lumbrisk, where the user enters the quantity. */
export const lumbriskProductLine = (product: CustomerProduct): DeliveryLine => ({
  ...product,
  ...commonFields(product),
  omDeliverquantity: '',
  deliverUnitQuantity: '',
  omDeliverstock: product.sgCode,
  omDeliverstockName: product.sgName,
  stockNum: product.availableQuantity,
  deliverStockNum: product.availableQuantity,
  omUnitprice: number(product.bidPrice),
  deliverUnitPrice: number(product.bidPrice),
  omTaxUnitPrice: 0,
  omTaxrate: 0,
  omPackageNum: 0,
  omRemainder: 0,
  fzUnitMeasure: placesOf(product.fzUnitMeasure),
  everyWeight: number(product.materialTexture) > 0 ? number(product.materialTexture) : '',
})
