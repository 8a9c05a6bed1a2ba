import type { Ref } from 'vue'
import { useLabelScan } from '@/business/warehouse/documents/useLabelScan'
import { readScan } from '@/utils/readScan'

/**
 * Looks on a list for what is scanned: a plain code, or what a label says in the first of these fields that it has. Gives what opens
 * the camera for it.
 */
export function useKeywordScan(fields: string[], keyWord: Ref<string>, list: { reload(): Promise<unknown> }) {
  function read(code: string) {
    const label = readScan(code)
    if (label.kind === 'text' || label.kind === 'parts') return { keyWord: label.text }
    const said = label.kind === 'record' ? label.record : label.fields
    const word = fields.map(field => said[field]).find(Boolean)
    return word ? { keyWord: String(word) } : { refusal: '不能识别此二维码' }
  }
  return useLabelScan({ labels: { read }, keyWord, search: () => list.reload() })
}
