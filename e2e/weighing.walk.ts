/*
 * Reports production by weight. The test selects a task by its label, enters the gross weight and
 * a counted sample, and checks the complete request, since toEqual also fails on an additional
 * field. The record list then has to show the same quantity.
 */
import { expect, test } from 'vitest'
import { button, field, message, pick, scan, tab, tap, usePhone } from './phone.ts'

const phone = usePhone()

test('the quantity in a barrel is calculated from the weight of a counted sample', async () => {
  const page = await phone.signIn('pelmora')
  await tap(page, /生产报工/)
  await message(page, '扫描报工')
  await scan(page, '{"processCode":"LZK2601","orderCode":"SC2601"}')
  await tap(page, '确认')
  await tap(page, '粗车外圆')
  await pick(page, button(page, '桶型自重'), '大铁桶')
  await field(page, '毛重').fill('125.5')
  await tap(page, '标准校准')
  await field(page, '数量').fill('200')
  await field(page, '重量').fill('5.3')
  await tap(page, '确认校验')
  await message(page, '保存成功')
  const request = page.waitForRequest(/productionReportRecord\/insert$/)
  await tap(page, '确认报工')
  // The net weight is 125.5 - 12.3 = 113.2, and a piece weighs 5.3 / 200 = 0.0265. That makes
  // 113.2 / 0.0265 = 4271.7 pieces, sent as 4.27 thousand. The unitWeight of 0.0262 would give
  // 4.32.
  expect((await request).postDataJSON()).toEqual({
    workCenter: ['F1', 'C02', 'L21'],
    facCode: 'F1',
    workshopCode: 'C02',
    plCode: 'L21',
    barrelType: '12.3',
    quality: '1',
    machineNo: 125.5,
    operateWeight: 113.2,
    unitWeight: 0.0262,
    standardPieceWeight: 0.0265,
    operateNum: 4.27,
    orderCode: 'SC2601',
    opCode: '20',
    batchCode: 'SC2601-B1',
    processCode: 'LZK2601',
    terminal: 2,
  })
  await message(page, '报工成功！是否继续报工？')
  await tap(page, '确定')
  await tab(page, '报工记录')
  await message(page, '4.27 千件')
})
