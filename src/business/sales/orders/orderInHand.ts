import type { SalesEdition } from '../edition'
import { linesOf, stockFigures } from '../lines/newLine'
import type { SalesOrder, SalesOrderLine, StoredOrder } from '../records'
import type { OrderInHand } from './bodies'
import { headOf, newHead } from './head/newHead'

/** A stored order as it is worked on. Its files come by themselves. */
export const orderInHand = (order: StoredOrder, edition: SalesEdition): OrderInHand => ({
  head: headOf(order),
  lines: linesOf(order.omProductInfoList, edition),
  files: [],
})

/** What of a line follows from one another: how much is sold of it in which unit, and what it costs. */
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
  'workedOut',
]

/** What of an order changes while nobody writes on it, such as the ids of its lines. Its files are asked for by themselves. */
export const besidesOrder = [
  ...stockFigures,
  'omProductinfoid',
  'imgUrl',
  'thumbnailUrl',
  'enclosureCrformlist',
  'contractEnclosurelist',
  // A photo is stored at once, by another user than the one who wrote the order.
  'updatedBy',
  'updatedByName',
]

/** What nobody writes. */
const given = [
  'omState',
  'examineFlag',
  'contractEnclosurelist',
  'enclosureCrformlist',
  'omFacname',
  'omCustchannelCn',
  'omSettlcurrencycn',
]
const headFields = Object.keys(newHead()).filter(field => !given.includes(field)) as (keyof SalesOrder)[]
/** What stands in the editor of lines; prices and discounts show in the amount. */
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

export const writtenInLine = (line: SalesOrderLine) => lineFields.map(field => line[field])
/** What somebody has written in an order, to find out whether it was stored. */
export const writtenIn = ({ head, lines, files }: OrderInHand) => ({
  head: [headFields.map(field => head[field])],
  lines: lines.map(writtenInLine),
  files: files.map(({ omEnclosuretext }) => omEnclosuretext),
})
