/*
 * Moulds are moved through three documents of the store: one is put on a shelf, and another is
 * issued for a work order and then returned. `addMould` fills the list of each document in the
 * same way. The return has to follow the issue, as both concern the same mould.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { button, field, message, pick, scan, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()
const documentCard = (page: Page, text: string) => page.getByRole('article').filter({ hasText: text })

async function addMould(page: Page, mould: string) {
  await tap(page, '添加模具')
  // The first checkbox shows that the list has loaded, so that the scan does not come before there
  // is anything to choose from.
  await page.getByRole('checkbox').first().waitFor()
  await scan(page, mould)
  await touch(page.getByRole('checkbox', { name: mould }))
  await tap(page, /^确认/)
}

test('a mould is put away, issued for a work order and returned', async () => {
  const page = await phone.signIn('lumbrisk')
  await tap(page, /模具上架/)
  await tap(page, '新增')
  await addMould(page, 'MC1')
  await field(page, '申请上架数量').fill('1')
  await pick(page, button(page, '厂别'), '第一工厂')
  await tap(page, '存放位置')
  await page.getByPlaceholder('输入关键字进行过滤').fill('B-02')
  await touch(page.getByRole('radio', { name: 'B-02', exact: true }).first())
  await tap(page, '确认')
  const putawayRequest = page.waitForRequest(/moldPutawayDetail\/submit$/)
  await tap(page, '提交')
  // The place is chosen as B-02, but the request carries it with its warehouse in front.
  expect((await putawayRequest).postDataJSON().detailList).toMatchObject([{ moldCode: 'MC1', warehouseSpace: 'W101-B-02' }])
  // The list has to be back before it is left, or 返回 could act on the form.
  await button(page, '新增').waitFor()
  await tap(page, '返回')

  await tap(page, /模具出库/)
  await tap(page, '新增')
  await field(page, '生产工单号').fill('SC2699')
  await pick(page, button(page, '申请人'), '赵国强')
  await tap(page, '确认')
  // Confirming creates the document without a mould. It is then found by its work order and opened
  // to add one.
  await touch(documentCard(page, 'SC2699').getByRole('button', { name: '编辑' }))
  await addMould(page, 'MJ-003')
  await tap(page, '提交')
  await documentCard(page, 'SC2699').getByText('已出库').waitFor()
  await tap(page, '返回')

  await tap(page, /模具入库/)
  await tap(page, '新增')
  await addMould(page, 'MJ-003')
  const returnRequest = page.waitForRequest(/saveSubItem$/)
  await tap(page, '提交')
  expect((await returnRequest).postDataJSON().moldList).toMatchObject([{ moldNo: 'MJ-003' }])
  await message(page, '已入库')
})
