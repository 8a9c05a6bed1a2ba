import type { ApiResponse } from '@/api/request'
import { askUser } from '@/kit/notices/dialog'
import { isAlike } from '@/kit/mergeForm'
import { deepClone } from '@/utils/tool'
import { warningCode } from './service'

/** Texts of the dialog that asks whether to go on in spite of a warning. */
export interface WarningWords {
  title?: string
  /** Appended to the warning of the service. */
  question?: string
  /** Label of the confirm button. */
  action?: string
}

/**
 * Remembers that the user has accepted a warning about a document. This holds until the document changes, since a change may
 * cause other warnings. `canContinue` returns false if the service warns and the user cancels.
 */
export function warningConsent(document: object, { title, question = '', action }: WarningWords = {}) {
  let acceptedDocument: object | undefined
  return {
    examineFlag: (): true | '' => (acceptedDocument && isAlike(acceptedDocument, document) ? true : ''),
    async canContinue({ code, data }: Pick<ApiResponse<string[] | string | null>, 'code' | 'data'>) {
      if (code !== warningCode) return true
      const isAccepted = await askUser(([data].flat()[0] ?? '') + question, title, action)
      acceptedDocument = isAccepted ? deepClone(document) : undefined
      return isAccepted
    },
  }
}
