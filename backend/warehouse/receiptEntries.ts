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
const auxiliaryOf = ({ parts }: ReceiptEntry) => sumOf(parts, ({ auxiliaryQuantity }) => auxiliaryQuantity)
export const enteredOf = ({ entries = [] }: ReceiptLine) => sumOf(entries, quantityOf)
/** Still to come in, with what was entered. */
export const pendingOf = ({ wanted, received }: ReceiptLine) => round(Math.max(0, wanted - received))

/** What the records of an edition say of a shelf. */
export type ShelfRecord = (place: PlaceCodes) => Partial<ReturnType<typeof placeFields>>

export const entryFields = (entry: ReceiptEntry, shelfRecord: ShelfRecord) => ({
  id: entry.id,
  batchNo: entry.batchNo,
  inventoryTypeCode: entry.inventoryTypeCode,
  quantity: quantityOf(entry),
  auxiliaryQuantity: auxiliaryOf(entry),
  stockShelfId: entry.parts.map(({ id }) => id).join(),
  stockInShelfVO: { ...shelfRecord(entry.parts[0]), id: entry.parts[0].id },
  shelfInfoList: entry.parts.map(({ id, quantity, auxiliaryQuantity, ...place }) => ({
    ...shelfRecord(place),
    uuid: id,
    quantity,
    auxiliaryQuantity,
  })),
  serialNoStockVOList: [],
})

/** A line as the newer warehouse has it. */
export function entryLine(receipt: Receipt, line: ReceiptLine, shelfRecord: ShelfRecord) {
  const material = materialOf(line.materialNo)!
  const pending = pendingOf(line)
  return {
    ...unitFields(line.materialNo),
    // Where it is planned to go.
    ...placeFields(line.batches[0]?.shelf ?? {}),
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
    currentQuantity: enteredOf(line),
    // As it was counted: 40 pieces can lie in 5 boxes instead of 4.
    auxiliaryCurrentQuantity: sumOf(line.entries ?? [], auxiliaryOf),
    // Numbered pieces come in by batch.
    buttonType: material.hasSerials ? 1 : 0,
    batchNoStockVOList: (line.entries ?? []).map(entry => entryFields(entry, shelfRecord)),
  }
}
