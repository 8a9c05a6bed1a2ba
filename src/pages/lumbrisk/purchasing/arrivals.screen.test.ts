/*
 * Drives the purchase arrival pages as a user would and checks the figures shown and the bodies
 * sent. Arrivals are made by hand, from orders, or stored beforehand through `callAsColleague` to
 * give a test a known starting point. Most checks concern the link between quantity, unit, price
 * and amount: which value follows from which, and when an entered or stored value must stay
 * untouched. Requests are polled where they may still be on their way after the message appears.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, choice, field, message, pick, tap } from '@/testing/phone'
import { searchLines } from '@/testing/purchasing'
import { callAsColleague } from '@/testing/warehouse'

const app = useApp()
const open = (screen: string) => app.open(`/pages/lumbrisk/kzrimc/purchaseArrival/${screen}`, 'lumbrisk')
/**
 * Matches the end of the path, so the tests can name just the last part of an address.
 */
const sentBodies = (ending: string) => app.backend.sent(`purchaseArrival/${ending}`)
/**
 * Counted to make sure that a delivery or a confirmed arrival triggers the automatic stock-in
 * exactly once.
 */
const stockInCalls = () => app.backend.calls.filter(({ path }) => path.includes('autoStockInByWeb'))

test('a manual arrival has the prices of the selected supplier, even if those of another one arrive later', async () => {
  await open('form')
  // Holds back the prices of the first supplier until those of the second are in use. They must
  // then be ignored.
  const release = app.hold('getPrice', 'GYS-01')
  await pick(field('供应商'), '宁波紧固件有限公司')
  await page.getByRole('tab', { name: '物料明细' }).click()
  await tap('添加物料')
  await choice('M-2001').click()
  await tap('确认')
  await field('送货数量').fill('30')
  await page.getByRole('tab', { name: '基本信息' }).click()
  await pick(field('供应商'), '南京化工原料厂')
  await page.getByRole('tab', { name: '物料明细' }).click()
  // 30 pieces at 0.4 of the second supplier make an amount of 12.
  await message('12')
  release()
  // The price per kilogram follows from the price per piece.
  await pick(button('件'), '千克')
  // With 40 pieces per kilogram, the price becomes 0.4 × 40 = 16. Two kilograms are then 80 pieces
  // and cost 32.
  await field('转换系数').fill('40')
  await field('送货数量').fill('2')

  // Costs are only applied when the panel is confirmed.
  await page.getByRole('tab', { name: '基本信息' }).click()
  await field('费用明细').click()
  await tap('添加费用')
  // The added cost is still empty, so the panel refuses to close.
  await tap('确认')
  await message('费用明细行[1]未填写事项或费用')
  await field('事项').fill('运费')
  await field('费用').fill('120.5')
  await tap('确认')
  await expect.element(field('费用明细')).toHaveValue('1项，共120.5')
  await field('费用明细').click()
  // The cost is deleted in the panel only. Leaving without confirming discards that, so the field
  // still shows one cost of 120.5.
  await tap('删除费用1')
  await tap(/^关闭/)
  await tap('仍要离开')
  await expect.element(field('费用明细')).toHaveValue('1项，共120.5')

  await tap('送货')
  await message('操作成功')
  await expect
    .poll(() => sentBodies('createSourcePurchaseArrival'))
    .toEqual([
      expect.objectContaining({
        vendorCode: 'GYS-04',
        purchaseTypeName: '普通采购',
        status: 'delivery',
        purchaser: '郑海峰',
        arrivalCostsList: [{ costItem: '运费', costAmount: '120.5', remark: '' }],
        purchaseArrivalDetailInfoVOS: [
          expect.objectContaining({
            itemCode: 'M-2001',
            convertArrivalUnitCode: '千克',
            convertShipQuantity: 2,
            shipQuantity: 80,
            arrivalPrice: 16,
            arrivalAmount: 32,
          }),
        ],
      }),
    ])
  expect(stockInCalls()).toHaveLength(1)
})

