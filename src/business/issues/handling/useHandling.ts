import { sendAndLook } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { leaveField } from '@/kit/leaveField'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { renew } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isAlike } from '@/kit/typed'
import { firstFailure } from '@/utils/rules'
import type { IssueEdition } from '../edition'
import { sentFiles } from '../files'
import { issueHandling } from '../links'
import type { IssueHandling } from '../records'
import { findIssue } from '../service'
import { storeThenFiles } from '../thenFiles'
import { bodyOf, draftOf, isHandedIn, type HandlingDraft, type HandlingWay } from './handling'

/** An issue, and what is done about it. */
export function useHandling(edition: IssueEdition) {
  const { service, files, handlingRules } = edition
  const { query, leaveWith, onShow } = usePage(issueHandling)
  const { id } = query.data
  const isReading = String(query.isDetail) === '1'

  const { stored, draft, wasKept } = useDraft(
    () => findIssue(service, id),
    found => draftOf(found, edition),
    { start: draftOf({ issue: { id }, files: {} }, edition), openAs: () => !isReading },
  )
  onShow(() => renew(stored))

  let told = ''
  const sendAll = storeThenFiles(
    async (way: HandlingWay, body: IssueHandling) => {
      const reply = await sendAndLook(
        () => service[way]({ id, ...body }),
        async () => {
          if (!(await stored.again())) return false
          const { issue } = stored.data!
          return isAlike(body, bodyOf(draftOf(stored.data!, edition))) && (way === 'insertSaveDealPm' || isHandedIn(issue))
        },
      )
      told = reply?.msg ?? ''
      return id
    },
    taskId =>
      service.insertImg({ taskId, fileType: 3, accessoryList: sentFiles(files.handlings, (draft as HandlingDraft).files) }),
  )

  const { run: send, busy } = useSubmit(
    async (way: HandlingWay) => {
      // A picture that is still on its way belongs to what is sent.
      if (!leaveField() || !(await settled())) return
      const body = bodyOf(draft)
      const fault = firstFailure(handlingRules, body)
      if (fault) return refuse(fault)
      await sendAll(way, body)
      wasKept()
      await leaveWith(told || '操作成功', { delay: 0 })
    },
    [stored],
  )

  return { query, isReading, stored, draft, send, busy }
}
