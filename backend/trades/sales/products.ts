import type { Product } from '@/business/sales/records'
import type { BatchProperty } from '@/components/batches/properties'
import type { Factory, Trade } from '../../factory'
import type { Person } from '../../people'
import { pageOf } from '../../records'
import { rounded } from '../../sales/figures'
import { auxiliaryUnitOf, mainUnitOf } from '../../sales/lines'
import { customerPrices, factorOf, priceFor, productOf, products, salesUnits, type SoldProduct } from '../../sales/products'
import { categoryName } from '../../warehouse/materials'
import { sumOf } from '../../warehouse/quantities'
import { shownFrom } from '../files'
import { fitsMaterial, type MaterialQuestion } from '../warehouse/materials'

interface ProductQuestion extends MaterialQuestion {
  customerCode?: string
  factoryCode?: string
  /** Only what the customer has names of his own for. */
  hasAliasName?: boolean | string
  pageNo: number
  pageSize: number
}

/** How many lie in a factory, and how many of them nobody else needs. */
export function stockOf({ stock }: Factory, materialNo: string, factoryCode?: string) {
  const records = stock.at({ factoryCode }).filter(record => record.materialNo === materialNo)
  return {
    inventoryQuantity: sumOf(records, ({ quantity }) => quantity),
    reserveQuantity: sumOf(records, ({ reserved }) => reserved),
    availableQuantity: sumOf(records, stock.available),
  }
}

/** What a customer may choose of a product. */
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

/** What is for sale, and what it costs. */
export const productReplies: Trade = factory => {
  const { sales } = factory

  function shown(product: SoldProduct, user: Person, { customerCode = '', factoryCode }: Partial<ProductQuestion>): Product {
    const { materialNo, category, packageSize = 0 } = product
    const productPriceInfoList = customerPrices(customerCode, materialNo)
    const isMade = category === 'GOODS'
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
      // Prices come as they are stored.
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
      imgUrl: materialNo === 'M-3002' ? shownFrom('/uploads/product.png') : '',
      thumbnailUrl: '',
    }
  }

  /** What a product is known to cost in a unit. Pallets are cheaper. */
  function priceIn(product: SoldProduct, unitCode: string) {
    const factor = factorOf(product, unitCode)
    if (!factor) return undefined
    const cost = product.price * factor
    const salesUnitprice = rounded(unitCode === 'PAL' ? cost * 0.95 : cost, 4)
    return { salesUnitprice, maxCost: rounded(cost * 0.8, 4), minCost: rounded(cost * 0.62, 4) }
  }

  return {
    'Order/queryProductList': ({ customerCode, factoryCode, hasAliasName, ...asked }: ProductQuestion, { user }) => {
      const found = products.filter(
        product =>
          (String(hasAliasName) !== 'true' || customerPrices(customerCode, product.materialNo).length) &&
          (fitsMaterial(asked, product) ||
            (fitsMaterial({ ...asked, keyWord: '' }, product) &&
              customerPrices(customerCode, product.materialNo).some(({ aliasName }) =>
                aliasName!.includes(asked.keyWord ?? ''),
              ))),
      )
      const { list, total } = pageOf(found, asked)
      return { list: list.map(product => shown(product, user, { customerCode, factoryCode })), pagination: { total } }
    },
    'Order/getCustomerProductPriceList': (
      { itemCodes, customerCode, factoryCode }: { itemCodes: string[]; customerCode: string; factoryCode: string },
      { user },
    ) =>
      products
        .filter(({ materialNo }) => itemCodes.includes(materialNo))
        .map(product => shown(product, user, { customerCode, factoryCode })),
    // It knows only what is kept in stock.
    'Order/queryAvailableQuantity': ({ itemCodes, factoryCode }: { itemCodes: string[]; factoryCode: string }) =>
      [...new Set(itemCodes)]
        .filter(code => factory.stock.records.some(({ materialNo }) => materialNo === code))
        .map(itemCode => ({ itemCode, availableQuantity: stockOf(factory, itemCode, factoryCode).availableQuantity })),

    'Order/queryUnitList': () => salesUnits,
    'basic/getUnitInfo': ({ itemCode, salesUnitCode }: { itemCode: string; salesUnitCode: string }) => {
      const product = productOf(itemCode)
      const unit = salesUnits.find(({ unitCode }) => unitCode === salesUnitCode)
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
      return product && priceIn(product, salesUnit)
    },
    'Order/Productinfo/queryCustItemPriceInfo': (
      { orderList }: { orderList: { custCode: string; itemCode: string }[] },
      { user },
    ) =>
      orderList.flatMap(({ custCode, itemCode }) => {
        const omUnitprice = sales.lastPrice(user, custCode, itemCode)
        return omUnitprice ? [{ omProductmodel: itemCode, omUnitprice }] : []
      }),
  }
}
