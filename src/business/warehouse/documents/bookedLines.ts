import { decimal } from '@/utils/decimal'

// What a booking is about, whichever way led to it: a list, the label of a carrier, or the material itself.

export const linesIn = (lines: readonly { stockInDetailId: string }[]) =>
  lines.map(({ stockInDetailId }) => `${stockInDetailId} 入库`)

interface StockOut {
  stockOutNo?: string
  stockOutWorkDetailCommandList: readonly { materialNo: string; currentQuantity?: number | string | null }[]
}
export const linesOut = ({ stockOutNo, stockOutWorkDetailCommandList: lines }: StockOut) =>
  lines.filter(line => decimal(line.currentQuantity).gt(0)).map(({ materialNo }) => `${stockOutNo} ${materialNo} 出库`)
