/*
 * Checks the pages of customer returns and release orders in a browser, with replies from a
 * simulated backend. The documents are opened either from the approval centre or directly by
 * address, because the query decides whether the approval buttons appear. Replies set in a test
 * must be in place before the page is opened.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, message, panel, tap } from '@/testing/phone'

const app = useApp()
const approverQuery = 'appId=t7&processId=p7&isApproval=1'
const open = (address: string) => app.open(`/pages/lumbrisk/kzriom/${address}`, 'lumbrisk')
const centre = (index = 0) => app.open(`/pages/lumbrisk/approval/index?index=${index}`, 'lumbrisk')
const tab = (name: RegExp) => page.getByRole('tab', { name })

test('an approver sees all data of a return, which is read-only after the decision', async () => {
  await centre()
  await page.getByText('TH2612002').click()
  await message('审批信息')
  await tab(/退货产品 2/).click()
  await message('通电后控制面板无显示')
  await tap(/合计/)
  await expect.element(panel('合计')).toHaveTextContent('退货数量(主)2退货金额含税(元)28,928')
  await tap('关闭')
  await tap('通过')
  await tap('确定')
  await message('操作成功')
  // The page asks once, with the number of the return only. The approval data of the address is
  // not sent along.
  await expect.poll(() => app.backend.sent('queryReturnInfo')).toEqual([{ returnNo: 'TH2612002' }])

  await centre(1)
  await page.getByText('TH2612002').click()
  await message('审批信息')
  await expect.element(button('通过')).not.toBeInTheDocument()
})

test('a return shows amounts only to users with that permission, and an approval only if there is one', async () => {
  const stored = { omReturnNo: 'TH7', omState: 'waitAudit', custName: null, omTaxSaleAmount: 90, approvalInstanceId: 'a7' }
  app.backend.reply('queryReturnInfo', { ...stored, returnProductList: [{ omProductname: '退回的支架', omTaxReturnAmount: 90 }] })
  // The stored amounts of 90 still arrive with the reply, so it is the page that has to hide them.
  app.backend.reply('queryViewAuth', false)
  // The two numbers differ on purpose: the request below must carry TH7, so `returnNo` takes
  // precedence over `businessKey`.
  await open(`returnOrder/detail?returnNo=TH7&businessKey=TH8&${approverQuery}`)
  await expect.element(button('拒绝')).toBeVisible()
  for (const hidden of [/合计/, /销售金额/, /审批信息/]) await expect.element(page.getByText(hidden)).not.toBeInTheDocument()
  expect(app.backend.sent('queryReturnInfo')).toEqual([{ returnNo: 'TH7' }])
  // The returned products are shown even if the customer is missing.
  await tab(/退货产品 1/).click()
  await message('退回的支架')
  await expect.element(page.getByText(/退货金额/)).not.toBeInTheDocument()

  // Opened without the data of a pending approval.
  await open('returnOrder/detail?returnNo=TH7')
  // The state is still "waitAudit", but without `isApproval` in the address there is no button for
  // a decision.
  await message('TH7')
  await expect.element(button('拒绝')).not.toBeInTheDocument()
  await open('returnOrder/detail')
  await message('缺少销售退货单号')
})

test('a release order shows exact totals and the progress of its approval', async () => {
  await centre()
  await page.getByText('SF2612005').click()
  await message('浙A·7K318')
  await expect.element(button('通过')).toBeVisible()
  await tap('审批信息')
  await expect.element(panel('审批信息')).toHaveTextContent(/发起人邓伟.*主管审批.*结束/)

  // Volumes come as number, text and null. Added as plain floating-point numbers, 0.1 and 0.2
  // would give 0.30000000000000004 instead of the expected 0.3.
  const lines = [{ preloadVolume: 0.1 }, { preloadVolume: '0.200000' }, { preloadVolume: null, preloadQuantity: 0 }]
  app.backend.reply('queryReleaseOrderInfo', { omState: 'waitAudit', releaseDetailDomainList: lines })
  await open('releaseOrder/detail?businessKey=SF7')
  await tap(/合计/)
  // None of the lines has a `releaseAmount`, so that total is 0 rather than blank.
  await expect.element(panel('合计')).toHaveTextContent('预装数量0预装体积0.3金额(元)0')
  await expect.element(page.getByText('false')).not.toBeInTheDocument()
  await expect.element(button('通过')).not.toBeInTheDocument()
  await open('releaseOrder/detail')
  await message('缺少放行单号')
})
