import { endpoints } from '@/api/request'

/** Picture or video with its full address. */
export interface ProductFile {
  id?: string
  fileUrl?: string
}

/** Product property that the tenant has defined. */
export interface ProductProperty {
  projectCode?: string
  projectName?: string
  projectValue?: string | null
}

/** Product in the list. */
export interface ListedProduct {
  // unconfirmed: the field name
  id?: string
  productCode: string
  productName: string
  productSpec?: string
  // unconfirmed: the field name
  itemCategorysCode?: string
  itemCategorysName?: string
}

export interface ShownProduct extends ListedProduct {
  projectJson?: ProductProperty[] | null
  images?: ProductFile[] | null
  video?: ProductFile | null
}

export interface ProductCategory {
  // unconfirmed: the names of all fields below
  categorysCode: string
  categoryName: string
  children?: ProductCategory[] | null
}

interface ProductQuery {
  pageNo: number
  pageSize: number
  // unconfirmed: the field name
  keyWord: string
  // unconfirmed: the field name
  itemCategorysCode: string
}

const { get, post } = endpoints('/yrms', 'gatewayApi')

export const products = {
  // unconfirmed: whether the list contains pictures
  getProductList: post<ProductQuery, { list?: ShownProduct[] | null; total?: number } | null>('/pms/web/product/management/page'),
  getProductDetail: get<ListedProduct, ShownProduct | null>('/pms/web/product/management/selectOne'),
  getProductClassify: get<void, ProductCategory[] | null>('/common/web/itemInfo/queryCategoryCodeList'),
}
