import type { Ref } from 'vue'
import { scanCode, usePdaScan } from '@/kit/device'
import { showError } from '@/kit/notices/toast'
import type { CodeResult } from './documentLabels'

type ReadCode = (code: string) => CodeResult | Promise<CodeResult>

/** How a document list reads scanned codes. */
export interface ListLabels {
  read: ReadCode
  /** Reads the codes of the handheld's scan key, if they differ from those of the camera. */
  readKey?: ReadCode
  /** Barcode formats that the camera looks for. Undefined for the default formats. */
  formats?: string[]
}

interface LabelScanOptions {
  labels: ListLabels
  keyWord: Ref<string>
  search: (result: CodeResult, code: string) => Promise<unknown>
  openCarrier?: (holderCode: string) => Promise<unknown>
}

/** Searches a document list by scanned codes. Returns the function that scans with the camera. */
export function useLabelScan({ labels, keyWord, search, openCarrier }: LabelScanOptions) {
  const { read, readKey = read, formats } = labels
  let newestScan = 0

  async function handleCode(code: string | undefined, readCode: ReadCode) {
    if (!code) return
    const scan = ++newestScan
    const result = await readCode(code)
    if (scan !== newestScan) return
    if (result.holderCode) await openCarrier?.(result.holderCode)
    else if (result.openTarget) await result.openTarget()
    else if (result.refusal === undefined) {
      keyWord.value = result.keyWord ?? keyWord.value
      await search(result, code)
    } else if (result.refusal) showError(result.refusal, result)
  }

  usePdaScan(code => handleCode(code, readKey))
  return async () => handleCode(await scanCode(formats), read)
}
