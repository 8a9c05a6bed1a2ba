/*
 * Checks the approval centre of lumbrisk on the screen: deciding, handing over, withdrawing and
 * searching flows, also when answers come late or a colleague was faster. pendingFlows puts the
 * app's own list request to the backend again, which tells the tests the ids and document numbers
 * to expect. Several tests hold an answer, go on tapping and release it later, and so force an
 * order of events that would otherwise depend on timing. The last test calls currentMenus
 * directly.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { refuse } from '@backend/index'
import type { FlowDecision, FlowTask } from '@/api/flowable'
import { useApp } from '@/testing/app'
import { button, choice, message, panel, tap } from '@/testing/phone'
import { callAsColleague } from '@/testing/warehouse'
import { currentMenus } from './centre'

const app = useApp()
const centre = '/pages/lumbrisk/approval/index'
const tab = (name: string) => page.getByRole('tab', { name })
const sentDecisions = (ending: string) => app.backend.sent(ending) as FlowDecision[]

/** Pending flows in the order of the service. */
async function pendingFlows() {
  // Takes the request from the recorded calls, so the list must have been loaded before. This is
  // why the tests first wait for a document number to appear.
  const call = app.backend.calls.find(({ path }) => path.endsWith('List/1'))!
  const { body } = await app.backend.handle(call)
  return (JSON.parse(String(body)) as { data: { list: FlowTask[] } }).data.list
}

test('a decision is sent with the data of its own flow, even if that of another flow arrives later', async () => {
  await app.open(centre, 'lumbrisk')
  await message('XS2612031')
  const [first, second] = await pendingFlows()
  // Holds the data of the first flow, so that its decision cannot go out while the second flow is
  // opened and decided.
  const release = app.hold(first.processId!)
  await tap('通过')
  await tap('确定')
  await tap('关闭')
  await tap('通过', 1)
  await expect.element(panel('审批通过')).toHaveTextContent(second.businessKey!)
  await page.getByPlaceholder('请输入审批意见').fill('同意发货')
  // The data of the second flow is still loading as well: the tap waits for it.
  await tap('确定')
  // Polling is needed, since the decision is only sent once the data of the second flow has
  // arrived.
  await expect.poll(() => sentDecisions('flowBefore/Audit/{id}')).toHaveLength(1)
  release()
  expect(sentDecisions('flowBefore/Audit/{id}')).toEqual([
    { id: second.id, formData: expect.objectContaining({ processId: second.processId }), handleOpinion: '同意发货' },
  ])
  // Three of four flows remain: the second was decided, and the first is still listed.
  await expect.element(tab('待审批')).toHaveTextContent('待审批(3)')
  await expect.element(page.getByText(second.businessKey!)).not.toBeInTheDocument()
  await message(first.businessKey!)
})

test('a decision removes its own row, even if the panel of another flow is open by then', async () => {
  await app.open(centre, 'lumbrisk')
  await message('XS2612031')
  const [first, second] = await pendingFlows()
  // Uses the id of the flow, which the address of a decision carries, and not the processId by
  // which its data is loaded. So the decision is sent, but its answer waits.
  const release = app.hold(first.id)
  await tap('通过')
  await tap('确定')
  await tap('关闭')
  await tap('通过', 1)
  await expect.element(panel('审批通过')).toHaveTextContent(second.businessKey!)
  // With the reload of the list held as well, the row can only disappear through the answer to the
  // decision.
  app.hold('flowBefore/List/1')
  release()
  await expect.element(page.getByText(first.businessKey!)).not.toBeInTheDocument()
  await expect.element(page.getByRole('article').first()).toHaveTextContent(second.businessKey!)
})

test('a decided flow disappears at once, even if its row was reloaded with another time while the user typed', async () => {
  await app.open(centre, 'lumbrisk')
  await message('XS2612031')
  const [first, second, ...others] = await pendingFlows()
  let answers = 0
  app.backend.reply('flowBefore/List/1', () => {
    answers += 1
    // The first flow is left out as decided. The changing serverTime makes each reloaded row
    // differ from the one before, although its id stays the same.
    return { list: [second, ...others].map(row => ({ ...row, serverTime: answers })), total: 1 + others.length }
  })
  // Keeps the old rows on the screen until the panel of the second flow is open, so that the
  // reload replaces the row beneath it.
  const releaseList = app.hold('flowBefore/List/1')
  await tap('通过')
  await tap('确定')
  await expect.element(page.getByText(first.businessKey!)).not.toBeInTheDocument()
  await tap('通过')
  await expect.element(panel('审批通过')).toHaveTextContent(second.businessKey!)
  releaseList()
  // More than one answer is expected, as the list and the count of its tab can both ask for this
  // address.
  await expect.poll(() => answers).toBeGreaterThan(1)
  await userEvent.fill(page.getByPlaceholder('请输入审批意见'), '同意')
  // Holds the next reload, so the second row has to go without its help.
  app.hold('flowBefore/List/1')
  await tap('确定')
  await expect.element(page.getByText(second.businessKey!)).not.toBeInTheDocument()
})

