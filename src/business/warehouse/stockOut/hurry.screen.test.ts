import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import type { StockOutWorkRequest } from '../service'

const app = useApp()
const device = useFakeHost()
const button = (name: string | RegExp, at = 0) =>
  page.getByRole('button', { name: typeof name === 'string' ? new RegExp(`${name}$`) : name }).nth(at)
const field = (label: string, at = 0) => page.getByRole('textbox', { name: label, exact: true }).nth(at)
const message = (text: string) => expect.element(page.getByText(text)).toBeVisible()
const sent = () => ['stock-out-work', 'stock-order-out-work'].flatMap(ending => app.backend.sent(ending))
/** At once, whatever the button looks like. */
const press = (found: { element(): Element }) => (found.element() as HTMLElement).click()
const scan = device.scanAll

async function openWork(address: string, account: Parameters<typeof app.open>[1]) {
  await app.open(`/pages/${address}/shipment/index`, account)
  await page.getByText('XS26121022').click()
  await message('变频控制柜')
}

test('each scanned batch gets the quantity that was typed for it, however late it is found', async () => {
  await openWork('kzrim', 'standard')
  const give = app.hold('get-batch-nos', 'M-3002')
  device.codes = ['{"batchNo":"P26120019"}', '{"batchNo":"P26120017"}']
  await button('扫码添加').click()
  await button('扫码添加', 1).click()
  await expect.element(field('批次号')).toHaveValue('P26120017')
  give()
  await field('本次出库').fill('2')
  await button('确定').click()
  await expect.element(field('批次号')).toHaveValue('P26120019')
  await field('本次出库').fill('30')
  await button('确定').click()
  await expect.element(field('本次出库数量', 0)).toHaveValue('30')
  await expect.element(field('本次出库数量', 1)).toHaveValue('2')
})

test('nothing leaves that only came after the tap', async () => {
  await openWork('kzrim', 'standard')
  await field('本次出库数量').fill('30')
  await field('本次出库数量', 1).fill('2')
  const give = app.hold('get-batch-nos')
  device.codes = ['{"batchNo":"P26120017"}']
  await button('扫码添加', 1).click()
  press(button('保存并提交'))
  give()
  await message('内容有变动，请核对后再提交')
  await expect.element(field('批次号')).toHaveValue('P26120017')

  await app.open('/pages/_quondel/kzrmim/scanOut/index', 'quondel')
  await message('请扫描批次号，或选择物料')
  await scan('P26120013')
  await message('伺服电机')
  const giveBatch = app.hold('queryItemModelShelfByCode')
  await scan('P26120017')
  press(button('出库'))
  giveBatch()
  await message('变频控制柜')
  await message('内容有变动，请核对后再提交')
  expect(sent()).toEqual([])
  // What was not found leaves nothing behind in the field.
  await scan('P0')
  await message('暂无数据')
  await expect.element(page.getByPlaceholder('批次号')).toHaveValue('P26120017')
})

test('batches do not stay with a line that leaves from another warehouse', async () => {
  await openWork('vantrel/kzriim', 'vantrel')
  await message('P26120017')
  app.backend.reply('query-work-info-app-batch', refuse(500, '系统繁忙'))
  device.codes = ['W102-B-01&3', 'W103&1']
  await button('扫描库位', 1).click()
  await expect.element(field('仓库/库区/库位', 1)).toHaveValue('成品仓/B区/B-01')
  await message('P26120017')
  await button('扫描库位', 1).click()
  await message('系统繁忙')
  await expect.element(page.getByText('P26120017')).not.toBeInTheDocument()
  await expect.element(field('本次出库数量', 1)).toHaveValue('')
})

test('pieces count from the first scan', async () => {
  await openWork('kzrim', 'standard')
  await button('手动添加', 1).click()
  await field('本次出库P26120017').fill('1')
  await button('确定').click()
  const give = app.hold('get-serial-nos')
  await button('关联序列号').click()
  await message('序列号合计：0')
  await scan('{"serialNo":"P26120017-1"}')
  await scan('{"serialNo":"P26120017-2"}')
  press(button('确定'))
  give()
  await message('关联序列号（2）')
  await field('本次出库数量').fill('30')
  await button('保存并提交').click()
  await message('物料编码M-3001第1个批次关联序列号数量大于批次数量，请修改！')
})

const card = (batchNo: string) => page.getByText(batchNo)
const later = () => new Promise(resolve => setTimeout(resolve, 200))

/** Takes the first document that waits for the material, without waiting for its lines. */
async function chooseDocument() {
  await field('单据类型').click()
  await button('确定').click()
  await button('确定').click()
}

