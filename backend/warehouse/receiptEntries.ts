import { materialOf, unitFields } from './materials'
import { placeFields, type PlaceCodes } from './places'
import { round, sumOf, type Quantity } from './quantities'
import type { Receipt, ReceiptLine } from './receipts'
import { auxiliary } from './stock'

/** What lies on one shelf of an entry. */
export interface StoredPart extends PlaceCodes {
  id: string
  quantity: Quantity
  auxiliaryQuantity: Quantity
}

/** What somebody entered for a line in the newer warehouse, kept until it is posted: a batch, or without a number a plain quantity. */
export interface ReceiptEntry {
  id: string
  batchNo: string
  inventoryTypeCode: string | null
  /** At least one. */
  parts: StoredPart[]
}

export const quantityOf = ({ parts }: ReceiptEntry) => sumOf(parts, ({ quantity }) => quantity)
export const enteredOf = ({ entries = [] }: ReceiptLine) => sumOf(entries, quantityOf)
/** Still to come in, with what was entered. */
export const pendingOf = ({ wanted, received }: ReceiptLine) => round(Math.max(0, wanted - received))

const partFields = ({ id, quantity, auxiliaryQuantity, ...place }: StoredPart) => ({
  ...placeFields(place),
  uuid: id,
  quantity,
  auxiliaryQuantity,
})

export const entryFields = (entry: ReceiptEntry) => ({
  id: entry.id,
  batchNo: entry.batchNo,
  inventoryTypeCode: entry.inventoryTypeCode,
  quantity: quantityOf(entry),
  auxiliaryQuantity: sumOf(entry.parts, ({ auxiliaryQuantity }) => auxiliaryQuantity),
  stockShelfId: entry.parts.map(({ id }) => id).join(),
  stockInShelfVO: { ...placeFields(entry.parts[0]), id: entry.parts[0].id },
  shelfInfoList: entry.parts.map(partFields),
  serialNoStockVOList: [],
})

/** A line as the newer warehouse has it. */
export function entryLine(receipt: Receipt, line: ReceiptLine) {
  const material = materialOf(line.materialNo)!
  const pending = pendingOf(line)
  const entered = enteredOf(line)
  return {
    ...unitFields(line.materialNo),
    stockInId: receipt.id,
    stockInNo: receipt.stockInNo,
    stockInDetailId: line.id,
    type: receipt.type,
    appInsertType: null,
    materialNo: line.materialNo,
    modelName: material.modelName,
    modelSpec: material.modelSpec,
    materialProperties: receipt.materialProperties,
    applyQuantity: line.wanted,
    stockInQuantity: line.received,
    pendingQuantity: pending,
    auxiliarypendingQuantity: auxiliary(material, pending),
    currentQuantity: entered,
    auxiliaryCurrentQuantity: auxiliary(material, entered),
    // Numbered pieces come in by batch.
    buttonType: material.hasSerials ? 1 : 0,
    batchNoStockVOList: (line.entries ?? []).map(entryFields),
  }
}
