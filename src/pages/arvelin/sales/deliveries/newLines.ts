import type { CustomerProduct } from '@/business/sales/deliveries/records'
import { plainNames } from '@/business/sales/lines/newLine'
import { storedNumber } from '@/utils/decimal'
import { randomLenNum } from '@/utils/tool'
import type { SentLine } from './records'

/** Delivery lines for chosen products. Their quantity is 0 until the user enters it or chooses batches. */
export const newLines = (products: CustomerProduct[]) =>
  products.map((product): SentLine => {
    const names = plainNames(product)
    const price = storedNumber(product.bidPrice) ?? 0
    return {
      row_id: randomLenNum(8, true),
      omProductmodel: product.itemCode,
      omCustmaterialno: product.itemNum,
      omProductname: product.itemName,
      omProductspecification: product.itemSpec,
      omBomversion: product.verNo,
      aliasName: product.aliasName,
      omCustProductNameList: names,
      omCustProductName: names[0]?.value ?? '',
      omDeliverquantity: 0,
      omDeliverMultipleQuantity: 0,
      saleMethod: '',
      packageAmount: '',
      unitMeasure: product.unitMeasure,
      stockNum: product.availableQuantity ?? 0,
      omTaxrate: 0,
      omUnitprice: price,
      // The same as without tax, since the tax rate of a new line is 0.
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