test('a batch leaves with the material, the document and the place for which it was scanned', async () => {
  await app.open('/pages/kzrim/scanOut/index')
  await message('请先扫码获取物料编码')
  await scan('M-3001')
  await message('变频控制柜')
  const giveLine = app.hold('stock-out/query-work-info')
  const givePlace = app.hold('getFacStorageBySgCode')
  await chooseDocument()
  await scan('W102&1')
  await scan('{"batchNo":"P26120017","quantity":2}')
  giveLine()
  givePlace()
  await expect.element(field('批次数量1')).toHaveValue('2')
  await message('成品仓 / ')

  // For a place that is not found, nothing is taken from the one before.
  const giveNothing = app.hold('getFacStorageBySgCode')
  await scan('W999&1')
  await scan('{"batchNo":"P26120018","quantity":1}')
  giveNothing()
  await message('前一步没有成功，刚才的条码未生效，请重新扫描')
  await expect.element(card('P26120018')).not.toBeInTheDocument()

  const giveBatch = app.hold('get-batch-nos')
  await scan('{"batchNo":"P26120018","quantity":1}')
  await scan('M-3002')
  await message('输送线支架')
  await chooseDocument()
  await expect.element(field('待出库数量')).toBeVisible()
  giveBatch()
  await later()
  await expect.element(page.getByText('批次号:')).not.toBeInTheDocument()
})

test('the batch in hand leaves with those that are scanned for its document', async () => {
  const stock = { materialNo: 'M-1001', modelName: '冷轧钢板', availableQuantity: 5, id: 'stock-7' }
  const place = { factoryCode: 'F1', factoryName: '第一工厂', warehouseCode: 'W103', warehouseName: '线边仓' }
  app.backend.reply('queryItemModelShelfByCode', { ...stock, ...place, batchNo: 'P-1' })
  app.backend.reply('stock-out/query-work-info', {
    stockOutWorkDetailVoList: [
      { id: 'line-1', materialNo: 'M-1001', stockOutQuantity: 9, ...place, warehouseCode: 'W109', shelfModelId: 'shelf-9' },
    ],
  })
  app.backend.reply('get-batch-nos', [{ id: 'stock-8', batchNo: 'P-2', shelfModelId: 'shelf-2', availableQuantity: 3 }])
  app.backend.reply('query-available-quantity-by-batch-no', { availableQuantity: 3, batchNo: null, shelfModelId: null })
  await app.open('/pages/_quondel/kzrmim/scanOut/index', 'quondel')
  await message('请扫描批次号，或选择物料')
  await scan('P-1')
  await message('冷轧钢板')
  await chooseDocument()
  await expect.element(field('批次数量1')).toHaveValue('5')
  // With another document it leaves all the same, and from where it was to leave by then.
  const give = app.hold('stock-out/query-work-info')
  await chooseDocument()
  await scan('W102&1')
  await scan('{"batchNo":"P-2","quantity":1}')
  give()
  await expect.element(field('批次数量2')).toHaveValue('1')
  await expect.element(field('出库数量')).toHaveValue('6')
  await button('保存并提交').click()
  await expect.poll(sent).toHaveLength(1)
  const [line] = (sent()[0] as StockOutWorkRequest).stockOutWorkDetailCommandList
  expect(line).toMatchObject({ id: 'line-1', stockOutCreateRelationId: 'line-1', currentQuantity: 6, warehouseCode: 'W102' })
  expect(line.shelfModelId).toBeUndefined()
  expect(line.stockOutWorkBatchCommandList).toMatchObject([
    { batchNo: 'P-1', quantity: 5, warehouseCode: 'W103', stockOutCreateRelationId: 'line-1' },
    { batchNo: 'P-2', quantity: 1, warehouseCode: 'W102', shelfModelId: 'shelf-2', stockOutCreateRelationId: 'line-1' },
  ])
  expect(line.stockOutWorkBatchCommandList[0].shelfModelId).toBeUndefined()
})

test('a document that is scanned twice opens itself, not the one that was shown before', async () => {
  const document = (stockOutNo: string) => ({ id: stockOutNo, stockOutNo, status: 'todo', customerName: `客户${stockOutNo}` })
  app.backend.reply('query-sale-delivery-list', ({ body }: { body: { keyWord: string } }) => ({
    list: [document(body.keyWord || 'CK-5')],
    total: 1,
  }))
  await app.open('/pages/vantrel/kzriim/shipment/index', 'vantrel')
  const opened = () => app.backend.sent('query-work-info-app').map(asked => (asked as { stockOutNo: string }).stockOutNo)
  await expect.poll(opened).toEqual(['CK-5'])
  await later()
  history.back()
  await expect.element(page.getByRole('heading', { name: '销售出库' })).toBeVisible()
  await later()
  const give = app.hold('query-sale-delivery-list')
  await scan('{"stockOutNo":"CK-1"}')
  await scan('{"stockOutNo":"CK-1"}')
  give()
  await expect.poll(opened).toEqual(['CK-5', 'CK-1'])
  await expect.element(page.getByText('客户CK-1').last()).toBeVisible()

  // Nor does one that was tapped before.
  await later()
  history.back()
  await expect.element(page.getByRole('heading', { name: '销售出库' })).toBeVisible()
  const giveStrategy = app.hold('queryOneByCode/batchFifo')
  await page.getByText('客户CK-1').click()
  await scan('{"stockOutNo":"CK-2"}')
  await message('客户CK-2')
  giveStrategy()
  await expect.poll(opened).toEqual(['CK-5', 'CK-1', 'CK-2'])
})