test('a flow decided by a colleague disappears after a failed decision, on the page of the document and in the list', async () => {
  await app.open(centre, 'lumbrisk')
  await message('XS2612031')
  const [order, next] = await pendingFlows()
  // The colleague rejects the flow through the backend, so the screen still offers it when the
  // user approves. The decision must really be sent and then refused.
  const tryAfterColleague = async ({ id }: FlowTask) => {
    await callAsColleague(app, `flowBefore/Reject/${id}`, { formData: null, handleOpinion: '' })
    await tap('通过')
    await tap('确定')
    await expect.poll(() => sentDecisions('flowBefore/Audit/{id}').map(call => call.id)).toContain(id)
    await message('任务不存在或已处理')
    await tap('关闭')
  }
  await page.getByText(order.businessKey!).click()
  // The tabs are gone once the document has its own page open, so the first attempt happens there
  // and the second one in the list.
  await expect.element(tab('待审批')).not.toBeInTheDocument()
  await tryAfterColleague(order)
  await tap('返回')
  await message(next.businessKey!)
  await expect.element(page.getByText(order.businessKey!)).not.toBeInTheDocument()

  await tryAfterColleague(next)
  await expect.element(page.getByText(next.businessKey!)).not.toBeInTheDocument()
})

test('a flow cannot be rejected without its data, but its document can be sent back', async () => {
  await app.open(centre, 'lumbrisk')
  // Without this data 拒绝 stops at the error and sends nothing. 驳回 goes to the same address with
  // formData null, so it does not depend on the data.
  app.backend.reply('Salegoodrejectnode/{processId}', refuse(500, '流程服务繁忙'))
  await tap('拒绝')
  await tap('确定')
  await message('流程服务繁忙')
  await expect.element(button('确定')).toBeEnabled()
  expect(sentDecisions('flowBefore/Reject/{id}')).toEqual([])
  await tap('关闭')
  await tap('驳回')
  await tap('确定')
  await message('操作成功')
  expect(sentDecisions('flowBefore/Reject/{id}')).toEqual([{ id: expect.any(String), formData: null, handleOpinion: '' }])
})

test('a flow that is handed over to a colleague disappears from the list', async () => {
  await app.open(centre, 'lumbrisk')
  await message('XS2612031')
  await tap('转审')
  await choice('邓伟/dengwei').click()
  await panel('转审给').getByRole('button', { name: '确定' }).click()
  await expect.element(page.getByText('XS2612031')).not.toBeInTheDocument()
  await expect.element(tab('待审批')).toHaveTextContent('待审批(3)')
})

test('users can withdraw the flows that they launched, unless these have ended', async () => {
  // Tabs count from 0, so index 2 opens the flows that the user submitted.
  await app.open(`${centre}?index=2`, 'lumbrisk')
  await tap('撤回')
  await tap('确定')
  await message('流程撤回')
  const [{ id, formData }] = sentDecisions('flowLaunch/{id}/Actions/Withdraw')
  expect(formData).toMatchObject({ id, businessKey: 'XS2612040' })
  await tap('撤回')
  // The refusal appears right after the tap, without a confirmation in between.
  await message('流程已完结，无法操作！')
})

test('a search changes only the count of its own tab', async () => {
  await app.open(centre, 'lumbrisk')
  await page.getByPlaceholder('搜索').fill('FH')
  await userEvent.keyboard('{Enter}')
  await expect.element(tab('待审批')).toHaveTextContent('待审批(1)')
  await expect.element(tab('我提交的')).toHaveTextContent('我提交的(1)')
  await tab('我提交的').click()
  // The keyword now belongs to the other tab, so this count goes back from 1 to 4.
  await expect.element(tab('待审批')).toHaveTextContent('待审批(4)')
})

test('a newer menu replaces the older one of the same type', () => {
  // The cast permits entries with just three fields: currentMenus reads version and appType, and
  // fullName identifies the result.
  const menu = (version: string, appType: string, fullName: string) =>
    ({ version, appType, fullName }) as Parameters<typeof currentMenus>[0][number]
  const menus = [
    menu('1', 'om', '销售'),
    menu('3', 'om3', '销售（新）'),
    menu('1', 'mc', '采购'),
    { ...menu('3', '', '无'), appType: undefined! },
  ]
  // Newer menus come first. "om3" removes "om", while the newer entry without a type passes
  // through and leaves "mc" in place.
  expect(currentMenus(menus).map(({ fullName }) => fullName)).toEqual(['销售（新）', '无', '采购'])
})
