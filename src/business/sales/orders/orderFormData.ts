import type { SalesEdition } from '../edition'
import { linesOf, stockFigures } from '../lines/newLine'
import type { SalesOrder, SalesOrderLine, StoredOrder } from '../records'
import type { OrderFormData } from './bodies'
import { headOf, newHead } from './head/newHead'

/** Converts a stored order to the data of the form. Its files are loaded separately. */
export const orderFormData = (order: StoredOrder, edition: SalesEdition): OrderFormData => ({
  head: headOf(order),
  lines: linesOf(order.omProductInfoList, edition),
  files: [],
})

/** The quantities, units and prices of a line. They depend on one another, so a merge takes all of them from the same side. */
export const lineFigures: (keyof SalesOrderLine)[] = [
  'omQuantity',
  'fzQuantity',
  'isDefault',
  'fzCoefficient',
  'salesUnitQuantity',
  'salesUnit',
  'salesUnitName',
  'salesUnitMeasure',
  'meteringCoefficient',
  'coefficient',
  'omPackagesize',
  'omPackageSize',
  'omPackageNum',
  'omRemainder',
  'omAllPackageNum',
  'omGiftTag',
  'omTaxrate',
  'omPrice',
  'omTaxPrice',
  'omDiscountrate',
  'omUnitprice',
  'omTaxUnitPrice',
  'salesUnitprice',
  'salesTaxUnitPrice',
  'omProAmount',
  'omTaxProAmount',
  'omSaleAmount',
  'omTaxSaleAmount',
  'omTaxAmount',
  'totalCost',
  'calculatedFields',
]

/** Fields that change without an edit by a user, such as the ids of the lines. Files are compared separately. */
export const volatileOrderFields = [
  ...stockFigures,
  'omProductinfoid',
  'imgUrl',
  'thumbnailUrl',
  'enclosureCrformlist',
  'contractEnclosurelist',
  // A photo is saved at once, which makes its user the last editor of the order.
  'updatedBy',
  'updatedByName',
]

/** Fields of the head that users do not enter. */
const automaticFields = [
  'omState',
  'examineFlag',
  'contractEnclosurelist',
  'enclosureCrformlist',
  'omFacname',
  'omCustchannelCn',
  'omSettlcurrencycn',
]
const headFields = Object.keys(newHead()).filter(field => !automaticFields.includes(field)) as (keyof SalesOrder)[]
/** Fields of a line that users enter. Changes of prices and discounts show in the amount. */
const lineFields: (keyof SalesOrderLine)[] = [
  'omProductmodel',
  'omQuantity',
  'fzQuantity',
  'omTaxSaleAmount',
  'omTaxrate',
  'omGiftTag',
  'priceType',
  'omExpectedtime',
  'omProductExpectedTime',
  'omCustProductName',
  'omBomtype',
  'omPropertyValues',
  'omCustDemand',
  'custOmOrder',
  'custOmProductindex',
  'remark',
]

export const orderLineContent = (line: SalesOrderLine) => lineFields.map(field => line[field])
/** The content that users enter in an order. It is compared to find out whether the order was stored. */
export const orderContent = ({ head, lines, files }: OrderFormData) => ({
  head: [headFields.map(field => head[field])],
  lines: lines.map(orderLineContent),
  files: files.map(({ omEnclosuretext }) => omEnclosuretext),
})
