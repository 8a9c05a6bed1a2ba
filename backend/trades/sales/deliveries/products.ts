import { refuse } from '../../../answers'
import type { Trade } from '../../../factory'
import { pageOf } from '../../../records'
import { customerOf } from '../../../sales/customers'
import { auxiliaryUnitOf, mainUnitOf } from '../../../sales/lines'
import { customerPrices, priceFor, products, type SoldProduct } from '../../../sales/products'
import { categoryCode } from '../../../warehouse/materials'
import { placeFields } from '../../../warehouse/places'
import { fitsMaterial } from '../../warehouse/materials'

interface ProductQuestion {
  customerCode?: string
  keyWord?: string
  /** What arvelin calls the same. */
  keyWordForApp?: string
  itemCode?: string
  itemName?: string
  itemSpec?: string
  itemCategorysName?: string
  hasAliasName?: boolean | string
  pageNo: number
  pageSize: number
}

const namesOf = (custCode: unknown, code: string) => customerPrices(custCode, code).map(({ aliasName }) => aliasName!)

/** Products that a customer gets or gives back without having ordered them. */
export const productChoices: Trade = ({ deliveries }) => {
  const shownProduct = (product: SoldProduct, customerCode?: string) => {
    const { materialNo, packageSize = 0 } = product
    const [named] = customerPrices(customerCode, materialNo)
    const place = placeFields(deliveries.usualPlace(materialNo) ?? {})
    const price = Number(named?.custProPrice) || priceFor(customerCode, product.price)
    return {
      itemCode: materialNo,
      itemName: product.modelName,
      itemSpec: product.modelSpec,
      itemNum: named?.itemNum ?? '',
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
      // Weights stand in a field that was meant for something else.
      materialTexture: product.weight ? String(product.weight) : null,
    }
  }

  return {
    'DeliverOrder/queryProductList': ({ customerCode, keyWord, keyWordForApp, hasAliasName, ...asked }: ProductQuestion) => {
      if (!customerOf(customerCode)) return refuse(400, '请先选择客户')
      const { itemCode = '', itemName = '', itemSpec = '', itemCategorysName = '' } = asked
      const word = keyWord || keyWordForApp || ''
      const found = products.filter(product => {
        const names = namesOf(customerCode, product.materialNo)
        return (
          (String(hasAliasName) !== 'true' || names.length) &&
          (fitsMaterial({ keyWord: word }, product) || names.some(name => name.includes(word))) &&
          fitsMaterial({ itemCategorysCode: categoryCode(itemCategorysName) }, product) &&
          (!itemCode || product.materialNo === itemCode) &&
          product.modelName.includes(itemName) &&
          product.modelSpec.includes(itemSpec)
        )
      })
      const { list, total } = pageOf(found, asked)
      return { list: list.map(product => shownProduct(product, customerCode)), pagination: { total } }
    },
  }
}
