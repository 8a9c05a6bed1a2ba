/*
 * Answers the product questions of the order pages: which products a customer can be offered, at
 * which price, in which units and with how much stock. Product rows are built by one view that
 * combines the stored product, the customer's own prices and names, the user's last price and the
 * stock of a factory. Unit prices take a separate path, through the conversion factor of the unit.
 * Nothing here changes stored data.
 */
import type { Product } from '@/business/sales/records'
import type { BatchProperty } from '@/components/batches/properties'
import type { Factory, Trade } from '../../factory'
import type { Person } from '../../people'
import { pageOf } from '../../records'
import { roundTo } from '../../sales/figures'
import { auxiliaryUnitOf, mainUnitOf } from '../../sales/lines'
import { customerPrices, factorOf, priceFor, productOf, products, salesUnits, type SoldProduct } from '../../sales/products'
import { categoryName } from '../../warehouse/materials'
import { sumOf } from '../../warehouse/quantities'
import { fileAddress } from '../files'
import { fitsMaterial, type MaterialQuery } from '../warehouse/materials'

interface ProductQuery extends MaterialQuery {
  customerCode?: string
  /**
   * Narrows the stock figures in the rows only; products without stock in that factory stay in the
   * list.
   */
  factoryCode?: string
  /** Only products for which the customer has a name of their own. */
  hasAliasName?: boolean | string
  pageNo: number
  pageSize: number
}

/** Stock of a product in a factory: total, reserved and available. */
export function stockOf({ stock }: Factory, materialNo: string, factoryCode?: string) {
  // One product can have several stock records, so the figures below are sums over them.
  const records = stock.at({ factoryCode }).filter(record => record.materialNo === materialNo)
  // The available quantity is summed with the stock's own rule per record, not derived here from
  // the other two sums.
  return {
    inventoryQuantity: sumOf(records, ({ quantity }) => quantity),
    reserveQuantity: sumOf(records, ({ reserved }) => reserved),
    availableQuantity: sumOf(records, stock.available),
  }
}

/** Properties that customers can choose for a product. */
const properties: BatchProperty[] = [
  { projectCode: 'COLOR', projectName: '颜色', projectValue: '灰色', projectType: 1, emptyMark: '1', enumMark: 0 },
  {
    projectCode: 'SURFACE',
    projectName: '表面处理',
    projectValue: '1',
    projectType: 1,
    emptyMark: '0',
    enumMark: 1,
    labels: ['镀锌', '喷塑'].map((label, at) => ({ label, value: String(at + 1) })),
  },
]

