/*
 * Takes a production task through its mould, material, report, print and correction, and in a
 * second edition reports for two workers at once. Both tests enter through findTask, which starts
 * at the menu, so the first one has to go back there before it opens another screen or the task
 * again.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { field, message, scan, tab, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

/** Opens a production task by its code, or by that of its order. */
async function findTask(page: Page, code: string) {
  await tap(page, /生产报工/)
  // The search field shows that the screen is open, so the scan cannot go to the menu.
  await page.getByPlaceholder('点击输入框搜索或直接扫码').waitFor()
  await scan(page, code)
}

test('a scanned order leads to a task, which gets its mould and its material, is reported, printed and corrected', async () => {
  const page = await phone.signIn('vantrel')
  const dialog = page.getByRole('dialog')
  await findTask(page, 'SC2602')
  // The code of an order still needs a choice among its tasks. The full code SC2602#20, scanned
  // later, opens the task directly.
  await touch(dialog.getByText(/SC2602#20/))
  await message(page, '合计报工：')

  await tab(page, '模具')
  await tap(page, '上模')
  await touch(dialog.getByRole('button', { name: '上模' }).first())
  await message(page, '操作成功')
  await tab(page, '投料')
  await tap(page, '提交')
  await message(page, '领料成功!')
  await page.goBack()
  await page.goBack()

  // The lookahead skips a menu entry whose name continues with a full-width bracket.
  await tap(page, /生产领料(?!（)/)
  await touch(page.getByText('机加工车间').last())
  await field(page, '本次出库数量').fill('40')
  await tap(page, '保存并提交')
  await page.getByText('部分出库').first().waitFor()
  await page.goBack()

  await findTask(page, 'SC2602#20')
  await field(page, '报工数量').fill('24')
  const reportRequest = page.waitForRequest(/submitReport$/)
  await tap(page, '确定报工')
  const { list, ...head } = (await reportRequest).postDataJSON() as { list: object[] }
  expect(head).toMatchObject({ productionOrderCode: 'SC2602#20', repWorkAccount: 'vantrel', totalRepNum: 24 })
  expect(list[0]).toMatchObject({
    itemType: '良品',
    mainQuantity: 24,
    secondQuantity: 24,
    palletsNum: 2,
    pushWarehouse: '成品仓',
  })
  await tap(page, '打印')
  await page.locator('canvas').first().waitFor()
  await page.goBack()
  await message(page, '1 条报工记录')
  await page.goBack()

  await tap(page, '报工记录')
  await tap(page, '变更')
  await field(page, '数量').fill('20')
  await tap(page, '确定')
  await message(page, '变更成功')
  // The corrected quantity is 1 × 12 + 8 = 20, in line with the 24 pieces that took 2 pallets.
  await message(page, '1/12/8')
})

test('in lumbrisk, two workers report their quantities together', async () => {
  const page = await phone.signIn('lumbrisk')
  await findTask(page, 'SC2601#10')
  await touch(page.getByRole('radiogroup', { name: '批量报工' }).getByRole('radio', { name: '是' }))
  for (const [worker, quantity] of [
    ['郑海峰', '5'],
    ['林晓梅', '3'],
  ]) {
    // Articles are nested: the outer one belongs to a worker, the inner one to a kind of quantity.
    // Searching within the group keeps the 5 and the 3 with their workers.
    const group = page.getByRole('article').filter({ hasText: worker }).first()
    await touch(group.getByRole('article').filter({ hasText: '良品' }).first())
    await field(page, '报工数量').fill(quantity)
    await tap(page, '确定')
    await group.getByText(`${quantity} 件`).waitFor()
  }
  const reportRequest = page.waitForRequest(/submitReportBatch$/)
  await tap(page, '确定报工')
  const { list, ...head } = (await reportRequest).postDataJSON() as { list: { mainQuantity: unknown }[] }
  expect(head).toMatchObject({ multiplayerFlag: '1', totalRepNum: 8, repWorkName: '郑海峰,林晓梅' })
  // Entries without a quantity are dropped before the comparison. The remaining 5 + 3 make up the
  // totalRepNum of 8.
  expect(list.filter(({ mainQuantity }) => mainQuantity)).toMatchObject([
    { repWorkName: '郑海峰', mainQuantity: 5 },
    { repWorkName: '林晓梅', mainQuantity: 3 },
  ])
  await message(page, '报工成功！')
})
