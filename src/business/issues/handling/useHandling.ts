import { computed, ref } from 'vue'
import { sendAndVerify } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
import { confirmLoss } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { replyIfNeeded } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isAlike } from '@/kit/mergeForm'
import { firstFailure } from '@/utils/rules'
import type { IssueEdition } from '../edition'
import { filesToSend } from '../files'
import { issueHandling } from '../links'
import type { IssueHandling } from '../records'
import { loadIssue, type StoredIssue } from '../service'
import { storeThenFiles } from '../storeThenFiles'
import { bodyOf, draftOf, isSubmitted, type HandlingDraft, type HandlingMethod } from './handling'

/** Tabs of the page, in the order of `currentIndex` in its query. */
const tabNames = ['info', 'handling', 'steps'] as const

/** State of the page that shows an issue and records its handling. */
export function useHandling(edition: IssueEdition) {
  const { service, handlingRules } = edition
  const { query, toastAndGoBack } = usePage(issueHandling)
  const { id } = query.data
  const isReadOnly = String(query.isDetail) === '1'
  const part = ref(tabNames[Number(query.currentIndex)] ?? 'info')
  /** Text of a comment, which has its own send button. */
  const comment = ref('')

  const storedBodyOf = (storedIssue: StoredIssue) => bodyOf(draftOf(storedIssue, edition))
  const { stored, draft, isOpen, markSaved } = useDraft<StoredIssue, HandlingDraft>(
    () => loadIssue(service, query.data),
    storedIssue => draftOf(storedIssue, edition),
    {
      start: draftOf({ issue: { id }, files: {} }, edition),
      // A handling that was submitted on this page may still lack its files, and so stays open.
      phaseOf: (storedIssue): boolean =>
        !isReadOnly && (!isSubmitted(storedIssue.issue) || saveWithFiles.isStored(storedBodyOf(storedIssue))),
      closedMessage: '该申请单已提交处理结果，不能再修改',
      isForEditing: !isReadOnly,
    },
  )

  let replyMessage = ''
  const saveWithFiles = storeThenFiles(
    async (method: HandlingMethod, body: IssueHandling) => {
      const reply = await sendAndVerify(
        () => service[method]({ id, ...body }),
        async () => {
          const storedIssue = await loadIssue(service, query.data)
          return isAlike(body, storedBodyOf(storedIssue)) && (method === 'saveHandling' || isSubmitted(storedIssue.issue))
        },
      )
      replyMessage = reply?.msg ?? ''
      return id
    },
    taskId => service.saveFiles({ taskId, fileType: 3, accessoryList: filesToSend(draft.files) }),
  )

  const { run: send, busy } = useSubmit(
    async (method: HandlingMethod) => {
      // Uploads that are still running belong to the request.
      if (!(await waitForLookups())) return
      const body = bodyOf(draft)
      const fault = firstFailure(handlingRules, body)
      const hasComment = () => !!comment.value.trim()
      // The missing field and the unsent comment are on this tab.
      if (fault || hasComment()) part.value = 'handling'
      if (fault) return showError(fault)
      if (!(await confirmLoss(hasComment, '评论还没有发送，离开后将丢失。'))) return
      await saveWithFiles(method, body)
      markSaved()
      await toastAndGoBack(replyMessage || '操作成功', { delay: 0 })
    },
    [replyIfNeeded(() => !saveWithFiles.isStored(bodyOf(draft)), stored)],
  )

  return { query, isFormReadOnly: computed(() => isReadOnly || !isOpen.value), part, comment, stored, draft, send, busy }
}
