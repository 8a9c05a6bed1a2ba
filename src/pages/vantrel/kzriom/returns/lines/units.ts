import { documentCounting } from '@/business/sales/deliveries/lines/counting'
import { salesUnits } from '@/business/sales/lines/counting/salesUnits'
import type { ReturnLine } from '../records'

/** Returned in the unit of the sale, or in any unit. */
export const inReturnUnits = documentCounting<ReturnLine>(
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