/** Products for sale, with prices and stock. */
export const productReplies: Trade = factory => {
  const { sales } = factory

  // The last parameter is partial because only customer and factory matter here. Without a
  // customer the code is an empty string, which is then passed to the price lookups.
  function productView(product: SoldProduct, user: Person, { customerCode = '', factoryCode }: Partial<ProductQuery>): Product {
    const { materialNo, category, packageSize = 0 } = product
    // A customer can have several entries for one product. The first one supplies itemNum, while
    // the alias names of the whole list are joined with commas; without entries both are empty
    // strings.
    const productPriceInfoList = customerPrices(customerCode, materialNo)
    // The category alone decides between made and bought, and with it the drawing number and the
    // route. The drawing number drops the first two characters of the code, so a made M-3001 gets
    // TZ-3001.
    const isMade = category === 'GOODS'
    // The order of the properties matters: spread fields overwrite equal names above them and are
    // overwritten by those below. For omUnitprice, the last price of this user and customer wins
    // over the calculated one, and ?? lets even a last price of 0 count.
    return {
      itemCode: materialNo,
      itemName: product.modelName,
      itemSpec: product.modelSpec,
      itemNum: productPriceInfoList[0]?.itemNum ?? '',
      aliasName: productPriceInfoList.map(({ aliasName }) => aliasName).join(','),
      productPriceInfoList,
      itemCategorysCode: category,
      itemCategorysName: categoryName(category),
      itemType: isMade ? 'MADE' : 'BOUGHT',
      itemTypeName: isMade ? '自制件' : '采购件',
      drawNum: isMade ? `TZ-${materialNo.slice(2)}` : '',
      verNo: 'V1.0',
      bomMaintain: product.isIncomplete ? 'N' : 'Y',
      isDirectSelling: product.isBoughtIn ? 'Y' : 'N',
      ...product.shots,
      ...mainUnitOf(product),
      ...auxiliaryUnitOf(product),
      // Prices are sent as they are stored, with four decimal places.
      bidPrice: priceFor(customerCode, product.price).toFixed(4),
      omUnitprice: sales.lastPrice(user, customerCode, materialNo) ?? priceFor(customerCode, product.price),
      omDiscountrate: 1,
      packageSize,
      proPackageContainerList: packageSize
        ? [
            { omContainerName: '盒', omContainerCapacity: packageSize },
            { omContainerName: '托', omContainerCapacity: 40 },
          ]
        : [],
      ...stockOf(factory, materialNo, factoryCode),
      omStockout: 0,
      haveDeliveredNumber: 0,
      productPropertyList: materialNo === 'M-3002' ? properties : [],
      omPropertyValues: materialNo === 'M-3002' ? '灰色null镀锌' : null,
      properties: '',
      propertiesStr: '',
      omRouteCode: isMade ? `GY-${materialNo}` : '',
      omRouteName: isMade ? '标准工艺' : '',
      imgUrl: materialNo === 'M-3002' ? fileAddress('/uploads/product.png') : '',
      thumbnailUrl: '',
    }
  }

  /** Price of a product in a sales unit, with a discount for pallets. Undefined if the conversion is unknown. */
  function priceIn(product: SoldProduct, unitCode: string) {
    const factor = factorOf(product, unitCode)
    // A factor of 0 is treated like an unknown one, so no price of zero is sent for such a unit.
    if (!factor) return undefined
    const cost = product.price * factor
    // The discount affects only the sales price. With a price of 10 and a factor of 40 the cost is
    // 400: a pallet sells at 380, while the limits below stay at 320 and 248, taken from the full
    // cost.
    const salesUnitprice = roundTo(unitCode === 'PAL' ? cost * 0.95 : cost, 4)
    return { salesUnitprice, maxCost: roundTo(cost * 0.8, 4), minCost: roundTo(cost * 0.62, 4) }
  }

  return {
    'Order/queryProductList': ({ customerCode, factoryCode, hasAliasName, ...query }: ProductQuery, { user }) => {
      // The flag may arrive as a boolean or as text, so it is compared as text. A keyword can
      // match the product itself or the customer's own name for it. For the second case the
      // material filter runs again with an empty keyword, so that the other criteria still have to
      // hold and only the keyword is looked up among the alias names.
      const matchingProducts = products.filter(
        product =>
          (String(hasAliasName) !== 'true' || customerPrices(customerCode, product.materialNo).length) &&
          (fitsMaterial(query, product) ||
            (fitsMaterial({ ...query, keyWord: '' }, product) &&
              customerPrices(customerCode, product.materialNo).some(({ aliasName }) =>
                aliasName!.includes(query.keyWord ?? ''),
              ))),
      )
      const { list, total } = pageOf(matchingProducts, query)
      // Views are built after paging, so prices and stock are looked up for the rows of one page
      // only.
      return { list: list.map(product => productView(product, user, { customerCode, factoryCode })), pagination: { total } }
    },
    'Order/getCustomerProductPriceList': (
      { itemCodes, customerCode, factoryCode }: { itemCodes: string[]; customerCode: string; factoryCode: string },
      { user },
    ) =>
      products
        .filter(({ materialNo }) => itemCodes.includes(materialNo))
        .map(product => productView(product, user, { customerCode, factoryCode })),
    // The reply only contains products with stock records.
    'Order/queryAvailableQuantity': ({ itemCodes, factoryCode }: { itemCodes: string[]; factoryCode: string }) =>
      [...new Set(itemCodes)]
        .filter(code => factory.stock.records.some(({ materialNo }) => materialNo === code))
        .map(itemCode => ({ itemCode, availableQuantity: stockOf(factory, itemCode, factoryCode).availableQuantity })),

    'Order/queryUnitList': () => salesUnits,
    'basic/getUnitInfo': ({ itemCode, salesUnitCode }: { itemCode: string; salesUnitCode: string }) => {
      const product = productOf(itemCode)
      const unit = salesUnits.find(({ unitCode }) => unitCode === salesUnitCode)
      // Both the product and the unit must be known, otherwise the empty lookup result is the
      // reply. A known unit without a conversion for this product still gets a reply, with null as
      // meteringCoefficient.
      return (
        product &&
        unit && {
          coefficient: null,
          meteringCoefficient: factorOf(product, salesUnitCode) ?? null,
          fixedUnit: product.fixedUnit,
          meteringCode: unit.unitCode,
          meteringName: unit.unitName,
          meteringUnitMeasure: unit.unitMeasure,
        }
      )
    },
    'Order/Productinfo/queryMaxPriceInfo': ({ itemCode, salesUnit }: { itemCode: string; salesUnit: string }) => {
      const product = productOf(itemCode)
      // Gives undefined for an unknown unit as well, because priceIn does.
      return product && priceIn(product, salesUnit)
    },
    'Order/Productinfo/queryCustItemPriceInfo': (
      { orderList }: { orderList: { custCode: string; itemCode: string }[] },
      { user },
    ) =>
      orderList.flatMap(({ custCode, itemCode }) => {
        const omUnitprice = sales.lastPrice(user, custCode, itemCode)
        // Items without a last price are dropped, so the reply can be shorter than the request and
        // has to be matched by omProductmodel, not by position.
        return omUnitprice ? [{ omProductmodel: itemCode, omUnitprice }] : []
      }),
  }
}
