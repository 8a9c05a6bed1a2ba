/*
 * A problem passes between two accounts, and its description is the key by which both find it. The
 * first user reports it with a picture, the colleague claims, answers and handles it, and the
 * first user closes it. The order matters, as each step works on the state left by the one before.
 */
import { expect, test } from 'vitest'
import { button, field, message, pick, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

test('a user reports a problem with a picture, a colleague handles it, and the user closes it', async () => {
  const page = await phone.signIn()
  await tap(page, /问题管理/)
  await tap(page, '新增问题')
  await pick(page, button(page, '问题类别'), '设备异常')
  await pick(page, button(page, '问题明细'), '异响')
  await field(page, '问题描述').fill('减速机有异响')
  await tap(page, '添加附件')
  await page.getByLabel('图片').setInputFiles({ name: '减速机.png', mimeType: 'image/png', buffer: Buffer.from('1') })
  await button(page, '减速机.png').waitFor()
  // The picture is sent in a request of its own, separate from the text of the problem.
  const filesRequest = page.waitForRequest(/insertImg$/)
  await tap(page, '提交')
  expect((await filesRequest).postDataJSON()).toMatchObject({ fileType: 1, accessoryList: [{ fileName: '减速机.png' }] })

  const colleague = await phone.signIn('quondel')
  await tap(colleague, /问题管理/)
  const problem = colleague.getByRole('article').filter({ hasText: '减速机有异响' })
  // The locator finds the card anew for each step, so it still works after the card has been
  // redrawn with its next button. The last step leads to the form filled in below.
  for (const step of ['认领', '响应', '处理']) await touch(problem.getByRole('button', { name: step }))
  await field(colleague, '问题说明').fill('轴承磨损')
  await field(colleague, '处理措施').fill('更换轴承')
  await pick(colleague, button(colleague, '异常原因'), '设备异常')
  await tap(colleague, '提交')
  // The result is left out on purpose: the submit is refused, and the wait for the request starts
  // after it.
  await message(colleague, '处理结果不能为空')
  // An exact name keeps out choices whose longer names contain 已处理.
  await touch(colleague.getByRole('radio', { name: '已处理', exact: true }))
  const handlingRequest = colleague.waitForRequest(/insertDealPm$/)
  await tap(colleague, '提交')
  expect((await handlingRequest).postDataJSON()).toMatchObject({ treatmentMeas: '更换轴承', processResult: '1', longTerm: false })

  // The first page still shows the list from before the handling, and the reload fetches the new
  // state with the button to close it.
  await page.reload()
  const reportedProblem = page.getByRole('article').filter({ hasText: '减速机有异响' })
  const closeRequest = page.waitForRequest(/closeTask$/)
  await touch(reportedProblem.getByRole('button', { name: '关闭' }))
  await tap(page, '确定')
  await closeRequest
  await reportedProblem.getByText('已关闭').waitFor()
})
