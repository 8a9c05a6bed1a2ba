/*
 * Pairs field names of the sales line code with the fields that hold the same figures in a
 * delivery line, such as omSaleAmount with omDeliverAmount, and passes each map to lineWords with
 * a sales description. The results are constants built on import, so the sales descriptions must
 * already be initialised then; an import cycle could break this.
 */
import { arvelinSales, classicSales, vantrelSales } from '../../edition'
import { lineWords } from '../../lines/words'
import type { DeliveryLine } from '../records'

/** Delivered in the unit of the sale. Vantrel and lumbrisk. */
export const inDeliveryUnits = lineWords<DeliveryLine>(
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
  vantrelSales,
)

/**
 * Spread into both maps below, so a change here reaches both, but not inDeliveryUnits, which has
 * its own pairs. Without "as const" the values would widen to string and lose their link to
 * particular fields.
 */
const inMainUnits = {
  omQuantity: 'omDeliverquantity',
  fzQuantity: 'omFzDeliverQuantity',
  omTaxrate: 'omTaxrate',
  omUnitprice: 'omUnitprice',
  omTaxUnitPrice: 'omTaxUnitPrice',
  omSaleAmount: 'omDeliverAmount',
  omTaxSaleAmount: 'omTaxDeliverAmount',
} as const

/** Quondel and bremoth. */
export const inEitherUnit = lineWords<DeliveryLine>(
  { ...inMainUnits, fzCoefficient: 'fzCoefficient' },
  { counts: 'packages', fields: { ...classicSales.fields, quantity: 'omQuantity' } },
)

/** Arvelin. */
export const inPackages = lineWords<DeliveryLine>(
  {
    ...inMainUnits,
    omPackageSize: 'omPackageSize',
    omPackageNum: 'omPackageNum',
    omRemainder: 'omRemainder',
    omAllPackageNum: 'omAllPackageNum',
  },
  arvelinSales,
)
