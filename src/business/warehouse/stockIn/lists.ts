import type { Option } from '@/kit/notices/pickOne'
import { readScan } from '@/utils/readScan'
import { behindCode, documentLabel, receiptCodes } from '../documents/documentLabels'
import { statusTags } from '../documents/status'
import type { ListLabels } from '../documents/useLabelScan'
import type { InventoryService, StockInDocument, StockInType } from '../service'

export const statusTag = statusTags({ todo: '待入库', partial: '部分入库', done: '已入库' })

/** A list of documents by which goods come in. */
export interface StockInListEdition extends Partial<ListLabels> {
  type: StockInType
  /** How far the documents are that the user can ask for. */
  states: string[]
  /** The field that takes what is searched. */
  search: 'keyWord' | 'stockInNo'
  /** Told on a tap on a document that nothing more comes in with. */
  refusal: string
  /** The page on which the documents are written by hand. */
  form?: string
  /** Where documents can be deleted. */
  remove?(document: StockInDocument): Promise<unknown>
}

/** The number of a document: plain, on its label, or behind a business code. */
export const receiptLabel = (service: InventoryService): ListLabels['read'] =>
  behindCode(service, receiptCodes, code =>
    readScan(code).kind === 'text' ? { keyWord: code } : documentLabel(undefined, ['stockInNo', 'orderCode'])(code),
  )

export const stockInListOf = (type: StockInType): StockInListEdition => ({
  type,
  states: ['todo', 'partial', 'done', 'close'],
  search: 'keyWord',
  refusal: '只有待入库和部分入库状态才可入库',
})

/** arvelin and lumbrisk: the app has a form for such documents. */
export const writtenByHand = { form: './form', states: ['draft', 'todo', 'partial', 'done', 'close'] }

export const stateOptions = ({ states }: StockInListEdition): Option[] =>
  states.map(value => ({ value, label: statusTag(value).text }))
