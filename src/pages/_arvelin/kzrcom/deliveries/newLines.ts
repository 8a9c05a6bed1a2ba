/*
 * Turns products chosen for a customer into lines of a delivery, with amounts at 0 and the way of
 * sale open. `lineFault` rejects such a line until a quantity is given.
 */
import type { CustomerProduct, DeliveryLine } from '@/business/sales/deliveries/records'
import { storedNumber } from '@/utils/decimal'
import { randomLenNum } from '@/utils/tool'

/**
 * Empty parts are dropped: 'a,,b' gives two names, and a product without an alias gives none, so
 * its chosen name becomes ''.
 */
const namesOf = ({ aliasName }: CustomerProduct) => (aliasName ?? '').split(',').filter(Boolean)

/** Products as they are to be delivered. Nothing leaves yet: how much does is said with the batches. */
export const newLines = (products: CustomerProduct[]) =>
  products.map((product): DeliveryLine => {
    const names = namesOf(product)
    // A price that is missing becomes 0. It serves with and without tax alike, which holds only
    // while `omTaxrate` is 0.
    const price = storedNumber(product.bidPrice) ?? 0
    return {
      row_id: randomLenNum(8, true),
      omProductmodel: product.itemCode,
      omCustmaterialno: product.itemNum,
      omProductname: product.itemName,
      omProductspecification: product.itemSpec,
      omBomversion: product.verNo,
      aliasName: product.aliasName,
      omCustProductNameList: names.map(name => ({ label: name, value: name })),
      omCustProductName: names[0] ?? '',
      omDeliverquantity: 0,
      omDeliverMultipleQuantity: 0,
      saleMethod: '',
      packageAmount: '',
      unitMeasure: product.unitMeasure,
      stockNum: product.availableQuantity ?? 0,
      omTaxrate: 0,
      omUnitprice: price,
      // There is no tax on it yet.
      omTaxUnitPrice: price,
      omDeliverAmount: 0,
      omTaxDeliverAmount: 0,
      omPackageSize: storedNumber(product.packageSize) ? product.packageSize : product.omPackageSize,
      omPackageNum: 0,
      omRemainder: 0,
      omUnit: product.unitCode,
      omUnitName: product.unitName,
      omDeliverstock: product.sgCode,
      remark: '',
    }
  })
