import { materialOf, unitFields } from './materials'
import { placeFields, type PlaceCodes } from './places'
import { round, sumOf, type Quantity } from './quantities'
import type { Receipt, ReceiptLine } from './receipts'
import { auxiliary } from './stock'

/** The part of an entry that is put on one shelf. */
export interface ShelfPart extends PlaceCodes {
  id: string
  quantity: Quantity
  auxiliaryQuantity: Quantity
}

/**
 * A batch that a user entered for a line in the newer warehouse service, stored until the line is posted. Without a batch number
 * it is a plain quantity.
 */
export interface ReceiptEntry {
  id: string
  batchNo: string
  inventoryTypeCode: string | null
  /** At least one. */
  parts: ShelfPart[]
}

export const quantityOf = ({ parts }: ReceiptEntry) => sumOf(parts, ({ quantity }) => quantity)
const auxiliaryOf = ({ parts }: ReceiptEntry) => sumOf(parts, ({ auxiliaryQuantity }) => auxiliaryQuantity)
export const enteredQuantity = ({ entries = [] }: ReceiptLine) => sumOf(entries, quantityOf)
/** Quantity that has not been posted yet, including entries. */
export const pendingQuantity = ({ requestedQuantity, receivedQuantity }: ReceiptLine) =>
  round(Math.max(0, requestedQuantity - receivedQuantity))

/** Returns the fields that an edition's records have for a shelf. */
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

/** A line as the newer warehouse service returns it. */
export function entryLine(receipt: Receipt, line: ReceiptLine, shelfRecord: ShelfRecord) {
  const material = materialOf(line.materialNo)!
  const pending = pendingQuantity(line)
  return {
    ...unitFields(line.materialNo),
    // Place where the goods are planned to be stored.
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
    applyQuantity: line.requestedQuantity,
    stockInQuantity: line.receivedQuantity,
    pendingQuantity: pending,
    auxiliarypendingQuantity: auxiliary(material, pending),
    currentQuantity: enteredQuantity(line),
    // Sum of the entered values instead of a conversion, since 40 pieces can fill 5 boxes instead of 4.
    auxiliaryCurrentQuantity: sumOf(line.entries ?? [], auxiliaryOf),
    // Materials with serial numbers are received by batch.
    buttonType: material.hasSerials ? 1 : 0,
    batchNoStockVOList: (line.entries ?? []).map(entry => entryFields(entry, shelfRecord)),
  }
}
