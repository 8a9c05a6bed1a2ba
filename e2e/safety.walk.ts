/*
 * Fills in a safety check for one place with a photo and two problems, saves it, submits it and
 * then asks to send it back. The walk stops at the question that follows without answering it, so
 * the return itself is not carried out.
 */
import { expect, test } from 'vitest'
import { button, field, message, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

test('in lumbrisk, a safety check with two problems is filled in and submitted', async () => {
  const page = await phone.signIn('lumbrisk')
  await tap(page, /安全检查/)
  await tap(page, '新增检查')
  await tap(page, '确定')
  await touch(page.getByText('危化品仓库'))
  await tap(page, '确定')

  const dialog = page.getByRole('dialog', { name: '检查地点：危化品仓库' })
  const photo = { name: '现场.png', mimeType: 'image/png', buffer: Buffer.from('89504e470d0a1a0a', 'hex') }
  await dialog.getByLabel('拍照').setInputFiles(photo)
  await touch(dialog.getByRole('radio', { name: '异常' }).first())
  await tap(page, '选择问题')
  await touch(page.getByText('危化品未贴标签'))
  await tap(page, '添加问题项')
  // Index 1 is the second problem, as the first one keeps its own button.
  await tap(page, '选择问题', 1)
  await touch(page.getByText('油污未及时清理'))
  for (const at of [0, 1]) await field(page, '违章人员', at).fill('外协人员')

  const saveRequest = page.waitForRequest(request => request.url().endsWith('/yscm/app/record/addRecord'))
  await tap(page, '确定')
  const { address } = (await saveRequest).postDataJSON()
  expect(address).toMatchObject({ img: expect.stringContaining('现场.png'), recordResult: 'ABNORMAL' })

  await touch(page.getByText('郑海峰').locator('visible=true').first())
  await message(page, '油污未及时清理')
  await tap(page, '提交')
  await tap(page, '确认')
  // The confirmation has to be gone before the next tap, and the count is polled because closing
  // may take a moment.
  await expect.poll(() => button(page, '确认').count()).toBe(0)
  await tap(page, '退回')
  await message(page, '退回后数据将无法恢复，是否退回？')
})
