import type { Fields } from '@/components/cards/fields'
import { placeText } from '@/components/places'
import { decimal } from '@/utils/decimal'
import { bothQuantities } from '../quantities'
import type { Counted, Quantity, ScannedReceipt, StockInEntry, StockInLine, StoredShelf, Units } from '../service'
import { shelfText } from '../shelf'

export const entriesOf = ({ batchNoStockVOList }: Pick<StockInLine, 'batchNoStockVOList'>): StockInEntry[] =>
  batchNoStockVOList ?? []

/** What is still to be entered of a quantity. */
export const restOf = (pending: Quantity, entered: Quantity) => {
  const rest = decimal(pending).minus(decimal(entered))
  return rest.gt(0) ? rest : decimal(0)
}

/** Which material of which document an entry is for. */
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

const storedText = (shelf: StoredShelf) => (shelf.warehouseName ? placeText(shelf) : shelfText(shelf))

/** Where an entry lies. Of one on several shelves it also says how much is on each. */
function shelvesText(units: Units, { stockInShelfVO, shelfInfoList }: StockInEntry) {
  if (!shelfInfoList || shelfInfoList.length < 2) return storedText(stockInShelfVO ?? {})
  const textOf = ({ quantity, auxiliaryQuantity }: Counted) => bothQuantities(units, quantity, auxiliaryQuantity)
  return shelfInfoList.map(part => `${shelfText(part)}：${textOf(part)}`).join('\n')
}

export const entryFields = (units: Units): Fields<StockInEntry> => [
  ['数量:', entry => bothQuantities(units, entry.quantity, entry.auxiliaryQuantity)],
  ['仓库/库区/库位:', entry => shelvesText(units, entry)],
]
