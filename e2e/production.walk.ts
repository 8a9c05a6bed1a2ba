/*
 * Follows pieces into stock in two ways: through a production task that is started and reported,
 * and through a full inspection after the report. Codes are typed like scans, and the requests or
 * answers are compared with what was entered. Both tests sign in on a page of their own but run
 * against one server.
 */
import { expect, test } from 'vitest'
import { field, message, pick, scan, tab, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

test('a task gets its material, is started and reported, and its product is in stock', async () => {
  const page = await phone.signIn('bremoth')
  await tap(page, /生产任务/)
  await touch(page.getByText('SC2602#10').first())
  await tap(page, '开工')
  await tab(page, '工序投料')
  await scan(page, 'P26120001')
  await tap(page, '确定')
  await message(page, /批次号 · P26120001/)
  await tap(page, '确认投料，开工')
  await tap(page, '确定')
  await message(page, '当前参数')
  await tap(page, '确认生产，申请质检')
  await tap(page, '确认质检，开始报工')
  await tap(page, '确定')
  await field(page, '本次入库').fill('12')
  await touch(field(page, '批次属性'))
  await touch(page.getByRole('checkbox', { name: '灰色' }))
  await tap(page, '确定')
  // The batch number comes from the backend, so the response is awaited here and not just the
  // request.
  const reportResponse = page.waitForResponse(/kzrMeWorkOrderOperateRecord\/commit$/)
  await tap(page, '确认，并入库')
  const answer = await reportResponse
  expect(answer.request().postDataJSON()).toMatchObject({
    productionOrderCode: 'SC2602#10',
    isChecked: '0',
    repWorkName: '孙丽华',
  })
  const [{ batchNo }] = (await answer.json()).data
  await message(page, '报工入库成功！')
  await tap(page, '结束报工')
  await page.getByPlaceholder('搜索生产任务单号').waitFor()
  await page.goBack()

  await tap(page, /库存查询/)
  await page.getByRole('searchbox').fill(batchNo)
  await page.keyboard.press('Enter')
  // The 12 pieces reported above have to be found under the new batch number.
  await message(page, '12/--/12')
})

test('the result of a full inspection determines what goes into stock', async () => {
  const page = await phone.signIn()
  await tap(page, /生产报工/)
  await scan(page, 'SC2601#20')
  await tab(page, '4 入库')
  await field(page, '数量').fill('20')
  await tap(page, '确认，并入库')
  await message(page, '当前工序报工成功！')
  await tap(page, '结束报工')
  await page.getByPlaceholder('搜索生产任务单号').waitFor()
  await page.goBack()
  await tap(page, /全检任务/)
  await tap(page, '全检')
  await field(page, '数量').fill('18')
  await pick(page, field(page, '入库仓库'), '成品仓')
  const request = page.waitForRequest(/reportAfterCheck$/)
  await tap(page, '提交')
  // Of the 20 reported pieces 18 are classed as good, so the app asks about the remaining 2 before
  // it finishes.
  await message(page, /^还有2未归类/)
  await tap(page, '确定')
  expect((await request).postDataJSON().list[0]).toMatchObject({ qualityType: '良品', stockInNum: 18, warehouseCode: 'W102' })
  await message(page, '全检成功')
})
