/*
 * Runs the live document lists in a browser against a simulated backend and checks both what the
 * user sees and what is sent. The tests cover searches by scan and by typing, late responses, the
 * choice of a warehouse, the filters, and the page of a completed document. Several tests hold
 * back or fail a response on purpose, so the order of their steps matters: the hold or failure has
 * to be set up before the action that sends the request.
 */
import type { BackendCall } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { storage } from '@/kit/storage'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pause, pick, press, scan, scrollTo, tap } from '@/testing/phone'

const app = useApp()
const openList = (folder: string) => app.open(`/pages/vantrel/kzriim/${folder}_G3/index`, 'vantrel')
/**
 * Scanned JSON is read as a record, in which the list looks for the document number.
 */
const label = (stockInNo: string) => JSON.stringify({ stockInNo })
const heading = (name: string) => page.getByRole('heading', { name })
const lastSent = (ending: string) => app.backend.sent(ending).pop()

/** Returns as many documents as the searched number says: "RK12" results in twelve. */
function answerByNumber(ending: string, status = 'done') {
  // A scanned number takes precedence over a typed one, and "RK3" applies if there is neither.
  // "RK01" and "RK001" are different numbers that both result in a single document. Text without a
  // valid count results in none.
  app.backend.reply(ending, ({ body }: BackendCall) => {
    const { keyWordScan, keyWord, pageNo } = body as Record<string, string>
    const number = keyWordScan || keyWord || 'RK3'
    const total = Number(number.slice(2)) || 0
    const list = Array.from({ length: total }, (_, at) => ({ id: `${at}`, stockInNo: `${number}-${at + 1}`, status }))
    // Pages have five rows, as the list requests: for "RK12", page 2 has rows 6 to 10 and page 3
    // the last two.
    return { list: list.slice((Number(pageNo) - 1) * 5, Number(pageNo) * 5), total }
  })
}

test('the number on a label is used for all pages until another search starts', async () => {
  answerByNumber('stock-in/list-stock-in')
  await openList('salesReturn')
  await message('RK3-3')
  await scan(label('RK12'))
  await message('RK12-5')
  // Reaching the end of the first page makes the list request the next one, which has to carry the
  // scanned number too.
  await scrollTo(page.getByText('RK12-5'))
  await message('RK12-6')
  // The third page may have been requested already.
  const queries = app.backend
    .sent('stock-in/list-stock-in')
    .filter(query => (query as BackendCall['query']).keyWordScan === 'RK12')
  expect(queries.slice(0, 2)).toMatchObject([
    { pageNo: 1, pageSize: 5, type: 'ORDER_RETURN_IN', keyWordScan: 'RK12', statusList: ['partial', 'todo'], deptCode: '' },
    { pageNo: 2, keyWordScan: 'RK12' },
  ])
  // The number is sent as `keyWordScan` only; `searchAsLabel` sets `keyWord` to undefined for the
  // request.
  expect(lastSent('stock-in/list-stock-in')).not.toHaveProperty('keyWord')

  const search = page.getByPlaceholder('单据编号')
  // The search box still shows the scanned number, although it is not sent as `keyWord`.
  await expect.element(search).toHaveValue('RK12')
  await search.fill('RK2')
  await userEvent.keyboard('{Enter}')
  await message('RK2-2')
  await expect.element(page.getByText('RK12-1')).not.toBeInTheDocument()
  expect(lastSent('stock-in/list-stock-in')).toMatchObject({ pageNo: 1, keyWord: 'RK2' })
  // If the old `keyWordScan` were still sent, the simulated backend would prefer it and return the
  // twelve documents again.
  expect(lastSent('stock-in/list-stock-in')).not.toHaveProperty('keyWordScan')
})

test('only the document that was scanned last opens, whatever the order of the responses', async () => {
  answerByNumber('stock-in/list-stock-in')
  await openList('otherInStock')
  await message('RK3-3')
  // Holds the response to the first scan until `giveFirst` is called, so that the second scan is
  // answered before it.
  const giveFirst = app.hold('stock-in/list-stock-in', 'RK01')
  await scan(label('RK01'), label('RK001'))
  // The document has the same title as its list.
  await expect.element(page.getByPlaceholder('单据编号')).not.toBeInTheDocument()
  await message('RK001-1')
  giveFirst()
  await back()
  // Gives the late response time to take effect; otherwise the checks for absence could pass too
  // early.
  await pause()
  await expect.element(page.getByPlaceholder('单据编号')).toHaveValue('RK001')
  await expect.element(page.getByText('RK01-1')).not.toBeInTheDocument()

  // A tapped document no longer opens after another search has started.
  answerByNumber('stock-in/list-stock-in', 'todo')
  // Two matches, so no document opens automatically and the list stays visible for the tap.
  await scan(label('RK2'))
  await message('RK2-2')
  // Opening an open document needs the user's warehouse first. While that response is held, the
  // next scan starts a new search, which has to cancel the opening.
  const givePlace = app.hold('getUserWarehouse')
  press(page.getByText('RK2-1'))
  await scan(label('RK4'))
  await message('RK4-4')
  givePlace()
  await pause(300)
  await expect.element(page.getByPlaceholder('单据编号')).toBeVisible()
  await expect.element(page.getByText('选择工厂/仓库')).not.toBeInTheDocument()
})

