import { propertiesText } from '@/components/batches/properties'
import { isNull, randomLenNum } from '@/utils/tool'
import type { LineOrder, SalesEdition } from '../edition'
import type { CustomerName, Product, ProductFacts, SalesOrderLine, StockFigures } from '../records'
import { changeQuantity } from './counting/changeQuantity'
import { number } from './counting/countedFields'
import type { Places } from './currency'
import { changeLine } from './figures'

type Line = SalesOrderLine
const newKey = () => randomLenNum(8, true)

/**
 * Converts the lines of a stored order for a form. The service sends `omGiftTag` as a string,
 * which most editions turn into a boolean.
 */
export const linesOf = (stored?: Line[] | null, { hasTextGiftTag }: Partial<SalesEdition> = {}): Line[] =>
  (stored ?? []).map(line => ({
    ...line,
    remark: line.remark ?? '',
    omGiftTag: hasTextGiftTag ? String(line.omGiftTag ?? false) : String(line.omGiftTag) === 'true',
    // A stored line does not say which of its figures were entered and which were calculated.
    calculatedFields: undefined,
    // Lines have the same key each time the order is loaded.
    row_id: isNull(line.omProductinfoid) ? newKey() : String(line.omProductinfoid),
  }))

/** Fields that a line copies from its product. */
const productFields: (keyof ProductFacts)[] = [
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
/** Stock quantities of a product. They change with every booking, also while an order is being edited. */
export const stockFigures: (keyof StockFigures)[] = [
  'availableQuantity',
  'reserveQuantity',
  'inventoryQuantity',
  'haveDeliveredNumber',
  'omStockout',
]

/** The customer's names for a product with their prices, as options of a pick list. */
export const pricedNames = ({ productPriceInfoList, bidPrice }: Product) =>
  (productPriceInfoList ?? []).map(({ aliasName = '', custProPrice, itemNum }) => ({
    aliasName,
    itemNum,
    label: aliasName,
    value: aliasName,
    custProPrice: isNull(custProPrice) ? bidPrice : custProPrice,
    bidPrice,
  }))
/** The customer's names for a product without prices, as options of a pick list. */
export const plainNames = ({ aliasName }: Pick<Product, 'aliasName'>) =>
  (aliasName ?? '')
    .split(',')
    .filter(Boolean)
    .map(name => ({ label: name, value: name }))

/** Creates an order line for a product, with its prices and amounts. */
export function newLine(product: Product, order: LineOrder, edition: SalesEdition, places: Places): Line {
  const { counting, initialQuantity, hasTextGiftTag } = edition
  const { countedField } = counting
  const names: CustomerName[] = counting.namesHavePrices ? pricedNames(product) : plainNames(product)
  const properties = product.productPropertyList ?? []
  const line: Line = {
    ...Object.fromEntries(productFields.filter(name => name in product).map(name => [name, product[name]])),
    ...Object.fromEntries(stockFigures.map(name => [name, product[name] ?? 0])),
    row_id: newKey(),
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
    omGiftTag: hasTextGiftTag ? 'false' : false,
    productPropertyList: properties,
    omPropertyValues: (product.omPropertyValues ?? '').replace(/null/g, ',') || propertiesText(properties),
    omProductProperties: product.properties,
    omProductPropertiesStr: product.propertiesStr,
    omExpectedtime: order.omExpectedtime,
    remark: '',
    ...counting.initialFields(product, order),
  }
  line[countedField] = initialQuantity
  Object.assign(line, changeQuantity(line, countedField, counting, places), counting.packageFields?.(product))
  return Object.assign(line, changeLine(line, 'taxRate', number(order.omOrdertaxrate), counting.fields, places))
}
