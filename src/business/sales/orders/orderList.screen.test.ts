/*
 * Checks the order list in a browser: which page an order opens in, what a search sends, and
 * whether amounts are shown. Answers are replaced or held before the step that needs them, and
 * results are read from the address, the screen or the last recorded request. The last test goes
 * on from the list into the form, to see which requests editing a line has to wait for.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, field, message, panel, pick, tap } from '@/testing/phone'

const app = useApp()
const shownAddress = () => decodeURIComponent(location.hash)
const lastQuery = () => app.backend.sent('queryOrderList').at(-1)

test('an order opens in the form if it can be changed, and read-only while in approval', async () => {
  // States come as strings or numbers. State 2 opens for editing unless it has an
  // `approvalInstanceId`: the third entry gets id 902 and must lead to `type=detail&id=902`.
  const orders = [
    { omState: '0', opens: 'edit' },
    { omState: 2, opens: 'edit' },
    { omState: '2', approvalInstanceId: 7, opens: 'detail' },
    { omState: '3', opens: 'edit' },
    { omState: '1', opens: 'detail' },
    { omState: '4', opens: 'detail' },
  ].map((order, at) => ({ id: 900 + at, omOrder: `XS-${at}`, ...order }))
  app.backend.reply('Order/queryOrderList', { list: orders, total: orders.length })
  await app.open('/pages/_kelvarn/kzrom/salesOrders/index', 'kelvarn')
  for (const { id, omOrder, opens } of orders) {
    await page.getByText(omOrder).click()
    await expect.poll(shownAddress).toContain(`/kzrom/salesOrders/form/index?type=${opens}&id=${id}`)
    await back()
    // The end of the address is matched, since the form's address ends in `form/index`. Without
    // this wait the next tap could still hit the form.
    await expect.poll(shownAddress).toMatch(/salesOrders\/index$/)
  }
  await tap('新增')
  await expect.poll(shownAddress).toMatch(/salesOrders\/form\/index\?type=create$/)
})

test('orders can be searched and filtered, and amounts are only shown to users who may see them', async () => {
  await app.open('/pages/vantrel/kzriom/order-list/index', 'vantrel')
  await expect.element(page.getByText('含税金额').first()).toBeVisible()
  await page.getByRole('searchbox').fill(' 恒达 ')
  await tap(/筛选/)
  await pick(field('订单状态'), '草稿')
  await panel('筛选').getByRole('button', { name: '关闭' }).click()
  await expect.element(button('清除草稿')).toBeVisible()
  // The spaces around the keyword are removed, and the label 草稿 is sent as state '0'.
  await expect.poll(lastQuery).toMatchObject({ keyWord: '恒达', omState: '0', orderType: 0, pageNo: 1 })
  await expect.element(page.getByRole('article')).toHaveTextContent(/草稿/)

  app.backend.reply('Order/queryViewAuth', false)
  await app.open('/pages/vantrel/kzriom/order-list/index', 'vantrel')
  // An order must be visible first, or the missing amounts would prove nothing.
  await message(/^XS2612044$/)
  await expect.element(page.getByText('含税金额').first()).not.toBeInTheDocument()
})

test('editing a line waits for the decimal places of the currency, but not for other requests of the order', async () => {
  const answer = app.hold('queryCurrencyList')
  const answerLater = app.hold('queryRequiredApproval')
  await app.open('/pages/vantrel/kzriom/order-list/index', 'vantrel')
  await page.getByText('XS2612043').click()
  await page.getByRole('tab', { name: /销售产品/ }).click()
  await expect.element(page.getByText('加载中').first()).toBeVisible()
  await expect.element(button('编辑')).not.toBeInTheDocument()
  answer()
  await tap('编辑')
  await field('单价(含税)').fill('100/3')
  await tap('确定')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  // Released only after the editor has closed, which shows that the line was accepted while this
  // request was still open.
  answerLater()
  await tap('保存')
  // The calculation 100/3 is stored as its result, rounded to four decimal places.
  await expect
    .poll(() => app.backend.sent('Order/{id}').at(-1))
    .toMatchObject({
      omProductInfoList: [{ salesTaxUnitPrice: 33.3333, omTaxSaleAmount: 800 }, {}],
    })
})
