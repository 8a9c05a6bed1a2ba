/*
 * Runs the approval flow components inside the opened app and operates them like a user. Copy
 * recipients take two ways: those of the whole approval stay in the state of the page, which gets
 * them by events, while those of a node go to the backend at once. The tests therefore compare the
 * page state and the recorded requests with what is displayed.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, reactive } from 'vue'
import type { ApplyDetail, PickedUser } from '@/api/workflow'
import PageFrame from '@/kit/pages/PageFrame.vue'
import { screen, setScreenFolders } from '@/kit/pages/screens'
import { openAbove } from '@/kit/pages/stack'
import { tables } from '@/tables'
import { useApp } from '@/testing/app'
import { button, message, tap } from '@/testing/phone'
import { FlowWithRemark, process } from '.'

const app = useApp()

/**
 * Builds a new object for each test, because the components write into it. The first node is
 * reached and the second is not.
 */
const application = (): ApplyDetail => ({
  id: 'p1',
  nodes: [
    { name: '主管审批', taskDefinitionKey: 'n1', approvalState: 2, status: 1, approvalUsers: [] },
    { name: '经理审批', taskDefinitionKey: 'n2', approvalState: 0, ccUsers: null },
  ],
})

/** Opens a page that shows a flow as the screens of the trades do. */
async function showFlow(draw: () => ReturnType<typeof h>) {
  await app.open('/pages/kzrhome/workbench/index')
  const load = async () => ({ default: defineComponent(() => () => h(PageFrame, { title: '流程' }, draw)) })
  // The app's own tables stay registered beside the test folder, whose key `flow` becomes the end
  // of the address opened below.
  setScreenFolders({ ...tables, '/pages/test': async () => ({ default: { flow: screen(load) } }) })
  await openAbove('/pages/test/flow')
}

test('the page keeps the copy recipients that were picked for the whole approval', async () => {
  const pageState = reactive({ applyDetail: application(), ccUsers: [] as PickedUser[] })
  const userChanges: unknown[] = []
  // The state is read inside the draw function, so a list written back by the update handler is
  // drawn again.
  await showFlow(() =>
    h(FlowWithRemark, {
      ...pageState,
      'onUpdate:ccUsers': users => (pageState.ccUsers = users),
      onHandleAddUser: ({ type, userList }) => userChanges.push([type, userList.map(({ account }) => account)]),
    }),
  )
  await tap('添加抄送人')
  await page.getByText('澄岳制造有限公司').click()
  await page.getByText('生产部').click()
  // Going back leads up one level and leaves the picker open, so the department can be entered a
  // second time.
  await tap('返回')
  await page.getByText('生产部').click()
  await page.getByText('韩雪/hanxue').click()
  await expect.element(button('移除韩雪')).toBeVisible()

  await tap('添加抄送人')
  await page.getByPlaceholder('搜索').fill('han')
  await page.getByText('韩雪/hanxue').click()
  // The refused duplicate also leaves the picker open: the next search is typed into the same
  // field.
  await message('不能重复选择抄送人')
  await page.getByPlaceholder('搜索').fill('邓')
  await page.getByText('邓伟/dengwei').click()
  await tap('移除韩雪')
  await expect.element(button('移除韩雪')).not.toBeInTheDocument()
  expect(pageState.ccUsers).toEqual([{ id: 'user-dengwei', account: 'dengwei', realName: '邓伟' }])
  // Each event carries the complete list after the change, not the difference. The refused
  // duplicate has no entry.
  expect(userChanges).toEqual(['hanxue', 'hanxue,dengwei', 'dengwei'].map(users => ['globCcUser', users.split(',')]))

  await page.getByPlaceholder('请输入备注说明').fill('急'.repeat(60))
  // Of 60 typed characters 55 are kept, and they arrive in the application object itself without
  // an event.
  expect(pageState.applyDetail.submitRemark).toBe('急'.repeat(55))
  expect(app.backend.sent('addTaskCCUser')).toEqual([])
})

test('a user added to a node is saved at once, and not shown if that fails', async () => {
  const applyDetail = reactive(application())
  await showFlow(() => h(process, { applyDetail, addNodeApprovalUser: false }))
  const addCopyRecipient = async (name: string) => {
    await tap('添加抄送人', 1)
    await page.getByPlaceholder('搜索').fill(name)
    await page.getByText(`${name}/`).click()
  }
  const addedUser = page.getByText('韩雪')
  await addCopyRecipient('韩雪')
  await message('流程节点或用户不存在')
  await expect.element(addedUser).not.toBeInTheDocument()

  // Without this prepared reply the request is answered with the error expected above.
  app.backend.reply('workflow/addTaskCCUser', null)
  await addCopyRecipient('韩雪')
  await message('操作成功')
  await expect.element(addedUser).toBeVisible()
  // Once saved, the user has no remove button, unlike a recipient of the whole approval.
  await expect.element(button('移除韩雪')).not.toBeInTheDocument()
  const requestBody = { userIdList: ['hanxue'], processInstanceId: 'p1', taskKey: 'n2' }
  // The failed attempt was sent too, with the same body.
  expect(app.backend.sent('workflow/addTaskCCUser')).toEqual([requestBody, requestBody])
})
