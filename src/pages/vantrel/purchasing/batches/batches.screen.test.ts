/*
 * Drives the arrival and delivery note screens as a user would, and checks the messages shown as
 * well as the bodies sent. A test usually opens a new document, enters batches in the panel behind
 * a line's batch button, and then reads the latest body that reached the backend. Replies can be
 * held back, to see what happens while a generated number is still on its way, or replaced by
 * prepared data. Some tests also call the service as a colleague, so that the stored document
 * differs from the open one.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import type { PurchaseArrival } from '@/business/purchasing/records'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, panel, pause, pick, tap } from '@/testing/phone'
import { callAsColleague } from '@/testing/warehouse'

const app = useApp()
const sentArrivals = (ending: string) => app.backend.sent(ending) as PurchaseArrival[]
/**
 * Undefined while no such request has been sent, so `expect.poll` can go on retrying until the
 * body is there.
 */
const lineOf = (ending: string, at = 0) => sentArrivals(ending).pop()?.purchaseArrivalDetailInfoVOS?.[at]

/** Opens the first new document of a list, at its lines. */
async function openNew(list: string) {
  await app.open(`/pages/vantrel/kzrimc/${list}/index`, 'vantrel')
  await page.getByText('新建').first().click()
  await page.getByRole('tab', { name: '物料明细' }).click()
}
/**
 * Matches a generated number, or the prompt that stands in its place while there is none. `OWN-1`
 * and `P-LABELLED` do not match, since a digit must follow the prefix; the tests look for those by
 * their text.
 */
const batchButton = (at = 0) => page.getByRole('button', { name: /^(P|SG)\d|请填写批次号/ }).nth(at)

test('batches of an arrival: a late generated number, an excessive total, and a panel closed without saving', async () => {
  // Held before the document is opened, because opening it already asks for the number.
  const releaseNumber = app.hold('getSerialApi')
  await openNew('purchaseArrival')
  await expect.element(batchButton()).toHaveTextContent('请填写批次号')
  await tap('保存')
  // Gives a request that should not be sent the time to show up, as an immediate check for an
  // empty list would prove nothing.
  await pause()
  expect(sentArrivals('updateArrivalAndDetail')).toEqual([])
  releaseNumber()
  await expect.element(batchButton()).toHaveTextContent(/^P\d+$/)
  const generatedNumber = batchButton().element().textContent!.trim()

  await batchButton().click()
  await expect.element(field('批次号')).toHaveValue(generatedNumber)
  // The line starts with a delivered quantity of 30, but the batches are measured against the 80
  // kg of the order.
  await field('批次数量').fill('20')
  const nextButton = button('确定并下一项')
  await nextButton.click()
  await message('已加 20 / 80 千克')
  // The next batch gets a fresh number from the service. The field is empty in between, so both
  // checks are needed: it must be filled, and with something else.
  await expect.element(field('批次号')).not.toHaveValue('')
  await expect.element(field('批次号')).not.toHaveValue(generatedNumber)
  await expect.element(nextButton).toBeEnabled()
  // 20 + 60.5 = 80.5 is more than the 80 ordered, and the allowance is 0 %, so the panel stays
  // open with its input.
  await field('批次数量').fill('60.5')
  await tap('确定')
  await message('总数量超出允许范围,超收比例为0%!')
  await tap('关闭')
  await message('有内容还没有保存，离开后将丢失。')
  await tap('仍要离开')
  // The line is unchanged.
  await expect.element(field('送货数量')).toHaveValue('30')
  await expect.element(batchButton()).toHaveTextContent(generatedNumber)

  // The discarded panel left nothing behind, so the first batch is entered again from the start.
  await batchButton().click()
  await field('批次数量').fill('20')
  await nextButton.click()
  await expect.element(nextButton).toBeEnabled()
  await tap('已加批次号')
  await tap('编辑')
  const addedPanel = panel('已加批次号')
  await addedPanel.getByRole('textbox', { name: '批次数量' }).fill('12.345')
  // Leaving the field is what fits the quantity to its two decimals: 12.345 becomes 12.34, not
  // 12.35.
  await userEvent.tab()
  await message('批次数量已调整为12.34，请核对')
  await addedPanel.getByRole('textbox', { name: '属性组' }).click()
  await panel('选择属性组').getByRole('button', { name: '确定' }).click()
  await message('炉号: 请填写内容')
  await field('炉号').fill('L-09')
  // With the required furnace number filled in, the second grade replaces the first, because the
  // grade takes a single choice. It is sent as the value 2.
  await choice('一级品').click()
  await choice('二级品').click()
  await panel('选择属性组').getByRole('button', { name: '确定' }).click()
  await addedPanel.getByRole('button', { name: '保存' }).click()
  await message('炉号：L-09，等级：二级品')
  await addedPanel.getByRole('button', { name: '关闭' }).click()
  // A batch that is still in the fields is saved too.
  await field('批次数量').fill('7')
  await tap('确定')
  // A line with batches takes its quantity from their total, so there is no longer a field to type
  // it in.
  await expect.element(field('送货数量')).not.toBeInTheDocument()
  // The body has 12.34 + 7 = 19.34 as its quantities. The first batch keeps the generated number,
  // and its middle property was left open, so `{}` accepts whatever is sent there.
  await tap('保存')
  await expect
    .poll(() => lineOf('updateArrivalAndDetail'))
    .toMatchObject({
      convertShipQuantity: 19.34,
      shipQuantity: 19.34,
      arrivalQuantity: 19.34,
      batchNoInfoList: [
        {
          batchNo: generatedNumber,
          quantity: 12.34,
          batchNoPropertyItemList: [{ projectValue: 'L-09' }, {}, { projectValue: '2' }],
        },
        { quantity: 7, batchNoPropertyItemList: [] },
      ],
    })
})

