import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'

const app = useApp()
const device = useFakeHost()
const asked = () => app.backend.sent('list-shelf-stock-page').pop()

test('places and materials are looked up by scanning, down to the serial numbers', async () => {
  await app.open('/pages/kzrim/stockCheck/index?item={"materialNo":"M-2003"}')
  await expect.element(page.getByText('伺服电机·M-2003')).toBeVisible()
  expect(asked()).toEqual({
    factoryCode: '',
    warehouseCode: '',
    currentPage: 1,
    pageNo: 1,
    pageSize: 5,
    ecid: '',
    keyWord: 'M-2003',
    queryModel: 1,
    modelCategorys: [],
    type: 'PURCHASE_IN',
  })
  device.scan('W101-B&2')
  await expect.element(page.getByText('第一工厂/原料仓/B区/B-02')).toBeVisible()
  expect(asked()).toMatchObject({
    queryModel: 3,
    warehouseCode: 'W101',
    shelfAreaCode: 'W101-B',
    shelfCode: '',
    keyWord: 'M-2003',
  })
  device.codes.push('W101&1', '\uFEFF{"batchNo":"P1","materialNo":"M-1001"}')
  const scan = page.getByRole('button', { name: '扫码', exact: true })
  await scan.click()
  await expect.poll(asked).toMatchObject({ queryModel: 1, warehouseCode: 'W101' })
  await scan.click()
  await expect.element(page.getByText('冷轧钢板·M-1001')).toBeVisible()
  await expect.element(page.getByText('391/10/381')).toBeVisible()

  await page.getByPlaceholder('物料编码/物料名称/规格型号').fill('M-2003')
  await userEvent.keyboard('{Enter}')
  await page.getByText('伺服电机').click()
  await page.getByRole('button', { name: '修改库位' }).first().click()
  await page.getByPlaceholder('请输入库位').fill('二层左侧')
  await page.getByRole('button', { name: '确定' }).click()
  await expect.element(page.getByText('二层左侧')).toBeVisible()
  await page.getByRole('button', { name: '序列号' }).first().click()
  await expect.element(page.getByText('P26120013-4')).toBeVisible()
})

test('a place that nobody knows is no filter', async () => {
  await app.open('/pages/_bremoth/kzrmim/stockCheck/index', 'bremoth')
  device.scan('W201&1')
  await expect.element(page.getByRole('button', { name: '清除第二工厂' })).toBeVisible()
  device.codes.push('W999&1')
  await page.getByRole('button', { name: '扫码', exact: true }).click()
  await expect.element(page.getByRole('button', { name: '清除第二工厂' })).not.toBeInTheDocument()
  await expect.element(page.getByText('冷轧钢板·M-1001').first()).toBeVisible()
})

test('a scanned batch number leads to its material, or to its own stock', async () => {
  await app.open('/pages/vantrel/kzriim/stockCheck/index', 'vantrel')
  await expect.poll(asked).toMatchObject({ notDisplayZeroStock: true })
  const scan = page.getByRole('button', { name: '扫码', exact: true })
  app.backend.reply('queryItemInfoList', [])
  device.codes.push('P0')
  await scan.click()
  await expect.element(page.getByText('暂无物料信息')).toBeVisible()
  app.backend.reply('queryItemInfoList', [
    { itemCode: 'M-1001', itemName: '冷轧钢板' },
    { itemCode: 'M-2001', itemName: '螺栓' },
  ])
  device.codes.push('P1')
  await scan.click()
  await page.getByRole('button', { name: '螺栓(M-2001)' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect.poll(asked).toMatchObject({ keyWord: 'M-2001' })

  await app.open('/pages/_quondel/kzrmim/stockCheck/index', 'quondel')
  device.codes.push('none', 'P26120002')
  const batch = page.getByRole('button', { name: '扫描批次号' })
  await batch.click()
  await expect.element(page.getByText('该批次号无数据')).toBeVisible()
  await batch.click()
  await expect.element(page.getByRole('heading', { name: '批次库存' })).toBeVisible()
  await expect.element(page.getByText('P26120002')).toBeVisible()
  expect(app.backend.sent('list-shelf-model-page')).toMatchObject([
    { queryModel: 2, exactMaterialNo: 'M-1001', warehouseCode: 'W101', batchNo: 'P26120002', stock: '' },
  ])
})
