import { endpoints } from '@/api/request'
import { linesToSend, type DocumentDraft, type DraftLine } from './documents/documentForm'
import type { ManualDocumentHead, ManualDocumentLine, OperationType } from './service'

type Quantity = number | string

/** Issued quantity of a material. lumbrisk also sends the auxiliary quantity, and arvelin the batches. */
interface IssuedQuantity {
  stockOutQuantity?: Quantity | null
  auxiliaryStockOutQuantity?: Quantity | null
  batchNoList?: { batchNo?: string; quantity?: Quantity; shelfModelId?: string | null }[]
}

interface OtherStockOutBody extends ManualDocumentHead {
  type: 'OTHER_OUT'
  stockOutNo?: string
  status: OperationType
  sourceType: 'manual_entry'
  createdStockOutDetailCommandList?: (ManualDocumentLine & IssuedQuantity)[]
  updatedStockOutDetailCommandList?: (ManualDocumentLine & IssuedQuantity)[]
}

const { post } = endpoints('/api/kzrim/stock-out/')
// unconfirmed: that all editions use these paths, and the fields of the response
const createStockOut = post<OtherStockOutBody, { stockOutNo?: string } | null>('create-stock-out')
const updateStockOut = post<OtherStockOutBody, { stockOutNo?: string } | null>('update-stock-out')
// unconfirmed: the body
const batchDelete = post<{ stockOutIds: string[] }>('batch-delete')

export const deleteOtherStockOut = ({ id }: { id: string }) => batchDelete({ stockOutIds: [id] })

/**
 * Saves a manually created stock-out. The service assigns the number of a new one. `stockOutNo`: number from the address, since
 * the stored record may lack it.
 */
export function saveOtherStockOut(
  { head, ...content }: DocumentDraft<ManualDocumentHead, DraftLine & IssuedQuantity>,
  isDraft: boolean,
  stockOutNo: string,
) {
  const lines = linesToSend(content)
  const status = isDraft ? 'draft' : 'confirmed'
  const body: OtherStockOutBody = { type: 'OTHER_OUT', ...head, stockOutNo, status, sourceType: 'manual_entry' }
  return stockOutNo
    ? updateStockOut({ ...body, updatedStockOutDetailCommandList: lines })
    : createStockOut({ ...body, createdStockOutDetailCommandList: lines })
}
