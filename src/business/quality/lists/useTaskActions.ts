/*
 * Carries out what a user taps on a listed task: opening it, assigning, claiming, deleting,
 * filling in or sending it for approval. `open` and `act` first drop any approval check still
 * waiting for its answer, so a late answer cannot pull the user away from what was started since.
 * Changes share one path that reports success and then refreshes the list.
 */
import type { ApiResponse } from '@/api/request'
import { currentUser, isSameUser } from '@/api/userInfo'
import { usePickList } from '@/components/form/usePickList'
import { askUser } from '@/kit/notices/dialog'
import { pickOne } from '@/kit/notices/pickOne'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import type { QualityEdition } from '../edition'
import type { InspectionKind } from '../kinds'
import { approvalLaunch, simpleFill, taskForm } from '../links'
import type { ListedTask } from '../records'
import { quality } from '../service'
import { mayFill, type TaskAction } from './taskActions'
import { taskLists } from './taskLists'

/** Actions for the tasks of a list. `onChange` is called after a task was changed. */
export function useTaskActions(kind: InspectionKind, { entry }: QualityEdition, onChange: () => Promise<unknown>) {
  const { openPage } = usePage()

  /** Opens the approval after the service has checked the task, unless the user has started something else in the meantime. */
  const approvalCheck = useReply(
    async (id: string) => {
      // A refusal throws here, so no id is returned and the approval stays closed.
      await quality.submitBeforeCheck({ taskCheckoutId: id })
      return id
    },
    '',
    id => openPage(approvalLaunch, { type: kind, id, ...taskLists[kind].approval }),
  )

  const users = useReply(async () => (await quality.getUsers()).data, [])
  const pickList = usePickList(users)

  /** Changes a task. `onChange` is also called after a refusal, since a colleague may have changed the task. */
  async function change(send: () => Promise<ApiResponse>) {
    try {
      // Reached only if the service agrees. A failure skips the message, runs `onChange`, and then
      // goes on to the caller.
      toast((await send()).msg || '操作成功', { icon: 'success' })
    } finally {
      await onChange()
    }
  }

  async function assign({ id, checkoutUser }: ListedTask) {
    const options = (await pickList()).map(user => ({ value: String(user.id), label: user.realName }))
    const inspector = await pickOne('检验人员', options, checkoutUser)
    // Nothing is sent if no one was picked or the inspector stays the same.
    if (inspector && !isSameUser(inspector.value, checkoutUser))
      await change(() => quality.reassignTasks({ idArr: [id], checkoutUser: inspector.value }))
  }

  const actions: Record<TaskAction, (task: ListedTask) => Promise<unknown>> = {
    '指派/变更': assign,
    认领: ({ id }) => change(() => quality.claimTasks({ idArr: [id] })),
    async 删除({ id }) {
      if (await askUser('确定删除该检验任务吗？')) await change(() => quality.deleteTasks({ idArr: [id] }))
    },
    提交审批: ({ id }) => approvalCheck.ask(id),
    简单填报: ({ id }) => openPage(simpleFill, { type: kind, id }),
    检验填报({ id }) {
      // Without an `entry` from the edition, filling in starts on the task form, opened for
      // editing.
      if (!entry) return openPage(taskForm, { id, isEdit: 'true' })
      const { address, query } = entry(kind, id)
      return openPage(address, query)
    },
  }

  return {
    forget: approvalCheck.reset,
    // Tapping the task itself allows editing only if the edition has an `entry` and the user may
    // fill in the task; otherwise the form is opened to be read.
    open(task: ListedTask) {
      approvalCheck.reset()
      return openPage(taskForm, { id: task.id, isEdit: String(!!entry && mayFill(task, currentUser().userId)) })
    },
    act(action: TaskAction, task: ListedTask) {
      // Also applies to a second approval: after tapping task 1 and then task 2, only the check of
      // task 2 can open a page.
      approvalCheck.reset()
      return actions[action](task)
    },
  }
}
