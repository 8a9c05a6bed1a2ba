/*
 * Drives the delivery pages in a browser as a user would, with a fake device and a backend whose
 * answers can be held back, made to fail or replaced. Most flows start at the list, add products
 * through createDelivery, work on batches and quantities, and submit. The outcome is read from the
 * messages, the field values and the bodies sent to the service. Deliveries that need particular
 * stored data are opened directly in edit mode, with replies set before the page opens.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { button, choice, field, message, pause, pick, scan, tap } from '@/testing/phone'
import type { Account } from '@/testing/signInAs'

const app = useApp()
/**
 * Codes put here are read when a scan button of a line is tapped, whereas the imported scan
 * delivers labels to the page itself, which then has to find the line.
 */
const device = useFakeHost()
const list = '/pages/_arvelin/kzrcom/send-list/index'
/**
 * New and changed deliveries go to the same endpoint. The list is read anew at each call, so that
 * expect.poll can wait for a request.
 */
const requests = () => app.backend.sent('DeliverOrder/createByCustomer') as Record<string, unknown>[]
/**
 * Without a material number the key drops out of the JSON, and the label names only its batch.
 */
const label = (batchNo: string, materialNo?: string) => JSON.stringify({ batchNo, materialNo })
const radio = (name: string | RegExp, at = 0) => page.getByRole('radio', { name }).nth(at)

/** Opens a new delivery and adds these products, each in its default warehouse. */
async function createDelivery(account: Account, customer: RegExp, ...products: string[]) {
  await app.open(list, account)
  await tap('新增')
  await radio(customer).click()
  await page.getByRole('tab', { name: /销售产品/ }).click()
  await tap('添加产品')
  for (const code of products) await choice(new RegExp(code)).click()
  await tap('确认')
  // Waiting for the warehouse field makes sure that the products have reached the form before a
  // test goes on.
  await expect.element(field('发货仓库')).toBeVisible()
}

test('goods are delivered by large packages, from a chosen batch with an extra quantity and from a scanned one', async () => {
  // Large packages are not limited by the stock.
  app.failOnce('queryDeliverOrderStockNumByStorage')
  // The failure has to be set up before this call, because adding a product already looks up the
  // stock of its default warehouse.
  await createDelivery('arvelin-b', /恒达/, 'M-1001')
  await tap('手动添加')
  await message('请选择发货方式')
  await radio('按大包').click()
  // Scanning checks the same required fields as choosing by hand, and does so before a code is
  // read. The way of sale is set by now, so the next missing field is reported.
  await tap('扫码添加')
  await message('请输入每大包')
  await field('每大包').fill('10')

  await tap('手动添加')
  await choice(/P26120001/).click()
  // Ticking a batch enters all of it: 702 packets of 0.25 kg are 175.5 kg.
  await expect.element(field('出库包数')).toHaveValue('702')
  await field('出库包数').fill('40')
  // 40 + 663 = 703 packets, one more than the batch has. The extra part may be 165.5 kg, but 663
  // packets weigh 165.75 kg.
  await field('多发包数').fill('663')
  await field('客户克重').fill('240')
  await tap('确 认')
  await message('批次P26120001：出库数量与多发数量之和不能大于可用库存')
  await field('多发包数').fill('4')
  await tap('确 认')
  // 40 packets at 10 to a large package are 4, and the 4 extra packets are 0.4.
  await expect.element(field('本次发货数量')).toHaveValue('4 大包')
  await expect.element(field('多发数量')).toHaveValue('0.4 大包')

  device.codes = [label('P26120002')]
  await tap('扫码添加')
  // The scanned batch is added whole with its 822 packets, and the first one keeps its 40: (40 +
  // 822) / 10 = 86.2.
  await expect.element(field('本次发货数量')).toHaveValue('86.2 大包')
  await tap('提交')
  await message('操作成功')
  // The amount covers the 86.2 large packages without the extra 0.4. The customer's grammage of
  // 240 is sent along, but the 10 kg still come from the 250 g of the batch.
  await expect.poll(requests).toMatchObject([
    {
      custCode: 'KH-001',
      omSettlecurrency: 'CNY',
      omDeliverProductInfoList: [
        {
          omProductmodel: 'M-1001',
          saleMethod: 'byLargePackage',
          packageAmount: '10',
          omDeliverquantity: 86.2,
          omDeliverMultipleQuantity: 0.4,
          omTaxDeliverAmount: 590.47,
          batchNoList: [
            { batchNo: 'P26120001', quantity: 10, unitNum: '40', multipleQuantity: 1, customGrammage: '240' },
            { batchNo: 'P26120002', quantity: 205.5, unitNum: 822 },
          ],
        },
      ],
    },
  ])
  await expect.element(page.getByText('待出库').first()).toBeVisible()
})

