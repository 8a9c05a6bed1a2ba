/*
 * Drives the stock-in pages through a fake host and checks when the back key asks before leaving.
 * Both tests go back once with nothing to lose and once with an entry that would be lost, so a
 * warning that is missing and one that is needless both fail.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { openPage, topPage } from '@/kit/pages/stack'
import { useApp } from '@/testing/app'
import { back, field, message, scan, tap } from '@/testing/phone'
import { openReceipt } from '@/testing/warehouse'

const app = useApp()
const device = useFakeHost()
const leaveWarning = '有内容还没有保存，离开后将丢失。'
/**
 * The code is queued before the tap, so that the scan started by the button finds it.
 */
const scanBy = (name: string, code: string) => {
  device.codes.push(code)
  return tap(name)
}
const number = page.getByPlaceholder('请输入/扫码录入')

test('the back key warns about unsaved entries, but not about batches, which are saved on their own page', async () => {
  await openReceipt(app)
  await back()
  await page.getByText('宁波紧固件有限公司').click()
  await tap('添加批次号')
  await number.fill('B1')
  // B1 is only typed here, so leaving would lose it. Cancelling keeps the page open for the next
  // steps.
  await back()
  await message(leaveWarning)
  await tap('取消')
  await tap('手动添加')
  await field('数量1').fill('7')
  await tap('确定')
  await message('批次号: B1')
  // The batch is stored by now, so this goes straight back, and the reopened document still lists
  // B1.
  await back()
  await page.getByText('宁波紧固件有限公司').click()
  await message('批次号: B1')

  await scanBy('扫描库位', 'W101&1')
  await tap('批量赋值')
  await expect.element(field('仓库/库区/库位', 1)).toHaveValue('原料仓/--/--')
  await back()
  await message(leaveWarning)
  await tap('取消')
  await tap('保存')
  await expect.element(field('本次入库数量')).not.toBeInTheDocument()
  await expect.element(page.getByText(leaveWarning)).not.toBeInTheDocument()
})

test('the back key warns about a selected place, but not about a scanned material alone', async () => {
  await app.open('/pages/kzrhome/workbench/index')
  const workbench = topPage.value!
  async function searchMaterial() {
    await openPage(workbench, '/pages/kzrim/scanIn/index')
    await scan('M-2003')
    await message('伺服电机')
  }
  await searchMaterial()
  // With neither a typed quantity nor a place chosen by the user, the workbench must return
  // without a question.
  await back()
  await expect.poll(() => topPage.value).toBe(workbench)
  await searchMaterial()
  await scan('W101-B-02&3')
  await expect.element(field('仓库/库区/库位')).toHaveValue('原料仓/B区/B-02')
  await back()
  await message(leaveWarning)
  await tap('仍要离开')
  await expect.poll(() => topPage.value).toBe(workbench)
})
