import { propertiesText } from '@/components/batches/properties'
import { isNull, randomLenNum } from '@/utils/tool'
import type { LineOrder, SalesEdition } from '../edition'
import type { CustomerName, Product, ProductFacts, SalesOrderLine, StockFigures } from '../records'
import { changeQuantity } from './counting/changeQuantity'
import { number } from './counting/counted'
import type { Places } from './currency'
import { changeLine } from './figures'

type Line = SalesOrderLine
const key = () => randomLenNum(8, true)

/**
 * The lines of a stored order as they are worked on. The service writes the mark of a gift as a text, which most editions read as yes
 * or no.
 */
export const linesOf = (stored?: Line[] | null, { marksGiftsByText }: Partial<SalesEdition> = {}): Line[] =>
  (stored ?? []).map(line => ({
    ...line,
    remark: line.remark ?? '',
    omGiftTag: marksGiftsByText ? String(line.omGiftTag ?? false) : String(line.omGiftTag) === 'true',
    // Of what others have stored, nobody knows what was typed.
    workedOut: undefined,
    // An order that comes anew has the same lines.
    row_id: isNull(line.omProductinfoid) ? key() : String(line.omProductinfoid),
  }))

/** What a line takes over from its product as it is, and what counts as 0 where the product does not say. */
const facts: (keyof ProductFacts)[] = [
  'aliasName',
  'unitName',
  'unitMeasure',
  'fzUnitCode',
  'fzUnitName',
  'fzUnitMeasure',
  'fzCoefficient',
  'fzFixedUnit',
  'isDirectSelling',
  'bomMaintain',
  'drawNum',
  'omRouteCode',
  'omRouteName',
  'itemCategorysCode',
  'itemCategorysName',
  'itemType',
  'itemTypeName',
  'content',
  'numShots',
  'productCategory',
  'productCategoryName',
  'imgUrl',
  'thumbnailUrl',
  'itemAuxiliaryUnitList',
  'proPackageContainerList',
]
/** What lies in stock of a product changes with each document that somebody books. */
export const stockFigures: (keyof StockFigures)[] = [
  'availableQuantity',
  'reserveQuantity',
  'inventoryQuantity',
  'haveDeliveredNumber',
  'omStockout',
]

/** The names that the customer has for a product, each with its price. */
export const pricedNames = ({ productPriceInfoList, bidPrice }: Product) =>
  (productPriceInfoList ?? []).map(({ aliasName = '', custProPrice, itemNum }) => ({
    aliasName,
    itemNum,
    label: aliasName,
    value: aliasName,
    custProPrice: isNull(custProPrice) ? bidPrice : custProPrice,
    bidPrice,
  }))
/** The names alone, which the service gives with "," between them. */
export const plainNames = ({ aliasName }: Pick<Product, 'aliasName'>) =>
  (aliasName ?? '')
    .split(',')
    .filter(Boolean)
    .map(name => ({ label: name, value: name }))

/** A product as the line of an order, with its prices and amounts. */
export function newLine(product: Product, order: LineOrder, edition: SalesEdition, places: Places): Line {
  const { counting, firstQuantity, marksGiftsByText } = edition
  const { counted } = counting
  const names: CustomerName[] = counting.namesHavePrices ? pricedNames(product) : plainNames(product)
  const properties = product.productPropertyList ?? []
  const line: Line = {
    ...Object.fromEntries(facts.filter(name => name in product).map(name => [name, product[name]])),
    ...Object.fromEntries(stockFigures.map(name => [name, product[name] ?? 0])),
    row_id: key(),
    omProductmodel: product.itemCode,
    omProductname: product.itemName,
    omProductspecification: product.itemSpec,
    omCustmaterialno: product.itemNum,
    omCustProductNameList: names,
    omCustProductName: names[0]?.value ?? '',
    omBomversion: product.verNo,
    omBomtype: 'standardBom',
    omBomConfig: '',
    omPrice: number(names[0]?.custProPrice) || number(product.bidPrice),
    bidPrice: number(product.bidPrice),
    omDiscountrate: number(product.omDiscountrate) || 1,
    omUnitprice: number(product.omUnitprice),
    omUnit: product.unitCode,
    fzQuantity: '',
    omGiftTag: marksGiftsByText ? 'false' : false,
    productPropertyList: properties,
    omPropertyValues: (product.omPropertyValues ?? '').replace(/null/g, ',') || propertiesText(properties),
    omProductProperties: product.properties,
    omProductPropertiesStr: product.propertiesStr,
    omExpectedtime: order.omExpectedtime,
    remark: '',
    ...counting.begin(product, order),
  }
  line[counted] = firstQuantity
  Object.assign(line, changeQuantity(line, counted, counting, places), counting.packed?.(product))
  return Object.assign(line, changeLine(line, 'taxRate', number(order.omOrdertaxrate), counting.fields, places))
}
