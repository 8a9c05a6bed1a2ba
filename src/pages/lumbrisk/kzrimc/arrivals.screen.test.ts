/*
 * Walks through the purchase arrival pages in a browser and checks what the user reads as well as
 * what reaches the backend of the test app. Recorded requests are mostly polled, since they may
 * come later than the message on the page. Replies that are held or replaced are set up before the
 * step that asks for them. Expected requests pin the fields that matter to a test and leave the
 * others free.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, choice, field, message, pick, tap } from '@/testing/phone'
import { searchLines } from '@/testing/purchasing'
import { colleague } from '@/testing/warehouse'

const app = useApp()
const open = (screen: string) => app.open(`/pages/lumbrisk/kzrimc/purchaseArrival/${screen}`, 'lumbrisk')
const sent = (ending: string) => app.backend.sent(`purchaseArrival/${ending}`)
/**
 * Searches the calls by a part of their path, because `sent` only looks below `purchaseArrival/`.
 */
const stored = () => app.backend.calls.filter(({ path }) => path.includes('autoStockInByWeb'))

test('goods that nobody ordered cost what the chosen supplier asks, however late the prices of another one come', async () => {
  await open('form')
  // The hold has to stand before the first supplier is picked, so that no price of GYS-01 gets
  // through early.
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
  // 30 pieces at 0.4 make 12. Waiting for it proves that the price of the second supplier is in
  // before the held reply is released; if that late reply were taken over, the figures sent below
  // would differ.
  await message('12')
  release()
  // What comes by weight costs as much as its pieces.
  await pick(button('件'), '千克')
  // One of the new unit holds 40 pieces, so 2 of them are 80 pieces. The price becomes 0.4 × 40 =
  // 16 and the amount 2 × 16 = 32.
  await field('转换系数').fill('40')
  await field('送货数量').fill('2')

  // The costs are only taken over when they are confirmed.
  await page.getByRole('tab', { name: '基本信息' }).click()
  await field('费用明细').click()
  await tap('添加费用')
  await tap('确认')
  // The empty row is refused and the sheet stays open, so the same row can be filled in next.
  await message('费用明细行[1]未填写事项或费用')
  await field('事项').fill('运费')
  await field('费用').fill('120.5')
  await tap('确认')
  await expect.element(field('费用明细')).toHaveValue('1项，共120.5')
  // Deleting the row and leaving without confirming must not touch the arrival: the field still
  // shows the one cost of 120.5 afterwards.
  await field('费用明细').click()
  await tap('删除费用1')
  await tap(/^关闭/)
  await tap('仍要离开')
  await expect.element(field('费用明细')).toHaveValue('1项，共120.5')

  await tap('送货')
  await message('操作成功')
  // The outer list is compared as a whole, so a second request to create the arrival would fail
  // here too.
  await expect
    .poll(() => sent('createSourcePurchaseArrival'))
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
  expect(stored()).toHaveLength(1)
})

test('an arrival of orders is made for the suppliers of the user, within what may come, and with who brought it', async () => {
  await open('chooseOrders')
  await choice('M-2001').click()
  // 281 is more than the order leaves open. The field is emptied instead of being cut to the
  // limit, so a quantity has to be typed again.
  await field('送货数量').fill('281')
  await tap('保存')
  await message('物料[六角法兰面螺栓]的送货数量不能超过订单剩余数量！')
  await expect.element(field('送货数量')).toHaveValue('')
  await field('送货数量').fill('30')
  // Typing the amount sets the price: 12 for 30 pieces is sent as an `arrivalPrice` of 0.4.
  await field('金额').fill('12')
  // Choosing no warehouse is allowed, and goes out as an empty `storageCode`.
  await pick(button(/仓/), '不指定')
  await expect.element(button('请选择仓库')).toBeVisible()
  await tap(/^到货日期/)
  await field('送货人').fill('老周')
  await tap('确认')
  await tap('送货')
  await message('保存成功！')
  // The list of order lines was asked for with the suppliers of the user, before anything was
  // chosen.
  expect(app.backend.sent('getDetailListByArrival')[0]).toMatchObject({
    vendorCodeList: ['GYS-01', 'GYS-02', 'GYS-03', 'GYS-04'],
  })
  await expect
    .poll(() => sent('createByPurchaseOrder'))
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
  expect(stored()).toHaveLength(1)
})

test('an arrival keeps the amount that was agreed, and has the handler who was chosen', async () => {
  await open('chooseOrders')
  await field('送货数量').fill('270')
  // 100 for 270 pieces is 0.37037… each. A price rounded to 0.3704 would give 100.008 back, so the
  // amount is only right if it is kept as typed.
  await field('金额').fill('100')
  // The search takes the line off the list and brings it back. Its typed quantity and amount have
  // to survive that, as both are expected in the request at the end.
  await searchLines('M-2004')
  await expect.element(choice('M-2001')).not.toBeInTheDocument()
  await searchLines('')
  await choice('M-2001').click()
  await tap('保存')
  await message('保存成功！')

  // A locator looks its element up at each use, so it can be made before the list is opened and
  // serves again after saving.
  const newest = page.getByText(/^DH/).first()
  await open('index')
  await newest.click()
  await pick(field('经办人'), '钱慧敏')
  await page.getByRole('tab', { name: '物料明细' }).click()
  // The quantity is entered and left without a change, which must not reckon the amount of 100
  // anew.
  await field('送货数量').click()
  await field('件数').fill('3')
  await tap('保存')
  await message('操作成功')
  await expect
    .poll(() => sent('updateArrivalAndDetail'))
    .toEqual([
      expect.objectContaining({
        purchaseArrivalDetailInfoVOS: [expect.objectContaining({ convertShipQuantity: 270, arrivalAmount: 100, boxNum: '3' })],
      }),
    ])
  await newest.click()
  await expect.element(field('经办人')).toHaveValue('钱慧敏')
})

