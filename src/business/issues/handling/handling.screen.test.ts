import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, choice, field, message, pause, pick, press, tap } from '@/testing/phone'

const app = useApp()
const folder = '/pages/kzrpm/issuesList'
const sent = (ending: string) => app.backend.sent(`questionTask/${ending}`) as Record<string, unknown>[]
const isAt = (end: string) => expect.poll(() => location.hash).toContain(`${folder}/${end}`)
const card = (text: string) => page.getByRole('article').filter({ hasText: text })
const handle = (issue = '控制柜门板缝隙过大') => card(issue).getByRole('button', { name: '处理' })

/** An issue that a colleague has raised, and the user deals with. */
async function openHandling() {
  await app.open(`${folder}/index`)
  await handle().click()
  await isAt('dispose/index')
}
async function fill() {
  await field('问题说明').fill('属实')
  await field('处理措施').fill('调整铰链')
  await pick(field('异常原因'), '质量异常')
  await choice('已处理').click()
}

test('an issue opens to be handled only once the service has agreed', async () => {
  const begin = () => handle('冷却泵有异响')
  await app.open(`${folder}/index`)
  app.failOnce('updateTaskStatus')
  await begin().click()
  await message('服务繁忙')
  await expect.element(begin()).toBeEnabled()
  await isAt('index')

  const answer = app.hold('updateTaskStatus')
  press(begin())
  press(begin())
  await pause()
  await isAt('index')
  answer()
  await isAt('dispose/index')
  expect(sent('updateTaskStatus')).toHaveLength(1)
})

test('an issue is claimed although the answer is lost, and given to somebody else', async () => {
  await app.open(`${folder}/index`)
  const claim = card('传送带跑偏').getByRole('button', { name: '认领' })
  app.loseOnce('claimTask')
  await claim.click()
  await message('操作成功')
  await expect.element(card('传送带跑偏').getByRole('button', { name: '响应' })).toBeVisible()

  const assign = card('电机外壳划伤').getByRole('button', { name: '指派/变更' })
  await assign.click()
  await tap('林晓梅')
  await tap('确定')
  await message('操作成功')
  await expect.element(card('电机外壳划伤').getByRole('button', { name: '响应' })).not.toBeInTheDocument()
  expect(sent('assignTask')).toEqual([{ taskIdPm: expect.stringMatching(/./), responseUser: 'user-arvelin' }])
  // Nothing changes for who has it already.
  await assign.click()
  await tap('确定')
  await expect.element(assign).toBeEnabled()
  expect(sent('assignTask')).toHaveLength(1)
})

test('what is still missing comes into sight, and a comment is not forgotten, in an issue of which nothing is saved yet', async () => {
  app.backend.reply('questionTask/searchAssignment', null)
  await openHandling()
  await fill()
  await field('处理措施').fill('')
  await page.getByRole('tab', { name: '问题信息' }).click()
  await message('控制柜门板缝隙过大')
  await tap('提交')
  await message('处理措施不能为空')
  await field('处理措施').fill('调整铰链')
  await field('发表评论').fill('已到货')
  await tap('提交')
  await message('评论还没有发送，离开后将丢失。')
  await tap('取消')
  expect(sent('insertDealPm')).toEqual([])
  await tap('发送')
  await expect.element(field('发表评论')).toHaveValue('')
  await tap('提交')
  await isAt('index')
  expect(sent('insertDealPm')).toHaveLength(1)
})

test('a handling is kept, found again and handed in once, though answers are lost and its files fail', async () => {
  await openHandling()
  await fill()
  await tap('保存')
  await isAt('index')
  // What is in hand already opens, also where the service refuses to begin it once more.
  app.failOnce('updateTaskStatus')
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
  expect(sent('insertComment')).toHaveLength(1)

  await tap('添加附件')
  await userEvent.upload(page.getByLabelText('视频'), new File(['x'], 'b.mp4', { type: 'video/mp4' }))
  await expect.element(button('删除b.mp4')).toBeVisible()
  app.failOnce('insertImg')
  app.loseOnce('insertDealPm')
  await tap('提交')
  await message('服务繁忙')
  await tap('提交')
  await isAt('index')
  expect(sent('insertDealPm')).toHaveLength(1)
  expect(sent('insertImg').at(-1)).toMatchObject({ fileType: 3, accessoryList: [{ fileName: 'b.mp4' }] })
  await expect.element(handle()).not.toBeInTheDocument()
})