test('for goods sold by the kilogram, the extra quantity follows the batches, whatever quantity was typed', async () => {
  await createDelivery('arvelin-b', /恒达/, 'M-1001')
  await radio('按公斤').click()
  await scan(label('P26120001', 'M-1001'))
  const setExtraQuantity = async (quantity: string) => {
    await tap('修改')
    await field('出库数量').fill('10')
    await field('多发数量').fill(quantity)
    await tap('确 认')
  }
  await setExtraQuantity('2')
  // 9.5 differs from the 10 of the batch, so from here on the quantity counts as typed and later
  // changes to the batches leave it alone. The extra quantity is still taken from them.
  await field('本次发货数量').fill('9.5')
  await setExtraQuantity('0')
  await expect.element(field('多发数量')).not.toBeInTheDocument()
  await setExtraQuantity('2')
  await expect.element(field('多发数量')).toHaveValue('2 千克')
  await pick(field('发货仓库'), '线边仓')
  await tap('提交')
  await message('操作成功')
  // Another warehouse drops the batches and with them the extra quantity, but the typed 9.5 stays.
  const lines = [{ omDeliverquantity: 9.5, omDeliverMultipleQuantity: 0, batchNoList: [] }]
  await expect.poll(requests).toMatchObject([{ omDeliverProductInfoList: lines }])
})

test('labels scanned in quick succession reach their lines, whatever was typed or changed before the answers arrive', async () => {
  await createDelivery('arvelin', /恒达/, 'M-1001', 'M-1002')
  const [steel, aluminium] = [field('本次发货数量'), field('本次发货数量', 1)]
  // Only the answer for this batch is held back, so the later labels can overtake it.
  const release = app.hold('queryBatchNoStorage', 'P26120001')
  await scan(label('P26120001', 'M-1001'), label('P26120002', 'M-1001'), label('P26120003', 'M-1002'))
  await expect.element(aluminium).not.toHaveValue('0')
  // Each line has its own queue. The second label of this line waits behind the first, while the
  // other product already has its batch.
  await expect.element(steel).toHaveValue('0')
  release()
  // 175.5 + 205.5 = 381, so neither batch was lost or entered twice.
  await expect.element(steel).toHaveValue('381 千克')

  // The first batch is delivered in part, also after further scans.
  await tap('修改')
  await field('出库数量').fill('50')
  await tap('确 认')
  // 50 + 205.5 = 255.5. The quantity follows the batches, as nothing else was typed.
  await expect.element(steel).toHaveValue('255.5 千克')
  // The first code is already on the line and the second is unknown to the service. Neither may
  // change the line, and above all the part of 50 must not turn back into the whole batch.
  device.codes = [label('P26120001'), label('P2')]
  await tap('扫码添加')
  await message('批次P26120001已添加')
  await tap('扫码添加')
  await message('该物料下不存在该批次')
  await expect.element(steel).toHaveValue('255.5 千克')
  await tap('删除批次P26120002')
  await tap('确定')
  await expect.element(steel).toHaveValue('50 千克')

  // The batch is in the warehouse that was replaced before the answer arrived.
  const releaseLate = app.hold('queryBatchNoStorage', 'P26120002')
  await scan(label('P26120002', 'M-1001'))
  await pick(field('发货仓库'), '线边仓')
  // The message appears while the answer is still held back, so the user need not wait for it to
  // learn that the scan is void.
  await message('批次P26120002未添加，请重新扫描')
  releaseLate()
  // The field shows 0 already, so the late answer gets time to arrive. Without the pause the next
  // check would pass even if the batch were still added.
  await pause()
  await expect.element(steel).toHaveValue('0')
  await steel.fill('37')
  await tap('提交')
  await message('所选仓库可用库存不足！')
  // No polling here: the message has been shown, and nothing may have been sent by then.
  expect(requests()).toEqual([])
})

