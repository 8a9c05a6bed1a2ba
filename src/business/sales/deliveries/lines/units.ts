import { salesUnits } from '../../lines/counting/salesUnits'
import type { DeliveryLine } from '../records'
import { documentCounting, type FieldNames } from './counting'

/** For vantrel and lumbrisk, which deliver in sales units. */
export const deliveryUnitCounting = documentCounting<DeliveryLine>(
  {
    salesUnitQuantity: 'deliverUnitQuantity',
    salesUnit: 'deliverUnit',
    salesUnitName: 'deliverUnitName',
    salesUnitMeasure: 'deliverUnitMeasure',
    omQuantity: 'omDeliverquantity',
    fzQuantity: 'omFzDeliverQuantity',
    // This coefficient changes when a different weight is entered.
    coefficient: 'fzCoefficient',
    omPackagesize: 'omPackageSize',
    omPackageNum: 'omPackageNum',
    omRemainder: 'omRemainder',
    omTaxrate: 'omTaxrate',
    salesUnitprice: 'deliverUnitPrice',
    salesTaxUnitPrice: 'deliverTaxUnitPrice',
    omSaleAmount: 'omDeliverAmount',
    omTaxSaleAmount: 'omTaxDeliverAmount',
  },
  salesUnits,
)

/** Field names that quondel, bremoth and arvelin share, which deliver in main units. */
export const mainUnitNames = {
  omQuantity: 'omDeliverquantity',
  fzQuantity: 'omFzDeliverQuantity',
  omTaxrate: 'omTaxrate',
  omUnitprice: 'omUnitprice',
  omTaxUnitPrice: 'omTaxUnitPrice',
  omSaleAmount: 'omDeliverAmount',
  omTaxSaleAmount: 'omTaxDeliverAmount',
} satisfies FieldNames<DeliveryLine>
