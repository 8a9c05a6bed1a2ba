import type { Ref } from 'vue'
import { useLabelScan } from '@/business/warehouse/documents/useLabelScan'
import { readScan } from '@/utils/readScan'

/**
 * Searches a list for a scanned code: plain text, or the first of the given `fields` that a label contains. Returns the function
 * that opens the camera.
 */
export function useKeywordScan(fields: string[], keyWord: Ref<string>, list: { reload(): Promise<unknown> }) {
  function read(code: string) {
    const label = readScan(code)
    if (label.kind === 'text' || label.kind === 'parts') return { keyWord: label.text }
    const labelFields = label.kind === 'record' ? label.record : label.fields
    const keyword = fields.map(field => labelFields[field]).find(Boolean)
    return keyword ? { keyWord: String(keyword) } : { refusal: '不能识别此二维码' }
  }
  return useLabelScan({ labels: { read }, keyWord, search: () => list.reload() })
}
