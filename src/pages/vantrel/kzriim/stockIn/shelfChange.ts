import type { StockInEntry, WorkPlace } from '@/business/warehouse/live/service'
import { shelfText, type ShelfFields } from '@/business/warehouse/live/shelf'
import { entryHead } from '@/business/warehouse/live/stockIn/entries'
import type { Stored } from './useStoredEntries'

/**
 * What the user is asked before a batch goes to another shelf. One on several shelves was divided by hand: one early scan must not undo
 * that.
 */
export const doubtOf = ({ batchNo, shelfInfoList: parts }: StockInEntry, to: ShelfFields) =>
  parts && parts.length > 1 ? `批次${batchNo}已分放在${parts.map(shelfText).join('、')}，是否全部移到${shelfText(to)}？` : ''

/** An entry on another shelf of the warehouse, as it is sent. */
export function shelfChange({ line, entry }: Stored, to: ShelfFields, { factoryCode, warehouseCode }: WorkPlace, type: string) {
  const { materialNo, modelName, modelSpec, stockDetailId } = entryHead(line)
  return {
    shelfAreaCode: to.shelfAreaCode ?? '',
    shelfCode: to.shelfCode ?? '',
    stockShelfId: entry.stockShelfId ?? '',
    batchNoStockId: entry.id,
    materialNo,
    modelName,
    modelSpec,
    factoryCode,
    warehouseCode,
    stockDetailId,
    type,
  }
}
