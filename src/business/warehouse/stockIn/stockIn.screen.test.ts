import { lost, refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import type { BatchNoStockEntry, StockInWorkRequest } from '../service'

const app = useApp()
const device = useFakeHost()
const button = (name: string | RegExp, at = 0) =>
  page.getByRole('button', { name: typeof name === 'string' ? new RegExp(`${name}$`) : name }).nth(at)
const field = (label: string | RegExp, at = 0) => page.getByRole('textbox', { name: label, exact: true }).nth(at)
const number = page.getByPlaceholder('请输入/扫码录入')
const agree = () => page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
const message = (text: string | RegExp) => expect.element(page.getByText(text)).toBeVisible()
const label = (record: object) => JSON.stringify(record)
const works = () => app.backend.sent('stock-in/create-stock-in-work') as StockInWorkRequest[]
const entries = () => app.backend.sent('create-batch-no-stock').pop() as BatchNoStockEntry[]
const scan = device.scanAll

async function openWork(folder = 'kzrim', account: Parameters<typeof app.open>[1] = 'standard') {
  await app.open(`/pages/${folder}/purchase/index`, account)
  await page.getByText('宁波紧固件有限公司').click()
  await expect.element(field('本次入库数量', 1)).toBeVisible()
}

/** The next call that ends so fails. */
function fail(ending: string) {
  const { backend } = app
  const { handle } = backend
  backend.handle = async call => {
    if (!call.path.endsWith(ending)) return handle(call)
    backend.handle = handle
    return refuse(500, '服务繁忙') as Awaited<ReturnType<typeof handle>>
  }
}

test('batches are entered on their own page; other lines keep what was typed, and no old list is sent', async () => {
  await openWork()
  await field('本次入库数量', 1).fill('2')
  await button('添加批次号').click()
  await number.fill('B1')
  await button('手动添加').click()
  await number.fill('B1')
  await button('手动添加').click()
  await message('批次号添加重复')
  await number.fill('B2')
  await button('手动添加').click()
  // What still stands in the field is part of the list.
  await number.fill('B3')
  await button('确定').click()
  await message('批次号:B1未填写数量')
  await field('数量1').fill('7')
  await field('数量2').fill('2')
  ;(page.getByText('删除').last().element() as HTMLElement).click()
  await agree()
  await message('批次号合计：2')
  fail('get-stock-in-pending-work')
  await button('确定').click()
  await message('服务繁忙')
  expect(entries().map(({ batchNo, quantity, deleted }) => [batchNo, quantity, deleted])).toEqual([
    ['B1', '7', false],
    ['B2', '2', false],
    ['B3', '', true],
  ])
  fail('get-stock-in-pending-work')
  await button('添加批次号').click()
  await new Promise(resolve => setTimeout(resolve, 300))
  await expect.element(number).not.toBeInTheDocument()
  // The batches are not known here yet: they are asked for again before anything is entered or booked.
  await button('保存并提交').click()
  await message('批次号: B1')
  expect(works()).toEqual([])
  await expect.element(field('本次入库数量')).toHaveValue('2')

  await button('删除批次号B2').click()
  await agree()
  await expect.element(page.getByText('批次号: B2')).not.toBeInTheDocument()
  await expect.element(page.getByText('7', { exact: true })).toBeVisible()
  expect(entries()).toMatchObject([{ batchNo: 'B2', deleted: true }])
})

test('all lines go to one place or each to its own, and what the service doubts is asked', async () => {
  await openWork()
  await button('保存并提交').click()
  await message('物料编码：M-2001 请选择厂别')
  device.codes = ['W102-A-01&3', 'W101&1']
  await button('扫描库位').click()
  await expect.element(field('仓库/库区/库位')).toHaveValue('成品仓/A区/A-01')
  await button('批量赋值').click()
  await expect.element(field('仓库/库区/库位', 2)).toHaveValue('成品仓/A区/A-01')
  await button('扫描库位', 1).click()
  await expect.element(field('仓库/库区/库位', 1)).toHaveValue('原料仓/--/--')
  app.backend.reply('stock-in/create-stock-in-work', ({ body }: { body: StockInWorkRequest }) =>
    body.canEditFlag ? {} : refuse(200, '成品仓正在盘点，是否继续入库？'),
  )
  await button('保存').click()
  await message('成品仓正在盘点，是否继续入库？')
  await button('取消').click()
  await expect.element(button('保存并提交')).toBeEnabled()
  await button('保存').click()
  await agree()
  await message('部分入库')
  expect(works().map(({ operationType, canEditFlag }) => [operationType, canEditFlag])).toEqual([
    ['draft', false],
    ['draft', false],
    ['confirmed', true],
  ])
  expect(
    works()[2].stockInWorkDetailCommandList.map(({ batchNoStockCommandList: [batch] }) => [
      batch.warehouseCode,
      batch.shelfCode,
      batch.quantity,
    ]),
  ).toEqual([
    ['W101', '', 500],
    ['W102', 'W102-A-01', 3],
  ])
})

test('a fault far down a long document comes into sight', async () => {
  const stockInShelfVO = { id: '1', factoryCode: 'F1', warehouseCode: 'W1', warehouseName: '原料仓' }
  const lines = Array.from({ length: 9 }, (_, at) => ({
    stockInDetailId: at,
    materialNo: `M${at}`,
    applyQuantity: 8,
    currentQuantity: 8 - at,
    batchNoStockVOList: [{ id: at, stockInShelfVO }],
  }))
  app.backend.reply('get-stock-in-pending-work', lines)
  await openWork()
  await button('保存并提交').click()
  await message('物料编码：M8 本次入库数量不可为空或0')
  await expect.element(field('本次入库数量', 8)).toBeInViewport()
})

test('a business code names a batch where its kind fits the document, and only for its material', async () => {
  const codes = ['SM01|stockInNo|1', 'XMC|stockInNo|1', 'MC01|stockInNo|1', label({ batchNo: 'P1', materialNo: 'M-9' }), 'P1']
  for (const [folder, account, texts] of [
    ['kzrim', 'standard', ['不识别此功能二维码', '不能识别此二维码']],
    ['_ostrelk/kzrwim', 'ostrelk', ['不识别此功能二维码', '条码信息获取失败']],
  ] as const) {
    await openWork(folder, account)
    await button('添加批次号').click()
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

test('documents and arrivals are found by their business codes, and say whom they come from', async () => {
  await app.open('/pages/kzrim/purchase/index')
  await message('宁波紧固件有限公司')
  const stockInNo = page
    .getByText(/^CG2612\d+$/)
    .all()[2]
    .element().textContent
  for (const code of [`IM01|stockInNo|${stockInNo}`, `MC01|arrivalNo|${stockInNo}`]) {
    await scan(code)
    await expect.element(page.getByText('宁波紧固件有限公司')).not.toBeInTheDocument()
    await page.getByPlaceholder('单据编号').fill('')
    await userEvent.keyboard('{Enter}')
    await message('宁波紧固件有限公司')
  }
  await scan('SM01|id|1')
  await message('不识别此功能二维码')
  await scan(`IM01|stockInNo|${stockInNo}`)
  await page.getByText('洛阳轴承销售中心').click()
  await expect.element(field('本次入库数量')).toHaveValue('50')
  await expect.element(page.getByText(String(stockInNo)).last()).toBeVisible()
  await expect.element(page.getByText('洛阳轴承销售中心').last()).toBeVisible()
})

test('a scanned material comes in with its own line, and another one takes nothing over', async () => {
  await app.open('/pages/vantrel/kzriim/scanIn/index', 'vantrel')
  await message('请先扫码获取物料编码')
  await scan('M-2003')
  await message('伺服电机')
  await button('添加批次号').click()
  await message('请先选择单据类型和单据编号')
  await field('单据类型').click()
  await button('确定').click()
  await button('确定').click()
  await expect.element(field('已入库数量/申请入库数量')).toHaveValue('0/3')
  await button('添加批次号').click()
  await number.fill('B1')
  await button('手动添加').click()
  await field('数量1').fill('2')
  await button('确定').click()
  await expect.element(field('本次入库数量')).toHaveValue('2')
  await scan('W101-B-02&3')
  await expect.element(field('仓库/库区/库位')).toHaveValue('原料仓/B区/B-02')
  // The other line of the document has no place yet.
  await button('保存并提交').click()
  await message('物料编码：M-2001 厂别不能为空，请修改！')
  await button('保存').click()
  await message('保存成功')
  expect(works()).toMatchObject([
    { operationType: 'draft', stockInWorkDetailCommandList: [{ batchNoStockCommandList: [{ batchNo: 'B1', quantity: 2 }] }] },
  ])

  await message('请先扫码获取物料编码')
  await scan('M-2003')
  await field('单据类型').click()
  await button('确定').click()
  await button('确定').click()
  await expect.element(field('本次入库数量')).toHaveValue('2')
  await scan('M-3002')
  await message('输送线支架')
  await expect.element(field('本次入库数量')).toHaveValue('')
  await expect.element(field('单据编号')).toHaveValue('')
  await expect.element(page.getByText('批次号: B1')).not.toBeInTheDocument()
})

test('a quantity outlives lookups that fail or find the same material, and no question books what is not in order', async () => {
  await app.open('/pages/_quondel/kzrmim/scanIn/index', 'quondel')
  await message('请先扫码获取物料编码')
  await field('本次入库数量').fill('20')
  fail('getStockInData')
  await scan('M-2002')
  await message('服务繁忙')
  await scan('M-2002')
  await field('单据类型').click()
  fail('by-stock-in-no')
  await button('确定').click()
  await button('确定').click()
  await message('服务繁忙')
  // The lines of the document are asked for once more.
  await button('添加批次号').click()
  await message('批次号合计：0')
  await button('确定').click()
  await expect.element(field('已入库数量/申请入库数量')).toHaveValue('30/80')
  await expect.element(field('本次入库数量')).toHaveValue('20')

  app.backend.reply('stock-in/create-stock-in-work', refuse(200, '是否继续？'))
  await button('保存').click()
  await agree()
  await message('厂别不能为空，请修改！')
  expect(works()).toHaveLength(1)
})

test('what is being booked is not left alone, and nothing is booked again unasked when the answer was lost', async () => {
  await app.open('/pages/_pelmora/kzrfim/purchase/index', 'pelmora')
  await page.getByText('宝山钢材贸易有限公司').click()
  await expect.element(field('本次入库数量')).toHaveValue('260.5')
  const give = app.hold('create-stock-in-work')
  app.backend.reply('stock-in/create-stock-in-work', lost)
  await button('保存并提交').click()
  await expect.poll(() => button('保存并提交').element().hasAttribute('disabled')).toBe(true)
  await button('返回').click()
  history.back()
  await new Promise(resolve => setTimeout(resolve, 300))
  await expect.element(field('本次入库数量')).toBeVisible()
  give()
  await message('网络连接失败，请检查网络')
  await button('保存并提交').click()
  await message(/上次提交没有收到回复/)
  await button('取消').click()
  expect(works()).toHaveLength(1)
  await button('返回').click()
  await message('宝山钢材贸易有限公司')
})

test('a place that is still looked up comes before the one for all lines', async () => {
  await openWork('lumbrisk/kzriim', 'lumbrisk')
  await field('供应商').click()
  await button('确定').click()
  device.codes = ['W101&1', 'W102&1']
  await button('扫描库位').click()
  await expect.element(field('仓库/库区/库位')).toHaveValue('原料仓')
  expect(app.backend.sent('getFacStorageBySgCode')).toMatchObject([{ sgCode: 'W101', type: 'Y' }])
  const give = app.hold('getFacStorageBySgCode')
  await button('扫描库位', 1).click()
  await button('批量赋值').click()
  give()
  await expect.element(field('仓库/库区/库位', 2)).toHaveValue('原料仓/--/--')
  await expect.element(field('仓库/库区/库位', 1)).toHaveValue('原料仓/--/--')
  await expect.element(field('供应商', 1)).toHaveValue('')
})

test('counted batches and pieces that were deleted are gone, also for a user who goes back at once', async () => {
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
  await button('关联序列号（2）').click()
  await number.fill('S3')
  await button('添加').click()
  await button('删除S3').click()
  await agree()
  await expect.element(page.getByText('S3')).not.toBeInTheDocument()
  expect(app.backend.sent('deleteBySerialNo')).toEqual([])
  await number.fill('S4')
  await button('添加').click()
  await button('删除S1').click()
  await agree()
  await expect.element(page.getByText('S1')).not.toBeInTheDocument()
  await button('返回').click()
  await message('关联序列号（1）')

  await button('添加批次号').click()
  await message('批次号合计：2')
  await scan(label({ batchNo: 'P3', materialNo: 'M-9' }))
  await message('该批次号非物料: M-1 的批次号')
  ;(page.getByText('删除').all()[0].element() as HTMLElement).click()
  await agree()
  await message('删除批次号成功')
  await button('返回').click()
  await expect.element(page.getByText('批次号: P1')).not.toBeInTheDocument()
  await message('批次号: P2')
  await button('保存').click()
  await expect
    .poll(() => app.backend.sent('updateInventoryTask'))
    .toMatchObject([{ detailList: [{ batchNoList: [{ id: 'b2', serialList: ['S1', 'S2'] }] }] }])
})
