/*
 * Drives the stock-in pages faster than the service answers. Calls are held back by their address,
 * the test goes on scanning, typing and tapping, and the answers are then released in a chosen
 * order. What counts is which entries survive, which late answers are dropped, and what reaches
 * the recorded booking requests. `press` is used where a tap falls into such a wait.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { button, field, message, pause, press, scan, tap } from '@/testing/phone'
import { afterNextCall, takeDocument } from '@/testing/warehouse'
import type { StockInWorkRequest } from '../service'

const app = useApp()
const device = useFakeHost()
const place = (at = 0) => field('仓库/库区/库位', at)
const requests = () => app.backend.sent('stock-in/create-stock-in-work') as StockInWorkRequest[]

test('entries made during a material search belong to the new material, and the next one can be scanned while booking', async () => {
  await app.open('/pages/kzrim/scanIn/index')
  await message('请先扫码获取物料编码')
  await scan('M-2002')
  await takeDocument()
  await expect.element(field('已入库数量/申请入库数量')).toHaveValue('30/80')
  await field('本次入库数量').fill('20')
  // Both lookups for M-3002 stay open until they are released below, so the place, the quantity
  // and the first submission all come in before the material is known.
  const release = app.hold('getItemInfoByCode', 'M-3002')
  const releaseTypes = app.hold('getStockInData', 'M-3002')
  await scan('{"batchNo":"P1","materialNo":"M-3002"}', 'W102-A-01&3')
  await expect.element(place()).toHaveValue('成品仓/A区/A-01')
  // The tap was meant for the previous material, so no batch page opens.
  press(button('添加批次号'))
  await field('本次入库数量').fill('5')
  press(button('保存并提交'))
  release()
  releaseTypes()
  await message('输送线支架')
  await message('内容有变动，请核对后再提交')
  await expect.element(field('单据编号')).toHaveValue('')
  await expect.element(field('本次入库数量')).toHaveValue('5')

  // The document lines are now the open request. Submitting before they arrive must not book
  // figures that the user has not seen.
  const releaseLines = app.hold('by-stock-in-no')
  await takeDocument()
  press(button('保存并提交'))
  releaseLines()
  await message('内容刚刚更新，请核对后再提交')
  await expect.element(field('已入库数量/申请入库数量')).toHaveValue('0/40')
  const releaseBooking = app.hold('create-stock-in-work')
  await tap('保存并提交')
  await scan('M-2001')
  releaseBooking()
  await message('入库成功')
  await message('六角法兰面螺栓')
  // `toMatchObject` also compares the length of the array, so the two early submissions sent
  // nothing. The goods have no batch number and go out as one batch with the quantity of the line,
  // 5.
  expect(requests()).toMatchObject([
    {
      stockInWorkDetailCommandList: [{ currentQuantity: 5, batchNoStockCommandList: [{ shelfCode: 'W102-A-01', quantity: 5 }] }],
    },
  ])
})

test('place scans take effect in the order in which they were made, and nothing is booked before the batches are loaded', async () => {
  await app.open('/pages/kzrim/purchase/index')
  await page.getByText('宁波紧固件有限公司').click()
  await expect.element(place(2)).toBeVisible()
  const releaseFirst = app.hold('getFacStorageBySgCode', 'W104')
  const release = app.hold('getFacLocationByLocationCode', 'W102')
  // The codes are meant for the second, first and third line, in this order. The first two lookups
  // are held and answered in reverse.
  device.codes = ['W104&1', 'W102-A-01&3', 'W103&1']
  await tap('扫描库位', 1)
  await tap('扫描库位')
  press(button('批量赋值'))
  await tap('扫描库位', 2)
  await expect.element(place(2)).toHaveValue('线边仓/--/--')
  release()
  await expect.element(place(1)).toHaveValue('成品仓/A区/A-01')
  releaseFirst()
  // Gives the late answer for W104 time to do harm. Without the pause, the checks below could pass
  // before it arrives.
  await pause(100)
  await expect.element(place(1)).toHaveValue('成品仓/A区/A-01')
  await expect.element(place(2)).toHaveValue('线边仓/--/--')

  await tap('添加批次号')
  await page.getByPlaceholder('请输入/扫码录入').fill('B1')
  await tap('手动添加')
  await field('数量1').fill('7')
  let releaseBatches = () => {}
  // The hold starts after the batches are stored, so it catches the reload of the lines that
  // follows.
  afterNextCall(app, 'create-batch-no-stock', () => (releaseBatches = app.hold('get-stock-in-pending-work')))
  await tap('确定')
  await expect.element(button('保存并提交')).toBeVisible()
  press(button('保存并提交'))
  expect(requests()).toEqual([])
  releaseBatches()
  await message('内容刚刚更新，请核对后再提交')
  await message('批次号: B1')
  expect(requests()).toEqual([])
  app.backend.reply('stock-in/create-stock-in-work', {})
  await tap('保存并提交')
  await expect.poll(requests).toHaveLength(1)
  expect(requests()[0].stockInWorkDetailCommandList[0].batchNoStockCommandList).toMatchObject([{ batchNo: 'B1', quantity: '7' }])
})
