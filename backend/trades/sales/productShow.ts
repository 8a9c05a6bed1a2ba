/*
 * Answers the catalogue pages of lumbrisk: a paged list, single products, the category tree and
 * the files behind pictures and videos. Setting up the trade adds its menu link and sorts the
 * products once, so later list requests only filter and page that order. List and single product
 * share one view, which joins a stored product with its entry in the table of pictures; a product
 * without an entry gets empty lists and a null video.
 */
import type { ProductFile, ProductProperty, ShownProduct } from '@/pages/lumbrisk/supplyChain/products/service'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { productOf, products, type SoldProduct } from '../../sales/products'
import { categoryName, categoryTree } from '../../warehouse/materials'
import { fitsMaterial, type MaterialQuery } from '../warehouse/materials'
import { fileOf, productFile } from './productFiles'

/**
 * A property can have a name without a value; the null is passed on to the page, as for 颜色 of
 * M-3001.
 */
type ProductInfo = { images?: string[]; video?: string; properties?: [name: string, value: string | null][] }

/** Pictures, video and properties of some products. */
const productInfos: Record<string, ProductInfo> = {
  'M-3001': {
    images: ['cabinet.svg', 'cabinet-ajar.svg', 'cabinet-open.svg'].map(fileOf),
    video: fileOf('cabinet.webm'),
    properties: [
      ['额定功率', '15 kW'],
      ['防护等级', 'IP54'],
      ['颜色', null],
      ['适用标准', 'GB/T 7251.1-2013 低压成套开关设备和控制设备 第1部分：总则'],
    ],
  },
  'M-3002': {
    images: ['/backend/files/file/DownloadApp/vqlqr/product.png'],
    properties: [['表面处理', '镀锌']],
  },
  'M-2004': { video: fileOf('panel.webm') },
}

/** Product catalogue of lumbrisk, with pictures and videos. */
export const productShow: Trade = ({ links, keyOf }) => {
  links.push({ module: 'scm', name: '产品管理', links: [['产品展示', 'product_manage/product_show/index', 'lumbrisk']] })

  const fileRecord = (fileUrl: string): ProductFile => ({ id: keyOf('productFile', fileUrl), fileUrl })
  function productView({ materialNo, modelName, modelSpec, category }: SoldProduct): ShownProduct {
    // The defaults cover both a missing entry and an entry with only some fields. Property codes
    // follow the position, so the four properties of M-3001 become P1 to P4, and inserting one
    // shifts the codes after it.
    const { images = [], video, properties = [] } = productInfos[materialNo] ?? {}
    return {
      id: keyOf('shownProduct', materialNo),
      productCode: materialNo,
      productName: modelName,
      productSpec: modelSpec,
      itemCategorysCode: category,
      itemCategorysName: categoryName(category),
      images: images.map(fileRecord),
      video: video ? fileRecord(video) : null,
      projectJson: properties.map(([projectName, projectValue], at): ProductProperty => ({
        projectCode: `P${at + 1}`,
        projectName,
        projectValue,
      })),
    }
  }
  // Products with the most pictures come first.
  const picturesOf = ({ materialNo }: SoldProduct) => productInfos[materialNo]?.images?.length ?? 0
  // The spread makes a copy because sort works in place and would reorder the list that other
  // modules import. M-3001 counts 3 pictures, M-3002 1, and M-2004 with only a video 0; equal
  // counts keep their stored order, since sort is stable.
  const all = [...products].sort((one, other) => picturesOf(other) - picturesOf(one))

  return {
    'product/management/page': (query: MaterialQuery & { pageNo: number; pageSize: number }) => {
      const { list, total } = pageOf(
        all.filter(product => fitsMaterial(query, product)),
        query,
      )
      return { list: list.map(productView), total }
    },
    'product/management/selectOne': ({ productCode }: { productCode: string }) => {
      const product = productOf(productCode)
      // An unknown code passes on the empty result of the lookup instead of a refusal.
      return product && productView(product)
    },
    'itemInfo/queryCategoryCodeList': categoryTree,
    'DownloadApp/products/{fileName}': productFile,
  }
}
