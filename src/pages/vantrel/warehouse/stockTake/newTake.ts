import { bothQuantities } from '@/business/warehouse/live/quantities'
import type { QuantityPair, StockBatch } from '@/business/warehouse/live/service'
import { placeCodes, placeOfStock } from '@/business/warehouse/places'
import type { StockTakeTask } from '@/business/warehouse/service'
import { emptyPlace, type Place } from '@/components/places'
import { decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'

/** Stock to be counted, and its quantity if it was counted already. */
export interface ChosenStock extends StockBatch {
  row_id: string
  count: QuantityPair
}

export interface NewStockTake {
  inventoryCategory: string
  inventoryDate: string
  documentDate: string
  materialProperties: string
  remark: string
  place: Place
  stock: ChosenStock[]
}

export const emptyStockTake = (): NewStockTake => ({
  inventoryCategory: 'month',
  inventoryDate: '',
  documentDate: '',
  materialProperties: '',
  remark: '',
  place: emptyPlace(),
  stock: [],
})

export const placeRules: Rule<NewStockTake>[] = [
  [({ place }) => !place.factoryCode || !place.warehouseCode, '请选择工厂和仓库/库区/库位'],
]
export const stockTakeRules: Rule<NewStockTake>[] = [...placeRules, [({ stock }) => !stock.length, '请选择物料信息！']]

/** Groups stock by material, in the order in which the materials were selected. */
export function byMaterial(stock: ChosenStock[]) {
  const groups = new Map<string, ChosenStock[]>()
  for (const row of stock) groups.set(row.materialNo, [...(groups.get(row.materialNo) ?? []), row])
  return [...groups].map(([materialNo, rows]) => ({
    materialNo,
    modelName: rows[0].modelName,
    modelSpec: rows[0].modelSpec,
    rows,
  }))
}

export type MaterialToCount = ReturnType<typeof byMaterial>[number]

const difference = (stock: unknown, count: unknown) =>
  isNull(stock) || isNull(count) ? '' : decimal(stock).minus(decimal(count)).toNumber()

/** Quantity that is missing compared with the book stock, once the stock was counted. */
export const missingText = (row: ChosenStock) =>
  bothQuantities(
    row,
    difference(row.availableQuantity, row.count.quantity),
    difference(row.auxiliaryStockQuantity, row.count.auxiliaryQuantity),
  )

// unconfirmed: that a stock take without an id is a new one, and all fields except those of the head
/** Request body for a new stock take. */
export function newStockTakeBody({ place, stock, ...head }: NewStockTake) {
  const { factoryCode, warehouseCode, warehouseName, shelfAreaCode, shelfAreaName, shelfCode, shelfName } = place
  const body = {
    ...head,
    type: 'TAKE_TOCK',
    inventoryState: 'check',
    faccode: factoryCode,
    warehouseCode,
    warehouseName,
    shelfAreaCode,
    shelfAreaName,
    shelfCode,
    shelfName,
    detailList: byMaterial(stock).map(({ rows, ...material }) => ({
      ...material,
      itemCode: material.materialNo,
      // The place and the batch of a material are those of its first stock.
      ...placeCodes(placeOfStock(rows[0])),
      batchNo: rows[0].batchNo,
      inventoryTypeCode: rows[0].inventoryTypeCode,
      batchVoList: rows.map(({ count, ...row }) => ({
        ...row,
        row_id: undefined,
        itemCode: row.materialNo,
        quantity: row.availableQuantity,
        auxiliaryQuantity: row.auxiliaryStockQuantity,
        checkQuantity: count.quantity,
        auxiliaryCheckQuantity: count.auxiliaryQuantity,
      })),
    })),
  }
  return body as unknown as StockTakeTask
}