test('another customer empties the form, a warning is accepted, and the delivery is changed, cancelled and deleted', async () => {
  const row = (text: string | RegExp) => page.getByRole('article').filter({ hasText: text }).first()
  await createDelivery('arvelin', /恒达/, 'M-2001')
  await page.getByRole('tab', { name: '基本信息' }).click()
  await tap('编辑')
  await tap('选择联系人')
  await tap('确定', 1)
  await tap('确定')
  await message('章经理')
  await field('客户名称').click()
  await radio(/联创/).click()
  // Contact and products belong to the former customer. Both are gone, which is why submitting
  // asks for products below.
  await expect.element(page.getByText('章经理')).not.toBeInTheDocument()
  // The customer has a credit limit, so the currency is fixed.
  await field('结算货币').click()
  await expect.element(button('确定')).not.toBeInTheDocument()
  await tap('提交')
  await message('请添加产品信息')

  await tap('添加产品')
  await choice(/M-2001/).click()
  await tap('确认')
  // The stock of the default warehouse is looked up too.
  await expect.element(page.getByText(/可用库存 [1-9]/)).toBeVisible()
  // With this lookup failing, the stock of the new warehouse is unknown, and exceedsStock lets a
  // line with unknown stock pass.
  app.failOnce('queryDeliverOrderStockNumByStorage')
  await pick(field('发货仓库'), '成品仓')
  await field('本次发货数量').fill('10.6')
  await tap('提交')
  // The first submit only rounds 10.6 up to 11 and stops, so that the user can check the figure.
  // It takes another submit to go on.
  await message('本次发货数量已调整为11，请核对')
  await tap('提交')
  // This message is shown instead of the one about updated content.
  await message('所选仓库可用库存不足！')
  await expect.element(page.getByText('可用库存 0 件')).toBeVisible()
  await tap('提交')
  await message('所选仓库可用库存不足！')
  await pick(field('发货仓库'), '原料仓')
  await tap('提交')
  await message(/应收款已超过信用额度，是否继续？/)
  await tap('取消')
  await field('本次发货数量').fill('12')
  await tap('提交')
  await message(/是否继续？/)
  await tap('确定')
  await message('操作成功')
  // The first request is the one whose warning was declined, the second has the quantity 12, and
  // the third repeats it with the flag after the user agreed. The submits stopped by rounding or
  // by the stock are not among them.
  await expect.poll(() => requests().map(({ examineFlag }) => examineFlag)).toEqual(['', '', true])

  // The order number is already part of the first, declined request, and the delivery is found in
  // the list under it.
  const { omDeliverorder } = requests()[0] as { omDeliverorder: string }
  await row(omDeliverorder).click()
  await expect.element(row(omDeliverorder)).toHaveTextContent('待出库')
  await field('备注').fill('走货梯')
  await tap('提交')
  await message(/是否继续？/)
  await tap('确定')
  await message('操作成功')
  // A change is told from a new delivery by its id, which must not be empty. The number stays the
  // same.
  await expect.poll(() => requests().at(-1)).toMatchObject({ id: expect.stringMatching(/./), omDeliverorder, remark: '走货梯' })

  await row(omDeliverorder).click()
  await tap('取消发货')
  await page.getByPlaceholder('请填写取消原因').fill('客户改期')
  await tap('确定')
  await message('确定取消发货预约？')
  await tap('确定')
  await message('取消成功!')
  await expect.poll(() => app.backend.sent('cancelDeliverOrder')).toEqual([{ omDeliverorder, omCancelReason: '客户改期' }])
  await expect.element(row(omDeliverorder)).toHaveTextContent('已取消')
  await row(omDeliverorder).click()
  // The form has to be visible first, since the missing buttons would prove nothing on a page that
  // is still loading.
  await expect.element(field('客户名称')).toBeVisible()
  await expect.element(button('提交')).not.toBeInTheDocument()
  await expect.element(button('取消发货')).not.toBeInTheDocument()
  history.back()
  await row(omDeliverorder).getByRole('button', { name: '删除' }).click()
  await tap('确定')
  await message('删除成功')
  await expect.element(row(omDeliverorder)).not.toBeInTheDocument()
})

