/*
 * Answers stock queries: rows grouped by a chosen key, single batches, serial numbers and material
 * lookups. `matchingRecords` filters the stock records, `groupRecords` merges them for the grouped
 * list, and `row` turns a group or a single record into the fields shown. The grouped list also
 * remembers which records are behind each row id. The serial number query uses that memory, and
 * falls back to the id of a single record. Apart from this map, only the shelf note is written;
 * the other routes just read.
 */
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { categories, categoryName, materialOf } from '../../warehouse/materials'
import type { PlaceCodes } from '../../warehouse/places'
import { auxiliary, groupRecords, stockFields, type StockRecord } from '../../warehouse/stock'
import { allSuppliers } from '../../warehouse/suppliers'

/**
 * `queryModel` selects one of the grouping functions in `keys`. What remains after the filters are
 * taken out, including the place codes, is passed on to `stock.at`.
 */
interface Query extends PlaceCodes {
  pageNo: number
  pageSize: number
  keyWord?: string
  queryModel: number
  modelCategorys?: string[]
  batchNo?: string
  exactMaterialNo?: string
  notDisplayZeroStock?: boolean
  supplierCode?: string
  batchFieldList?: { projectCode: string; projectValue: string }[]
}

/** Batch properties. Their values are derived from the last digit of the batch number. */
const batchProperties = [
  { projectCode: 'colour', projectName: '颜色', projectType: '1', enumMark: 1, enumStr: '本色,黑色,白色' },
  { projectCode: 'thickness', projectName: '厚度', projectType: '2', enumMark: 0, enumStr: null },
  { projectCode: 'origin', projectName: '产地', projectType: '1', enumMark: 0, enumStr: null },
]
/**
 * A batch number that ends in a letter gives NaN, which becomes 0 here so that the lookups below
 * still find a value.
 */
const lastDigit = ({ batchNo }: StockRecord) => Number(batchNo.slice(-1)) || 0
/**
 * For a batch ending in 7: 7 % 3 = 1 gives 黑色, 1 + (7 % 4) / 2 gives 2.5, and 7 % 2 = 1 gives 无锡.
 * Equal last digits always have equal properties, so the filter and the list agree.
 */
const propertiesOf = (record: StockRecord): Record<string, string> => ({
  colour: ['本色', '黑色', '白色'][lastDigit(record) % 3],
  thickness: String(1 + (lastDigit(record) % 4) / 2),
  origin: ['宁波', '无锡'][lastDigit(record) % 2],
})

/**
 * Records with the same key become one row. Two batches of a material in one warehouse are a
 * single row under 1 but two rows under 2. The key is also the source of the row id, so changing
 * its format can change the ids.
 */
const keys: Record<number, (record: StockRecord) => string> = {
  1: ({ materialNo, warehouseCode }) => `${materialNo}|${warehouseCode}`,
  2: ({ materialNo, warehouseCode, batchNo }) => `${materialNo}|${warehouseCode}|${batchNo}`,
  3: ({ materialNo, warehouseCode, shelfCode }) => `${materialNo}|${warehouseCode}|${shelfCode}`,
  5: record => `${record.materialNo}|${record.warehouseCode}|${record.supplierName}`,
}

/** Category codes, including those of subcategories. */
const withSubcategories = (codes: string[]) =>
  categories.flatMap(({ code, children }) => [
    ...(codes.includes(code) ? [code, ...children.map(child => child.code)] : []),
    ...children.map(child => child.code).filter(child => codes.includes(child)),
  ])

/** Fields that forms take from a selected batch. */
const batchFields = (record: StockRecord) => {
  const { unitName, auxiliaryUnitName } = materialOf(record.materialNo)!
  return {
    itemUnitName: unitName,
    auxiliaryUnitCode: auxiliaryUnitName,
    inventoryTypeCode: 'NORMAL',
    inventoryTypeName: '正常库存',
    vendorName: record.supplierName,
    reserveQuantity: record.reserved,
    batchPropertyList: [],
  }
}

