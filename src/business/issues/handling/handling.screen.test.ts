/*
 * Drives the handling page, and the list buttons that lead to it, with a backend whose answers can
 * be failed, held back or lost. Such a disturbance is set up before the tap that sends the
 * request. `openHandling` and `fill` bring the page to a state that can be submitted, and
 * `requestsTo` then shows how often an endpoint was called and with what body.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, choice, field, message, pause, pick, press, tap } from '@/testing/phone'

const app = useApp()
const folder = '/pages/kzrpm/issuesList'
const requestsTo = (ending: string) => app.backend.sent(`questionTask/${ending}`) as Record<string, unknown>[]
const isAt = (end: string) => expect.poll(() => location.hash).toContain(`${folder}/${end}`)
const card = (text: string) => page.getByRole('article').filter({ hasText: text })
const handle = (issue = '控制柜门板缝隙过大') => card(issue).getByRole('button', { name: '处理' })

/** Opens the handling of an issue that a colleague has raised. */
async function openHandling() {
  await app.open(`${folder}/index`)
  await handle().click()
  await isAt('dispose/index')
}
/**
 * Fills the four fields without which the standard form is refused.
 */
async function fill() {
  await field('问题说明').fill('属实')
  await field('处理措施').fill('调整铰链')
  await pick(field('异常原因'), '质量异常')
  await choice('已处理').click()
}

test('the handling of an issue opens only after the service has changed its status', async () => {
  const handleButton = () => handle('冷却泵有异响')
  await app.open(`${folder}/index`)
  app.failOnce('updateTaskStatus')
  await handleButton().click()
  await message('服务繁忙')
  // After the failure the button must work again, since the user has to be able to retry from the
  // list.
  await expect.element(handleButton()).toBeEnabled()
  await isAt('index')

  const answer = app.hold('updateTaskStatus')
  // Two presses while the answer is held back must lead to one request, which the count at the end
  // confirms.
  press(handleButton())
  press(handleButton())
  await pause()
  await isAt('index')
  answer()
  await isAt('dispose/index')
  expect(requestsTo('updateTaskStatus')).toHaveLength(1)
})

test('an issue can be claimed although the answer is lost, and can be assigned to another user', async () => {
  await app.open(`${folder}/index`)
  const claim = card('传送带跑偏').getByRole('button', { name: '认领' })
  app.loseOnce('claimTask')
  await claim.click()
  // The claim reached the service, so reading the issue again after the lost answer shows it as
  // claimed, and success is reported.
  await message('操作成功')
  await expect.element(card('传送带跑偏').getByRole('button', { name: '响应' })).toBeVisible()

  const assign = card('电机外壳划伤').getByRole('button', { name: '指派/变更' })
  await assign.click()
  await tap('林晓梅')
  await tap('确定')
  await message('操作成功')
  await expect.element(card('电机外壳划伤').getByRole('button', { name: '响应' })).not.toBeInTheDocument()
  expect(requestsTo('assignTask')).toEqual([{ taskIdPm: expect.stringMatching(/./), responseUser: 'user-arvelin' }])
  // Assigning the issue to the same user again sends nothing.
  await assign.click()
  // The picker starts with the current responder, so confirming at once returns the same id, and
  // `act` stops before the request.
  await tap('确定')
  await expect.element(assign).toBeEnabled()
  expect(requestsTo('assignTask')).toHaveLength(1)
})

test('for an issue without saved data, the tab with the missing field opens, and the user is asked about an unsent comment', async () => {
  app.backend.reply('questionTask/searchAssignment', null)
  await openHandling()
  await fill()
  await field('处理措施').fill('')
  // Leaving the handling tab first shows that submitting brings the user back to it, where the
  // empty field is.
  await page.getByRole('tab', { name: '问题信息' }).click()
  await message('控制柜门板缝隙过大')
  await tap('提交')
  await message('处理措施不能为空')
  await field('处理措施').fill('调整铰链')
  await field('发表评论').fill('已到货')
  await tap('提交')
  await message('评论还没有发送，离开后将丢失。')
  await tap('取消')
  // Cancelling the question keeps the user on the page, and the handling must not have been sent
  // before it was asked.
  expect(requestsTo('insertDealPm')).toEqual([])
  await tap('发送')
  await expect.element(field('发表评论')).toHaveValue('')
  await tap('提交')
  await isAt('index')
  expect(requestsTo('insertDealPm')).toHaveLength(1)
})

test('a handling can be saved, opened again and submitted once, even if answers are lost and its files fail', async () => {
  await openHandling()
  await fill()
  await tap('保存')
  await isAt('index')
  // An issue that is already being handled opens even if the service refuses to change its status.
  app.failOnce('updateTaskStatus')
  // The refusal is held back to show that the page opens without waiting for it. The message
  // appears once it is released.
  const answer = app.hold('updateTaskStatus')
  await handle().click()
  await isAt('dispose/index')
  answer()
  await message('服务繁忙')
  await expect.element(field('处理措施')).toHaveValue('调整铰链')
  await expect.element(choice('已处理')).toBeChecked()

  await field('处理措施').fill('更换铰链')
  await field('发表评论').fill('已到货')
  app.loseOnce('insertComment')
  await tap('发送')
  await expect.element(field('发表评论')).toHaveValue('')
  await expect.element(page.getByText('已到货', { exact: true })).toBeVisible()
  expect(requestsTo('insertComment')).toHaveLength(1)

  await tap('添加附件')
  await userEvent.upload(page.getByLabelText('视频'), new File(['x'], 'b.mp4', { type: 'video/mp4' }))
  await expect.element(button('删除b.mp4')).toBeVisible()
  // The first submit stores the handling, although its answer is lost, and then fails on the
  // files. The second submit has only the files left to send, so `insertDealPm` is counted once.
  app.failOnce('insertImg')
  app.loseOnce('insertDealPm')
  await tap('提交')
  await message('服务繁忙')
  await tap('提交')
  await isAt('index')
  expect(requestsTo('insertDealPm')).toHaveLength(1)
  expect(requestsTo('insertImg').at(-1)).toMatchObject({ fileType: 3, accessoryList: [{ fileName: 'b.mp4' }] })
  await expect.element(handle()).not.toBeInTheDocument()
})
