import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { refuse } from '@backend/index'
import type { FlowDecision, FlowTask } from '@/api/flowable'
import { useApp } from '@/testing/app'
import { button, choice, message, panel, tap } from '@/testing/phone'
import { colleague } from '@/testing/warehouse'
import { currentMenus } from './centre'

const app = useApp()
const centre = '/pages/lumbrisk/approval/index'
const tab = (name: string) => page.getByRole('tab', { name })
const sent = (ending: string) => app.backend.sent(ending) as FlowDecision[]

/** The flows that wait, as the service gives them. */
async function waiting() {
  const call = app.backend.calls.find(({ path }) => path.endsWith('List/1'))!
  const { body } = await app.backend.handle(call)
  return (JSON.parse(String(body)) as { data: { list: FlowTask[] } }).data.list
}

test('a decision leaves with the data of its own flow, however late that of another one comes', async () => {
  await app.open(centre, 'lumbrisk')
  await message('XS2612031')
  const [first, second] = await waiting()
  const release = app.hold(first.processId!)
  await tap('通过')
  await tap('确定')
  await tap('关闭')
  await tap('通过', 1)
  await expect.element(panel('审批通过')).toHaveTextContent(second.businessKey!)
  await page.getByPlaceholder('请输入审批意见').fill('同意发货')
  // This one takes its time too: the tap waits for it.
  await tap('确定')
  await expect.poll(() => sent('flowBefore/Audit/{id}')).toHaveLength(1)
  release()
  expect(sent('flowBefore/Audit/{id}')).toEqual([
    { id: second.id, formData: expect.objectContaining({ processId: second.processId }), handleOpinion: '同意发货' },
  ])
  await expect.element(tab('待审批')).toHaveTextContent('待审批(3)')
  await expect.element(page.getByText(second.businessKey!)).not.toBeInTheDocument()
  await message(first.businessKey!)
})

test('a decision takes its own row out, also when another one is open by then', async () => {
  await app.open(centre, 'lumbrisk')
  await message('XS2612031')
  const [first, second] = await waiting()
  const release = app.hold(first.id)
  await tap('通过')
  await tap('确定')
  await tap('关闭')
  await tap('通过', 1)
  await expect.element(panel('审批通过')).toHaveTextContent(second.businessKey!)
  app.hold('flowBefore/List/1')
  release()
  await expect.element(page.getByText(first.businessKey!)).not.toBeInTheDocument()
  await expect.element(page.getByRole('article').first()).toHaveTextContent(second.businessKey!)
})

test('what was decided is gone at once, also when its row came anew with another time while he typed', async () => {
  await app.open(centre, 'lumbrisk')
  await message('XS2612031')
  const [first, second, ...others] = await waiting()
  let answers = 0
  app.backend.reply('flowBefore/List/1', () => {
    answers += 1
    return { list: [second, ...others].map(row => ({ ...row, serverTime: answers })), total: 1 + others.length }
  })
  const give = app.hold('flowBefore/List/1')
  await tap('通过')
  await tap('确定')
  await expect.element(page.getByText(first.businessKey!)).not.toBeInTheDocument()
  await tap('通过')
  await expect.element(panel('审批通过')).toHaveTextContent(second.businessKey!)
  give()
  await expect.poll(() => answers).toBeGreaterThan(1)
  await userEvent.fill(page.getByPlaceholder('请输入审批意见'), '同意')
  app.hold('flowBefore/List/1')
  await tap('确定')
  await expect.element(page.getByText(second.businessKey!)).not.toBeInTheDocument()
})

test('what a colleague has decided is gone after a try, on the page of the document or in the list', async () => {
  await app.open(centre, 'lumbrisk')
  await message('XS2612031')
  const [order, next] = await waiting()
  const tryAfterColleague = async ({ id }: FlowTask) => {
    await colleague(app, `flowBefore/Reject/${id}`, { formData: null, handleOpinion: '' })
    await tap('通过')
    await tap('确定')
    await expect.poll(() => sent('flowBefore/Audit/{id}').map(call => call.id)).toContain(id)
    await message('任务不存在或已处理')
    await tap('关闭')
  }
  await page.getByText(order.businessKey!).click()
  await expect.element(tab('待审批')).not.toBeInTheDocument()
  await tryAfterColleague(order)
  await tap('返回')
  await message(next.businessKey!)
  await expect.element(page.getByText(order.businessKey!)).not.toBeInTheDocument()

  await tryAfterColleague(next)
  await expect.element(page.getByText(next.businessKey!)).not.toBeInTheDocument()
})

test('without the data of its flow nothing is decided, but a document can be sent back without', async () => {
  await app.open(centre, 'lumbrisk')
  app.backend.reply('Salegoodrejectnode/{processId}', refuse(500, '流程服务繁忙'))
  await tap('拒绝')
  await tap('确定')
  await message('流程服务繁忙')
  await expect.element(button('确定')).toBeEnabled()
  expect(sent('flowBefore/Reject/{id}')).toEqual([])
  await tap('关闭')
  await tap('驳回')
  await tap('确定')
  await message('操作成功')
  expect(sent('flowBefore/Reject/{id}')).toEqual([{ id: expect.any(String), formData: null, handleOpinion: '' }])
})

test('a flow that is handed over waits for the colleague alone', async () => {
  await app.open(centre, 'lumbrisk')
  await message('XS2612031')
  await tap('转审')
  await choice('邓伟/dengwei').click()
  await panel('转审给').getByRole('button', { name: '确定' }).click()
  await expect.element(page.getByText('XS2612031')).not.toBeInTheDocument()
  await expect.element(tab('待审批')).toHaveTextContent('待审批(3)')
})

test('what the user launched he withdraws, and what has ended stays as it is', async () => {
  await app.open(`${centre}?index=2`, 'lumbrisk')
  await tap('撤回')
  await tap('确定')
  await message('流程撤回')
  const [{ id, formData }] = sent('flowLaunch/{id}/Actions/Withdraw')
  expect(formData).toMatchObject({ id, businessKey: 'XS2612040' })
  await tap('撤回')
  await message('流程已完结，无法操作！')
})

test('a search counts what it finds in its own tab', async () => {
  await app.open(centre, 'lumbrisk')
  await page.getByPlaceholder('搜索').fill('FH')
  await userEvent.keyboard('{Enter}')
  await expect.element(tab('待审批')).toHaveTextContent('待审批(1)')
  await expect.element(tab('我提交的')).toHaveTextContent('我提交的(1)')
  await tab('我提交的').click()
  await expect.element(tab('待审批')).toHaveTextContent('待审批(4)')
})

test('of a menu that there is twice, the newer one counts', () => {
  const menu = (version: string, appType: string, fullName: string) =>
    ({ version, appType, fullName }) as Parameters<typeof currentMenus>[0][number]
  const menus = [
    menu('1', 'om', '销售'),
    menu('3', 'om3', '销售（新）'),
    menu('1', 'mc', '采购'),
    { ...menu('3', '', '无'), appType: undefined! },
  ]
  expect(currentMenus(menus).map(({ fullName }) => fullName)).toEqual(['销售（新）', '无', '采购'])
})
