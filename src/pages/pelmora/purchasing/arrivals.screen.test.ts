/*
 * Runs the purchasing pages in a browser against a fake backend and a fake device. The tests scan
 * labels, deliver goods and confirm arrivals as a user would, then compare what the page shows
 * with the requests that the backend received. Replies that are held back or fail once stand for a
 * slow or broken connection, and have to be set up before the tap or scan that they should affect.
 */
import { samplePdf } from '@backend/pdf'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import type { PurchaseArrival } from '@/business/purchasing/records'
import { useFakeHost } from '@/kit/device/fake'
import { countShownErrors } from '@/kit/notices/toast'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, scan, tap } from '@/testing/phone'
import { usePurchasing } from '@/testing/purchasing'

const app = useApp()
const device = useFakeHost()
const { arrivals, line } = usePurchasing(app)
const open = (screen: string) => app.open(`/pages/_pelmora/kzrfmc/purchaseArrival/${screen}`, 'pelmora')
const sentBodies = (ending: string) => app.backend.sent(ending)

test('if two numbers are scanned in quick succession, the last one opens, and stays as a visible filter', async () => {
  await open('index')
  const [first, second] = (await arrivals()).map(({ arrivalNo }) => arrivalNo)
  await expect.element(choice(first)).toBeVisible()
  // Holds the answer for the first number until the page of the second is open, so that the late
  // answer would show if it could still take over.
  const releaseList = app.hold('purchaseArrival/getList', first)
  await scan(first, second)
  await message('订单剩余数量')
  releaseList()
  expect(location.hash).toContain(`arrivalNo=${second}&isCreate=false`)
  await back()
  await expect.element(choice(second)).toBeVisible()
  await expect.element(choice(first)).not.toBeInTheDocument()
  // The filter can be seen and removed, and the first arrival is listed again afterwards.
  await tap(`清除到货单号：${second}`)
  await expect.element(choice(first)).toBeVisible()

  // A record with an order code is searched by `searchKey`, so the query has no `orderNo`.
  await scan('{"orderCode":"CD26121022"}')
  await expect.element(line('M-2001')).toBeVisible()
  const lastQuery = sentBodies('getDetailListByArrival').pop()
  expect(lastQuery).toMatchObject({ searchKey: 'CD26121022', purchaseType: '' })
  expect(lastQuery).not.toHaveProperty('orderNo')
})

test('delivered goods go into stock at once, and a handheld offers to print their labels', async () => {
  app.backend.reply('purchaseOrder/getDetailListByArrival', {
    list: [
      {
        orderNo: 'CD26121022',
        rowIndex: 10,
        itemCode: 'M-2001',
        unitMeasure: 2,
        detailOrderQuantity: 10,
        detailArrivalQuantity: 3.333,
        batchNo: 'P7',
        stoveBatchNo: 'L9',
      },
    ],
    total: 1,
  })
  await open('chooseOrders')
  // 10 ordered less 3.333 arrived leaves 6.667, shown and later sent as 6.67.
  await expect.element(field('送货数量')).toHaveValue('6.67')
  await message('P7 / L9')
  await line('M-2001').click()
  // Set only now, since the list had to load once for the line to be chosen. The failure must not
  // keep the delivery from reaching the question about printing.
  app.failOnce('getDetailListByArrival')
  await tap('送货')
  await message(/^到货单：/)
  await expect
    .poll(() => sentBodies('createAutoByPurchaseOrder'))
    .toEqual([
      expect.objectContaining({
        status: 'delivery',
        purchaseArrivalDetailInfoVOS: [expect.objectContaining({ shipQuantity: 6.67, batchNo: 'P7', stoveBatchNo: 'L9' })],
      }),
    ])
  const [{ arrivalNo }] = await arrivals()
  await message(`到货单：${arrivalNo}`)
  await expect.element(line('M-2001')).not.toBeChecked()
  await tap('打印')
  await tap('批次标签 60×40')
  await tap('确定')
  // The earlier tap on the same text accepted the question; this one starts the print after the
  // template was chosen.
  await tap('打印')
  await expect.poll(() => device.printed.length).toBe(1)
  expect(await device.printed[0].text()).toBe(samplePdf())

  // From here on the device is no handheld, so the delivery ends with a message and a return to
  // the list, without a question about labels.
  device.model = 'Phone'
  await open('index')
  await tap('新增')
  await line('M-2001').click()
  await tap('送货')
  await message('入库成功！')
  await expect.element(button('新增')).toBeVisible()
})

test('an arrival that was counted on a handheld stays open, and shows the stored state', async () => {
  await open('index')
  // Needs an arrival in the sample data that is delivered and still has to be counted.
  const { arrivalNo } = (await arrivals()).find(({ status, arrivalConfirm }) => status === 'delivery' && arrivalConfirm === 'Y')!
  await page.getByText(arrivalNo).click()
  await field('到货数量').fill('18')
  // Taken before the tap, so that only errors caused by the confirmation would count.
  const previousRefusals = countShownErrors()
  await tap('确认到货')
  await message(`到货单：${arrivalNo}`)
  // The user has closed the arrival, so there is no message about a change by somebody else.
  expect(countShownErrors()).toBe(previousRefusals)
  await tap('取消')
  // Declining the labels leaves the page open, and the reloaded state offers neither the button
  // nor the field.
  await expect.element(button('确认到货')).not.toBeInTheDocument()
  await expect.element(field('到货数量')).not.toBeInTheDocument()
  const [{ status }] = sentBodies('updateArrivalAndDetail') as PurchaseArrival[]
  expect(status).toBe('confirmed')
  // Confirming must not send a separate request for the stock-in.
  expect(app.backend.calls.filter(({ path }) => path.includes('autoStockInByWeb'))).toEqual([])
})