test('a stored line costs as much for each main unit as was agreed, also in another unit and back again', async () => {
  await open('index')
  // The stored amount is 524 although 6 × 87.5 is 525, which shows whether a figure was kept or
  // reckoned again. For each main unit the price is 87.5 / 12.5 = 7.
  const boxes = { convertArrivalUnitCode: '箱', convertCoefficient: 12.5, convertShipQuantity: 6 }
  const steel = { convertArrivalUnitCode: '千克', convertCoefficient: 1, convertShipQuantity: 100 }
  const lines = [
    { itemCode: 'M-2001', arrivalPrice: 87.5, arrivalAmount: 524, ...boxes },
    { itemCode: 'M-1001', arrivalPrice: 2.2, arrivalAmount: 220, ...steel },
  ]
  const arrival = { vendorCode: 'GYS-03', status: 'newing', purchaseArrivalDetailInfoVOS: lines }
  const { id } = (await colleague(app, 'purchaseArrival/createSourcePurchaseArrival', arrival)) as { id: string }
  // These prices differ from the agreed 7 and 2.2 on purpose: a line that took them over would
  // show 100 for a box and 2.5 for steel.
  const asked = [
    { itemCode: 'M-2001', purchasePrice: 8 },
    { itemCode: 'M-1001', purchasePrice: 2.5 },
  ]
  app.backend.reply('purchasePrice/getPrice', { purchasePriceDetailForms: asked })
  await open(`detail?id=${id}`)
  await page.getByRole('tab', { name: '物料明细' }).click()
  // Entering and leaving the factor unchanged has to leave the stored 524 alone.
  await field('转换系数').click()
  await field('送货数量').click()
  const line = (at: number) => expect.element(page.getByRole('article').nth(at))
  await line(0).toHaveTextContent(/采购价格87.5采购金额524/)
  // The agreed 7 for each main unit is carried along: 7 × 125 = 875 and 6 × 875 = 5250. Back at
  // 12.5 the amount is 525, since a real change does reckon it again.
  for (const [factor, figures] of [
    ['125', /采购价格875采购金额5250/],
    ['12.5', /采购价格87.5采购金额525/],
  ] as const) {
    await field('转换系数').fill(factor)
    await field('送货数量').click()
    await line(0).toHaveTextContent(figures)
  }
  // The other unit shows a price and an amount of 0. Going back must still find the agreed 2.2,
  // and 100 × 2.2 = 220.
  await pick(button('千克'), '件')
  await line(1).toHaveTextContent(/采购价格0采购金额0/)
  await pick(button('件'), '千克')
  await line(1).toHaveTextContent(/采购价格2.2采购金额220/)
})

test('goods that nobody ordered are counted where their supplier needs it', async () => {
  await open('index')
  const lines = [{ itemCode: 'M-2003', convertShipQuantity: 5 }]
  const delivered = { vendorCode: 'GYS-03', status: 'delivery', purchaseArrivalDetailInfoVOS: lines }
  const { id } = (await colleague(app, 'purchaseArrival/createSourcePurchaseArrival', delivered)) as { id: string }
  // With `isEdit=false` the page is used for counting what arrived, not for changing what was
  // sent.
  await open(`detail?id=${id}&isEdit=false`)
  await page.getByRole('tab', { name: '物料明细' }).click()
  await field('到货数量').fill('4')
  await tap('确认到货')
  await message('操作成功')
  // The 5 that were delivered stay beside the 4 that were counted, and the count goes out as the
  // text that was typed.
  await expect
    .poll(() => sent('updateHandArrivalAndDetail'))
    .toMatchObject([
      { status: 'confirmed', purchaseArrivalDetailInfoVOS: [{ convertShipQuantity: 5, convertArrivalQuantity: '4' }] },
    ])
  expect(stored()).toHaveLength(1)
})

test('a currency that does not say its decimal places takes none from a price', async () => {
  // Set before the page opens, as the currency may be asked for at once. Were null read as 0
  // places, the price of 0.4 would be rounded to 0; kept whole, it gives 3 × 0.4 = 1.2.
  app.backend.reply('basic/getBaseCurrencyInfo', { currencyCode: 'CNY', unitDecimal: null })
  await open('chooseOrders')
  await field('送货数量').fill('3')
  await field('单价').fill('0.4')
  await field('送货数量').click()
  await expect.element(field('金额')).toHaveValue('1.2')
  await expect.element(field('单价')).toHaveValue('0.4')
})

// The same stored arrival is sent off from both pages: `detail` lets the incomplete cost pass,
// `form` refuses it and names its row.
test.each([
  ['detail', '操作成功'],
  ['form', '费用明细行[1]未填写事项或费用'],
])('a cost without its amount, on the page %s: %s', async (screen, told) => {
  await open('index')
  const lines = [{ itemCode: 'M-2001', convertShipQuantity: 3, shipQuantity: 3, convertCoefficient: 1 }]
  const costs = { arrivalCostsList: [{ costItem: '运费' }], arrivalDate: '2026-12-24', purchaser: '钱慧敏' }
  const arrival = { vendorCode: 'GYS-01', status: 'newing', ...costs, purchaseArrivalDetailInfoVOS: lines }
  const { id } = (await colleague(app, 'purchaseArrival/createSourcePurchaseArrival', arrival)) as { id: string }
  await open(`${screen}?id=${id}`)
  await tap('送货')
  await message(told)
})
