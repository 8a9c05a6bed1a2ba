/*
 * Follows a sales order down to the steps of its work orders, with backend replies that include
 * missing values. Each page passes the chosen record on to the next, which queries by a field of
 * it.
 */
import type { BackendCall } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { message, tap } from '@/testing/phone'

const app = useApp()
const expectText = (text: string | RegExp) => expect.element(page.getByRole('main')).toHaveTextContent(text)

test('a sales order leads to its lines, their work orders, and the steps of these', async () => {
  // Eleven lines are one more than a page holds, so the last one needs a second query. The first
  // has no percentage and must show 0%.
  const lines = Array.from({ length: 11 }, (_, at) => ({
    omProductindex: at + 1,
    omProductname: `产品${at + 1}`,
    omStateCn: '进行中',
    completePercent: at ? 45.6 : null,
  }))
  app.backend.reply('queryOrderLinePage', ({ body }: BackendCall) => {
    const { pageNo } = body as { pageNo: number }
    return { list: lines.slice(10 * (pageNo - 1), 10 * pageNo), total: 11 }
  })
  const order = { orderCode: 'WO-1', orderStatus: '2', confirmNumber: 3, productionNumber: 12 }
  const processList = [
    { processName: '焊接', processPercent: 0.4567 },
    { processName: '包装', processPercent: null },
  ]
  app.backend.reply('queryProgressPage', {
    list: [
      { ...order, processList },
      { orderCode: 'WO-2', processList: null },
    ],
    total: 2,
  })

  await app.open('/pages/_ostrelk/kzrwwm/orderProcess/index', 'ostrelk')
  await page.getByText('SO2612007').click()
  await expectText(/产品1进行中生产进度0%.*产品10/)
  // Scrolling is repeated with each poll, until the end of the list is reached and the second page
  // is requested.
  await expect
    .poll(() => (page.getByRole('main').element().scrollTo(0, 1e6), app.backend.sent('queryOrderLinePage')))
    .toHaveLength(2)
  expect(app.backend.sent('queryOrderLinePage').pop()).toEqual({ omOrderExact: 'SO2612007', pageNo: 2, pageSize: 10 })

  await page.getByText('产品11').click()
  await expectText(/产品11进行中生产进度45.6%工单单号WO-1生产中工单进度3 \/ 12.*WO-2/)
  expect(app.backend.sent('queryProgressPage')).toEqual([{ orderLine: 11, pageNo: 1, pageSize: 10 }])
  await tap('展开')
  // The progress of a step is a fraction, so 0.4567 shows as 45.67%, whereas a line's 45.6 is
  // already a percentage.
  await message('45.67%')
  await message('包装')
})
