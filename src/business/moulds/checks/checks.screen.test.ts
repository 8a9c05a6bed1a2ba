/*
 * Runs the spot check screens in a browser and compares what they show with the calls that reach
 * `app.backend`. A test first opens the list of an edition and then works by visible labels, so an
 * index such as `button('点检', 1)` counts equal labels from 0. Replies set with `app.backend.reply`
 * or `checks` have to be in place before the tap that makes the page load them, which is why they
 * stand between the taps.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pick, scan, tap } from '@/testing/phone'
import type { SpotCheck } from '../records'

const app = useApp()
/**
 * The folder is `kzrmt` in the standard edition but `kzrimt` in the other two, so a path cannot be
 * built from the edition name alone.
 */
const folders = { standard: '/pages/kzrmt', vantrel: '/pages/vantrel/kzrimt', lumbrisk: '/pages/lumbrisk/kzrimt' }
const heading = (name: string) => expect.element(page.getByRole('heading', { name })).toBeVisible()
/**
 * Undefined until the first query is sent. Pass the function itself to `expect.poll`, which calls
 * it again until the expected query arrives.
 */
const lastQuery = () => app.backend.sent('routineImplementHead/queryPageIn').at(-1)
const checks = (...list: Partial<SpotCheck>[]) =>
  app.backend.reply('routineImplementHead/queryPageIn', { list, total: list.length })

test('spot checks are filtered by material and type together, and by a scanned code', async () => {
  await app.open(`${folders.standard}/spot-execute/index`)
  await expect.poll(lastQuery).toMatchObject({ status: '', keyword: '', currentPage: '1', pageSize: '20' })
  await tap('筛选')
  await pick(field('物料属性'), '模具钢')
  await field('模具分类').click()
  // Types are grouped by material here, so the material picked before leaves only its own types to
  // choose from.
  await expect.element(button('工装夹具')).not.toBeInTheDocument()
  await tap('压铸模')
  await tap('确定')
  await tap('关闭')
  await scan('MJ-003')
  await expect.poll(lastQuery).toMatchObject({ keyword: 'MJ-003', materialAttributes: 'GANG', moldTypeCode: 'YZ' })
  // Removing the material removes the type that depends on it as well, while the scanned keyword
  // stays.
  await tap('清除模具钢')
  await expect.poll(lastQuery).toMatchObject({ keyword: 'MJ-003', materialAttributes: '', moldTypeCode: '' })
})

test('a check can be carried out by its assigned user, and voided only by managers, one or several at once', async () => {
  // User 99 is someone else, so DJ1 is closed to the current user, while DJ2 has no assigned user
  // and is open. DJ4 is disabled by its status. The order matters, since the buttons below are
  // found by position.
  checks(
    { id: 1, routineNo: 'DJ1', status: '1', executorUser: 99 },
    { id: 2, routineNo: 'DJ2', status: '1', executorUser: null },
    { id: 3, routineNo: 'DJ3', status: '1', routineCycle: '7' },
    { id: 4, routineNo: 'DJ4', status: '3' },
  )
  await app.open(`${folders.lumbrisk}/spot-execute/index`, 'lumbrisk')
  await expect.element(button('点检')).toBeDisabled()
  await expect.element(button('点检', 1)).toBeEnabled()
  await expect.element(button('点检', 3)).toBeDisabled()
  // The third check has no button "作废", and the last button is the one at the foot.
  await expect.element(button('作废', 2)).toBeDisabled()
  await expect.element(button('作废', 4)).not.toBeInTheDocument()
  await tap('作废')
  await message('作废失败，非业务管理员')

  await app.open(`${folders.standard}/spot-execute/index`)
  await choice('DJ1').click()
  await choice('DJ2').click()
  app.backend.reply('routineImplementHead/toVoid', null)
  app.loseOnce('toVoid')
  await tap('作废（2）')
  await message('此操作将作废该选中的数据，是否继续？')
  // The answer to the voiding is lost, so the page can learn the outcome only from the list. This
  // reply must be set before the confirmation, or the checks would still look open.
  checks({ id: 1, routineNo: 'DJ1', status: '3' }, { id: 2, routineNo: 'DJ2', status: '3' })
  await tap('确定')
  await message('作废成功')
  // One call carries both ids, and the lost answer does not lead to a second one.
  expect(app.backend.sent('toVoid')).toEqual([{ ids: [1, 2] }])
})

