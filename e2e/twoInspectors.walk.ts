import { expect, test } from 'vitest'
import { field, message, tab, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

/** Opens the items of the first final inspection that is assigned to the user. */
async function openItems() {
  const page = await phone.signIn()
  await tap(page, /完工检验/)
  await tab(page, /我的任务/)
  await tap(page, '检验填报')
  await tap(page, /检验作业/)
  return page
}

test('two inspectors work on one inspection: the values of both are kept, and nobody submits changes without having seen them', async () => {
  const [one, other] = [await openItems(), await openItems()]
  for (const page of [one, other]) {
    await tab(page, /^尺寸/)
    await touch(page.getByText('外径'))
  }
  await field(one, '样本1').fill('25')
  await field(other, '样本2').fill('25.01')
  await tap(one, '保存并关闭')
  await message(one, /^外径.*OK数1/)
  // Moves the clock forward, so that the app checks for changes again when the form is saved.
  await other.evaluate(() => {
    const { now } = Date
    Date.now = () => now() + 20_000
  })
  await tap(other, '保存并关闭')
  await message(other, '内容刚刚更新，请核对后再提交')
  expect(await field(other, '样本1').inputValue()).toBe('25')
  await tap(other, '保存并关闭')
  await message(other, /^外径.*OK数2/)

  await touch(other.getByText('平面度'))
  await field(other, '样本1').fill('0.07')
  await tap(other, /^NG/)
  await tap(other, '平面度超差')
  await tap(other, '确定')
  await tap(other, '保存并关闭')
  await message(other, /^平面度.*NG数1/)
  // This list was loaded before the other inspector saved.
  await tap(one, '一键合格')
  await message(one, /其中1项有NG样本，也将改为OK：平面度/)
  await tap(one, '确定')
  for (const group of [/^外观/, /^性能/, /^其他/]) {
    await tab(one, group)
    await tap(one, '一键合格')
    await tap(one, '确定')
  }
  await message(one, /^每箱数量.*检验结果OK/)

  for (const page of [one, other]) {
    await page.goBack()
    await message(page, /^未检测数量\s*0$/)
  }
  await field(one, '备注').fill('复检合格')
  await tap(other, '保存并提交')
  await message(other, '提交成功')
  await tap(one, '保存并提交')
  await message(one, '该任务的结果已提交，不能再修改')
})
