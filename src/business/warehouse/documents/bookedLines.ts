import { decimal, sumOf } from '@/utils/decimal'

// What a booking is about, whichever way led to it: a list, the label of a carrier, or the material itself.

export const linesIn = (lines: readonly { stockInDetailId: string }[]) =>
  lines.map(({ stockInDetailId }) => `${stockInDetailId} 入库`)

type Quantity = number | string | null
interface StockOut {
  stockOutNo?: string
  stockOutWorkDetailCommandList: readonly {
    materialNo: string
    currentQuantity?: Quantity
    stockOutWorkBatchCommandList: readonly { quantity?: Quantity }[]
  }[]
}
/** What leaves of a line may stand in its batches alone. */
export const linesOut = ({ stockOutNo, stockOutWorkDetailCommandList: lines }: StockOut) =>
  lines
    .filter(line => decimal(line.currentQuantity).gt(0) || sumOf(line.stockOutWorkBatchCommandList, batch => batch.quantity) > 0)
    .map(({ materialNo }) => `${stockOutNo} ${materialNo} 出库`)
