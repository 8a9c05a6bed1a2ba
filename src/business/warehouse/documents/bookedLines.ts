import { decimal, sumOf } from '@/utils/decimal'

// Subjects for `useBooking`: they name the booked lines, so that a lost answer is known on every page that can book the same
// line.

export const stockInSubjects = (lines: readonly { stockInDetailId: string }[]) =>
  lines.map(({ stockInDetailId }) => `${stockInDetailId} 入库`)

type Quantity = number | string | null
interface StockOutRequest {
  stockOutNo?: string
  stockOutWorkDetailCommandList: readonly {
    materialNo: string
    currentQuantity?: Quantity
    stockOutWorkBatchCommandList: readonly { quantity?: Quantity }[]
  }[]
}
/** Names the lines from which goods are issued. Their quantity may be given by the batches only. */
export const stockOutSubjects = ({ stockOutNo, stockOutWorkDetailCommandList: lines }: StockOutRequest) =>
  lines
    .filter(line => decimal(line.currentQuantity).gt(0) || sumOf(line.stockOutWorkBatchCommandList, batch => batch.quantity) > 0)
    .map(({ materialNo }) => `${stockOutNo} ${materialNo} 出库`)
