/*
 * Drives the warehouse list pages in a browser against a simulated backend and a simulated phone,
 * from scanning a code to cancelling a stock-in. Each test opens a list by its address, acts as
 * the user would, and then checks both what is visible and which requests were sent. Assertions on
 * requests poll where the page sends them on its own after a tap.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { back, button, choice, message, scan, tap } from '@/testing/phone'

const app = useApp()
const device = useFakeHost()
const open = (address: string) => app.open(`/pages/lumbrisk/kzriim/${address}`, 'lumbrisk')
const lastQuery = () => app.backend.sent('list-stock-in').pop()
const heading = (name: string) => expect.element(page.getByRole('heading', { name })).toBeVisible()

/** Scans a code with the camera. */
async function scanWithCamera(code: string) {
  // The code has to be queued before the tap, because the tap starts the scan that takes it.
  device.codes.push(code)
  await tap('扫码')
}

test('a barcode opens the matching arrival, or a list if several match', async () => {
  await open('purchase_G3/index')
  await message('DH26121022')
  await scanWithCamera('nothing')
  await message('未查询到数据')
  expect(lastQuery()).toEqual({
    barcode: 'nothing',
    statusList: ['partial', 'todo'],
    type: 'PURCHASE_IN',
    pageNo: 1,
    pageSize: 5,
  })

  // The user has not selected a warehouse yet.
  await scanWithCamera('CG26121023')
  await heading('选择工厂/仓库')
  await tap('关闭')

  // This shorter text fits several document numbers, so the total exceeds 1 and the page of
  // matches opens on top. That page has no scan button, which is how the test recognises it.
  await scanWithCamera('CG2612102')
  await expect.element(button('扫码')).not.toBeInTheDocument()
  // The lookup after a scan asks for page 1 only, so a query for page 2 with the same barcode must
  // come from the page of matches.
  await expect.poll(lastQuery).toMatchObject({ barcode: 'CG2612102', pageNo: 2 })
  await page.getByText('DH26121024').last().click()
  await heading('选择工厂/仓库')
  await tap('关闭')
  await back()
  await expect.element(button('扫码')).toBeVisible()
  // The list is unchanged.
  await expect.element(page.getByPlaceholder('单据编号')).toHaveValue('')
})

test('the scan key searches for a document number, and a product code is looked up by its id', async () => {
  await open('produce_G3/index')
  await scan('SC26121022')
  // The finished state is included because the list of product receipts sets its own initial
  // statuses.
  await expect
    .poll(lastQuery)
    .toMatchObject({ keyWord: 'SC26121022', statusList: ['partial', 'todo', 'done'], type: 'PRODUCTION_IN' })
  await heading('选择工厂/仓库')
  await tap('关闭')

  // Answers only requests that carry an `id`. The three-part code sends `{ id: '7' }` and finds a
  // document, while the five-part code sends `{}` and gets no data.
  app.backend.reply('business/SM01', ({ body }: { body: object }) => 'id' in body && { stockInNo: 'SC26121023' })
  await scanWithCamera('SM01|productId|7')
  await expect.poll(lastQuery).toMatchObject({ keyWord: 'SC26121023' })
  await message('总装车间')
  await scanWithCamera('SM01|productId|7|batch|1')
  await message('暂无数据')
  expect(app.backend.sent('business/SM01')).toEqual([{ id: '7' }, {}])
  await scanWithCamera('IM01|stockInNo|SC26121022')
  await message('不识别此功能二维码')
})

test('a stock-in can be cancelled after a confirmation, and the list is updated', async () => {
  await open('purchase_G3/index')
  await tap('筛选')
  for (const state of ['已入库', '待入库', '部分入库']) await choice(state).click()
  await tap('关闭')
  await page.getByText('DH26121025').click()
  await tap('打印物料标签')
  await message('M-1003')
  const printer = 'stock-in/printAppBatchNo/{id}/WL-60/{scene}'
  app.backend.reply(printer, refuse(400, '打印服务未启动'))
  await tap('打印')
  await message('打印服务未启动')
  // A refused print job must be sent once and not repeated.
  expect(app.backend.sent(printer)).toHaveLength(1)
  await back()
  await tap('取消入库')
  await tap('确定')
  await message('操作成功')
  await message('暂无数据')
  // The path of this request contains the id of the document, so it is matched by a part of the
  // path.
  expect(app.backend.calls.filter(({ path }) => path.includes('cancelStockInWork'))).toHaveLength(1)
})

test('a document cancelled from the matches of a barcode is updated in the list too', async () => {
  // Two matches are needed here, as a single one would open its detail page directly and skip the
  // page of matches.
  const list = ['1', '2'].map(id => ({ id: `stockIn-${id}`, stockInNo: `CG-${id}`, status: 'done', statusName: '全部入库' }))
  app.backend.reply('list-stock-in', { list, total: 2 })
  app.backend.reply('get-stock-in-edit', { stockInDetailExpVOList: [] })
  app.backend.reply('cancelStockInWork/stockIn-2', null)
  await open('purchase_G3/index')
  await message('CG-2')
  await scanWithCamera('CG')
  await expect.element(button('扫码')).not.toBeInTheDocument()
  await page.getByText('CG-2').last().click()
  await tap('取消入库')
  await tap('确定')
  // Three queries come before the cancellation: the list, the lookup of the barcode and the page
  // of matches. The fourth is the update after it.
  await expect.poll(() => app.backend.sent('list-stock-in').length).toBe(4)
  await back()
  await expect.element(button('扫码')).toBeVisible()
  // `keyWord` identifies a query of the list itself, since the lookup of a barcode sends `barcode`
  // instead.
  await expect.poll(lastQuery).toMatchObject({ keyWord: '' })
  await expect.element(page.getByText('全部入库').first()).toBeVisible()
})