test('a user without a warehouse has to pick one before the tapped document opens', async () => {
  await openList('shipment')
  const row = page.getByText('宁波港口机械厂')
  await row.click()
  await message('选择工厂/仓库')
  // Closing the choice without picking a warehouse leaves the user on the list.
  await tap('关闭')
  await expect.element(page.getByPlaceholder('单据编号')).toBeVisible()
  await row.click()
  await tap('第一工厂')
  // The first attempt to save fails. The choice has to stay open so that the same warehouse can be
  // tapped again.
  app.failOnce('saveUserWarehouse')
  await tap('成品仓')
  await message('服务繁忙')
  await tap('成品仓')
  await expect.element(page.getByPlaceholder('单据编号')).not.toBeInTheDocument()
  expect(storage.get('userWarehouse')).toMatchObject({ factoryCode: 'F1', warehouseCode: 'W102', warehouseName: '成品仓' })
  // The picked warehouse reaches the work page as part of the document in its address.
  expect(location.href).toContain(encodeURIComponent('"defaultWarehouseCode":"W102"'))
  await back()
  // The warehouse is known by now, so the second document opens without asking.
  await page.getByText('华东自动化设备有限公司').click()
  await expect.element(page.getByPlaceholder('单据编号')).not.toBeInTheDocument()
})

test('clearing the status filter shows stock-in documents of all statuses, but only open stock-out documents', async () => {
  await openList('purchase')
  await expect.element(page.getByText('已入库')).not.toBeInTheDocument()
  await tap('清除待入库,部分入库')
  // These are the `clearedStatuses` of `receiptsOf`, which include completed and closed documents.
  await expect.poll(() => lastSent('list-stock-in')).toMatchObject({ statusList: ['todo', 'partial', 'done', 'close'] })

  await openList('outSourceIssue')
  await message('待发料,部分发料')
  await tap('筛选')
  await choice('审核中').click()
  await tap('关闭')
  await tap('清除待发料,部分发料,审核中')
  await expect
    .poll(() => lastSent('query-outsource-send-list'))
    .toMatchObject({ statusList: ['partial', 'todo'], stockOutNo: '' })
})

test('transfers can be filtered by both warehouses, which are cleared with their factories', async () => {
  await openList('allotStockOut')
  await tap('筛选')
  // The warehouses depend on the factory, so without one the user gets a message instead of a
  // choice.
  await field('移入仓库').click()
  await message('请先选择移入厂别')
  await pick(field('移入厂别'), '第一工厂')
  await pick(field('移入仓库'), '线边仓')
  await tap('关闭')
  const ending = 'query-transfer-out-list'
  await expect.poll(() => lastSent(ending)).toMatchObject({ factoryCodeIn: 'F1', warehouseCodeIn: 'W103', warehouseCode: '' })
  // Only the factory is cleared by the user; the warehouse below it has to go with it, as it may
  // not exist in another factory.
  await tap('清除第一工厂')
  await expect.poll(() => lastSent(ending)).toMatchObject({ factoryCodeIn: '', warehouseCodeIn: '' })
  await expect.element(button('清除线边仓')).not.toBeInTheDocument()
})

test('a completed document shows the booked goods and their serial numbers', async () => {
  const units = { unitName: '件', auxiliaryUnitName: '箱' }
  const pieces = [{ serialNo: 'SN-0001' }, { serialNo: 'SN-0002' }]
  const batches = [
    { batchNoStockString: 'LOT-1', stockInQuantity: 30.5, serialNoStockVOList: pieces },
    { batchNoStockString: 'LOT-2', stockInQuantity: 12.25 },
  ]
  // The first line has no auxiliary quantity and has serial numbers only inside batch LOT-1. The
  // second has a quantity of zero, no units and null instead of serial numbers.
  app.backend.reply('stock-out/query-info', {
    stockOutDetailVoList: [
      { id: '1', materialNo: 'M-1', modelName: '伺服电机', ...units, stockOutQuantity: 2, stockOutShelfModelVOList: batches },
      { id: '2', materialNo: 'M-2', modelName: '轴承', alreadyStockOutQuantity: 0, serialNoStockVOList: null },
    ],
  })
  await openList('piecemealOut')
  // Clearing goes back to the open statuses, so 已出库 has to be selected as well to find a completed
  // document.
  await tap('清除待出库,部分出库')
  await tap('筛选')
  await choice('已出库').click()
  await tap('关闭')
  await page.getByText('已出库', { exact: true }).last().click()
  await expect.element(heading('零星领料')).toBeVisible()
  await message('2/-- 件/箱')
  await expect.element(page.getByText('供应商')).not.toBeInTheDocument()
  await message(/批次号: LOT-1/)
  await message('数量: 12.25')
  await tap('收起', 1)
  await expect.element(page.getByText('伺服电机')).not.toBeInTheDocument()
  await expect.element(page.getByText('轴承')).toBeVisible()
  // One button belongs to goods without serial numbers and only shows a message; the next tap
  // opens the page with those of LOT-1.
  await tap('关联序列号', 1)
  await message('无关联的序列号')
  await tap('关联序列号')
  await message('SN-0002')
})
