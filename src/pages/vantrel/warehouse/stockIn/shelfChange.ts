import type { StockInEntry, WorkPlace } from '@/business/warehouse/live/service'
import { shelfText, type ShelfFields } from '@/business/warehouse/live/shelf'
import { entryHead } from '@/business/warehouse/live/stockIn/entries'
import type { StoredEntry } from './useStoredEntries'

/** Question before a batch is moved to another shelf. Empty unless the user has divided the batch between several shelves. */
export const moveQuestion = ({ batchNo, shelfInfoList: parts }: StockInEntry, shelf: ShelfFields) =>
  parts && parts.length > 1 ? `批次${batchNo}已分放在${parts.map(shelfText).join('、')}，是否全部移到${shelfText(shelf)}？` : ''

/** Request body to move an entry to another shelf of the warehouse. */
export function shelfChange(
  { line, entry }: StoredEntry,
  shelf: ShelfFields,
  { factoryCode, warehouseCode }: WorkPlace,
  type: string,
) {
  const { materialNo, modelName, modelSpec, stockDetailId } = entryHead(line)
  return {
    shelfAreaCode: shelf.shelfAreaCode ?? '',
    shelfCode: shelf.shelfCode ?? '',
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
