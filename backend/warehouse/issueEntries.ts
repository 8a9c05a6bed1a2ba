import type { Issue, IssueBatch, IssueLine } from './issues'
import { materialOf, unitFields } from './materials'
import { placeFields, type PlaceCodes } from './places'
import { round, sumOf, type Quantity } from './quantities'
import { auxiliary } from './stock'

/** What somebody entered for a line in the newer warehouse, kept until it is posted: so much of a batch, or a plain quantity. */
export interface IssueEntry extends PlaceCodes {
  id: string
  batchNo: string
  quantity: Quantity
  auxiliaryQuantity: Quantity
  /** The processor's warehouse that it is sent to. */
  osWarehouseCode?: string | null
}

/** Each warehouse has its own. */
export const entriesIn = ({ entries = [] }: IssueLine, warehouseCode?: string) =>
  entries.filter(entry => entry.warehouseCode === warehouseCode)

export const leftOf = ({ wanted, issued }: IssueLine) => round(wanted - issued)

const batchFields = ({ id, batchNo, quantity, auxiliaryQuantity, ...place }: IssueEntry) => ({
  ...placeFields(place),
  stockOutBatchNoStockId: id,
  batchNo,
  quantity,
  auxiliaryQuantity,
  inventoryTypeCode: 'NORMAL',
})

/** What a line has besides the fields that all forms read, with the entries of one warehouse. */
export function enteredFields(line: IssueLine, warehouseCode?: string) {
  const entries = entriesIn(line, warehouseCode)
  const plain = entries.find(({ batchNo }) => !batchNo)
  const { shelfAreaCode, shelfAreaName, shelfCode, shelfName } = placeFields(plain ?? {})
  const left = leftOf(line)
  return {
    ...unitFields(line.materialNo),
    shelfAreaCode,
    shelfAreaName,
    shelfCode,
    shelfName,
    waitOutQuantity: left,
    waitOutAuxiliaryQuantity: auxiliary(materialOf(line.materialNo)!, left),
    batchControl: 'Y',
    ...(entries[0]?.osWarehouseCode && { osWarehouseCode: entries[0].osWarehouseCode }),
    stockTempStorageId: plain?.id ?? null,
    temporaryStorageStockOutQuantity: entries.length ? sumOf(entries, ({ quantity }) => quantity) : null,
    auxiliaryQuantity: entries.length ? sumOf(entries, entry => entry.auxiliaryQuantity) : null,
    stockOutWorkDetailBatchVoList: entries.filter(({ batchNo }) => batchNo).map(batchFields),
  }
}

/** To whom goods are sent to be worked on, as it is proposed. */
export const processor = {
  defaultOsFactoryCode: 'F1',
  defaultOsFactoryName: '第一工厂',
  defaultOsWarehouseCode: 'W104',
  defaultOsWarehouseName: '外协仓',
}

/** A transfer leaves from one warehouse only. */
export const issuesFrom = ({ type, lines }: Issue, warehouseCode?: string) =>
  type !== 'TRANSFER_OUT' || lines.every(line => line.warehouseCode === warehouseCode)

interface Posted extends Partial<PlaceCodes> {
  currentQuantity: Quantity
  stockOutWorkBatchCommandList?: IssueBatch[] | null
}

/** What was posted is done with; what a colleague has entered meanwhile stays. */
export function dropPosted(line: IssueLine, { warehouseCode, currentQuantity, stockOutWorkBatchCommandList }: Posted) {
  const posted = stockOutWorkBatchCommandList?.map(({ stockOutBatchNoStockId }) => stockOutBatchNoStockId) ?? []
  const isPosted = ({ id, batchNo, ...place }: IssueEntry) =>
    place.warehouseCode === warehouseCode && (batchNo ? posted.includes(id) : Number(currentQuantity) > 0)
  line.entries = line.entries?.filter(entry => !isPosted(entry))
}
