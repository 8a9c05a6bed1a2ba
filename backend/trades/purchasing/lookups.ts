/*
 * Supplies the choices and defaults that the purchasing forms ask for, mostly read straight from
 * the shared lists of materials, vendors, prices and storages. With a vendor code, the item search
 * keeps only materials that this vendor has a price for and adds prices and stock through
 * soldItem; without one, it returns the plain material from boughtItem. Searches filter first and
 * cut the page afterwards, so a page is taken from the matches. Nothing is stored here, but
 * getSerialApi draws a new number from the factory for each serial requested.
 */
import type { Trade } from '../../factory'
import { prices } from '../../purchasing/orders'
import { pageOf } from '../../records'
import { categoryName, materialOf, materials } from '../../warehouse/materials'
import { vendors } from '../../warehouse/suppliers'
import { pageOfRows, type Page } from './common'
import { soldItem } from './orderForm'
import { boughtItem, hasBatches, itemFields, storages } from './views'

/** Choices and default values for the forms. */
export const lookups: Trade = factory => ({
  // These settings are fixed and do not depend on the user or the edition.
  purchasePower: () => ({ overCharge: 'Y', autoBatchNo: 1 }),
  'basic/getStorageCategoryList': () => storages,
  'basic/getStorageCategoryListNoOut': () => storages.filter(({ storageName }) => storageName !== '外协仓'),
  'basic/getVendorList': () => vendors,
  'basic/getVendorStorageList': () => vendors,
  'basic/queryAllList': () => factory.people.map(({ id, realName }) => ({ userCode: id, userName: realName })),
  'basic/getUnitList': () =>
    [...new Set(materials.flatMap(({ unitName, auxiliaryUnitName }) => [unitName, auxiliaryUnitName]))].map(unitCode => ({
      unitCode,
    })),
  'common/queryVendorPinyinPage': ({ vendorNamePinyin = '', ...page }: { vendorNamePinyin?: string; pageSize: number }) =>
    pageOfRows(
      vendors.filter(({ vendorName }) => vendorName.includes(vendorNamePinyin)),
      page,
    ),
  'basic/queryItemPage': ({ searchKey = '', vendorCode, ...page }: Page & { searchKey?: string; vendorCode?: string }) =>
    pageOfRows(
      materials
        .filter(
          ({ materialNo, modelName, modelSpec }) =>
            (!vendorCode || materialNo in (prices[vendorCode] ?? {})) &&
            [materialNo, modelName, modelSpec].some(text => text.includes(searchKey)),
        )
        .map(({ materialNo }) => (vendorCode ? soldItem(materialNo, vendorCode, factory.stock) : boughtItem(materialNo))),
      page,
    ),
  'purchasePrice/getPrice': ({ vendorCode }: { vendorCode: string }) => ({
    purchasePriceDetailForms: Object.entries(prices[vendorCode] ?? {}).map(([itemCode, purchasePrice]) => ({
      itemCode,
      purchasePrice,
    })),
    newestPriceItemList: [],
  }),
  // The keyword may be missing. It then becomes an empty text, which is part of any text, so all
  // lines match.
  queryWorkOrderList: ({ keyword = '', ...page }: { keyword?: string; pageNo: number; pageSize: number }) => {
    // The lines are extended before they are filtered, because the search also covers the
    // specification, which comes from the material. Each product model must exist as a material,
    // or reading its specification throws. The spread makes new objects, so the sales lines of the
    // factory stay unchanged.
    const lines = factory.salesLines.map(line => ({
      ...line,
      omProductspecification: materialOf(line.omProductmodel)!.modelSpec,
      itemTypeName: categoryName(materialOf(line.omProductmodel)!.category),
      filelist: [{ thumbnailUrlForApp: 'product.png' }],
    }))
    // This query names its page pageNo, so it can go to pageOf directly, without the handling of
    // currentPage in pageOfRows.
    return pageOf(
      lines.filter(line =>
        [line.omProductname, line.omProductmodel, line.omProductspecification].some(text => text.includes(keyword)),
      ),
      page,
    )
  },
  'basic/queryProductByCode': ({ materialNo }: { materialNo: string }) =>
    materialOf(materialNo) ? { ...boughtItem(materialNo), ...itemFields(materialNo) } : undefined,
  'common/getSerialApi': ({ num, serialCode }: { num: number; serialCode: string }) =>
    Array.from({ length: num }, () => factory.newNumber(serialCode === 'SG01' ? 'SG' : 'P')),
  'propertyItem/queryList': ({ itemCode }: { itemCode: string }) =>
    hasBatches(itemCode)
      ? [
          { projectCode: 'FURNACE', projectName: '炉号', projectType: 1, emptyMark: '0', enumMark: 0 },
          { projectCode: 'WEIGHT', projectName: '单重', projectType: 2, emptyMark: '1', enumMark: 0 },
          {
            projectCode: 'GRADE',
            projectName: '等级',
            projectType: 1,
            emptyMark: '1',
            enumMark: 1,
            labels: ['一级品', '二级品'].map((label, at) => ({ label, value: String(at + 1) })),
          },
        ]
      : [],
  'purchaseArrival/queryTemplateList': ({ scenesMark }: { scenesMark: string }) =>
    scenesMark.includes('供应商')
      ? [{ templateCode: 'SH-A4', templateName: '送货单 A4' }]
      : [
          { templateCode: 'PC-60', templateName: '批次标签 60×40' },
          { templateCode: 'PC-100', templateName: '批次标签 100×80' },
        ],
})
