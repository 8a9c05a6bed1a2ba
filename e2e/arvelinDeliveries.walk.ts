/*
 * Two forms are filled in on the phone page, and the bodies of the requests they send are compared
 * with what was entered. The first test gives one delivery line two batches, one ticked in a list
 * and one scanned. The second saves a material request as a draft, opens it again from the list
 * and submits it, so its later checks use the numbers in the body of the first request.
 */
import { expect, test } from 'vitest'
import { field, message, scan, sentTo, tab, tap, touch, usePhone } from './phone.ts'
import { card } from './sales.ts'

const phone = usePhone()

test('a line is delivered in large packages, from a selected batch and a scanned one', async () => {
  const page = await phone.signIn('arvelin-b')
  await tap(page, /发货预约/)
  await tap(page, '新增')
  await touch(page.getByRole('radio', { name: /恒达/ }))
  await tab(page, /销售产品/)
  await tap(page, '添加产品')
  await touch(page.getByRole('checkbox', { name: /M-1001/ }))
  await tap(page, /^确认/)
  await touch(page.getByRole('radio', { name: '按大包' }))
  await field(page, '每大包').fill('10')
  await tap(page, '手动添加')
  await touch(page.getByRole('checkbox', { name: /P26120001/ }))
  await field(page, '出库包数').fill('20')
  await tap(page, '确 认')
  // The scanned text is JSON, and its material is that of the line chosen above. No package count
  // is typed for this batch: its `unitNum` below is the number 822, set by the app, while the
  // typed 20 remains a text.
  await scan(page, '{"batchNo":"P26120002","materialNo":"M-1001"}')
  await message(page, '已添加批次P26120002')
  const body = await sentTo(page, /createByCustomer$/, () => tap(page, '提交'))
  const line = {
    saleMethod: 'byLargePackage',
    packageAmount: '10',
    omDeliverquantity: 84.2,
    batchNoList: [
      { batchNo: 'P26120001', unitNum: '20' },
      { batchNo: 'P26120002', unitNum: 822 },
    ],
  }
  // `toMatchObject` ignores further properties of an object, but compares the length of arrays, so
  // a second line or a third batch would fail here.
  expect(body).toMatchObject({ custCode: 'KH-001', omDeliverProductInfoList: [line] })
})

test('materials are requested for the line of an order, and the draft is changed and submitted', async () => {
  const page = await phone.signIn('arvelin')
  await tap(page, /零星领料申请/)
  await tap(page, '新增')
  await touch(page.getByRole('radio', { name: '订单' }))
  await touch(field(page, '关联单据'))
  await touch(page.getByText('六角法兰面螺栓'))
  await tap(page, /选择$/)
  await touch(page.getByRole('checkbox', { name: /冷轧钢板.*A-01/ }))
  await tap(page, '确认')
  // The scan adds a second material to the one ticked in the list, which is why its quantity is
  // the field with index 1.
  await scan(page, 'M-2001')
  await message(page, '六角法兰面螺栓')
  await field(page, '申请数量').fill('2.5')
  await field(page, '申请数量', 1).fill('100')
  const savedRequest = await sentTo(page, /create-stock-out$/, () => tap(page, '保存'))
  expect(savedRequest).toMatchObject({
    status: 'draft',
    relatedDocumentType: '0',
    createdStockOutDetailCommandList: [
      { stockOutQuantity: '2.5', relationNo: savedRequest.relationNo },
      { materialNo: 'M-2001', stockOutQuantity: '100', relationNo: savedRequest.relationNo },
    ],
  })

  await touch(card(page, '草稿'))
  await field(page, '申请数量', 1).fill('80')
  const submittedRequest = await sentTo(page, /update-stock-out$/, () => tap(page, '提交'))
  // The first quantity is not touched after the draft is opened, so 2.5 shows that saved values
  // survive, and 80 that the change replaces 100.
  expect(submittedRequest).toMatchObject({
    status: 'todo',
    relationNo: savedRequest.relationNo,
    updatedStockOutDetailCommandList: [{ stockOutQuantity: '2.5' }, { stockOutQuantity: '80' }],
  })
  await expect.poll(() => card(page, submittedRequest.stockOutNo).textContent()).toContain('待出库')
})
