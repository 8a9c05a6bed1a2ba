/*
 * Offers products for deliveries and returns that have no order behind them. The customer has to
 * be known first, because alias names and prices depend on him. A request filters the whole
 * product list, takes one page of it, and only then works out price, units, usual place and
 * available stock for the products on that page.
 */
import { refuse } from '../../../answers'
import type { Trade } from '../../../factory'
import { pageOf } from '../../../records'
import { customerOf } from '../../../sales/customers'
import { auxiliaryUnitOf, mainUnitOf } from '../../../sales/lines'
import { customerPrices, priceFor, products, type SoldProduct } from '../../../sales/products'
import { categoryCode } from '../../../warehouse/materials'
import { placeFields } from '../../../warehouse/places'
import { fitsMaterial } from '../../warehouse/materials'

interface ProductQuery {
  customerCode?: string
  keyWord?: string
  /** Field name of the search text in arvelin. */
  keyWordForApp?: string
  /**
   * The code has to match in full, whereas name and specification only have to contain the given
   * text.
   */
  itemCode?: string
  itemName?: string
  itemSpec?: string
  itemCategorysName?: string
  /**
   * It can arrive as a boolean or as text, so it is compared as text.
   */
  hasAliasName?: boolean | string
  pageNo: number
  pageSize: number
}

const namesOf = (custCode: unknown, code: string) => customerPrices(custCode, code).map(({ aliasName }) => aliasName!)

/** Products to choose from for deliveries and returns without an order. */
export const productChoices: Trade = ({ deliveries }) => {
  const productView = (product: SoldProduct, customerCode?: string) => {
    const { materialNo, packageSize = 0 } = product
    // A customer can have several entries for one product. The first gives price and item number,
    // while the alias names of all are joined.
    const [customerPrice] = customerPrices(customerCode, materialNo)
    const place = placeFields(deliveries.usualRecord(materialNo) ?? {})
    // A missing or zero customer price falls back to the general price as priceFor adapts it to
    // the customer.
    const price = Number(customerPrice?.custProPrice) || priceFor(customerCode, product.price)
    // The same price goes out under two spellings, and once more as text with four decimals, so
    // 12.5 becomes "12.5000".
    return {
      itemCode: materialNo,
      itemName: product.modelName,
      itemSpec: product.modelSpec,
      itemNum: customerPrice?.itemNum ?? '',
      aliasName: namesOf(customerCode, materialNo).join(','),
      verNo: 'V1.0',
      ...mainUnitOf(product),
      ...auxiliaryUnitOf(product),
      ...product.shots,
      omUnitPrice: price,
      omUnitprice: price,
      bidPrice: price.toFixed(4),
      packageSize,
      sgCode: place.warehouseCode || null,
      sgName: place.warehouseName || null,
      availableQuantity: deliveries.inStock(materialNo, place.warehouseCode),
      // The weight is sent in this field, despite its name.
      materialTexture: product.weight ? String(product.weight) : null,
    }
  }

  return {
    'DeliverOrder/queryProductList': ({ customerCode, keyWord, keyWordForApp, hasAliasName, ...query }: ProductQuery) => {
      if (!customerOf(customerCode)) return refuse(400, '请先选择客户')
      const { itemCode = '', itemName = '', itemSpec = '', itemCategorysName = '' } = query
      // An empty keyWord also gives way to the app's field, since an empty text is falsy.
      const searchText = keyWord || keyWordForApp || ''
      const matchingProducts = products.filter(product => {
        // The search text may be found in the customer's own names, even if the product itself
        // doesn't fit it.
        const names = namesOf(customerCode, product.materialNo)
        return (
          (String(hasAliasName) !== 'true' || names.length) &&
          (fitsMaterial({ keyWord: searchText }, product) || names.some(name => name.includes(searchText))) &&
          fitsMaterial({ itemCategorysCode: categoryCode(itemCategorysName) }, product) &&
          (!itemCode || product.materialNo === itemCode) &&
          product.modelName.includes(itemName) &&
          product.modelSpec.includes(itemSpec)
        )
      })
      const { list, total } = pageOf(matchingProducts, query)
      return { list: list.map(product => productView(product, customerCode)), pagination: { total } }
    },
  }
}
