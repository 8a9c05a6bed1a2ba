import { propertiesText } from '@/components/batches/properties'
import { isNull, randomLenNum } from '@/utils/tool'
import type { LineOrder, SalesEdition } from '../edition'
import type { Product, SalesOrderLine } from '../records'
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
    // An order that comes anew has the same lines.
    row_id: isNull(line.omProductinfoid) ? key() : String(line.omProductinfoid),
  }))

/** What a line takes over from its product as it is, and what counts as 0 where the product does not say. */
const sameFields = [
  'aliasName unitName unitMeasure fzUnitCode fzUnitName fzUnitMeasure fzCoefficient fzFixedUnit isDirectSelling bomMaintain',
  'drawNum omRouteCode omRouteName itemCategorysCode itemCategorysName itemType itemTypeName content numShots productCategory',
  'productCategoryName imgUrl thumbnailUrl itemAuxiliaryUnitList proPackageContainerList',
].flatMap(names => names.split(' '))
const stockFields = ['availableQuantity', 'reserveQuantity', 'inventoryQuantity', 'haveDeliveredNumber', 'omStockout']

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

const ofCustomer = { omCustDemand: '', custOmProductindex: '', custOmOrder: '', isDefault: '0' }
const inSalesUnits = (product: Product, { omContracttime }: LineOrder): Partial<Line> => ({
  ...ofCustomer,
  salesUnit: product.unitCode,
  salesUnitName: product.unitName,
  salesUnitMeasure: product.unitMeasure,
  meteringCoefficient: 1,
  hasCoefficient: true,
  coefficient: product.fzCoefficient,
  salesUnitprice: number(product.omUnitprice),
  oldSalesUnitPrice: number(product.omUnitprice),
  omPackagesize: 0,
  omPackageNum: 0,
  omRemainder: 0,
  omProductExpectedTime: omContracttime,
})

/** What only some editions have in their lines. */
const ownFields: Record<SalesEdition['counts'], (product: Product, order: LineOrder) => Partial<Line>> = {
  salesUnits: inSalesUnits,
  eitherUnit: () => ofCustomer,
  packages: () => ({ omBomconfigName: '' }),
}

/** A product as the line of an order, with its prices and amounts. */
export function newLine(product: Product, order: LineOrder, edition: SalesEdition, places: Places): Line {
  const { counts, fields, firstQuantity, marksGiftsByText } = edition
  const names = counts === 'packages' ? plainNames(product) : pricedNames(product)
  const [first] = counts === 'packages' ? [] : pricedNames(product)
  const properties = product.productPropertyList ?? []
  const [described, known] = [propertiesText(properties), (product.omPropertyValues ?? '').replace(/null/g, ',')]
  const line: Line = {
    ...Object.fromEntries(sameFields.filter(name => name in product).map(name => [name, product[name]])),
    ...Object.fromEntries(stockFields.map(name => [name, product[name] ?? 0])),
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
    omPrice: number(first?.custProPrice) || number(product.bidPrice),
    bidPrice: number(product.bidPrice),
    omDiscountrate: number(product.omDiscountrate) || 1,
    omUnitprice: number(product.omUnitprice),
    omUnit: product.unitCode,
    fzQuantity: '',
    omGiftTag: marksGiftsByText ? 'false' : false,
    productPropertyList: properties,
    omPropertyValues: counts === 'salesUnits' ? described || known : known || described,
    omProductProperties: product.properties,
    omProductPropertiesStr: product.propertiesStr,
    omExpectedtime: order.omExpectedtime,
    remark: '',
    ...ownFields[counts](product, order),
  }
  const counted = counts === 'salesUnits' ? 'salesUnitQuantity' : 'omQuantity'
  line[counted] = firstQuantity
  Object.assign(line, changeQuantity(line, counted, edition, places))
  // The first piece is only proposed. Once packages are typed, it must not lie beside them.
  if (counts === 'packages') line.omPackageSize = product.packageSize
  return Object.assign(line, changeLine(line, 'taxRate', number(order.omOrdertaxrate), fields, places))
}