test('goods that are booked for a delivery stay available to it, although the stock does not include them', async () => {
  const batch = { id: 'b1', batchNo: 'B1', shelfModelId: 12, quantity: '19.750000' }
  const line = {
    omProductmodel: 'M-9',
    omDeliverquantity: '19.750000',
    omDeliverstock: 'W102',
    stockNum: 5,
    batchNoList: [batch],
  }
  const head = { id: 7, omDeliverorder: 'FH7', omState: 'forout', custCode: '9', custName: '老客户', omDeliverdate: '2026-12-01' }
  app.backend.reply('querySingleDeliverOrderInfo', { ...head, omSettlecurrency: 'CNY', deliverProductList: [line] })
  // The id is text here and a number in the stored batch, and both have to be taken for the same
  // batch.
  app.backend.reply('queryBatchNoStorage', [{ batchNo: 'B1', shelfModelId: '12', availableQuantity: 5 }])
  app.backend.reply('createByCustomer', null)
  await app.open(`${list.replace('index', 'send-add')}?itemObj={"addOrEdit":"edit","omDeliverorder":"FH7"}`, 'arvelin')
  await page.getByRole('tab', { name: /销售产品/ }).click()
  // The limit is 5 in stock plus 19.75 booked, so 24.75 is allowed. Entering 10 first shows that
  // the limit rests on the stored delivery and not on the figure entered last.
  for (const quantity of ['10', '24.75']) {
    await tap('修改')
    await field('出库数量').fill(quantity)
    await tap('确 认')
    await expect.element(field('本次发货数量')).toHaveValue(quantity)
  }
  await tap('修改')
  await field('出库数量').fill('24.76')
  await tap('确 认')
  await message(/出库数量不能大于可用库存/)
  // The refused entry leaves the batch page open, so the figure is corrected in place.
  await field('出库数量').fill('10')
  await tap('确 认')
  await tap('提交')
  await message('操作成功')
  await expect.poll(requests).toMatchObject([{ omDeliverProductInfoList: [{ omDeliverquantity: 10 }] }])
})

test('a stored delivery can be changed, even if the service omits fields or sends numbers', async () => {
  // Names and batches are null, the warehouse is a number and the quantity is text with six
  // decimals. The form has to cope with each of them.
  const line = { omProductmodel: 'M-9', omProductname: null, omDeliverquantity: '3.000000', omDeliverstock: 5, batchNoList: null }
  const storedDelivery = {
    id: 7,
    omDeliverorder: 'FH7',
    omState: 'forout',
    custCode: '9',
    custName: '老客户',
    omDeliverdate: '2026-12-01',
  }
  app.backend.reply('querySingleDeliverOrderInfo', { ...storedDelivery, omSettlecurrency: 'CNY', deliverProductList: [line] })
  app.backend.reply('queryDeliverStockList', [{ sgCode: 5, sgName: '五号仓' }])
  // The second batch has neither a number nor a quantity, and must not keep the list from being
  // shown.
  app.backend.reply('queryBatchNoStorage', [{ batchNo: 'B1', availableQuantity: '4.500000' }, { shelfModelId: 12 }])
  app.backend.reply('createByCustomer', null)
  await app.open(`${list.replace('index', 'send-add')}?itemObj={"addOrEdit":"edit","omDeliverorder":"FH7"}`, 'arvelin')
  await page.getByRole('tab', { name: /销售产品/ }).click()
  await expect.element(field('发货仓库')).toHaveValue('五号仓')
  await expect.element(field('本次发货数量')).toHaveValue('3')
  await tap('手动添加')
  await choice(/B1/).click()
  await tap('确 认')
  // The 4.5 of the chosen batch replaces the stored 3.
  await expect.element(field('本次发货数量')).toHaveValue('4.5')
  await tap('修改')
  await expect.element(field('出库数量')).toHaveValue('4.5')
  await tap('确 认')
  await tap('提交')
  await message('操作成功')
  await expect
    .poll(requests)
    .toMatchObject([
      { id: 7, omDeliverorder: 'FH7', omDeliverProductInfoList: [{ omDeliverquantity: 4.5, batchNoList: [{ batchNo: 'B1' }] }] },
    ])
})
