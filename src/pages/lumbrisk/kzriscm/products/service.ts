import { endpoints } from '@/api/request'

/** A picture or a video, at a whole address. */
export interface ProductFile {
  id?: string
  fileUrl?: string
}

/** What a tenant says of its products in words of its own. */
export interface ProductProperty {
  projectCode?: string
  projectName?: string
  projectValue?: string | null
}

/** A product as the list names it. */
export interface ListedProduct {
  // unconfirmed
  id?: string
  productCode: string
  productName: string
  productSpec?: string
  // unconfirmed
  itemCategorysCode?: string
  itemCategorysName?: string
}

export interface ShownProduct extends ListedProduct {
  projectJson?: ProductProperty[] | null
  images?: ProductFile[] | null
  video?: ProductFile | null
}

export interface ProductCategory {
  // unconfirmed: all of them
  categorysCode: string
  categoryName: string
  children?: ProductCategory[] | null
}

interface Asked {
  pageNo: number
  pageSize: number
  // unconfirmed
  keyWord: string
  // unconfirmed
  itemCategorysCode: string
}

const { get, post } = endpoints('/yrms', 'gatewayApi')

export const products = {
  // unconfirmed: that the list has pictures too
  getProductList: post<Asked, { list?: ShownProduct[] | null; total?: number } | null>('/pms/web/product/management/page'),
  getProductDetail: get<ListedProduct, ShownProduct | null>('/pms/web/product/management/selectOne'),
  getProductClassify: get<void, ProductCategory[] | null>('/common/web/itemInfo/queryCategoryCodeList'),
}
