import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import type { StockOutWorkRequest } from '../service'

const app = useApp()
const device = useFakeHost()
/** The sign of a button counts as part of its name. */
const button = (name: string | RegExp, at = 0) =>
  page.getByRole('button', { name: typeof name === 'string' ? new RegExp(`${name}$`) : name }).nth(at)
const field = (label: string | RegExp, at = 0) => page.getByRole('textbox', { name: label, exact: true }).nth(at)
const message = (text: string) => expect.element(page.getByText(text)).toBeVisible()
const label = (record: object) => JSON.stringify(record)
const scan = device.scanAll

async function posted() {
  await expect.poll(() => app.backend.sent('stock-out/stock-out-work').length).toBeGreaterThan(0)
  return app.backend.sent('stock-out/stock-out-work').pop() as StockOutWorkRequest
}

/** M-3001 lies in two batches of 4 and 5 pieces, one of which is promised. */
const [older, newer] = ['P26120017', 'P26120018']
const openSales = async (address: string, account: Parameters<typeof app.open>[1]) => {
  await app.open(`/pages/${address}/shipment/index`, account)
  await page.getByText('XS26121022').click()
  await message('变频控制柜')
}

test('batches are ticked with what leaves of each, and a refused work is mended and sent again', async () => {
  await openSales('kzrim', 'standard')
  await button('保存并提交').click()
  await message('物料编码M-3002出库数量应大于0，请修改！')
  await field('本次出库数量').fill('30')
  await button('手动添加', 1).click()
  await button('确定').click()
  await message('请勾选需要添加的批次号!')
  await page.getByRole('checkbox', { name: '全选' }).click()
  await button('确定').click()
  await message(`批次号: ${older},${newer} 不能为空或者0!`)
  await page.getByRole('checkbox', { name: '全选' }).click()
  // What is typed is meant to leave, ticked or not.
  await field(`本次出库${newer}`).fill('2')
  await button('确定').click()
  await expect.element(field('本次出库数量', 1)).toHaveValue('2')

  app.backend.reply('stock-out/stock-out-work', refuse(400, '仓库正在盘点'))
  await button('保存并提交').click()
  await message('仓库正在盘点')
  await expect.element(field('本次出库数量')).toHaveValue('30')
  const { stockOutWorkDetailCommandList: lines } = await posted()
  expect(
    lines.map(line => [
      line.currentQuantity,
      line.stockOutWorkBatchCommandList.map(({ batchNo, quantity }) => [batchNo, quantity]),
    ]),
  ).toEqual([
    ['30', []],
    [2, [[newer, 2]]],
  ])
})

test('labels are scanned one after the other, each for its own material and within its stock', async () => {
  await openSales('vantrel/kzriim', 'vantrel')
  await expect.element(field('本次出库数量', 1)).toHaveValue('3')
  device.codes = [label({ batchNo: older, materialNo: 'M-3002' })]
  await button('扫码添加', 1).click()
  await message('此二维码的批次号信息 非该物料批次码或不属于此仓库')
  device.codes = [label({ batchNo: older }), label({ batchNo: newer })]
  await button('扫码添加', 1).click()
  await field('本次出库').fill('5')
  await button('继续扫码').click()
  await message(`批次：${older} 本次出库数量不可超过可用库存数量，请修改！`)
  await field('本次出库').fill('1')
  await button('继续扫码').click()
  await expect.element(field('批次号')).toHaveValue(newer)
  await field('本次出库').fill('1')
  await button('确定').click()
  await expect.element(field('本次出库数量', 1)).toHaveValue('2')
  expect(page.getByText('批次号:').elements()).toHaveLength(2)
})

test('the only document found opens by itself where that is wanted, and not again when it was only looked at', async () => {
  for (const [address, account, opens] of [
    ['vantrel/kzriim', 'vantrel', true],
    ['_ostrelk/kzrwim', 'ostrelk', false],
  ] as const) {
    await app.open(`/pages/${address}/shipment/index`, account)
    await message('XS26121023')
    await scan(label({ stockOutNo: 'XS26121023' }))
    await expect.element(page.getByRole('heading', { name: '销售出库' })).toBeVisible()
    await expect.element(page.getByText('XS26121022')).not.toBeInTheDocument()
    await new Promise(resolve => setTimeout(resolve, 300))
    expect(page.getByText('输送线支架').elements()).toHaveLength(opens ? 1 : 0)
    if (!opens) continue
    history.back()
    await expect.element(page.getByText('输送线支架')).not.toBeInTheDocument()
    await new Promise(resolve => setTimeout(resolve, 300))
    await message('XS26121023')
  }
})

