/*
 * Runs the delivery list in a browser against a fake backend and checks where a tap leads and what
 * the list asks for. The address after `#` shows which page opened with which query, and the
 * recorded requests show the search and filters. Both editions are covered because they build
 * different addresses.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { useDeliveries } from '@/testing/deliveries'
import { back, button, field, panel, pick, tap } from '@/testing/phone'

const app = useApp()
const { openList, sent } = useDeliveries(app)
const shownAddress = () => decodeURIComponent(location.hash)

// Only vantrel passes the state on in the address; in lumbrisk `type` alone separates editing from
// viewing.
test.each([
  ['vantrel', { draft: 'type=edit&state=draft', cancel: 'type=detail&state=cancel', forout: 'type=detail&state=forout' }],
  ['lumbrisk', { draft: 'type=edit', cancel: 'type=detail', forout: 'type=detail' }],
] as const)('drafts of %s open in the form, other deliveries read-only', async (edition, opens) => {
  // Each state gets its own id and number: draft is 900 and `FH-0`, forout is 902 and `FH-2`.
  const deliveries = Object.keys(opens).map((omState, at) => ({ id: 900 + at, omDeliverorder: `FH-${at}`, omState }))
  app.backend.reply('queryDeliverOrderPageList', { list: deliveries, total: 3 })
  await openList(edition)
  for (const { id, omDeliverorder, omState } of deliveries) {
    await page.getByText(omDeliverorder).click()
    const query = `${opens[omState as keyof typeof opens]}&id=${id}&deliverorder=${omDeliverorder}`
    await expect.poll(shownAddress).toContain(`/kzriom/order-deliver/form/index?${query}`)
    await back()
    // The next row can only be tapped once the list is shown again.
    await expect.poll(shownAddress).toMatch(/order-deliver\/index$/)
  }
})

test('deliveries can be searched and filtered, and lumbrisk has a separate page for ordered products', async () => {
  await openList('lumbrisk')
  await page.getByRole('searchbox').fill(' 恒达 ')
  await tap(/筛选/)
  await pick(field('发货状态'), '草稿')
  await panel('筛选').getByRole('button', { name: '关闭' }).click()
  await expect.element(button('清除草稿')).toBeVisible()
  // The spaces typed around the search text must not reach the service.
  await expect
    .poll(() => sent('queryDeliverOrderPageList').at(-1))
    .toMatchObject({ keyWord: '恒达', omState: 'draft', pageNo: 1 })
  await tap('新增')
  await tap('按订单发货')
  await tap('确定')
  await expect.poll(shownAddress).toMatch(/order-deliver\/orderForm\/index\?type=create$/)
  // Deliveries of ordered products cannot be saved as drafts.
  await expect.element(button('提交')).toBeVisible()
  await expect.element(button('保存')).not.toBeInTheDocument()
})
