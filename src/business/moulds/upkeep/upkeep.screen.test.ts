/*
 * Drives the upkeep list and form in a browser for several accounts and checks the requests they
 * send. The accounts differ in the folder of their pages, in whether an upkeep can be carried out
 * and in the fields of the form. Replies are replaced, held, failed or lost to imitate a colleague
 * or a bad network.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pause, tap } from '@/testing/phone'

const app = useApp()
const folders = { standard: '/pages/kzrmt', vantrel: '/pages/vantrel/kzrimt', lumbrisk: '/pages/lumbrisk/kzrimt' }
const heading = (name: string) => expect.element(page.getByRole('heading', { name })).toBeVisible()

// Account and folder are separate columns because several accounts share the standard pages.
test.each([
  ['standard', folders.standard, true],
  ['arvelin', folders.standard, true],
  ['standard-c', folders.standard, false],
  ['lumbrisk', folders.lumbrisk, true],
] as const)('%s can carry out an upkeep at %s: %s', async (account, folder, isAllowed) => {
  await app.open(`${folder}/uphold-execute/index`, account)
  await expect.element(button('保养')).toBeVisible()
  if (isAllowed) await expect.element(button('保养')).toBeEnabled()
  else {
    // The personnel is loaded by then.
    await pause(500)
    await expect.element(button('保养')).toBeDisabled()
  }
})

// `others` holds the fields that are sent besides the hours. Its `maintainResult` also decides
// below whether the form has to offer a result or must not show a remark.
test.each([
  ['standard', { maintainResult: '2', maintainRemark: '' }],
  ['vantrel', {}],
  ['lumbrisk', {}],
] as const)('%s: the hours of all items are added up and submitted once, with %j', async (edition, others) => {
  await app.open(`${folders[edition]}/uphold-execute/index`, edition)
  await tap('保养')
  await field('工时').fill('1.236')
  await field('工时', 1).fill('0.1')
  await field('工时', 2).fill('0.2')
  // The cursor leaves the third field before the total is read.
  await field('工时', 1).click()
  // 1.236 becomes 1.24, and 1.24 + 0.1 + 0.2 = 1.54.
  await message('总工时 1.54')
  await expect.element(field('工时')).toHaveValue('1.24')
  await field('工时', 1).fill('')
  if ('maintainResult' in others) await choice('异常').click()
  else await expect.element(field('备注')).not.toBeInTheDocument()

  app.loseOnce('maintainExecuteHead/submit')
  await tap('提交')
  await message('操作成功')
  await heading('模具保养')
  await expect.element(button('保养')).toBeDisabled()
  const item = (manHours: number) => ({ id: expect.anything(), manHours })
  // The emptied second field is sent as 0, and the lost answer leads to no second request.
  expect(app.backend.sent('maintainExecuteHead/submit')).toEqual([
    { id: expect.anything(), ...others, maintainExecuteItemList: [item(1.24), item(0), item(0.2)] },
  ])
})

test('an upkeep can be submitted although opening it has changed its state', async () => {
  const order = { id: 1, maintainStatus: '2', maintainExecuteItemList: [{ id: 1, manHours: 0 }] }
  app.backend.reply('maintainExecuteHead/updateAndQueryInfo', order)
  // The state goes from 2 at the opening to 5 at the next query. That change alone must not close
  // the form.
  app.backend.reply('maintainExecuteHead/queryInfo', { ...order, maintainStatus: '5' })
  app.backend.reply('maintainExecuteHead/submit', null)
  await app.open(`${folders.vantrel}/uphold-execute/add/index?id=1`, 'vantrel')
  await field('工时').fill('3')
  await tap('提交')
  await expect.poll(() => app.backend.sent('maintainExecuteHead/submit')).toHaveLength(1)
  // The call that opens the upkeep is not repeated for the submission.
  expect(app.backend.sent('maintainExecuteHead/updateAndQueryInfo')).toHaveLength(1)
})

test('an upkeep can be saved, is read only once a colleague has submitted it, and is deleted after a confirmation', async () => {
  await app.open(`${folders.vantrel}/uphold-execute/index`, 'vantrel')
  await tap('保养')
  await field('工时').fill('3')
  // Holding this answer keeps the form in the middle of sending while the user goes back.
  const answer = app.hold('maintainExecuteHead/queryInfo')
  await tap('保存')
  // The user is not asked about unsaved changes while the form is being sent.
  await back()
  // Gives the question time to appear, so that its absence counts.
  await pause()
  await expect.element(page.getByText('有内容还没有保存，离开后将丢失。')).not.toBeInTheDocument()
  answer()
  await message('保存成功')
  await heading('模具保养')
  await page.getByText(/^BY/).first().click()
  await heading('保养详情')
  await expect.element(field('工时')).toHaveValue('3')
  await expect.element(button('提交')).not.toBeInTheDocument()
  await tap('返回')

  await tap('保养')
  await field('工时').fill('4')
  app.failOnce('maintainExecuteHead/submit')
  // Imitates the colleague: the stored upkeep now has another state and 5 hours.
  app.backend.reply('maintainExecuteHead/queryInfo', { maintainStatus: '3', maintainExecuteItemList: [{ id: 1, manHours: 5 }] })
  await tap('提交')
  await heading('保养详情')
  // The stored 5 replaces the user's 4.
  await expect.element(field('工时')).toHaveValue('5')
  await tap('返回')

  await tap('删除')
  await message('请选择需要删除的数据')
  // The text is read before the deletion, because `first()` would point to the next row
  // afterwards.
  const first = page.getByText(/^BY/).first().element().textContent
  await choice(first).click()
  await tap('删除（1）')
  await message('此操作将删除该选中的数据，是否继续？')
  await tap('确定')
  await expect.element(page.getByText(first)).not.toBeInTheDocument()
  // The tap without a selection sent nothing.
  expect(app.backend.sent('maintainExecuteHead/deleteBatch')).toEqual([{ ids: [expect.anything()] }])
})