test('another material takes neither the document nor the batches of the one before', async () => {
  await app.open('/pages/kzrim/scanOut/index')
  await message('请先扫码获取物料编码')
  await scan('M-3001')
  await message('变频控制柜')
  await field('单据类型').click()
  await button('确定').click()
  await button('确定').click()
  await expect.element(field('单据编号')).toHaveValue('XS26121022')
  await scan('W102&1')
  await expect.element(field('仓库/库区/库位')).toHaveValue('成品仓')
  await scan(label({ batchNo: older, quantity: 3 }))
  await expect.element(field('批次数量1')).toHaveValue('3')
  // Another box of the same batch.
  await scan(label({ batchNo: older, quantity: 1 }))
  await expect.element(field('批次数量1')).toHaveValue('4')
  await scan(label({ batchNo: older, quantity: 1 }))
  await message('批次数量超出可用库存数量，请修改！')
  await expect.element(field('本次出库数量')).toHaveValue('4')
  // The tap that sends also leaves the field: a quantity that is taken back must not leave as nothing.
  await field('批次数量1').fill('9')
  await button('保存').click()
  await message('批次数量超出可用库存数量，请修改！')
  expect(app.backend.sent('stock-out/stock-out-work')).toEqual([])

  // A code that is no material takes nothing away for good.
  await scan('4006381333931')
  await message('物料编码不存在，请重新输入或扫码')
  await button('保存').click()
  await message('请先扫码获取物料编码')
  await scan('M-3001')
  await message('变频控制柜')
  await expect.element(field('单据编号')).toHaveValue('XS26121022')
  await expect.element(page.getByText(older)).toBeVisible()

  await scan('M-3002')
  await message('输送线支架')
  await expect.element(field('单据编号')).toHaveValue('')
  await expect.element(field('仓库/库区/库位')).toHaveValue('')
  await expect.element(page.getByText('批次号:')).not.toBeInTheDocument()
  await button('保存').click()
  await message('单据类型|单据编号不能为空，请修改！')
})

test('a batch leaves without a document in two units that agree', async () => {
  await app.open('/pages/_bremoth/kzrmim/scanOut/index', 'bremoth')
  await message('请扫描批次号，或选择物料')
  await scan('P26120001')
  await expect.element(field('出库数量')).toHaveValue('175.5')
  await field('出库数量（辅）').fill('2')
  await field('出库数量').click()
  await expect.element(field('出库数量')).toHaveValue('40')
  await field('出库数量').fill('1.234')
  await button('出库').click()
  await message('移出数量不能超过2位小数！')
  // What follows from the other quantity only with this tap was seen by nobody.
  await field('出库数量（辅）').fill('3')
  await button('出库').click()
  await message('出库数量有变动，请核对')
  await expect.element(field('出库数量')).toHaveValue('60')
  expect(app.backend.sent('stock-order-out-work')).toEqual([])
  await field('出库数量').fill('20')
  await button('出库').click()
  await message('出库成功')
  expect(app.backend.sent('stock-order-out-work')).toMatchObject([
    { materialNo: 'M-1001', batchNo: 'P26120001', warehouseCode: 'W101', currentQuantity: '20', auxiliaryQuantity: 1 },
  ])
  // The next batch starts with an empty page.
  await expect.element(page.getByText('请扫描批次号，或选择物料')).toBeVisible()

  // Against a document it is still this batch that leaves, not the oldest one.
  await scan('P26120002')
  await field('单据类型').click()
  await button('确定').click()
  await button('确定').click()
  await field('批次数量1').fill('7')
  await button('保存并提交').click()
  const { stockOutWorkDetailCommandList: lines } = await posted()
  expect(lines[0]).toMatchObject({
    currentQuantity: 7,
    stockOutWorkBatchCommandList: [{ batchNo: 'P26120002', quantity: '7' }],
  })
})

test('a carrier opens its document, in which a batch can be exchanged', async () => {
  await app.open('/pages/_pelmora/kzrfim/shipment/index', 'pelmora')
  await message('XS26121022')
  await scan(label({ holderCode: 'ZJ-0001' }))
  await message('变频控制柜')
  await field('本次出库数量').fill('1')
  await button('手动添加', 1).click()
  await page.getByText(older).click()
  await button('确定').click()
  await button(new RegExp(older), 0).click()
  await button(new RegExp(newer)).click()
  await button('确定').click()
  await button(/数量:/).click()
  await field('本次出库').fill('1')
  await button('确定').click()
  await button('保存').click()
  const { stockOutNo, operationType, stockOutWorkDetailCommandList: lines } = await posted()
  expect([stockOutNo, operationType]).toEqual(['XS26121022', 'draft'])
  expect(lines[1].stockOutWorkBatchCommandList).toMatchObject([{ batchNo: newer, quantity: '1' }])
})
