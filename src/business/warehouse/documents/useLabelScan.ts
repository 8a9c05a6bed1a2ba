import type { Ref } from 'vue'
import { scanCode, usePdaScan } from '@/kit/device'
import { refuse } from '@/kit/notices/toast'
import type { Found } from './documentLabels'

type Read = (code: string) => Found | Promise<Found>

/** What the codes mean that are scanned on a list of documents. */
export interface ListLabels {
  read: Read
  /** Where the handheld's scan key reads something else. */
  readKey?: Read
  /** The kinds of codes that the camera looks for, where these are other than usual. */
  formats?: string[]
}

interface LabelScan {
  labels: ListLabels
  keyWord: Ref<string>
  search: (found: Found, code: string) => Promise<unknown>
  openCarrier?: (holderCode: string) => Promise<unknown>
}

/** Finds documents by their labels. Gives what opens the camera for them. */
export function useLabelScan({ labels, keyWord, search, openCarrier }: LabelScan) {
  const { read, readKey = read, formats } = labels
  let newest = 0

  async function take(code: string | undefined, meaning: Read) {
    if (!code) return
    const mine = ++newest
    const found = await meaning(code)
    if (mine !== newest) return
    if (found.holderCode) await openCarrier?.(found.holderCode)
    else if (found.leads) await found.leads()
    else if (found.refusal === undefined) {
      keyWord.value = found.keyWord ?? keyWord.value
      await search(found, code)
    } else if (found.refusal) refuse(found.refusal, found)
  }

  usePdaScan(code => take(code, readKey))
  return async () => take(await scanCode(formats), read)
}
