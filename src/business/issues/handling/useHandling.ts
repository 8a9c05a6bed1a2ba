import { ref } from 'vue'
import { sendAndLook } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { leaveField } from '@/kit/leaveField'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { mayLose } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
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

/** What the page shows of an issue, in this order. */
const issueParts = ['info', 'handling', 'steps'] as const

/** An issue, and what is done about it. */
export function useHandling(edition: IssueEdition) {
  const { service, handlingRules } = edition
  const { query, leaveWith } = usePage(issueHandling)
  const { id } = query.data
  const isReading = String(query.isDetail) === '1'
  const part = ref(issueParts[Number(query.currentIndex)] ?? 'info')
  /** As it is typed: it is sent by a button of its own. */
  const comment = ref('')

  const { stored, draft, wasKept } = useDraft(
    () => findIssue(service, query.data),
    found => draftOf(found, edition),
    { start: draftOf({ issue: { id }, files: {} }, edition), openAs: () => !isReading },
  )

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
    taskId => service.insertImg({ taskId, fileType: 3, accessoryList: sentFiles((draft as HandlingDraft).files) }),
  )

  const { run: send, busy } = useSubmit(
    async (way: HandlingWay) => {
      // A picture that is still on its way belongs to what is sent.
      if (!leaveField() || !(await settled())) return
      const body = bodyOf(draft)
      const fault = firstFailure(handlingRules, body)
      const hasComment = () => !!comment.value.trim()
      // There he finds what is still to be done.
      if (fault || hasComment()) part.value = 'handling'
      if (fault) return refuse(fault)
      if (!(await mayLose(hasComment, '评论还没有发送，离开后将丢失。'))) return
      await sendAll(way, body)
      wasKept()
      await leaveWith(told || '操作成功', { delay: 0 })
    },
    [stored],
  )

  return { query, isReading, part, comment, stored, draft, send, busy }
}
