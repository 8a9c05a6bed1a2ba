import { decimal, reserveDecimal, storedNumber } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { GroupReceipt, Id, Product, Quantity } from '../records'

/** A product that a group puts into stock. */
export interface ReceiptLine {
  /** Derived from the product, so that a line keeps its key when it is picked again or stored. */
  row_id: string
  productCode: string
  productName?: string | null
  receiptQuantity: Quantity
  /** Quantity that is already in stock. Undefined for a new line. */
  storedQuantity?: number
  wageCombReceiptId?: Id | null
}

const keyOf = (productCode: string) => encodeURIComponent(productCode)

/** Creates a line for each stored receipt. The service may have two for a product. */
export const linesOf = (receipts: GroupReceipt[]): ReceiptLine[] =>
  receipts.map(({ id, productCode, productName, receiptQuantity }, at) => {
    const isDuplicate = receipts.findIndex(other => other.productCode === productCode) < at
    const storedQuantity = storedNumber(receiptQuantity) ?? 0
    return {
      row_id: isDuplicate ? `${keyOf(productCode)}/${id}` : keyOf(productCode),
      productCode,
      productName,
      receiptQuantity: storedQuantity,
      storedQuantity,
      wageCombReceiptId: id,
    }
  })

/** Creates lines for the products that have none yet. */
export const newLines = (lines: ReceiptLine[], products: Product[]): ReceiptLine[] =>
  products
    .filter(({ itemCode }) => !lines.some(({ row_id }) => row_id === keyOf(itemCode)))
    .map(({ itemCode, itemName }) => ({
      row_id: keyOf(itemCode),
      productCode: itemCode,
      productName: itemName,
      receiptQuantity: 1,
    }))

export const isBelowStored = ({ receiptQuantity, storedQuantity }: ReceiptLine) =>
  storedQuantity !== undefined && decimal(receiptQuantity).lt(storedQuantity)
export const belowStoredText = '入库数量不能小于已经入库数量'

/** Corrects a typed quantity. `fault`: message for the user if it was invalid. */
export function correctQuantity(line: ReceiptLine): { quantity: number; fault?: string } {
  const { receiptQuantity, storedQuantity = 0 } = line
  if (isBelowStored(line)) return { quantity: storedQuantity, fault: belowStoredText }
  if (decimal(receiptQuantity).lt(0)) return { quantity: 1, fault: '入库数量不能小于0' }
  const quantity = Math.max(reserveDecimal(receiptQuantity, 2) || 1, storedQuantity)
  // The input field reports a rounded number by itself, but not that an empty one is replaced.
  return isNull(receiptQuantity) ? { quantity, fault: `入库数量已调整为${quantity}，请核对` } : { quantity }
}

export const receiptsBody = (lines: ReceiptLine[]) =>
  lines.map(({ productCode, productName, receiptQuantity, wageCombReceiptId }) => ({
    receiptQuantity: decimal(receiptQuantity).toNumber(),
    productCode,
    productName,
    wageCombReceiptId: wageCombReceiptId ?? undefined,
  }))
