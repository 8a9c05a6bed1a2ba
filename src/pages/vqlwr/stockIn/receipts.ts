import { decimal, reserveDecimal, storedNumber } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { GroupReceipt, Id, Product, Quantity } from '../records'

/** A product that a group puts into stock. */
export interface ReceiptLine {
  /** Follows from the product: picked again, or stored meanwhile, it is still the same line. */
  row_id: string
  productCode: string
  productName?: string | null
  receiptQuantity: Quantity
  /** What is in stock already. Nothing: it was only added here. */
  storedQuantity?: number
  wageCombReceiptId?: Id | null
}

const keyOf = (productCode: string) => encodeURIComponent(productCode)

/** The service may have a product twice. Both lines stay. */
export const linesOf = (receipts: GroupReceipt[]): ReceiptLine[] =>
  receipts.map(({ id, productCode, productName, receiptQuantity }, at) => {
    const isAgain = receipts.findIndex(other => other.productCode === productCode) < at
    const storedQuantity = storedNumber(receiptQuantity) ?? 0
    return {
      row_id: isAgain ? `${keyOf(productCode)}/${id}` : keyOf(productCode),
      productCode,
      productName,
      receiptQuantity: storedQuantity,
      storedQuantity,
      wageCombReceiptId: id,
    }
  })

/** Those of the products that have no line yet, each with one. */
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
export const belowStored = '入库数量不能小于已经入库数量'

/** What becomes of a quantity that was typed, and what the user is told of it. */
export function afterTyping(line: ReceiptLine): { quantity: number; fault?: string } {
  const { receiptQuantity, storedQuantity = 0 } = line
  if (isBelowStored(line)) return { quantity: storedQuantity, fault: belowStored }
  if (decimal(receiptQuantity).lt(0)) return { quantity: 1, fault: '入库数量不能小于0' }
  const quantity = Math.max(reserveDecimal(receiptQuantity, 2) || 1, storedQuantity)
  // Its field tells what becomes of a figure, not that one takes the place of none.
  return isNull(receiptQuantity) ? { quantity, fault: `入库数量已调整为${quantity}，请核对` } : { quantity }
}

export const receiptsBody = (lines: ReceiptLine[]) =>
  lines.map(({ productCode, productName, receiptQuantity, wageCombReceiptId }) => ({
    receiptQuantity: decimal(receiptQuantity).toNumber(),
    productCode,
    productName,
    wageCombReceiptId: wageCombReceiptId ?? undefined,
  }))
