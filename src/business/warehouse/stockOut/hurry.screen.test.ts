import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'

const app = useApp()
const device = useFakeHost()
const button = (name: string | RegExp, at = 0) =>
  page.getByRole('button', { name: typeof name === 'string' ? new RegExp(`${name}$`) : name }).nth(at)
const field = (label: string, at = 0) => page.getByRole('textbox', { name: label, exact: true }).nth(at)
const message = (text: string) => expect.element(page.getByText(text)).toBeVisible()
const sent = () => app.backend.sent('out-work')
/** At once, whatever the button looks like. */
const press = (found: { element(): Element }) => (found.element() as HTMLElement).click()

async function scan(code: string) {
  await new Promise(resolve => setTimeout(resolve, 160))
  device.scan(code)
}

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
