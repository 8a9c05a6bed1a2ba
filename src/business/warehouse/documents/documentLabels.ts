import { readScan } from '@/utils/readScan'
import type { BusinessRecord, InventoryService } from '../service'

/** Result of reading a code that was scanned on a document list. An empty result repeats the current search. */
export interface CodeResult {
  keyWord?: string
  /** Query fields that are sent in addition to the search text, or instead of it. */
  fields?: object
  /** Whether the document opens by itself if it is the only match. */
  canOpenOnlyMatch?: boolean
  /** Opens the page for the scanned code. The list stays as it is. */
  openTarget?: () => Promise<unknown>
  /** Code of a goods carrier, such as a pallet. Its document opens. */
  holderCode?: string
  /** Message for a code that cannot be searched. Empty if the edition ignores such codes silently. */
  refusal?: string
  duration?: number
}
export type ReadLabel = (code: string) => CodeResult

const unreadable = '不能识别此二维码'

/** Reads the label of a document. `textResult` is the result for a text that is not a label. */
export const documentLabel =
  (textResult: { refusal: string } = { refusal: unreadable }, fields = ['stockOutNo', 'orderCode']): ReadLabel =>
  code => {
    const label = readScan(code)
    if (label.kind === 'function') return { refusal: '不识别此功能二维码' }
    if (label.kind !== 'record') return textResult
    const { record } = label
    const documentNo = fields.map(field => record[field]).find(Boolean)
    if (documentNo) return { keyWord: String(documentNo) }
    // A material label has no document number, so the current search is repeated.
    return fields.includes('salesOrder') && record.materialNo ? {} : { refusal: unreadable }
  }

/** kelvarn, lumbrisk and vantrel: documents are also found by the label of their sales order. */
export const salesFields = ['salesOrder', 'stockOutNo', 'orderCode']

/** arvelin: reads the label of a document. Any other text is searched as it is. */
export const documentOrText: ReadLabel = code => (readScan(code).kind === 'record' ? documentLabel()(code) : { keyWord: code })

/** arvelin and vantrel: reads the label of a batch, or a plain batch number. */
export const batchOrText: ReadLabel = code => {
  if (!code.includes('{')) return { keyWord: code }
  const label = readScan(code)
  const batchNo = label.kind === 'record' && label.record.batchNo
  return batchNo ? { keyWord: String(batchNo) } : { refusal: '无法识别', duration: 3000 }
}

/** vantrel: reads the label of a stock-out document, and nothing else. */
export const stockOutNoLabel =
  (refusal: string): ReadLabel =>
  code => {
    const label = readScan(code)
    const stockOutNo = label.kind === 'record' && label.record.stockOutNo
    return stockOutNo ? { keyWord: String(stockOutNo) } : { refusal }
  }

/** pelmora: reads the label of a goods carrier, such as a pallet. */
export const holderLabel: ReadLabel = code => {
  const label = readScan(code)
  const holderCode = label.kind === 'record' && label.record.holderCode
  return holderCode ? { holderCode: String(holderCode) } : { refusal: '条码信息获取失败' }
}

/**
 * Searches by the document number behind a business code. `fields`: the field with that number, by the letters in the type of the
 * code. `readText`: reads all other texts. `noNumberResult`: the result for a record without such a number. `parse`: tells the
 * codes from other texts.
 */
export const readBusinessCode =
  (
    service: Pick<InventoryService, 'businessRecord'>,
    fields: Record<string, keyof BusinessRecord>,
    readText: (code: string) => CodeResult | Promise<CodeResult>,
    noNumberResult: CodeResult = { refusal: '暂无数据' },
    parse: typeof readScan = readScan,
  ) =>
  async (code: string): Promise<CodeResult> => {
    const label = parse(code)
    if (label.kind !== 'function') return readText(code)
    const codeKind = Object.keys(fields).find(kind => label.type.includes(kind))
    if (!codeKind) return { refusal: '不识别此功能二维码' }
    const number = (await service.businessRecord(label))?.[fields[codeKind]]
    return number ? { keyWord: number, canOpenOnlyMatch: true } : noNumberResult
  }

/** Number fields behind the business codes of arrivals (MC) and stock-in documents (IM). */
export const receiptCodes = { MC: 'arrivalNo', IM: 'stockInNo' } as const
