import { endpoints } from '@/api/request'
import type { OperationType } from './service'

interface OtherStockOutBody {
  type: 'OTHER_OUT'
  stockOutNo?: string
  status: OperationType
  sourceType: 'manual_entry'
  createdStockOutDetailCommandList?: object[]
  updatedStockOutDetailCommandList?: object[]
}

const { post } = endpoints('/api/kzrim/stock-out/')
// unconfirmed: that every edition saves here, and what is answered
const createStockOut = post<OtherStockOutBody, { stockOutNo?: string } | null>('create-stock-out')
const updateStockOut = post<OtherStockOutBody, { stockOutNo?: string } | null>('update-stock-out')

/** Saves a stock-out that is written by hand. A new one gets its number then. */
export function saveOtherStockOut(head: { stockOutNo?: string }, lines: object[], status: OperationType) {
  const body: OtherStockOutBody = { type: 'OTHER_OUT', ...head, status, sourceType: 'manual_entry' }
  return head.stockOutNo
    ? updateStockOut({ ...body, updatedStockOutDetailCommandList: lines })
    : createStockOut({ ...body, createdStockOutDetailCommandList: lines })
}

interface Line {
  row_id: string
  /** Of a stored line. */
  id?: string
}

/** What is sent of the lines. */
// unconfirmed: that a line which was taken out is deleted by its mark
export const linesToSend = <Sent extends Line>({ lines, removed }: { lines: Sent[]; removed: Sent[] }) =>
  [...lines, ...removed.filter(({ id }) => id).map(line => ({ ...line, deleted: true }))].map(line => ({
    ...line,
    row_id: undefined,
  }))
