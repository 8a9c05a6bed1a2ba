/*
 * Plays through the page that books scanned materials, with a fake host in place of the phone's
 * scanner and a fake backend for the service. The first test follows one material from its scan to
 * the confirmed booking, including refused codes and a double tap. The second holds back an answer
 * to check the order of lines and the handling of duplicates.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, scan, tap } from '@/testing/phone'

const app = useApp()
useFakeHost()
const requests = () => app.backend.sent('create-stock-in-work-scan')
const address = '/pages/_arvelin/kzrcim/scanIn/index'

test('scanned materials are booked once at a scanned place, after the user has confirmed the warning', async () => {
  await app.open(address, 'arvelin-b')
  await message('请添加物料')
  await scan('M-1001')
  await message('冷轧钢板')
  await scan('M-1001')
  await message('该物料已存在')
  // The repeated scan was refused from the listed lines, without a second lookup.
  expect(app.backend.sent('getValidItemInfoByCode')).toHaveLength(1)
  await scan('M-0')
  await message('该物料不存在或者被禁用')
  app.backend.reply('getValidItemInfoByCode', refuse(400, '物料已禁用'))
  await scan('M-9')
  await message('物料已禁用')
  await scan('W103&1')
  await expect.element(field('仓库/库区/库位')).toHaveValue('线边仓')

  await field('申请数量').fill('5')
  await field('克重').fill('250')
  await field('批次号').fill('P1')
  // 5 kilograms in packs of 250 grams make 20 packs.
  await expect.element(field('小包数')).toHaveValue('20')
  // A refusal with code 200 is a warning that the user may confirm, unlike the code 400 above.
  app.backend.reply('create-stock-in-work-scan', refuse(200, '该库位已有其它物料，是否继续？'))
  // Holding the element allows two clicks in direct succession, with no wait in between. Only one
  // request may result.
  const save = button('入库').element() as HTMLElement
  save.click()
  save.click()
  await message('该库位已有其它物料，是否继续？')
  expect(requests()).toHaveLength(1)
  app.backend.reply('create-stock-in-work-scan', { id: '1' })
  await tap('确定')
  await message('入库成功')
  // A further click after the booking must not book again: the page has been replaced by an empty
  // one.
  save.click()
  await message('请添加物料')
  await expect.element(field('仓库/库区/库位')).toHaveValue('')
  const body = {
    factoryCode: 'F1',
    warehouseCode: 'W103',
    type: 'OTHER_IN',
    status: 'todo',
    requestAutoIn: 'Y',
    stockInDetailCommandList: [
      { materialNo: 'M-1001', applyQuantity: '5', grammage: '250', unitNum: '20.000000', batchNo: 'P1', warehouseCode: 'W103' },
    ],
  }
  expect(requests()).toMatchObject([body, { ...body, canEditFlag: true }])
})

test('materials are listed in the order of their scans, followed by the chosen ones', async () => {
  await app.open(address, 'arvelin')
  await message('请添加物料')
  // The first lookup stays open while others are scanned. M-1001 is not listed yet when it is
  // scanned again, so that duplicate can only be noticed once the answers are handled.
  const release = app.hold('getValidItemInfoByCode', 'M-1001')
  await scan('M-1001')
  await scan('{"batchNo":"P1","materialNo":"M-1003"}')
  await scan('M-1001')
  release()
  await message('请勿添加相同物料')
  const codes = page.getByText(/^M-\d+$/)
  await expect.poll(() => codes.elements().map(({ textContent }) => textContent)).toEqual(['M-1001', 'M-1003'])
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  await field('申请数量').fill('10')
  await tap(/选择$/)
  await choice(/铝合金型材/).click()
  await choice(/冷轧钢板/).click()
  await tap('确认')
  await message('铝合金型材')
  await expect.element(field('申请数量')).toHaveValue('10')
  await expect.element(field('申请数量', 2)).toHaveValue('')
})
