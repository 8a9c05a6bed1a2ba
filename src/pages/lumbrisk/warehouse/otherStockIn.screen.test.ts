/*
 * Drives the stock-in form for goods without a business document in a browser and compares what
 * the user sees with what the backend receives. Codes pushed to device.codes are consumed in order
 * by the buttons that scan, so they must be queued before the tap. Some tests replace a reply or
 * hold it back, to provoke a missing currency or lookups that overlap with other input.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { button, choice, field, message, pick, scan, tap } from '@/testing/phone'

const app = useApp()
const device = useFakeHost()

test('goods are entered with their price, saved as a draft and then submitted', async () => {
  await app.open('/pages/lumbrisk/kzriim/otherInStock/index', 'lumbrisk')
  await tap('筛选')
  await pick(field('单据状态'), '草稿')
  await tap('关闭')
  await tap('新增')
  await expect.element(field('默认厂别')).toHaveValue('第一工厂')
  await pick(field('默认厂别'), '第二工厂')
  await tap('选择')
  await choice(/^深沟球轴承/).click()
  await tap('确认')
  await expect.element(field('厂别')).toHaveValue('第二工厂')
  await tap('提交')
  // Both faults of the line come in one message, and lines are counted from 0 here.
  await message('行[0]申请入库数量不可为空或0,行[0]仓库不可为空')
  await message('行[0] 物料编码')

  // The list shows the warehouses of the factory in the line, not in the head of the document.
  device.codes.push('W101-A-01&3')
  await tap('扫描库位')
  // The line had taken the second factory from the head. The scanned shelf belongs to the first
  // one, so the scan replaces the factory of the line.
  await expect.element(field('厂别')).toHaveValue('第一工厂')
  await pick(field('仓库/库区/库位'), '线边仓')
  await field('入库数量').fill('3')
  await field('单价').fill('1.23456')
  await userEvent.tab()
  // 3 × 1.23456 = 3.70368, shown with two decimal places. Leaving the field is what triggers the
  // calculation.
  await message('3.70 CNY')
  await tap('保存')

  // The new draft stands above the existing one.
  await tap('修改')
  await expect.element(field('单价')).toHaveValue('1.2346')
  // The scan moved only the line to another factory, so the head must still have the one chosen by
  // hand.
  await expect.element(field('默认厂别')).toHaveValue('第二工厂')
  await field('入库数量').fill('5')
  await tap('提交')
  // Two drafts were listed before. The second button disappears because the submitted document no
  // longer matches the draft filter.
  await expect.element(button('修改', 1)).not.toBeInTheDocument()

  const [created] = app.backend.sent('create-stock-in-work-scan')
  expect(created).toMatchObject({ type: 'OTHER_IN', stockInId: '', status: 'draft', operateType: 'web', factoryCode: 'F2' })
  // The price was rounded from 1.23456 to four places, and the amount follows from it: 5 × 1.2346
  // = 6.173, sent as 6.17.
  const line = { materialNo: 'M-2002', factoryCode: 'F1', warehouseCode: 'W103', shelfCode: '', price: 1.2346 }
  await expect
    .poll(() => app.backend.sent('stock-in/update-stock-in'))
    .toMatchObject([
      {
        type: 'OTHER_IN',
        stockInId: expect.stringMatching(/./),
        status: 'todo',
        operateType: 'web',
        factoryCode: 'F2',
        billDate: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
        stockInDetailCommandList: [{ ...line, applyQuantity: 5, auxiliaryQuantity: 0.1, amount: 6.17, deleted: false }],
      },
    ])
})

test('packages are added in the order of their scans, each with the default place of that moment, and are not sent unseen', async () => {
  app.backend.reply('scanPackage', ({ body }: { body: { barcode: string } }) => ({ itemCode: body.barcode, itemName: '包装' }))
  await app.open('/pages/lumbrisk/kzriim/otherInStock/form', 'lumbrisk')
  device.codes.push('W101&1', 'W102&1')
  await tap('扫描默认库位')
  // While the answer for BZ-1 is held, BZ-2 is scanned, the default place changes from W101 to
  // W102 and a submission is tried. BZ-2 must still become the second line and keep the place of
  // W101.
  const releaseScan = app.hold('scanPackage', 'BZ-1')
  await scan('BZ-1', 'BZ-2')
  await tap('扫描默认库位')
  await tap('提交')
  releaseScan()
  await message('内容有变动，请核对后再提交')
  await message('行[1] 物料编码BZ-2')
  await expect.element(field('仓库/库区/库位', 1)).toHaveValue('原料仓/--/--')
  await expect.element(field('默认仓库/库区/库位')).toHaveValue('成品仓')
})

test('prices keep their decimal places if the currency does not define any', async () => {
  // This reply has a currency code but no number of decimal places. The price stays 0.4 as typed,
  // while 3 × 0.4 is still shown as 1.20.
  app.backend.reply('getBaseCurrencyInfo', { currencyCode: 'CNY' })
  await app.open('/pages/lumbrisk/kzriim/otherInStock/index', 'lumbrisk')
  await tap('修改')
  await field('入库数量').fill('3')
  await field('单价').fill('0.4')
  await field('入库数量').click()
  await message('1.20 CNY')
  await expect.element(field('单价')).toHaveValue('0.4')
})

test('a draft can be saved without the currency, which is requested only once', async () => {
  app.backend.reply('getBaseCurrencyInfo', refuse(500, '服务繁忙'))
  await app.open('/pages/lumbrisk/kzriim/otherInStock/index', 'lumbrisk')
  await tap('修改')
  await message('服务繁忙')
  device.codes.push('W101&1')
  await tap('扫描库位')
  await field('入库数量').fill('8')
  await tap('保存')
  await expect.poll(() => app.backend.sent('stock-in/update-stock-in')).toHaveLength(1)
  // The refused request must not be repeated by the scan, the input or the saving that follow it.
  expect(app.backend.sent('getBaseCurrencyInfo')).toHaveLength(1)
})
