/*
 * Runs the customer picker of the order form in a browser against a faked backend. The tests
 * separate two kinds of filtering: typing narrows the customers already loaded, while Enter sends
 * the text to the service. Replies that fail, arrive late or ignore the text are simulated to
 * check that the list still fits what is in the search field.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { field, message, pause, tap } from '@/testing/phone'

const app = useApp()
const shownNames = () =>
  page
    .getByRole('radio')
    .elements()
    .map(row => row.querySelector('span')!.textContent)

test('loaded customers are filtered while the user types, and the service searches all of them on confirmation', async () => {
  const customer = { customerCode: 'K1', customerName: '杭州恒达', customerAbbr: 'HD', channelTypeCn: '内销', contact: null }
  const otherCustomers = [{ customerCode: 'K2', customerName: '苏州博瑞', customerAbbr: null }]
  // The service finds K1 by 'hengda', which occurs in neither of its names, so a hit for that text
  // can only come from the service. An empty text returns both customers and other texts return
  // null.
  app.backend.reply('Order/queryCustomerInfo', ({ query }: { query: { name: string } }) =>
    query.name === 'hengda' ? [customer] : query.name ? null : [customer, ...otherCustomers],
  )
  await app.open('/pages/_quondel/kzrmom/order-list/form/index?type=create', 'quondel')
  await field('客户').click()
  await expect.poll(shownNames).toEqual(['杭州恒达', '苏州博瑞'])
  await message('内销')

  const search = page.getByRole('searchbox').last()
  // Matches the short name 'HD' regardless of case, without Enter.
  await search.fill('hd')
  expect(shownNames()).toEqual(['杭州恒达'])
  await search.fill('hengda')
  await message('无客户信息')
  app.failOnce('Order/queryCustomerInfo')
  await userEvent.keyboard('{Enter}')
  await message('服务繁忙')
  await search.fill('')
  await expect.poll(shownNames).toEqual(['杭州恒达', '苏州博瑞'])

  // The reply for 'hengda' is held back until the text has changed to '苏州', so it must not replace
  // the list for the newer text.
  const release = app.hold('Order/queryCustomerInfo', 'hengda')
  await search.fill('hengda')
  await userEvent.keyboard('{Enter}')
  await search.fill('苏州')
  release()
  expect(shownNames()).toEqual(['苏州博瑞'])
  // No Enter this time: the late answer is still used for the text it belongs to.
  await search.fill('hengda')
  await expect.poll(shownNames).toEqual(['杭州恒达'])
  await page.getByRole('radio').click()
  await expect.element(field('客户渠道')).toHaveValue('内销')
  // The customer has no exchange rate, so the field stays empty instead of showing 0.
  await expect.element(field('汇率')).toHaveValue('')
  await tap('保存')
  await message('请选择 所属工厂')
})

test('the result is filtered by the search text if the service returns all customers', async () => {
  app.backend.reply('Order/queryCustomerInfo', [
    { customerCode: 'K1', customerName: '杭州恒达', customerAbbr: null },
    { customerCode: 'K2', customerName: '苏州博瑞', customerAbbr: 'BR' },
  ])
  await app.open('/pages/_arvelin/kzrcom/order-list/index', 'arvelin')
  await tap('新增')
  await page.getByRole('searchbox').last().fill('博瑞')
  await userEvent.keyboard('{Enter}')
  // One call comes from opening the picker and one from Enter.
  await expect.poll(() => app.backend.calls.filter(({ path }) => path.endsWith('queryCustomerInfo')).length).toBe(2)
  // Local filtering already gives the expected name before the second answer arrives, so the pause
  // lets that unfiltered answer take effect first.
  await pause()
  await expect.poll(shownNames).toEqual(['苏州博瑞'])
})
