import { endpoints } from '@/api/request'
import { linesToSend, type WrittenDocument, type WrittenLine } from './documents/written'
import type { HandwrittenHead, HandwrittenLine, OperationType } from './service'

type Quantity = number | string

/** How much leaves of a material: lumbrisk also counts it in the auxiliary unit, arvelin by batches. */
interface Issued {
  stockOutQuantity?: Quantity | null
  auxiliaryStockOutQuantity?: Quantity | null
  batchNoList?: { batchNo?: string; quantity?: Quantity; shelfModelId?: string | null }[]
}

interface OtherStockOutBody extends HandwrittenHead {
  type: 'OTHER_OUT'
  stockOutNo?: string
  status: OperationType
  sourceType: 'manual_entry'
  createdStockOutDetailCommandList?: (HandwrittenLine & Issued)[]
  updatedStockOutDetailCommandList?: (HandwrittenLine & Issued)[]
}

const { post } = endpoints('/api/kzrim/stock-out/')
// unconfirmed: that every edition saves here, and what is answered
const createStockOut = post<OtherStockOutBody, { stockOutNo?: string } | null>('create-stock-out')
const updateStockOut = post<OtherStockOutBody, { stockOutNo?: string } | null>('update-stock-out')
// unconfirmed: the body
const batchDelete = post<{ stockOutIds: string[] }>('batch-delete')

export const deleteOtherStockOut = ({ id }: { id: string }) => batchDelete({ stockOutIds: [id] })

/**
 * Saves a stock-out that is written by hand. A new one gets its number then; a stored one goes by that with which it was opened,
 * since what the service tells of it may leave the number out.
 */
export function saveOtherStockOut(
  { head, ...written }: WrittenDocument<HandwrittenHead, WrittenLine & Issued>,
  isDraft: boolean,
  stockOutNo: string,
) {
  const lines = linesToSend(written)
  const status = isDraft ? 'draft' : 'confirmed'
  const body: OtherStockOutBody = { type: 'OTHER_OUT', ...head, stockOutNo, status, sourceType: 'manual_entry' }
  return stockOutNo
    ? updateStockOut({ ...body, updatedStockOutDetailCommandList: lines })
    : createStockOut({ ...body, createdStockOutDetailCommandList: lines })
}
