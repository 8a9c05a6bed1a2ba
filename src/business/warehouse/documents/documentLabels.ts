import { readScan } from '@/utils/readScan'
import type { BusinessRecord, InventoryService } from '../service'

/** What a scan on a list of documents leads to. Without any of these, what was looked for is looked for again. */
export interface Found {
  keyWord?: string
  /** What is sent for the text, where that is more or other than the keyword. */
  fields?: object
  /** The only document found opens by itself. */
  opens?: boolean
  /** Opens what was found already: the list stays as it is. */
  leads?: () => Promise<unknown>
  /** A carrier of goods, whose document opens. */
  holderCode?: string
  /** Nothing is looked for. Some editions have no words for it. */
  refusal?: string
  duration?: number
}
export type ReadLabel = (code: string) => Found

const unknown = '不能识别此二维码'

/** The label of a document. Some editions say nothing of a text that is no label at all. */
export const documentLabel =
  (plain: { refusal: string } = { refusal: unknown }, fields = ['stockOutNo', 'orderCode']): ReadLabel =>
  code => {
    const label = readScan(code)
    if (label.kind === 'function') return { refusal: '不识别此功能二维码' }
    if (label.kind !== 'record') return plain
    const { record } = label
    const named = fields.map(field => record[field]).find(Boolean)
    if (named) return { keyWord: String(named) }
    // The label of a material names no document: what was looked for stays.
    return fields.includes('salesOrder') && record.materialNo ? {} : { refusal: unknown }
  }

/** kelvarn, lumbrisk and vantrel: the label of a sales order stands for its document. */
export const salesFields = ['salesOrder', 'stockOutNo', 'orderCode']

/** arvelin: the same, but whatever is no label of a document is searched as it is. */
export const documentOrText: ReadLabel = code => (readScan(code).kind === 'record' ? documentLabel()(code) : { keyWord: code })

/** arvelin: the label of a batch, or a plain code. */
export const batchOrText: ReadLabel = code => {
  if (!code.includes('{')) return { keyWord: code }
  const label = readScan(code)
  const batchNo = label.kind === 'record' && label.record.batchNo
  return batchNo ? { keyWord: String(batchNo) } : { refusal: '无法识别', duration: 3000 }
}

/** vantrel: only the label of a stock-out. */
export const stockOutNoLabel =
  (refusal: string): ReadLabel =>
  code => {
    const label = readScan(code)
    const stockOutNo = label.kind === 'record' && label.record.stockOutNo
    return stockOutNo ? { keyWord: String(stockOutNo) } : { refusal }
  }

/** pelmora: a carrier of goods that waits to be emptied. */
export const holderLabel: ReadLabel = code => {
  const label = readScan(code)
  const holderCode = label.kind === 'record' && label.record.holderCode
  return holderCode ? { holderCode: String(holderCode) } : { refusal: '条码信息获取失败' }
}

/**
 * The number behind a business code, by the letters in its type; other texts are read as `otherwise` says. `unnamed`: what a
 * record without such a number leads to. `read`: tells the codes from other texts.
 */
export const behindCode =
  (
    service: Pick<InventoryService, 'businessRecord'>,
    fields: Record<string, keyof BusinessRecord>,
    otherwise: (code: string) => Found | Promise<Found>,
    unnamed: Found = { refusal: '暂无数据' },
    read: typeof readScan = readScan,
  ) =>
  async (code: string): Promise<Found> => {
    const label = read(code)
    if (label.kind !== 'function') return otherwise(code)
    const letters = Object.keys(fields).find(known => label.type.includes(known))
    if (!letters) return { refusal: '不识别此功能二维码' }
    const number = (await service.businessRecord(label))?.[fields[letters]]
    return number ? { keyWord: number, opens: true } : unnamed
  }

/** Those of arrivals and of documents by which goods come in. */
export const receiptCodes = { MC: 'arrivalNo', IM: 'stockInNo' } as const