test('a generated batch number stays while lines are added, but does not count as unsaved input', async () => {
  await openNew('purchaseArrival')
  await expect.element(batchButton()).toHaveTextContent(/^P\d+$/)
  const generatedNumber = batchButton().element().textContent!.trim()
  await tap('添加物料')
  await choice('M-1001').first().click()
  await tap('确认')
  await expect.element(batchButton(1)).toHaveTextContent(/^P\d+$/)
  // Adding a line triggers another lookup, but lines that have a number are skipped when new ones
  // are assigned.
  await expect.element(batchButton()).toHaveTextContent(generatedNumber)
  // The list appears at once, without the question about unsaved content that the first test has
  // to answer.
  await back()
  await expect.element(button('送检')).toBeVisible()
})

test('a batch number stored by a colleague replaces the one generated here', async () => {
  await openNew('purchaseArrival')
  await expect.element(batchButton()).toHaveTextContent(/^P\d+$/)
  // A local change that is not saved yet. It must survive the conflict below, which is why W102 is
  // expected in the final body.
  await pick(page.getByText('原料仓'), '成品仓')
  const { list } = (await callAsColleague(app, 'purchaseArrival/getList', { status: 'newing' })) as { list: PurchaseArrival[] }
  const storedArrival = (await callAsColleague(app, `purchaseArrival/info/${list[0].id}`, {})) as PurchaseArrival
  const lines = storedArrival.purchaseArrivalDetailInfoVOS!.map(line => ({ ...line, batchNo: 'P-LABELLED' }))
  // Stores another number behind the back of the open document, which still shows its generated
  // one.
  await callAsColleague(app, 'purchaseArrival/updateArrivalAndDetail', { ...storedArrival, purchaseArrivalDetailInfoVOS: lines })
  // The first attempt ends in a conflict: the stored number is taken over, and the user has to
  // look at it before saving again. That works because the number on the line is one that this
  // screen generated.
  await tap('保存')
  await message('内容刚刚更新，请核对后再提交')
  await message('P-LABELLED')
  await tap('保存')
  await expect.poll(() => lineOf('updateArrivalAndDetail')).toMatchObject({ batchNo: 'P-LABELLED', storageCode: 'W102' })
})

test('each line of a delivery note gets its own batch number, which does not overwrite one entered meanwhile', async () => {
  await openNew('supplierDeliveryManage')
  await field('送货数量').fill('2')
  // Held after the document was opened, so the first line has its number and just the added line
  // waits.
  const releaseNumber = app.hold('getSerialApi')
  await tap('添加物料')
  await choice('M-2002').first().click()
  await tap('确认')
  await batchButton().click()
  // Ordered in boxes: 7 of 12 are open, and 1.2 more can be delivered, which is 10 % of the order.
  await field('批次号').fill('OWN-1')
  // 9 boxes exceed the limit of 7 + 1.2 = 8.2, while the 7.8 entered later stay within it.
  await field('批次数量').fill('9')
  releaseNumber()
  // The late number needs time to arrive; otherwise the field would keep `OWN-1` simply because
  // nothing had happened yet.
  await pause()
  await expect.element(field('批次号')).toHaveValue('OWN-1')
  await tap('确定')
  await message('总数量超出允许范围,超收比例为10%!')
  await field('批次数量').fill('7.8')
  await tap('确定')
  await message('OWN-1')
  await tap('打印')
  await message('请先保存，再打印')

  await tap('送货')
  await expect.element(button('新增送货单')).toBeVisible()
  // The first line keeps the 2 typed before the second was added. In the second, 7.8 boxes of 50
  // pieces make a `shipQuantity` of 390.
  expect(lineOf('vendor/updateArrivalAndDetail', 0)).toMatchObject({ itemCode: 'M-2004', convertShipQuantity: 2 })
  expect(lineOf('vendor/updateArrivalAndDetail', 1)).toMatchObject({
    batchNo: 'OWN-1',
    convertShipQuantity: 7.8,
    shipQuantity: 390,
    convertArrivalQuantity: 7.8,
  })
})

