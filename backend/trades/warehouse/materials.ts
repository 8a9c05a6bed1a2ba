/*
 * Looks up materials with their units, categories and stock, and lists the dictionary entries
 * offered for selection. The handlers that return materials share one shape, built by item, and
 * add quantities or places from the stock records. Filtering goes through fitsMaterial, which
 * treats catalogue entries and stocked materials alike. The handlers only read the stock.
 */
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { categoryTree, materialOf, materials, type Material } from '../../warehouse/materials'
import { labelFields, placeFields, type PlaceCodes } from '../../warehouse/places'
import { groupRecords, stockFields } from '../../warehouse/stock'
import { qualities, stockTakeCategories } from '../../warehouse/stockTakes'

/**
 * The fields narrow the result together, and one that is absent does not restrict it.
 */
export interface MaterialQuery {
  keyWord?: string
  itemCategorysCode?: string
  materialsType?: string
}
interface ItemQuery extends Partial<PlaceCodes>, MaterialQuery {
  type: 'OTHER_IN' | 'OTHER_OUT'
  paginationVO: { pageNo: number; pageSize: number }
}

/** Dictionary entries, by dictionary code. */
const choices: Record<string, Record<string, string>> = {
  qualityProperty: qualities,
  materialsType: { BOUGHT: '采购件', MADE: '自制件' },
  inventoryCategory: stockTakeCategories,
  proPickType: { quotaPick: '定额领料', billPick: '按单领料', lineEdgePick: '线边领料', 5: '标签领料' },
}

/** Batch numbers of the packages, by barcode. */
const packageBatches: Record<string, string> = { 'BZ-0001': 'P26120005', 'BZ-0002': 'P26120009' }

/**
 * Only the exact category GOODS counts as made; every other category counts as bought.
 */
const typeOf = ({ category }: Material) => (category === 'GOODS' ? 'MADE' : 'BOUGHT')

/** Whether a material matches a query. A category code begins with the code of its parent. */
export const fitsMaterial = ({ keyWord = '', itemCategorysCode = '', materialsType }: MaterialQuery, material: Material) =>
  [material.materialNo, material.modelName, material.modelSpec].some(text => text.includes(keyWord)) &&
  material.category.startsWith(itemCategorysCode) &&
  (!materialsType || typeOf(material) === materialsType)

/** Auxiliary units of a material. Weights can also be given in grams. */
export function secondUnits(materialNo: string) {
  // The material must exist, because destructuring an undefined result would throw.
  const { unitName, auxiliaryUnitName, auxiliaryUnitMeasure, coefficient } = materialOf(materialNo)!
  // A material kept in 千克 gets two entries, its own auxiliary unit and 克 at 1000 to the kilogram.
  // Others get just the first.
  return [
    { unitCode: auxiliaryUnitName, unitName: auxiliaryUnitName, coefficient, unitMeasure: auxiliaryUnitMeasure },
    ...(unitName === '千克' ? [{ unitCode: '克', unitName: '克', coefficient: 1000, unitMeasure: 0 }] : []),
  ]
}

/**
 * Three fields are renamed and the rest pass through unchanged. Unit names also serve as unit
 * codes.
 */
const item = ({ materialNo, modelName, modelSpec, ...others }: Material) => ({
  itemCode: materialNo,
  itemName: modelName,
  itemSpec: modelSpec,
  ...others,
  unitCode: others.unitName,
  auxiliaryUnitCode: others.auxiliaryUnitName,
  auxiliaryUnitList: secondUnits(materialNo),
})

export const materialChoices: Trade = ({ stock, keyOf }) => ({
  'basic/getItemCategoryTreeInfo': categoryTree,
  'basic/getBaseCurrencyInfo': () => ({ currencyCode: 'CNY', moneyDecimal: 2, unitDecimal: 4 }),
  'basic/getItemInfoByCode': ({ materialNo }: { materialNo: string }) => {
    const material = materialOf(materialNo)
    const records = stock.records.filter(record => record.materialNo === materialNo)
    // An unknown material yields undefined. A known one without stock records yields 0, so
    // stockFields is not called with an empty list.
    return material && { ...item(material), availableQuantity: records.length ? stockFields(records).availableQuantity : 0 }
  },
  'stock-in-app/scanPackage': ({ barcode }: { barcode: string }) => {
    // The first record of the batch supplies both the material and the place, even if the batch
    // lies in several places.
    const record = stock.records.find(({ batchNo }) => batchNo === packageBatches[barcode])
    if (!record) return undefined
    // These four fields are taken out of the rest so that they appear in the answer only under
    // their new names.
    const { coefficient, auxiliaryUnitCode, auxiliaryUnitName, auxiliaryUnitMeasure, ...others } = item(
      materialOf(record.materialNo)!,
    )
    return {
      ...others,
      ...labelFields(placeFields(record)),
      assistUnitCode: auxiliaryUnitCode,
      assistUnitName: auxiliaryUnitName,
      assistUnitMeasure: auxiliaryUnitMeasure,
      conversionCoefficient: coefficient,
    }
  },
  // An unknown code gives an empty list. JavaScript lists integer-like keys first, so under
  // proPickType the entry 5 comes before quotaPick, although it is written last.
  getInventoryEnum: ({ code }: { code: string }) =>
    Object.entries(choices[code] ?? {}).map(([enCode, fullName]) => ({ enCode, fullName })),
  'inventoryTask/queryItemPropertyList': () => [
    { propertyCode: 'OWN', propertyName: '自有物资' },
    { propertyCode: 'CUSTOMER', propertyName: '客供物资' },
  ],
  /** For stock-in documents all materials are listed; for stock-out documents only those in stock, with their places. */
  'inventoryTask/queryItemInfo': (query: ItemQuery) => {
    const matchingRecords = stock.at(query).filter(({ materialNo }) => fitsMaterial(query, materialOf(materialNo)!))
    // Stock rows are grouped by material, warehouse and shelf, so two batches of a material on one
    // shelf form one row. The first record of a group supplies its place and id.
    const rows =
      query.type === 'OTHER_IN'
        ? materials
            .filter(material => fitsMaterial(query, material))
            .map(material => ({ ...item(material), id: keyOf('item', material.materialNo) }))
        : groupRecords(matchingRecords, ({ materialNo, warehouseCode, shelfCode }) =>
            [materialNo, warehouseCode, shelfCode].join(),
          ).map(records => ({
            ...item(materialOf(records[0].materialNo)!),
            ...placeFields(records[0]),
            id: keyOf('itemStock', records[0].id),
            availableQuantityForItemAdd: stockFields(records).availableQuantity,
          }))
    // Paging comes after the grouping, so the page size counts rows and not stock records.
    return pageOf(rows, query.paginationVO)
  },
})
