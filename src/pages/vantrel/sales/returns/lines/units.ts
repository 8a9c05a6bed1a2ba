import { documentCounting } from '@/business/sales/deliveries/lines/counting'
import { salesUnits } from '@/business/sales/lines/counting/salesUnits'
import type { ReturnLine } from '../records'

/** Calculates quantities and prices of return lines, whose fields have names of their own. */
export const returnCounting = documentCounting<ReturnLine>(
  {
    salesUnitQuantity: 'returnUnitQuantity',
    salesUnit: 'returnUnit',
    salesUnitName: 'returnUnitName',
    salesUnitMeasure: 'returnUnitMeasure',
    omQuantity: 'omReturnQuantity',
    fzQuantity: 'fzQuantity',
    coefficient: 'coefficient',
    omPackagesize: 'omPackageSize',
    omPackageNum: 'omPackageNum',
    omRemainder: 'omRemainder',
    omTaxrate: 'omTaxrate',
    salesUnitprice: 'returnUnitPrice',
    salesTaxUnitPrice: 'returnTaxUnitPrice',
    omSaleAmount: 'omReturnAmount',
    omTaxSaleAmount: 'omTaxReturnAmount',
  },
  salesUnits,
)
