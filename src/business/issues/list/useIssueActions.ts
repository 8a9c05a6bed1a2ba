import type { ApiResponse } from '@/api/request'
import { usePickEntry } from '@/components/form/usePickEntry'
import { sendAndLook } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { ignoreRefusal } from '@/kit/refused'
import { isSameId } from '@/utils/tool'
import { wasDone, type IssueAction } from '../actions'
import type { IssueEdition } from '../edition'
import { issueHandling } from '../links'
import type { Id, Issue } from '../records'

/** What the user does about an issue of the list. `changed`: it may no longer be as it was. */
export function useIssueActions({ service }: IssueEdition, changed: () => unknown) {
  const { openPage } = usePage()
  const pickUser = usePickEntry(
    '指派/变更',
    async () => (await service.getUsers()).data,
    ({ id, realName }) => ({ value: String(id), label: realName }),
  )

  /** A refusal says that the issue has changed too: a colleague was faster. */
  async function send(action: IssueAction, { id }: Issue, call: () => Promise<ApiResponse>, responder?: Id) {
    try {
      const reply = await sendAndLook(call, async () => {
        const { data } = await service.getSaved({ taskId: id })
        return !!data && wasDone(action, data, responder)
      })
      toast(reply?.msg || '操作成功', { icon: 'success' })
    } finally {
      void changed()
    }
  }

  return async function act(action: IssueAction, issue: Issue) {
    const { id: taskIdPm, questionRequisition, responseUser } = issue
    const { name, question } = action
    // Cards look alike, and may have moved just before the tap.
    if (question && !(await askUser(`${question}\n${questionRequisition ?? ''}`))) return
    if (name === 'assign') {
      const chosen = await pickUser(responseUser == null ? undefined : String(responseUser))
      if (!chosen || isSameId(chosen.id, responseUser)) return
      return send(action, issue, () => service.assign({ taskIdPm, responseUser: chosen.id }), chosen.id)
    }
    if (name !== 'handle') return send(action, issue, () => service[name]({ taskIdPm }))
    const begun = send(action, issue, () => service.begin({ taskIdPm, status: 5 }))
    // Whoever has begun goes on with what he has saved, whatever the service answers.
    if (String(issue.status) === '5') void begun.catch(ignoreRefusal)
    else await begun
    await openPage(issueHandling, { data: issue, currentIndex: 1 })
  }
}