export const stockQuery: Trade = ({ stock, keyOf }) => {
  /** Stock records behind the listed rows, by row id. */
  const rows = new Map<string, StockRecord[]>()

  function matchingRecords({ keyWord = '', modelCategorys = [], batchNo, exactMaterialNo, ...query }: Query) {
    // These three are separated so that `place` does not carry them into `stock.at`.
    const { notDisplayZeroStock, supplierCode, batchFieldList = [], ...place } = query
    // A main category also brings in its subcategories, while a subcategory stands only for
    // itself. Duplicates do no harm, as the list is only searched.
    const wantedCategories = withSubcategories(modelCategorys)
    // Conditions are combined with "and", and an omitted filter lets everything pass. Empty stock
    // is hidden unless `notDisplayZeroStock` is exactly false, so leaving it out hides empty
    // records too. The supplier code is translated into a name first, because records store only
    // the name.
    return stock.at(place).filter(record => {
      const { materialNo, modelName, modelSpec, category } = materialOf(record.materialNo)!
      return (
        [materialNo, modelName, modelSpec, record.batchNo].some(text => text.includes(keyWord)) &&
        (!wantedCategories.length || wantedCategories.includes(category)) &&
        (!batchNo || record.batchNo === batchNo) &&
        (!exactMaterialNo || materialNo === exactMaterialNo) &&
        (!supplierCode ||
          record.supplierName === allSuppliers.find(({ supplyCode }) => supplyCode === supplierCode)?.supplyName) &&
        batchFieldList.every(({ projectCode, projectValue }) => propertiesOf(record)[projectCode] === projectValue) &&
        (notDisplayZeroStock === false || record.quantity > 0)
      )
    })
  }

  // Needs at least one record. `stockFields` gets the whole group, but the factory, shelf note,
  // supplier and properties are those of the first record, even if others in the group differ.
  const row = (id: string, records: StockRecord[]) => ({
    ...stockFields(records),
    id,
    ecid: 'tenant',
    orgcode: keyOf('organisation', records[0].factoryCode),
    modelCategoryName: categoryName(materialOf(records[0].materialNo)!.category),
    shelfInfo: records[0].shelfInfo,
    supplierName: records[0].supplierName,
    materialProperties: batchProperties.map(({ projectCode }) => propertiesOf(records[0])[projectCode]).join('/'),
    status: 'normal',
  })

  return {
    'shelf-stock/list-shelf-stock-page': (query: Query) => {
      const key = keys[query.queryModel]
      const groups = groupRecords(matchingRecords(query), key).map(records => {
        // Derived from the group key rather than the position, so it does not depend on filters or
        // page.
        const id = keyOf('shelfModel', key(records[0]))
        // Done for every group before paging, so rows on other pages are known as well. A later
        // query with other filters replaces the records of the same row.
        rows.set(id, records)
        const view = row(id, records)
        // In this list the auxiliary quantity refers to all stock, not only to the available part.
        return { ...view, auxiliaryStockQuantity: auxiliary(materialOf(view.materialNo)!, view.stockQuantity) }
      })
      return pageOf(groups, query)
    },
    'basic/queryListByGroupType': () => batchProperties,
    'basic/queryMaterialExist': ({ code }: { code: string }) => !!materialOf(code),
    'basic/queryItemInfoList': ({ batchNo }: { batchNo: string }) =>
      groupRecords(
        stock.records.filter(record => record.batchNo === batchNo),
        ({ materialNo }) => materialNo,
      ).map(([{ materialNo }]) => ({ itemCode: materialNo, itemName: materialOf(materialNo)!.modelName })),
    'shelf-model/list-shelf-model-page': ({ batchNoEq, ...query }: Query & { batchNoEq?: string }) =>
      pageOf(
        matchingRecords({ ...query, batchNo: batchNoEq || query.batchNo }).map(record => ({
          ...row(record.id, [record]),
          ...batchFields(record),
          lastStockInAt: record.since,
        })),
        query,
      ),
    'shelf-stock/list-serial-no-stock-page': ({
      shelfModelId,
      ...page
    }: {
      shelfModelId: string
      pageNo: number
      pageSize: number
    }) => {
      // Rows of the grouped list are found in the map. Rows of the batch list use the record id
      // itself and are found in the stock.
      const records = rows.get(shelfModelId) ?? stock.records.filter(({ id }) => id === shelfModelId)
      if (!records.length) return refuse(404, '库存不存在')
      return pageOf(
        records.flatMap(({ serials }) => serials).map(serialNo => ({ id: keyOf('serialNoStock', serialNo), serialNo })),
        page,
      )
    },
    'shelf-model/edit-shelf-info': ({ id, shelfInfo }: { id: string; shelfInfo: string }) => {
      // Searches record ids only, not the ids of grouped rows.
      const record = stock.records.find(entry => entry.id === id)
      if (!record) return refuse(404, '库存不存在')
      // Changes the stock record itself, so later lists show the new note.
      record.shelfInfo = shelfInfo
    },
  }
}