test('an arrival from orders lists the suppliers of the user, limits the quantity, and stores the delivery person', async () => {
  await open('chooseOrders')
  await choice('M-2001').click()
  // Exceeds what is left of the order. The refused entry is cleared and not reduced to the limit.
  await field('送货数量').fill('281')
  await tap('保存')
  await message('物料[六角法兰面螺栓]的送货数量不能超过订单剩余数量！')
  await expect.element(field('送货数量')).toHaveValue('')
  await field('送货数量').fill('30')
  // The price follows from the entered amount: 12 / 30 = 0.4.
  await field('金额').fill('12')
  // Deselecting the warehouse is a valid choice, and the line is sent with an empty `storageCode`.
  await pick(button(/仓/), '不指定')
  await expect.element(button('请选择仓库')).toBeVisible()
  await tap(/^到货日期/)
  await field('送货人').fill('老周')
  await tap('确认')
  await tap('送货')
  await message('保存成功！')
  expect(app.backend.sent('getDetailListByArrival')[0]).toMatchObject({
    vendorCodeList: ['GYS-01', 'GYS-02', 'GYS-03', 'GYS-04'],
  })
  await expect
    .poll(() => sentBodies('createByPurchaseOrder'))
    .toEqual([
      expect.objectContaining({
        currencyCode: 'CNY',
        status: 'delivery',
        purchaser: '郑海峰',
        deliveryPerson: '老周',
        purchaseArrivalDetailInfoVOS: [
          expect.objectContaining({
            orderRowIndex: 10,
            storageCode: '',
            convertShipQuantity: 30,
            shipQuantity: 30,
            arrivalPrice: 0.4,
            arrivalAmount: 12,
          }),
        ],
      }),
    ])
  expect(stockInCalls()).toHaveLength(1)
})

test('an arrival keeps the entered amount and the selected handler', async () => {
  await open('chooseOrders')
  await field('送货数量').fill('270')
  // 100 / 270 has no finite decimal form, so an amount recalculated from a rounded price could
  // differ from 100. The entered amount has to win.
  await field('金额').fill('100')
  // The search hides the line with the entries and then shows it again; its quantity and amount
  // must survive.
  await searchLines('M-2004')
  await expect.element(choice('M-2001')).not.toBeInTheDocument()
  await searchLines('')
  await choice('M-2001').click()
  await tap('保存')
  await message('保存成功！')

  // A locator is resolved anew at each use, so it can also find the arrival after the list is
  // shown again.
  const newest = page.getByText(/^DH/).first()
  await open('index')
  await newest.click()
  await pick(field('经办人'), '钱慧敏')
  await page.getByRole('tab', { name: '物料明细' }).click()
  // Visiting the quantity without changing it must not recalculate the amount of 100.
  await field('送货数量').click()
  await field('件数').fill('3')
  await tap('保存')
  await message('操作成功')
  await expect
    .poll(() => sentBodies('updateArrivalAndDetail'))
    .toEqual([
      expect.objectContaining({
        purchaseArrivalDetailInfoVOS: [expect.objectContaining({ convertShipQuantity: 270, arrivalAmount: 100, boxNum: '3' })],
      }),
    ])
  await newest.click()
  await expect.element(field('经办人')).toHaveValue('钱慧敏')
})

