import type { Issue, IssueBatch, IssueLine } from './issues'
import { materialOf, unitFields } from './materials'
import { placeFields, type PlaceCodes } from './places'
import { round, sumOf, type Quantity } from './quantities'
import { auxiliary } from './stock'

/**
 * Quantity that a user entered for a line in the newer warehouse service, stored until the line is posted. Without a batch number
 * it applies to the material as a whole.
 */
export interface IssueEntry extends PlaceCodes {
  id: string
  batchNo: string
  quantity: Quantity
  auxiliaryQuantity: Quantity
  /** Warehouse of the processor that the goods are sent to. */
  osWarehouseCode?: string | null
}

/** Entries of a line in one warehouse. */
export const entriesIn = ({ entries = [] }: IssueLine, warehouseCode?: string) =>
  entries.filter(entry => entry.warehouseCode === warehouseCode)

export const openQuantityOf = ({ requestedQuantity, issuedQuantity }: IssueLine) => round(requestedQuantity - issuedQuantity)

const batchFields = ({ id, batchNo, quantity, auxiliaryQuantity, ...place }: IssueEntry) => ({
  ...placeFields(place),
  stockOutBatchNoStockId: id,
  batchNo,
  quantity,
  auxiliaryQuantity,
  inventoryTypeCode: 'NORMAL',
})

/** Additional fields of a line in the newer warehouse service, with the entries of one warehouse. */
export function newerLineFields(line: IssueLine, warehouseCode?: string) {
  const entries = entriesIn(line, warehouseCode)
  const plainEntry = entries.find(({ batchNo }) => !batchNo)
  const { shelfAreaCode, shelfAreaName, shelfCode, shelfName } = placeFields(plainEntry ?? {})
  const openQuantity = openQuantityOf(line)
  return {
    ...unitFields(line.materialNo),
    shelfAreaCode,
    shelfAreaName,
    shelfCode,
    shelfName,
    waitOutQuantity: openQuantity,
    waitOutAuxiliaryQuantity: auxiliary(materialOf(line.materialNo)!, openQuantity),
    batchControl: 'Y',
    ...(entries[0]?.osWarehouseCode && { osWarehouseCode: entries[0].osWarehouseCode }),
    stockTempStorageId: plainEntry?.id ?? null,
    temporaryStorageStockOutQuantity: entries.length ? sumOf(entries, ({ quantity }) => quantity) : null,
    auxiliaryQuantity: entries.length ? sumOf(entries, entry => entry.auxiliaryQuantity) : null,
    stockOutWorkDetailBatchVoList: entries.filter(({ batchNo }) => batchNo).map(batchFields),
  }
}

/** Default destination of goods that are sent to a processor. */
export const processor = {
  defaultOsFactoryCode: 'F1',
  defaultOsFactoryName: '第一工厂',
  defaultOsWarehouseCode: 'W104',
  defaultOsWarehouseName: '外协仓',
}

/** Whether a document can be issued from a warehouse. All lines of a transfer must leave the same one. */
export const issuesFrom = ({ type, lines }: Issue, warehouseCode?: string) =>
  type !== 'TRANSFER_OUT' || lines.every(line => line.warehouseCode === warehouseCode)

interface PostedLine extends Partial<PlaceCodes> {
  currentQuantity: Quantity
  stockOutWorkBatchCommandList?: IssueBatch[] | null
}

/** Removes the posted entries of a line. Entries that a colleague made meanwhile stay. */
export function dropPosted(line: IssueLine, { warehouseCode, currentQuantity, stockOutWorkBatchCommandList }: PostedLine) {
  const postedIds = stockOutWorkBatchCommandList?.map(({ stockOutBatchNoStockId }) => stockOutBatchNoStockId) ?? []
  const isPosted = ({ id, batchNo, ...place }: IssueEntry) =>
    place.warehouseCode === warehouseCode && (batchNo ? postedIds.includes(id) : Number(currentQuantity) > 0)
  line.entries = line.entries?.filter(entry => !isPosted(entry))
}
