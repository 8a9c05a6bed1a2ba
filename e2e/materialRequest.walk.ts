/*
 * A material request passes from the workshop to the warehouse and back, through two menus of one
 * account. The request is created for a number of sets of a task, then partly issued, and finally
 * opened again to compare the issued quantity.
 */
import { expect, test } from 'vitest'
import { field, message, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

test('a workshop requests the material of a task, and sees what the warehouse has issued', async () => {
  const page = await phone.signIn('lumbrisk')
  await tap(page, /生产领料申请/)
  await tap(page, '新增领料')
  await tap(page, '添加')
  await page.getByPlaceholder('生产任务单').fill('SC2602#20')
  await page.keyboard.press('Enter')
  // Another task disappears once the search has been applied, so the dialog then shows the
  // filtered list.
  await page.getByText('SC2601#10').waitFor({ state: 'hidden' })
  await field(page, '领料套数').fill('10')
  await tap(page, '确认')
  await message(page, '行[2] M-2002')
  const request = page.waitForRequest(/product\/pick\/commit$/)
  await tap(page, '保存并提交')
  const taskFields = { taskId: 'SC2602#20', warehouseCode: 'W101' }
  // The 10 sets become 21 of the first material and 10 of the second. `pickNumber` is expected as
  // a number in the first line and as a text with four decimals in the second.
  expect((await request).postDataJSON()).toMatchObject({
    pickType: 'quotaPick',
    factoryCode: 'F1',
    workshopCode: 'C02',
    detailList: [
      { ...taskFields, itemCode: 'M-2001', applyPickQty: 21, pickNumber: 10 },
      { ...taskFields, itemCode: 'M-2002', applyPickQty: 10, pickNumber: '10.0000' },
    ],
  })
  await page.getByText('待出库').first().waitFor()
  await page.goBack()

  // The lookahead excludes 生产领料申请, which starts with the same words and is the menu used before.
  await tap(page, /生产领料(?!申请)/)
  await touch(page.getByText('机加工车间').last())
  await message(page, '0/21')
  // The 21 typed here cover the first material, while the 10 of the second are not entered, so the
  // document is expected to be partly issued.
  await field(page, '本次出库数量').fill('21')
  await tap(page, '保存并提交')
  await page.getByText('部分出库').first().waitFor()
  await page.goBack()

  await tap(page, /生产领料申请/)
  await touch(page.getByText(/^LS/).first())
  await message(page, '部分出库')
  await message(page, '已领21 件')
})
