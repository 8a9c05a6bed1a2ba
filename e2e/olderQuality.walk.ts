/*
 * One inspection is followed through four menus: assignment, entry, review and the handling of
 * rejected pieces. Its number is read from the first card and passed to `find`, which opens a menu
 * and searches for it. Each stage needs the one before, since the record moves on from list to
 * list.
 */
import { expect, test } from 'vitest'
import { button, field, message, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

test('an inspection is assigned, filled in, submitted and approved', async () => {
  const page = await phone.signIn()
  // The card is awaited after the search, so the buttons tapped next belong to the wanted record
  // and not to the list before it was filtered.
  const find = async (menu: RegExp, number: string) => {
    await tap(page, menu)
    await page.getByPlaceholder('请输入关键词').fill(number)
    await page.keyboard.press('Enter')
    await page.locator('.check-card', { hasText: number }).waitFor()
  }
  await tap(page, /任务指派/)
  const card = page.locator('.check-card').first()
  const number = await card.locator('.figure-head strong').first().textContent()
  await tap(page, '派单')
  await tap(page, '陈立群')
  await tap(page, '确定')
  await message(page, '操作成功')
  // The assigned record has to leave this list, which shows that the assignment has taken effect
  // before the page is left.
  await page.getByText(number!).waitFor({ state: 'hidden' })
  await page.goBack()

  await find(/生产检验记录/, number!)
  await tap(page, '检验填报')
  await field(page, '合格数量').fill('18')
  await field(page, '不合格数量').fill('2')
  await touch(page.getByRole('radio', { name: '不合格' }))
  await tap(page, '添加附件')
  // The name has two dots, and the type expected below is `png`, the part after the last one.
  await page.getByLabel('图片').setInputFiles({ name: '外观.v2.png', mimeType: 'image/png', buffer: Buffer.from('1') })
  await button(page, '外观.v2.png').waitFor()
  // The address has to end here, so a request with a query or a longer path does not match.
  const saveRequest = page.waitForRequest(request => request.url().endsWith('/appUpdate'))
  await tap(page, '保存')
  expect((await saveRequest).postDataJSON()).toMatchObject({
    qualifiedNum: 18,
    unqualifiedNum: 2,
    checkResult: 'unqualified',
    fileForms: [{ fileName: '外观.v2.png', fileType: 'png' }],
  })
  await page.getByPlaceholder('请输入关键词').waitFor()
  await page.goBack()

  await find(/检验审核/, number!)
  await tap(page, '通过')
  await tap(page, '确定')
  await message(page, '已通过')
  await page.goBack()

  await find(/不良品处理/, number!)
  await tap(page, '不良处理')
  await touch(field(page, '主要缺陷'))
  await page.getByPlaceholder('输入关键字进行过滤').fill('划伤')
  await touch(page.getByRole('radio', { name: '表面划伤' }))
  await tap(page, '确认')
  await field(page, '处理数量').fill('2')
  const handlingRequest = page.waitForRequest(request => request.url().includes('/createBatchPoorRecord/'))
  await tap(page, '保存')
  // The body is a list with one entry per handling, and it carries the name of the defect that was
  // chosen.
  expect((await handlingRequest).postDataJSON()).toMatchObject([{ mainDefectsStr: '表面划伤', poorHandleNum: 2 }])
  // Saving keeps the handling, and a separate step submits it for approval.
  await tap(page, '提交审批')
  await tap(page, '确定')
  // The record now waits for approval, and no longer for its handling.
  await page.locator('.check-card', { hasText: number! }).waitFor({ state: 'hidden' })
})
