import { salesUnits } from '../../lines/counting/salesUnits'
import type { DeliveryLine } from '../records'
import { documentCounting, type FieldNames } from './counting'

/** Delivered in the unit of the sale. Vantrel and lumbrisk. */
export const inDeliveryUnits = documentCounting<DeliveryLine>(
  {
    salesUnitQuantity: 'deliverUnitQuantity',
    salesUnit: 'deliverUnit',
    salesUnitName: 'deliverUnitName',
    salesUnitMeasure: 'deliverUnitMeasure',
    omQuantity: 'omDeliverquantity',
    fzQuantity: 'omFzDeliverQuantity',
    // What was weighed may change it.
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

/** What quondel, bremoth and arvelin call the same, which deliver main units. */
export const mainUnitNames = {
  omQuantity: 'omDeliverquantity',
  fzQuantity: 'omFzDeliverQuantity',
  omTaxrate: 'omTaxrate',
  omUnitprice: 'omUnitprice',
  omTaxUnitPrice: 'omTaxUnitPrice',
  omSaleAmount: 'omDeliverAmount',
  omTaxSaleAmount: 'omTaxDeliverAmount',
} satisfies FieldNames<DeliveryLine>