test('a stored line keeps its price per main unit when its unit is changed and changed back', async () => {
  await open('index')
  // A box holds 12.5 pieces, so the price of 87.5 set below is 7 per piece. Six boxes would cost
  // 525, and the stored 524 therefore reveals any recalculation.
  const boxes = { convertArrivalUnitCode: '箱', convertCoefficient: 12.5, convertShipQuantity: 6 }
  const steel = { convertArrivalUnitCode: '千克', convertCoefficient: 1, convertShipQuantity: 100 }
  const lines = [
    { itemCode: 'M-2001', arrivalPrice: 87.5, arrivalAmount: 524, ...boxes },
    { itemCode: 'M-1001', arrivalPrice: 2.2, arrivalAmount: 220, ...steel },
  ]
  const arrival = { vendorCode: 'GYS-03', status: 'newing', purchaseArrivalDetailInfoVOS: lines }
  const { id } = (await callAsColleague(app, 'purchaseArrival/createSourcePurchaseArrival', arrival)) as { id: string }
  // Both differ from the stored prices of 7 and 2.2 per main unit, so a line that wrongly took the
  // list price would be noticed.
  const listPrices = [
    { itemCode: 'M-2001', purchasePrice: 8 },
    { itemCode: 'M-1001', purchasePrice: 2.5 },
  ]
  app.backend.reply('purchasePrice/getPrice', { purchasePriceDetailForms: listPrices })
  await open(`detail?id=${id}`)
  await page.getByRole('tab', { name: '物料明细' }).click()
  // Moving through the fields without a change keeps the stored 524.
  await field('转换系数').click()
  await field('送货数量').click()
  const line = (index: number) => expect.element(page.getByRole('article').nth(index))
  await line(0).toHaveTextContent(/采购价格87.5采购金额524/)
  // At 7 per piece, a factor of 125 gives 875 per box and 5250 for six. Back at 12.5, the amount
  // is calculated as 525 and no longer the stored 524.
  for (const [factor, figures] of [
    ['125', /采购价格875采购金额5250/],
    ['12.5', /采购价格87.5采购金额525/],
  ] as const) {
    await field('转换系数').fill(factor)
    await field('送货数量').click()
    await line(0).toHaveTextContent(figures)
  }
  // In pieces the line shows a price of 0. Changing back must restore 2.2 and not keep the 0 or
  // take the listed 2.5.
  await pick(button('千克'), '件')
  await line(1).toHaveTextContent(/采购价格0采购金额0/)
  await pick(button('件'), '千克')
  await line(1).toHaveTextContent(/采购价格2.2采购金额220/)
})

test('the goods of a manual arrival are counted if their supplier requires it', async () => {
  await open('index')
  const lines = [{ itemCode: 'M-2003', convertShipQuantity: 5 }]
  const arrival = { vendorCode: 'GYS-03', status: 'delivery', purchaseArrivalDetailInfoVOS: lines }
  const { id } = (await callAsColleague(app, 'purchaseArrival/createSourcePurchaseArrival', arrival)) as { id: string }
  await open(`detail?id=${id}&isEdit=false`)
  await page.getByRole('tab', { name: '物料明细' }).click()
  // Four of the five delivered are counted. The shipped quantity stays 5, and the counted one is
  // sent separately, as the text that was entered.
  await field('到货数量').fill('4')
  await tap('确认到货')
  await message('操作成功')
  await expect
    .poll(() => sentBodies('updateHandArrivalAndDetail'))
    .toMatchObject([
      { status: 'confirmed', purchaseArrivalDetailInfoVOS: [{ convertShipQuantity: 5, convertArrivalQuantity: '4' }] },
    ])
  expect(stockInCalls()).toHaveLength(1)
})

test('prices keep their decimal places if the currency does not define any', async () => {
  // A missing number of decimals must not be read as 0, which would round 3 × 0.4 = 1.2 to 1 and
  // the price of 0.4 to 0.
  app.backend.reply('basic/getBaseCurrencyInfo', { currencyCode: 'CNY', unitDecimal: null })
  await open('chooseOrders')
  await field('送货数量').fill('3')
  await field('单价').fill('0.4')
  await field('送货数量').click()
  await expect.element(field('金额')).toHaveValue('1.2')
  await expect.element(field('单价')).toHaveValue('0.4')
})

// The same stored arrival is accepted on the detail page but refused on the form, which insists on
// complete costs.
test.each([
  ['detail', '操作成功'],
  ['form', '费用明细行[1]未填写事项或费用'],
])('a cost without its amount, on the page %s: %s', async (screen, text) => {
  await open('index')
  const lines = [{ itemCode: 'M-2001', convertShipQuantity: 3, shipQuantity: 3, convertCoefficient: 1 }]
  // The cost has an item but no `costAmount`, which is what the two pages treat differently.
  const costs = { arrivalCostsList: [{ costItem: '运费' }], arrivalDate: '2026-12-24', purchaser: '钱慧敏' }
  const arrival = { vendorCode: 'GYS-01', status: 'newing', ...costs, purchaseArrivalDetailInfoVOS: lines }
  const { id } = (await callAsColleague(app, 'purchaseArrival/createSourcePurchaseArrival', arrival)) as { id: string }
  await open(`${screen}?id=${id}`)
  await tap('送货')
  await message(text)
})