test.each([
  ['standard', true],
  ['vantrel', false],
  ['lumbrisk', false],
] as const)('%s: results are sent with all stored fields of the items, remarks: %s', async (edition, hasRemarks) => {
  await app.open(`${folders[edition]}/spot-execute/index`, edition)
  await tap('点检')
  await heading('点检执行')
  await choice('异常').click()
  if (hasRemarks) await field('备注').fill('模面有锈蚀')
  else await expect.element(field('备注')).not.toBeInTheDocument()
  await field('点检值').fill('0.08')
  // The second measured item is still empty, so submitting stops at the message and sends nothing.
  await tap('提交')
  await message('请完善点检值')
  expect(app.backend.sent('saveSubItem')).toEqual([])

  await field('点检值', 1).fill('40')
  await choice('正常', 1).click()
  // The check was submitted although its answer is lost, and is not sent again.
  app.loseOnce('saveSubItem')
  await tap('提交')
  await message('操作成功')
  await heading('模具点检')
  await expect.element(page.getByText('已点检').first()).toBeVisible()
  const [{ routineItemList, ...head }, ...others] = app.backend.sent('saveSubItem') as Record<string, object[]>[]
  expect(others).toEqual([])
  // `spotCheckBody` sends the `routineNo` of the check under the name `routineCode`, hence the
  // pattern DJ.
  expect(head).toMatchObject({ routineCode: expect.stringMatching(/^DJ/), routineCycle: '1', moldNo: 'MJ-001' })
  // A judged item has its verdict as both value and result, here "2" and "2". A measured one gets
  // its result from the limits: 0.08 is above 0.05, so "2".
  expect(routineItemList).toMatchObject([
    { routineDesc: expect.stringContaining('裂纹'), routineVal: '2', routineResult: '2', remark: hasRemarks ? '模面有锈蚀' : '' },
    { routineVal: '0.08', routineResult: '2', upperVal: '0.05' },
    { routineVal: '40', routineResult: '1' },
    { routineVal: '1', routineResult: '1' },
  ])
})

test('an incomplete check can be saved, and a check that a colleague has submitted is read only', async () => {
  await app.open(`${folders.standard}/spot-execute/index`)
  await tap('点检')
  await field('点检值').fill('0.03')
  await tap('保存')
  await message('保存成功')
  await heading('模具点检')
  await tap('点检')
  await expect.element(field('点检值')).toHaveValue('0.03')
  await field('点检值').fill('')
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  // Cancelling keeps the page and its draft open, which the next save needs.
  await tap('取消')

  // The save fails once, and by then the stored check has status "2", so the page turns into the
  // read-only details.
  const check = { id: 1, moldName: '下料模', status: '2', executorResult: '1' }
  checks(check)
  app.failOnce('saveItem')
  await tap('保存')
  await heading('点检详情')
  await expect.element(button('保存')).not.toBeInTheDocument()
})

test('two users work on one check: each value keeps its own result, even if the items have no ids', async () => {
  const limits = { routineType: '2', lowerVal: 0, upperVal: 1 }
  const item = (routineVal: string, routineResult = '1') => ({ ...limits, routineVal, routineResult })
  const items = (...list: object[]) => app.backend.reply('routineImplementItem/queryItemList', list)
  // The two items are equal and have no ids, so only their position tells them apart.
  items(item('0.4'), item('0.4'))
  await app.open(`${folders.standard}/spot-execute/index`)
  await tap('点检')
  await field('点检值').fill('0.5')
  items(item('5', '2'), item('6', '2'))
  await tap('保存')
  await message('内容刚刚更新，请核对后再提交')
  await expect.element(field('点检值', 1)).toHaveValue('6')
  await tap('保存')
  // The first item keeps the typed 0.5 and the second takes the colleague's 6. Merging field by
  // field would go wrong: 0.5 has the result "1", as before the edit, so it would seem unchanged
  // and be replaced by the stored "2".
  await expect.poll(() => app.backend.sent('saveItem')).toMatchObject([{ routineItemList: [item('0.5'), item('6', '2')] }])
})
