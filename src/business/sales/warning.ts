import type { ApiResponse } from '@/api/request'
import { askUser } from '@/kit/notices/dialog'
import { isAlike } from '@/kit/typed'
import { deepClone } from '@/utils/tool'
import { warned } from './service'

/** What a document asks with when the service warns of something, where it has words of its own. */
export interface WarningWords {
  title?: string
  /** Follows what the service says. */
  question?: string
  /** What the button says that goes on. */
  action?: string
}

/**
 * What the user has accepted of a document. It counts for the document as it was then: another line may lack more. `goesOn`: whether
 * the service has not warned of anything, or the user accepts it.
 */
export function acceptedOf(document: object, { title, question = '', action }: WarningWords = {}) {
  let accepted: object | undefined
  return {
    examineFlag: (): true | '' => (accepted && isAlike(accepted, document) ? true : ''),
    async goesOn({ code, data }: Pick<ApiResponse<string[] | string | null>, 'code' | 'data'>) {
      if (code !== warned) return true
      const goes = await askUser(([data].flat()[0] ?? '') + question, title, action)
      accepted = goes ? deepClone(document) : undefined
      return goes
    },
  }
}
