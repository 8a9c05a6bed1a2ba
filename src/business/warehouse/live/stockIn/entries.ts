/*
 * Prepares stored stock-in entries for display and works out how much is still to be entered. The
 * card fields take their shelf text from shelvesText, which shows the one stored shelf or, for two
 * or more parts, a row for each part with its own quantity.
 */
import type { Fields } from '@/components/cards/fields'
import { placeText } from '@/components/places'
import { decimal } from '@/utils/decimal'
import { bothQuantities } from '../quantities'
import type { QuantityPair, Quantity, ScannedReceipt, StockInEntry, StockInLine, StoredShelf, Units } from '../service'
import { shelfText } from '../shelf'

export const entriesOf = ({ batchNoStockVOList }: Pick<StockInLine, 'batchNoStockVOList'>): StockInEntry[] =>
  batchNoStockVOList ?? []

/** Remaining quantity to enter, at least 0. */
export const restOf = (pending: Quantity, enteredQuantity: Quantity) => {
  // With 10 pending and 4 entered, 6 remain; with 4 pending and 10 entered, the result of -6
  // becomes 0.
  const rest = decimal(pending).minus(decimal(enteredQuantity))
  return rest.gt(0) ? rest : decimal(0)
}

/** Fields that identify the document and the material of an entry. */
export const entryHead = (line: Partial<ScannedReceipt>) => ({
  stockInNo: line.stockInNo,
  stockId: line.stockId ?? line.stockInId,
  stockDetailId: line.stockDetailId ?? line.stockInDetailId,
  materialNo: line.materialNo,
  modelName: line.modelName,
  modelSpec: line.modelSpec,
  materialProperties: line.materialProperties,
  type: line.type,
})

const storedShelfText = (shelf: StoredShelf) => (shelf.warehouseName ? placeText(shelf) : shelfText(shelf))

/** Shelf of an entry. If there are several shelves, each with its quantity. */
function shelvesText(units: Units, { stockInShelfVO, shelfInfoList }: StockInEntry) {
  // A list with a single part is treated like a missing list: the text comes from stockInShelfVO,
  // and the part itself is not read.
  if (!shelfInfoList || shelfInfoList.length < 2) return storedShelfText(stockInShelfVO ?? {})
  const textOf = ({ quantity, auxiliaryQuantity }: QuantityPair) => bothQuantities(units, quantity, auxiliaryQuantity)
  return shelfInfoList.map(part => `${shelfText(part)}：${textOf(part)}`).join('\n')
}

export const entryFields = (units: Units): Fields<StockInEntry> => [
  ['数量:', entry => bothQuantities(units, entry.quantity, entry.auxiliaryQuantity)],
  ['仓库/库区/库位:', entry => shelvesText(units, entry)],
]
