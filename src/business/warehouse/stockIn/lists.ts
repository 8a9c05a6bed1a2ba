import type { Option } from '@/kit/notices/pickOne'
import { readScan } from '@/utils/readScan'
import { readBusinessCode, documentLabel, receiptCodes } from '../documents/documentLabels'
import { statusTags } from '../documents/status'
import type { ListLabels } from '../documents/useLabelScan'
import type { InventoryService, StockInDocument, StockInType } from '../service'

export const statusTag = statusTags({ todo: '待入库', partial: '部分入库', done: '已入库' })

/** Settings of a list of stock-in documents. */
export interface StockInListEdition extends Partial<ListLabels> {
  type: StockInType
  /** Document states that the user can filter by. */
  states: string[]
  /** Query field for the search text. */
  searchField: 'keyWord' | 'stockInNo'
  /** Message after a tap on a document that accepts no further goods. */
  refusal: string
  /** Page for creating and editing documents. Undefined if the app has none. */
  form?: string
  /** Deletes a document. Undefined if documents cannot be deleted. */
  remove?(document: StockInDocument): Promise<unknown>
}

/** Reads the document number from a plain code, a document label or a business code. */
export const receiptLabel = (service: InventoryService): ListLabels['read'] =>
  readBusinessCode(service, receiptCodes, code =>
    readScan(code).kind === 'text' ? { keyWord: code } : documentLabel(undefined, ['stockInNo', 'orderCode'])(code),
  )

export const stockInListOf = (type: StockInType): StockInListEdition => ({
  type,
  states: ['todo', 'partial', 'done', 'close'],
  searchField: 'keyWord',
  refusal: '只有待入库和部分入库状态才可入库',
})

/** arvelin and lumbrisk: other stock-ins can be entered in the app. */
export const withDocumentForm = { form: './form', states: ['draft', 'todo', 'partial', 'done', 'close'] }

export const stateOptions = ({ states }: StockInListEdition): Option[] =>
  states.map(value => ({ value, label: statusTag(value).text }))