test('a batch that was scanned before does not take the place of the one that was chosen since', async () => {
  await app.open('/pages/_quondel/kzrmim/scanOut/index', 'quondel')
  await message('请扫描批次号，或选择物料')
  const give = app.hold('queryItemModelShelfByCode')
  await scan('P26120017')
  await button('选择物料').click()
  await page.getByRole('checkbox', { name: 'M-1001' }).first().click()
  await button('确认').click()
  await expect.element(field('出库数量')).toBeVisible()
  give()
  await later()
  await message('冷轧钢板')
})

test('late lists and proposals touch neither the picker that is open nor what was typed', async () => {
  await app.open('/pages/_pelmora/kzrfim/shipment/index', 'pelmora')
  await message('XS26121022')
  await scan('{"holderCode":"ZJ-0001"}')
  await message('变频控制柜')
  await button('手动添加', 1).click()
  await card('P26120017').click()
  await button('确定').click()
  const give = app.hold('get-batch-nos')
  await button(/P26120017/, 0).click()
  await field('厂别').click()
  await expect.element(button('第二工厂')).toBeVisible()
  give()
  await later()
  await expect.element(button('第二工厂')).toBeVisible()
  await button('取消').click()

  await openWork('vantrel/kzriim', 'vantrel')
  const giveProposal = app.hold('query-work-info-app-batch')
  device.codes = ['W103&1']
  await button('扫描库位', 1).click()
  await field('本次出库数量', 1).fill('2')
  giveProposal()
  await later()
  await expect.element(field('本次出库数量', 1)).toHaveValue('2')
})

test('a batch that is found while another page is open waits for its quantity until the user is back', async () => {
  await openWork('kzrim', 'standard')
  const give = app.hold('query-available-quantity-by-batch-no')
  device.codes = ['{"batchNo":"P26120017"}']
  await button('扫码添加', 1).click()
  await button('手动添加', 1).click()
  await message('选择批次')
  give()
  await later()
  history.back()
  await expect.element(field('批次号')).toHaveValue('P26120017')
  await expect.element(button('确定')).toBeVisible()
  history.back()
  await expect.element(field('批次号')).not.toBeInTheDocument()
  await expect.element(field('本次出库数量')).toBeVisible()
})

test('whoever scans on while the goods are booked finds the next batch on the new page', async () => {
  await app.open('/pages/_quondel/kzrmim/scanOut/index', 'quondel')
  await message('请扫描批次号，或选择物料')
  await scan('P26120013')
  await message('伺服电机')
  const give = app.hold('stock-order-out-work')
  press(button('出库'))
  await scan('P26120017')
  give()
  await message('出库成功')
  await message('变频控制柜')
  expect(sent()).toHaveLength(1)

  // What was refused stays in hand, and the next batch does not take its place.
  app.backend.reply('stock-order-out-work', refuse(500, '仓库正在盘点'))
  const refuseIt = app.hold('stock-order-out-work')
  press(button('出库'))
  await scan('P26120013')
  refuseIt()
  await message('上次提交未完成，请重新扫描刚才的条码')
  await message('变频控制柜')
})

test('a number that lies on two shelves is taken from one of them', async () => {
  const at = (shelfCode: string) => ({
    factoryCode: 'F1',
    warehouseCode: 'W102',
    shelfAreaCode: 'A',
    shelfCode,
    shelfName: shelfCode,
  })
  const lying = [
    { id: 's1', batchNo: 'P-1', shelfModelId: 'at-1', availableQuantity: 4, ...at('A1') },
    { id: 's2', batchNo: 'P-1', shelfModelId: 'at-2', availableQuantity: 4, ...at('B1') },
  ]
  app.backend.reply('get-batch-nos', lying)
  app.backend.reply('query-available-quantity-by-batch-no', { ...at('B1'), availableQuantity: 4 })
  app.backend.reply('stock-out/query-work-info', {
    stockOutWorkDetailVoList: [
      {
        id: 'line-1',
        materialNo: 'M-1',
        modelName: '变频控制柜',
        stockOutQuantity: 9,
        ...at('B1'),
        shelfModelId: 'at-2',
        stockOutWorkDetailBatchVoList: [{ batchNo: 'P-1', quantity: 2 }],
      },
    ],
  })
  await openWork('kzrim', 'standard')
  await button('手动添加').click()
  await expect.element(field('本次出库P-1', 1)).toHaveValue('2')
  await expect.element(field('本次出库P-1')).toHaveValue('0')
  await button('确定').click()
  await expect.element(field('本次出库数量')).toHaveValue('2')
  await button(/删除批次/).click()
  await button('确定').click()
  device.codes = ['{"batchNo":"P-1"}']
  await button('扫码添加').click()
  await field('本次出库').fill('3')
  await button('确定').click()
  await button('保存并提交').click()
  await expect.poll(sent).toHaveLength(1)
  const [line] = (sent()[0] as StockOutWorkRequest).stockOutWorkDetailCommandList
  expect(line.stockOutWorkBatchCommandList).toMatchObject([{ quantity: '3', shelfModelId: 'at-2', shelfCode: 'B1' }])
})
