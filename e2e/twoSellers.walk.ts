/*
 * Plays two sellers who have the same order open at once. Attachments are posted as soon as they
 * are chosen, while changed fields wait for a save that is held back once if the order has
 * changed. After one of them submits the order for approval, the other loses the save button.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { button, field, message, pick, sentTo, tab, tap, touch, usePhone } from './phone.ts'
import { card } from './sales.ts'

const phone = usePhone()

async function openOrder(page: Page) {
  await touch(card(page, 'XS2612043'))
  await message(page, '基本信息')
}
const addPicture = async (page: Page, name: string) => {
  await tap(page, '添加附件')
  return page.getByLabel('图片').setInputFiles({ name, mimeType: 'image/png', buffer: Buffer.from('x') })
}

test('two sellers edit one order: the changes of both are kept, and once it is submitted, the other one can only read it', async () => {
  const [one, other] = [await phone.signIn('quondel'), await phone.signIn('quondel')]
  for (const page of [one, other]) {
    await tap(page, /销售订单/)
    await openOrder(page)
  }
  await sentTo(one, /updateOrderFile$/, () => addPicture(one, 'label.png'))
  await message(one, '上传成功')
  // This window opened the order before label.png was added, yet its request has to list both
  // pictures, or the first would be lost.
  const files = await sentTo(other, /updateOrderFile$/, () => addPicture(other, 'pallet.png'))
  expect(files.enclosureCrFormList).toMatchObject([{ omEnclosurename: 'label.png' }, { omEnclosurename: 'pallet.png' }])

  await field(one, '合同号').fill('HT-2612')
  await tap(one, '保存')
  await message(one, '操作成功')
  await tab(other, /销售产品/)
  await tap(other, '编辑')
  await field(other, '单价(含税)').fill('20')
  await tap(other, '确定')
  await tap(other, '保存')
  await message(other, '内容刚刚更新，请核对后再提交')
  const savedOrder = await sentTo(other, /Order\/salesOrder/, () => tap(other, '保存'))
  // The contract number comes from the first seller and the price from the second. The typed 20 is
  // sent as '20.0000', and the empty object only requires that a second product is present.
  expect(savedOrder).toMatchObject({ omContractNo: 'HT-2612', omProductInfoList: [{ omTaxUnitPrice: '20.0000' }, {}] })
  await message(other, '操作成功')

  for (const page of [one, other]) await openOrder(page)
  await tap(one, '提交')
  await pick(one, field(one, '审批模板'), '销售订单审批')
  // Index 1 tells this button from the 提交 that opened the approval form.
  await tap(one, '提交', 1)
  await message(one, '操作成功')
  await field(other, '订单备注').fill('周五前送到')
  await tap(other, '保存')
  await message(other, '订单已提交审批，不能再修改')
  await message(other, '审批信息')
  expect(await button(other, '保存').count()).toBe(0)
})
