/*
 * Runs the approval centre in a browser against a simulated backend, covering decisions,
 * withdrawal, handing over, the scroll position and details that cannot be loaded as usual. The
 * tests open an application from the list by its text, act on it and then compare the page and the
 * requests that were sent. They share one app, whose backend replies can be replaced, refused or
 * held back, which has to happen before the step that asks for them.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { refuse, type BackendCall } from '@backend/index'
import { pageOf } from '@backend/records'
import { useApp } from '@/testing/app'
import { button, choice, message, scrollTo, tap } from '@/testing/phone'

const app = useApp()
const openRow = (title: string) => page.getByText(title).first().click()
const tab = (name: string) => page.getByRole('tab', { name })

test('each decision sends the task id and removes the task from the pending list', async () => {
  await app.open('/pages/approval/index?index=0')
  // Applications of a trade, such as an inspection, open on pages of their own.
  await page.getByPlaceholder('搜索').fill('申请')
  await userEvent.keyboard('{Enter}')
  await openRow('物料领用申请')
  await tab('审批信息').click()
  await message('等待审批 · 主管审批')
  await tap('通过')
  await message('此操作将通过当前审批数据，是否继续？')
  await tap('取消')
  // Cancelling the question must leave the task undecided, so nothing may have been sent yet.
  expect(app.backend.sent('workflow/doTask')).toEqual([])

  await tap('通过')
  await tap('确定')
  await message('操作成功')
  await expect.element(tab('待审批')).toHaveTextContent('待审批(4)')
  await expect.element(page.getByText('物料领用申请')).not.toBeInTheDocument()
  // Four tasks are left after the pass, and each decision takes one more: 3, then 2. Both rounds
  // open a row with the same title, so the new count is awaited before the next row is opened.
  for (const [decision, remainingCount] of [
    ['驳回', 3],
    ['拒绝', 2],
  ]) {
    await openRow('设备维修申请')
    await tap(String(decision))
    await tap('确定')
    await expect.element(tab('待审批')).toHaveTextContent(`待审批(${remainingCount})`)
  }
  // The list is still searched for 申请, so it runs empty although the tab counts two pending tasks.
  await message('暂无数据')
  const taskIdList = [expect.stringMatching(/^approvalTask-/)]
  // Passing and rejecting share one request and differ in approve: 1 for 通过, then 0 for 驳回. 拒绝
  // goes to a request of its own, checked below.
  expect(app.backend.sent('workflow/doTask')).toEqual([1, 0].map(approve => ({ taskIdList, approve })))
  expect(app.backend.sent('workflow/doEndTask')).toEqual([{ taskIdList, applyStatus: 'REJECTED', approve: 4 }])
})

test('an application is withdrawn by its own id', async () => {
  // The two counts lie on either side of the limit of the tabs: 100 is cut to 99+, while 99 is
  // shown in full.
  app.backend.reply('workflow/querySummary', { pending: 100, handled: 99 })
  await app.open('/pages/approval/index?index=2')
  await expect.element(tab('待审批')).toHaveTextContent('待审批(99+)')
  await expect.element(tab('已审批')).toHaveTextContent('已审批(99)')
  await openRow('物料领用申请')
  await expect.element(button('通过')).not.toBeInTheDocument()
  await tap('撤回')
  await tap('确定')
  await message('流程撤回')
  // The first request for details tells which application the row stood for; exactly that id has
  // to be withdrawn.
  const [{ id }] = app.backend.sent('workflow/queryApplyDetail') as { id: string }[]
  expect(app.backend.sent('workflow/doCancel')).toEqual([{ id }])
  // The index=2 of the address arrives as the type '2', a string.
  expect(app.backend.sent('workflow/queryApplyList')[0]).toEqual({ type: '2', keyword: '', pageNo: 1, pageSize: 20 })

  // Once withdrawn, the application can still be opened, but it offers no second withdrawal.
  await openRow('物料领用申请')
  await message('申请单号')
  await expect.element(button('撤回')).not.toBeInTheDocument()
})

test('a task is handed over to one of 800 colleagues', async () => {
  // These 799 and the one pushed below make 800. 邓伟 comes last, so he is reached by scrolling to
  // the end or by a search.
  const children = Array.from({ length: 799 }, (_, at) => ({ id: `u${at}`, type: 'user', fullName: `员工${at}/worker${at}` }))
  children.push({ id: 'user-dengwei', type: 'user', fullName: '邓伟/dengwei' })
  // The first department has no children and must not appear among the choices.
  app.backend.reply('upc/selector', [
    { id: 'd', type: 'department', fullName: '筹建中的分厂' },
    { id: 'e', type: 'department', fullName: '生产部', children },
  ])
  await app.open('/pages/approval/index')
  await openRow('物料领用申请')
  await tap('转审')
  await tap('确定')
  const firstPerson = choice('员工0/worker0')
  await expect.element(firstPerson).toBeVisible()
  await expect.element(page.getByText('筹建中的分厂')).not.toBeInTheDocument()

  const rows = document.querySelector('.people-rows')!
  rows.scrollTop = rows.scrollHeight
  await expect.element(choice('邓伟/dengwei')).toBeVisible()
  const people = page.getByRole('dialog', { name: '转审给' })
  await people.getByRole('button', { name: '取消' }).click()
  await expect.element(people).not.toBeInTheDocument()
  // Opened again after a cancel, the dialog has to offer the first person once more, although it
  // was left at the end of the rows.
  await tap('转审')
  await tap('确定')
  await expect.element(firstPerson).toBeVisible()

  await page.getByPlaceholder('请输入关键字').fill('deng')
  await choice('邓伟/dengwei').click()
  await people.getByRole('button', { name: '确定' }).click()
  await expect.element(tab('待审批')).toHaveTextContent('待审批(4)')
  const taskIdList = [expect.stringMatching(/^approvalTask-/)]
  // What is sent is dengwei, neither the full name nor the id user-dengwei.
  expect(app.backend.sent('workflow/changeAssigneByList')).toEqual([{ taskIdList, userId: 'dengwei' }])
})

test('a long list keeps its scroll position, whether the user or a colleague has decided', async () => {
  const variables = { appName: '物料领用申请' }
  // The ids run from SP100 to SP159. The variable is reassigned by decide, and the replies below
  // read it at each call, so a decided task disappears from the list and from the details.
  let pendingTasks = Array.from({ length: 60 }, (_, at) => {
    const id = `SP${at + 100}`
    return { id, processInstanceId: id, taskId: `task ${id}`, businessKey: id, variables }
  })
  const decide = ({ body }: BackendCall) =>
    void (pendingTasks = pendingTasks.filter(({ taskId }) => !(body as { taskIdList: string[] }).taskIdList.includes(taskId)))
  const { backend } = app
  backend.reply('workflow/queryTaskList', ({ body }: BackendCall) => pageOf(pendingTasks, body as never))
  backend.reply('workflow/queryApplyDetail', ({ body }: BackendCall) =>
    pendingTasks.find(({ id }) => id === (body as { id: string }).id),
  )
  backend.reply('workflow/doTask', decide)
  await app.open('/pages/approval/index')
  const row = (id: string) => page.getByText(id, { exact: true })
  // SP119 is the twentieth task and SP139 the fortieth: reaching the one has to bring in the
  // other.
  await scrollTo(row('SP119'))
  await expect.element(row('SP139')).toBeInTheDocument()
  await row('SP130').click()
  await tap('通过')
  // Held before the decision is confirmed, so the list cannot be answered anew. SP130 has to go
  // and SP131 to be in view without waiting for that answer.
  const releaseList = app.hold('workflow/queryTaskList')
  await tap('确定')
  await expect.element(row('SP131')).toBeInViewport()
  await expect.element(row('SP130')).not.toBeInTheDocument()

  await row('SP131').click()
  releaseList()
  // Plays a colleague who was faster: the comma expression first removes the task and then answers
  // with a refusal.
  backend.reply('workflow/doTask', (call: BackendCall) => (decide(call), refuse(400, '任务不存在或已处理')))
  await tap('通过')
  await tap('确定')
  await message('任务不存在或已处理')
  await tap('返回')
  // The own decision failed, yet the task is gone, and the next one has to be in view instead of
  // the top of the list.
  await expect.element(row('SP131')).not.toBeInTheDocument()
  await expect.element(row('SP132')).toBeInViewport()
})

test('a user can decide even if the menus, which say the edition, cannot be loaded', async () => {
  await app.open('/pages/approval/index')
  // Set only after the list is open, so that opening the list cannot use up the single failure.
  app.failOnce('upc/queryHyperlinksList')
  await openRow('质量检验审批')
  await expect.poll(() => location.hash).toMatch(/^#\/pages\/approval\/details\/index/)
  await expect.element(button('通过')).toBeVisible()
})

test('an application without a page of its own opens in the common one, also if it no longer exists', async () => {
  const row = { id: 'SP1', processInstanceId: 'SP1', variables: { appName: '来料检验' } }
  app.backend.reply('workflow/queryTaskList', { list: [row], total: 1 })
  // Stands for an application that no longer exists. The common page must still open with its
  // heading and say that there is no data.
  app.backend.reply('workflow/queryApplyDetail', null)
  await app.open('/pages/approval/index?index=0', 'vantrel')
  await openRow('来料检验')
  await expect.element(page.getByRole('heading', { name: '审批详情' })).toBeVisible()
  await message('暂无数据')
})
