import type { ApiResponse } from '@/api/request'
import { askUser } from '@/kit/notices/dialog'
import { isAlike } from '@/kit/typed'
import { deepClone } from '@/utils/tool'
import { warned } from './service'

/** Whether a document goes on: also where the service warns of something, and the user accepts it. */
const goesOn = async ({ code, data }: ApiResponse<string[] | null>) => code !== warned || (await askUser(data?.[0] ?? ''))

/** What the user has accepted of a document. It counts for the document as it was then: another line may lack more. */
export function acceptedOf(document: object) {
  let accepted: object | undefined
  return {
    examineFlag: (): true | '' => (accepted && isAlike(accepted, document) ? true : ''),
    async goesOn(reply: ApiResponse<string[] | null>) {
      const goes = await goesOn(reply)
      if (reply.code === warned) accepted = goes ? deepClone(document) : undefined
      return goes
    },
  }
}