test('if less arrives than announced, the batches are corrected to the counted quantity', async () => {
  await app.open('/pages/vantrel/kzrimc/purchaseArrival/index', 'vantrel')
  const { list } = (await callAsColleague(app, 'purchaseArrival/getList', { pageSize: 50 })) as { list: PurchaseArrival[] }
  const { id, arrivalNo } = list.find(({ status, arrivalConfirm }) => status === 'delivery' && arrivalConfirm === 'Y')!
  const storedArrival = (await callAsColleague(app, `purchaseArrival/info/${id}`, {})) as PurchaseArrival
  // Builds a line of 110 announced and 110 counted, with one batch for each quantity given. Null
  // stands for a batch whose quantity is not known.
  const lineWith = (lineId: number, quantities: (number | null)[]) => ({
    ...storedArrival.purchaseArrivalDetailInfoVOS![0],
    id: lineId,
    batchControl: 1,
    convertShipQuantity: 110,
    arrivalQuantity: 110,
    batchNo: quantities.map((_, at) => `P${lineId}${at}`).join(),
    batchNoInfoList: quantities.map((quantity, at) => ({ batchNo: `P${lineId}${at}`, quantity })),
  })
  // The service knows only the number of the last batch.
  const lines = [lineWith(1, [110]), lineWith(2, [60, 50]), lineWith(3, [null])]
  // The three lines cover a batch that holds the whole line, a real split of 60 and 50, and a
  // batch without a quantity.
  app.backend.reply(`purchaseArrival/info/${id}`, { ...storedArrival, purchaseArrivalDetailInfoVOS: lines })
  app.backend.reply('updateArrivalAndDetail', null)
  await page.getByText(arrivalNo).click()
  await page.getByRole('tab', { name: '物料明细' }).click()
  // The third line keeps its count of 110.
  for (const at of [0, 1]) await field('到货数量', at).fill('100')
  await tap('确认到货')
  // Only the split line is at fault, with 110 against 100. The single batch of the first line
  // equals the announced 110 and so follows the count, and the third line has a total of 0, which
  // is not compared.
  await message(/批次数量共110，与到货数量100不一致！/)
  expect(sentArrivals('updateArrivalAndDetail')).toEqual([])

  await batchButton().click()
  await message(/^已加 110 \/ 100/)
  await tap('已加批次号')
  await panel('已加批次号').getByRole('button', { name: '编辑' }).last().click()
  // 60 + 40 = 100 now agrees with the count. The count itself stays the text that was typed, since
  // 100 differs from the announced 110 and from the former total.
  await panel('已加批次号').getByRole('textbox', { name: '批次数量' }).fill('40')
  await panel('已加批次号').getByRole('button', { name: '保存' }).click()
  await panel('已加批次号').getByRole('button', { name: '关闭' }).click()
  await tap('确定')
  // On confirmation, batches that are not split receive the counted quantity: 100 in the first
  // line and 110 in the third. The announced 110 is sent unchanged.
  await tap('确认到货')
  await expect
    .poll(() => sentArrivals('updateArrivalAndDetail').pop()?.purchaseArrivalDetailInfoVOS)
    .toMatchObject([
      { convertShipQuantity: 110, convertArrivalQuantity: '100', batchNoInfoList: [{ quantity: 100 }] },
      { convertShipQuantity: 110, convertArrivalQuantity: '100', batchNoInfoList: [{ quantity: 60 }, { quantity: 40 }] },
      { convertArrivalQuantity: 110, batchNoInfoList: [{ quantity: 110 }] },
    ])
})

test('the counted quantity is sent in the unit of the order only, and a delivery note is printed only once it is saved', async () => {
  await app.open('/pages/vantrel/kzrimc/purchaseArrival/index', 'vantrel')
  await page.getByText('洛阳轴承销售中心（华东区域授权经销商）').first().click()
  await page.getByRole('tab', { name: '物料明细' }).click()
  // 18 of the 20 announced have arrived. The count is sent as the text that was typed, while the
  // announced quantity stays 20.
  await field('到货数量').fill('18')
  await tap('确认到货')
  await expect
    .poll(() => lineOf('updateArrivalAndDetail'))
    .toMatchObject({ convertShipQuantity: 20, arrivalQuantity: '18', convertArrivalQuantity: '18' })

  await openNew('supplierDeliveryManage')
  await tap('保存')
  await message('操作成功')
  await page.getByRole('tab', { name: '基本信息' }).click()
  // Changing the address after saving makes the note unsaved again, so printing is refused until
  // the next save.
  await pick(field('收货地址'), /第二工厂/)
  await tap('打印')
  await message('请先保存，再打印')
  await tap('保存')
  await message('操作成功')
  await tap('打印')
  await expect.poll(() => app.backend.sent('queryTemplateList')).toHaveLength(1)
})
