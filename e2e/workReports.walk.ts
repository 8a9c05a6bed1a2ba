/*
 * Reports work in two forms: several steps of one order at once, with a unit other than pieces,
 * and one quantity shared by several workers. Both tests check the converted quantities and the
 * wages in the request, then look for the result in the report lists.
 */
import { expect, test } from 'vitest'
import { button, field, message, pick, tab, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

test('several steps of an order are reported together, one of them in boxes, after a mistake is corrected', async () => {
  const page = await phone.signIn()
  await tap(page, /报工管理/)
  // A box holds 100 pieces of this product.
  await touch(page.getByRole('article').filter({ hasText: '六角法兰面螺栓' }).first())
  await tap(page, '批量报工')
  await pick(page, button(page, '单位'), '箱')
  // At 100 pieces a box, 30 boxes are 3000 pieces. This provokes the refusal below, and the
  // corrected 0.3 boxes are 30 pieces.
  await field(page, '良品').fill('30')
  await tab(page, '包装')
  await field(page, '良品').fill('4')
  await tap(page, '提交')
  await tap(page, '提交(2)')
  await message(page, '良品数+不良数大于报工数!')
  await field(page, '良品').fill('0.3')
  await tap(page, '提交')
  // The first 提交 only leads to 提交(2), which counts the reported steps and sends them, so the wait
  // belongs to the second tap.
  const request = page.waitForRequest(/insertReportList$/)
  await tap(page, '提交(2)')
  // supRepNum keeps the quantity in the chosen unit, and repNum has it in pieces: 0.3 / 0.01 = 30.
  // The wage of 10.5 is thus 0.35 a piece.
  expect((await request).postDataJSON()).toMatchObject([
    { processName: '冲压', multiplayerReqUnit: '箱', coefficient: 0.01, supRepNum: '0.3', repNum: 30, pieceWage: 10.5 },
    { processName: '包装', multiplayerReqUnit: '件', supRepNum: '0', repNum: 4, pieceWage: 0.06 },
  ])
  await touch(page.getByRole('button', { name: '报工记录' }).first())
  await page.getByRole('article').filter({ hasText: '陈立群' }).waitFor()
})

test('ten pieces are shared by three workers, and each sees their part and their wage', async () => {
  const page = await phone.signIn('kelvarn')
  await tap(page, /报工管理/)
  const order = page.getByRole('article').first()
  const orderCode = await order.getByText(/^WO/).innerText()
  await touch(order)
  await tap(page, '报工')
  await field(page, '良品').fill('10')
  await tap(page, '添加报工人')
  for (const name of [/钱慧敏/, /陈立群/, /吴雅琴/]) await touch(page.getByRole('checkbox', { name }))
  await tap(page, '确定(3)')
  const request = page.waitForRequest(/insertReportList$/)
  await tap(page, '提交')
  const [report] = (await request).postDataJSON()
  expect(report).toMatchObject({ repNum: 10, pieceWage: 3.5 })
  // Ten pieces do not divide by three, so the first worker gets the extra one: 4 + 3 + 3. At 0.35
  // a piece, that is 1.4 + 1.05 + 1.05 = 3.5, the whole wage.
  expect(report.multiplayerRepWorkDTOS).toMatchObject([
    { multiplayerRepWorkAccount: 'standard', repNum: 4, salary: 1.4 },
    { multiplayerRepWorkAccount: 'ostrelk', repNum: 3, salary: 1.05 },
    { multiplayerRepWorkAccount: 'kelvarn', repNum: 3, salary: 1.05 },
  ])
  await message(page, '报工成功')

  const colleague = await phone.signIn('ostrelk')
  await tap(colleague, /报工管理/)
  await tab(colleague, '我的')
  await tap(colleague, '报工记录')
  await colleague.getByRole('article').filter({ hasText: orderCode }).filter({ hasText: '1.05' }).waitFor()
})
