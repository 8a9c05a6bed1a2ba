import type { ApiResponse } from '@/api/request'
import { usePickEntry } from '@/components/form/usePickEntry'
import { sendAndVerify } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { ignoreReportedError } from '@/kit/reportedError'
import { isSameId } from '@/utils/tool'
import { hasTakenEffect, type IssueAction } from '../actions'
import type { IssueEdition } from '../edition'
import { issueHandling } from '../links'
import type { Id, Issue } from '../records'

/** Runs the actions on an issue of the list. `refresh` is called after each attempt. */
export function useIssueActions({ service }: IssueEdition, refresh: () => unknown) {
  const { openPage } = usePage()
  const pickUser = usePickEntry(
    '指派/变更',
    async () => (await service.getUsers()).data,
    ({ id, realName }) => ({ value: String(id), label: realName }),
  )

  /** Refreshes the list after a failure too: a colleague may have changed the issue first. */
  async function send(action: IssueAction, { id }: Issue, call: () => Promise<ApiResponse>, responder?: Id) {
    try {
      const reply = await sendAndVerify(call, async () => {
        const { data } = await service.getSaved({ taskId: id })
        return !!data && hasTakenEffect(action, data, responder)
      })
      toast(reply?.msg || '操作成功', { icon: 'success' })
    } finally {
      void refresh()
    }
  }

  return async function act(action: IssueAction, issue: Issue) {
    const { id: taskIdPm, questionRequisition, responseUser } = issue
    const { name, question } = action
    // The question names the issue, since cards look alike and may have moved just before the tap.
    if (question && !(await askUser(`${question}\n${questionRequisition ?? ''}`))) return
    if (name === 'assign') {
      const selectedUser = await pickUser(responseUser == null ? undefined : String(responseUser))
      if (!selectedUser || isSameId(selectedUser.id, responseUser)) return
      return send(action, issue, () => service.assign({ taskIdPm, responseUser: selectedUser.id }), selectedUser.id)
    }
    if (name !== 'handle') return send(action, issue, () => service[name]({ taskIdPm }))
    const beginCall = send(action, issue, () => service.begin({ taskIdPm, status: 5 }))
    // An issue that is already being handled opens even if this call fails.
    if (String(issue.status) === '5') void beginCall.catch(ignoreReportedError)
    else await beginCall
    await openPage(issueHandling, { data: issue, currentIndex: 1 })
  }
}
