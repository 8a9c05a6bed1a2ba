import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { field, message, pause, press, scan, tap } from '@/testing/phone'
import { label, afterNextCall, openReceipt, takeDocument } from '@/testing/warehouse'
import type { BatchNoStockEntry, StockInWorkRequest } from '../service'

const app = useApp()
useFakeHost()
const agree = () => page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
const number = page.getByPlaceholder('请输入/扫码录入')
const works = () => app.backend.sent('stock-in/create-stock-in-work') as StockInWorkRequest[]
const entries = () => app.backend.sent('create-batch-no-stock').pop() as BatchNoStockEntry[]

test('batches are entered on a page of their own, other lines keep their input, and no outdated list is sent', async () => {
  await openReceipt(app)
  await field('本次入库数量', 1).fill('2')
  await tap('添加批次号')
  await number.fill('B1')
  await tap('手动添加')
  await number.fill('B1')
  await tap('手动添加')
  await message('批次号添加重复')
  await number.fill('B2')
  await tap('手动添加')
  // A number that is still in the input field is added to the list.
  await number.fill('B3')
  await tap('确定')
  await message('批次号:B1未填写数量')
  await field('数量1').fill('7')
  await field('数量2').fill('2')
  press(page.getByText('删除').last())
  await agree()
  await message('批次号合计：2')
  afterNextCall(app, 'create-batch-no-stock', () => app.failOnce('get-stock-in-pending-work'))
  await tap('确定')
  await message('服务繁忙')
  expect(entries().map(({ batchNo, quantity, deleted }) => [batchNo, quantity, deleted])).toEqual([
    ['B1', '7', false],
    ['B2', '2', false],
    ['B3', '', true],
  ])
  app.failOnce('get-stock-in-pending-work')
  await tap('添加批次号')
  await pause(300)
  await expect.element(number).not.toBeInTheDocument()
  // The stored batches have not been loaded yet. They are requested again before anything is entered or booked.
  await tap('保存并提交')
  await message('批次号: B1')
  expect(works()).toEqual([])
  await expect.element(field('本次入库数量')).toHaveValue('2')

  await tap('删除批次号B2')
  await agree()
  await expect.element(page.getByText('批次号: B2')).not.toBeInTheDocument()
  await expect.element(page.getByText('7', { exact: true })).toBeVisible()
  expect(entries()).toMatchObject([{ batchNo: 'B2', deleted: true }])
})

test('a business code only adds a batch if its type fits the document and its material the line', async () => {
  const codes = ['SM01|stockInNo|1', 'XMC|stockInNo|1', 'MC01|stockInNo|1', label({ batchNo: 'P1', materialNo: 'M-9' }), 'P1']
  for (const [folder, account, texts] of [
    ['kzrim', 'standard', ['不识别此功能二维码', '不能识别此二维码']],
    ['_ostrelk/kzrwim', 'ostrelk', ['不识别此功能二维码', '条码信息获取失败']],
  ] as const) {
    await openReceipt(app, folder, account)
    await tap('添加批次号')
    await expect.element(number).toBeVisible()
    await scan(codes[0])
    await message(texts[0])
    app.backend.reply('business/MC01', { itemCode: 'M-9', batchNo: 'P1' })
    await scan(codes[2])
    await message('该批次号非物料: M-2001 的批次号')
    app.backend.reply('business/MC01', { materialNo: 'M-2001', batchNum: 'P1' })
    await scan(codes[2])
    await message('此物料暂无此批次号')
    await scan(codes[3])
    await message('该批次号非物料: M-2001 的批次号')
    await scan(codes[4])
    await message(texts[1])
    await message('批次号合计：0')
    app.backend.reply('business/MC01', { materialNo: 'M-2001', batchNo: 'P1' })
    await scan(codes[2])
    await message('批次号合计：1')
  }
})

test('batches are stored with the document number, even if the lines do not contain it', async () => {
  const expectedBatches = [[{ batchNo: 'B1', stockInNo: expect.stringMatching(/^CG/) }]]
  await openReceipt(app, '_ostrelk/kzrwim', 'ostrelk')
  await tap('添加批次号')
  await number.fill('B1')
  await tap('手动添加')
  await field('数量1').fill('2')
  await tap('确定')
  await message('批次号: B1')
  expect(app.backend.sent('create-batch-no-stock')).toMatchObject(expectedBatches)
  await app.open('/pages/_ostrelk/kzrwim/scanIn/index', null)
  await scan('M-2001')
  await takeDocument()
  await expect.element(field('本次入库数量')).toHaveValue('2')
  await tap('添加批次号')
  await message('批次号合计：1')
  await tap('确定')
  await expect.poll(() => app.backend.sent('create-batch-no-stock')).toMatchObject(expectedBatches)
})

test('deleted batches and serial numbers of a stock take do not come back, even if the user leaves without confirming', async () => {
  const batch = { id: 'b1', batchNo: 'P1', quantity: 2, serialList: ['S1', 'S2'] }
  const detailList = [
    {
      id: '1',
      itemCode: 'M-1',
      checkQuantity: 5,
      availableQuantity: 5,
      batchNoList: [batch, { ...batch, id: 'b2', batchNo: 'P2' }],
    },
  ]
  app.backend.reply('queryInventoryById', { id: '9', inventoryState: 'check', detailList })
  app.backend.reply('deleteBySerialNo', null)
  app.backend.reply('deleteBatchNoById', null)
  await app.open('/pages/kzrim/takeTock/modify?id=9')
  await tap('关联序列号（2）')
  await number.fill('S3')
  await tap('添加')
  await tap('删除S3')
  await agree()
  await expect.element(page.getByText('S3')).not.toBeInTheDocument()
  expect(app.backend.sent('deleteBySerialNo')).toEqual([])
  await number.fill('S4')
  await tap('添加')
  await tap('删除S1')
  await agree()
  await expect.element(page.getByText('S1')).not.toBeInTheDocument()
  // S4 is lost, as the message says, but S1 does not come back.
  await tap('返回')
  await message('有内容还没有保存，离开后将丢失。')
  await tap('仍要离开')
  // Numbers that were entered on an earlier visit are not stored yet either.
  await tap('关联序列号（1）')
  await number.fill('S5')
  await tap('确定')
  await tap('关联序列号（2）')
  await tap('删除S5')
  await agree()
  await message('序列号合计：1')
  await tap('确定')
  await message('关联序列号（1）')
  expect(app.backend.sent('deleteBySerialNo')).toMatchObject([{ serialNo: 'S1' }])

  await tap('添加批次号')
  await message('批次号合计：2')
  await scan(label({ batchNo: 'P3', materialNo: 'M-9' }))
  await message('该批次号非物料: M-1 的批次号')
  press(page.getByText('删除').all()[0])
  await agree()
  await message('删除批次号成功')
  await tap('返回')
  await expect.element(page.getByText('批次号: P1')).not.toBeInTheDocument()
  await message('批次号: P2')
  await tap('保存')
  await expect
    .poll(() => app.backend.sent('updateInventoryTask'))
    .toMatchObject([{ detailList: [{ batchNoList: [{ id: 'b2', serialList: ['S1', 'S2'] }] }] }])
})
