import { computed, ref } from 'vue'
import { sendAndLook } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { mayLose } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { neededIf } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isAlike } from '@/kit/typed'
import { firstFailure } from '@/utils/rules'
import type { IssueEdition } from '../edition'
import { sentFiles } from '../files'
import { issueHandling } from '../links'
import type { IssueHandling } from '../records'
import { findIssue, type FoundIssue } from '../service'
import { storeThenFiles } from '../thenFiles'
import { bodyOf, draftOf, isHandedIn, type HandlingDraft, type HandlingWay } from './handling'

/** What the page shows of an issue, in this order. */
const issueParts = ['info', 'handling', 'steps'] as const

/** An issue, and what is done about it. */
export function useHandling(edition: IssueEdition) {
  const { service, handlingRules } = edition
  const { query, leaveWith } = usePage(issueHandling)
  const { id } = query.data
  const isRead = String(query.isDetail) === '1'
  const part = ref(issueParts[Number(query.currentIndex)] ?? 'info')
  /** As it is typed: it is sent by a button of its own. */
  const comment = ref('')

  const bodyIn = (found: FoundIssue) => bodyOf(draftOf(found, edition))
  const { stored, draft, isOpen, wasKept } = useDraft<FoundIssue, HandlingDraft>(
    () => findIssue(service, query.data),
    found => draftOf(found, edition),
    {
      start: draftOf({ issue: { id }, files: {} }, edition),
      // What he has handed in himself may still lack its files.
      phaseOf: (found): boolean => !isRead && (!isHandedIn(found.issue) || sendAll.isStored(bodyIn(found))),
      closed: '该申请单已提交处理结果，不能再修改',
      isToChange: !isRead,
    },
  )

  let told = ''
  const sendAll = storeThenFiles(
    async (way: HandlingWay, body: IssueHandling) => {
      const reply = await sendAndLook(
        () => service[way]({ id, ...body }),
        async () => {
          const found = await findIssue(service, query.data)
          return isAlike(body, bodyIn(found)) && (way === 'saveHandling' || isHandedIn(found.issue))
        },
      )
      told = reply?.msg ?? ''
      return id
    },
    taskId => service.saveFiles({ taskId, fileType: 3, accessoryList: sentFiles(draft.files) }),
  )

  const { run: send, busy } = useSubmit(
    async (way: HandlingWay) => {
      // A picture that is still on its way belongs to what is sent.
      if (!(await settled())) return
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
    [neededIf(() => !sendAll.isStored(bodyOf(draft)), stored)],
  )

  return { query, isReading: computed(() => isRead || !isOpen.value), part, comment, stored, draft, send, busy }
}
