import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { pageOf, timeText } from '../../records'
import { categories, categoryName, materialOf } from '../../warehouse/materials'
import type { PlaceCodes } from '../../warehouse/places'
import { grouped, stockFields, type StockRecord } from '../../warehouse/stock'

interface Query extends PlaceCodes {
  pageNo: number
  pageSize: number
  keyWord?: string
  queryModel: number
  modelCategorys?: string[]
  batchNo?: string
  exactMaterialNo?: string
  notDisplayZeroStock?: boolean
}

const keys: Record<number, (record: StockRecord) => string> = {
  1: ({ materialNo, warehouseCode }) => `${materialNo}|${warehouseCode}`,
  2: ({ materialNo, warehouseCode, batchNo }) => `${materialNo}|${warehouseCode}|${batchNo}`,
  3: ({ materialNo, warehouseCode, shelfCode }) => `${materialNo}|${warehouseCode}|${shelfCode}`,
}

/** The categories with everything below them. */
const within = (codes: string[]) =>
  categories.flatMap(({ code, children }) => [
    ...(codes.includes(code) ? [code, ...children.map(child => child.code)] : []),
    ...children.map(child => child.code).filter(child => codes.includes(child)),
  ])

export const stockQuery: Trade = ({ stock, keyOf }) => {
  function matching({ keyWord = '', modelCategorys = [], batchNo, exactMaterialNo, notDisplayZeroStock, ...place }: Query) {
    const wanted = within(modelCategorys)
    return stock.at(place).filter(record => {
      const { materialNo, modelName, modelSpec, category } = materialOf(record.materialNo)!
      return (
        [materialNo, modelName, modelSpec, record.batchNo].some(text => text.includes(keyWord)) &&
        (!wanted.length || wanted.includes(category)) &&
        (!batchNo || record.batchNo === batchNo) &&
        (!exactMaterialNo || materialNo === exactMaterialNo) &&
        (notDisplayZeroStock === false || record.quantity > 0)
      )
    })
  }

  const row = (id: string, records: StockRecord[]) => ({
    ...stockFields(records),
    id,
    ecid: 'tenant',
    orgcode: keyOf('organisation', records[0].factoryCode),
    modelCategoryName: categoryName(materialOf(records[0].materialNo)!.category),
    shelfInfo: records[0].shelfInfo,
    status: 'normal',
  })

  return {
    'shelf-stock/list-shelf-stock-page': (query: Query) => {
      const key = keys[query.queryModel]
      const found = grouped(matching(query), key).map(records => row(keyOf('stockRow', key(records[0])), records))
      return pageOf(found, query)
    },
    'basic/queryMaterialExist': ({ code }: { code: string }) => !!materialOf(code),
    'basic/queryItemInfoList': ({ batchNo }: { batchNo: string }) =>
      grouped(
        stock.records.filter(record => record.batchNo === batchNo),
        ({ materialNo }) => materialNo,
      ).map(([{ materialNo }]) => ({ itemCode: materialNo, itemName: materialOf(materialNo)!.modelName })),
    'shelf-model/list-shelf-model-page': (query: Query) =>
      pageOf(
        matching(query).map(record => ({ ...row(record.id, [record]), lastStockInAt: timeText(90) })),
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
      const record = stock.records.find(({ id }) => id === shelfModelId)
      if (!record) return refuse(404, '库存不存在')
      return pageOf(
        record.serials.map(serialNo => ({ id: keyOf('serialNoStock', serialNo), serialNo })),
        page,
      )
    },
    'shelf-model/edit-shelf-info': ({ id, shelfInfo }: { id: string; shelfInfo: string }) => {
      const record = stock.records.find(entry => entry.id === id)
      if (!record) return refuse(404, '库存不存在')
      record.shelfInfo = shelfInfo
    },
  }
}
