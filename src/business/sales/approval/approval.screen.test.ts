/*
 * Follows sales orders through the approval centre and the order page, from opening a waiting
 * order to changing its lines and approving it. Replies of the backend are replaced where a test
 * needs a certain state, a refusal or a lost answer, and this has to happen before the page asks
 * for them. Changed lines and the decision are sent separately, and the first must be finished
 * before the second is possible. The last tests cover orders that are read without being decided
 * on.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, field, message, tap } from '@/testing/phone'
import type { Account } from '@/testing/signInAs'
import { loadAsColleague } from '@/testing/warehouse'
import { vantrelSales } from '../editions/vantrel'

const app = useApp()
const tab = (name: string) => page.getByRole('tab', { name })

/** Finds the order that waits for the user in the approval centre, and opens its products. */
async function openWaiting(account: Account) {
  await app.open('/pages/approval/index', account)
  await page.getByText('销售订单').first().click()
  await tab('销售产品').click()
  await message('六角法兰面螺栓')
}
/**
 * Waits until the dialog has gone, so that the next tap reaches the page and not the dialog above
 * it.
 */
async function changeQuantity(to: string) {
  await tap('编辑')
  await field(/数量/).first().fill(to)
  await tap('确定')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
}

test.each([
  ['vantrel', 'vantrel/kzriom'],
  ['quondel', '_quondel/kzrmom'],
  ['bremoth', '_bremoth/kzrmom'],
  ['kelvarn', '_kelvarn/kzrom'],
  ['arvelin', '_arvelin/kzrcom'],
] as const)('the approval centre of %s opens the order, and approvers see its prices', async (account, folder) => {
  // The general right to view prices is refused, yet the approver must still see the amount.
  app.backend.reply('Order/queryViewAuth', false)
  await openWaiting(account)
  expect(location.hash).toContain(`/pages/${folder}/approval/order?processInstanceId=`)
  await message(/^￥5,842.67$/)
  await tab('订单信息').click()
  await message('订单交期')
})

test('an approver has to save changed lines before the decision', async () => {
  await openWaiting('vantrel')
  await expect.element(button('提交')).toBeDisabled()
  await changeQuantity('7')
  // Used twice: after the change, and again after a refused save, which must not unlock the
  // decision.
  const hasToSave = async () => {
    await tab('审批信息').click()
    await message('销售产品有改动，请先提交')
  }
  await hasToSave()

  const { data } = await vantrelSales.service.getList({ keyWord: 'XS2612031', pageNo: 1, pageSize: 1 })
  const { id } = data!.list![0]
  app.failOnce(`Order/${id}`)
  await tap('提交')
  await message('服务繁忙')
  await hasToSave()
  // Here the answer gets lost, unlike the refusal before. The page still has to report success,
  // and the single recorded order shows that it was not sent again.
  app.loseOnce(`Order/${id}`)
  await tap('提交')
  await message('操作成功')
  const sentOrders = () => app.backend.sent(`Order/${id}`)
  await expect
    .poll(sentOrders)
    .toEqual([expect.objectContaining({ operationCode: 'updateorder', omState: '2', omTaxSaleAmount: 5732.83 })])
  // Files are not on this page, and stay unchanged.
  expect(sentOrders()[0]).not.toHaveProperty('enclosureCrFormList')

  await tab('审批信息').click()
  await tap('通过')
  await tap('确定')
  await tab('已审批').click()
  await page.getByText('XS2612031').click()
  await tab('销售产品').click()
  // The amount from the changed lines is shown when the approved order is opened again, and its
  // lines now offer details instead of editing.
  await expect.element(page.getByText(/^￥5,732.83$/)).toBeVisible()
  await expect.element(button('详情')).toBeVisible()
})

test('an order that another approver has just changed has to be reviewed before it is approved', async () => {
  await openWaiting('quondel')
  await tab('审批信息').click()
  // Taken after the page has loaded, so the page holds the order without the new remark. The first
  // tap finds the difference and stops, and the second leads to the confirmation.
  const order = (await loadAsColleague(app, 'om/Order/auditDetail')) as object
  app.backend.reply('Order/auditDetail', { ...order, remark: '分两批' })
  await tap('通过')
  await message('内容刚刚更新，请核对后再提交')
  await tap('通过')
  await message(/将通过当前审批数据/)
})

// Without "sends" the lines are read-only. A null means that they can be changed but the request
// carries no list of models, so null and undefined must be told apart. The state occurs as a
// number and as a string.
test.each([
  { applyType: '0', omState: 2, sends: ['M-1'] },
  { applyType: '0', omState: '0', sends: null },
  { applyType: '0', omState: '1' },
  { applyType: '1', omState: '2' },
])(
  'lines can only be changed by an approver, and in states in which they are sent: %o',
  async ({ applyType, omState, sends }) => {
    // The two lines differ in direct selling. In state 2 just M-1, which has no such mark, is
    // named in the list of models, while both lines are sent in full.
    const lines = [
      { omProductinfoid: 71, omProductmodel: 'M-1', omProductname: '支架', isDirectSelling: null, omQuantity: '3.000000' },
      { omProductinfoid: 72, omProductmodel: 'M-2', omProductname: '螺栓', isDirectSelling: 'Y', omGiftTag: 'false' },
    ].map(line => ({ omTaxUnitPrice: 2, omTaxrate: 0, omExpectedtime: '2027-01-06', ...line }))
    app.backend.reply('Order/auditDetail', { id: 7, omState, omOrdertaxrate: 0, omProductInfoList: lines })
    app.backend.reply('Order/queryApplyDetail', { id: 'p7', startTime: 1766000000000, variables: { ccUserList: ['hanxue'] } })
    app.backend.reply('Order/{id}', null)
    await app.open(`/pages/_quondel/kzrmom/approval/order?processInstanceId=p7&taskId=t7&applyType=${applyType}`, 'quondel')
    await tab('销售产品').click()
    await message('支架')
    if (sends === undefined) {
      await expect.element(button('详情')).toBeVisible()
      return expect(page.getByText('提交').elements()).toEqual([])
    }
    // The new quantity of 4 at a price of 2 and a tax rate of 0 gives the amount of 8 that is
    // expected below.
    await changeQuantity('4')
    await tap('提交')
    await message('操作成功')
    await expect
      .poll(() => app.backend.sent('Order/7'))
      .toEqual([
        expect.objectContaining({
          ccUsers: ['hanxue'],
          omProductList: sends,
          omProductInfoList: [
            expect.objectContaining({ index: 0, omTaxSaleAmount: 8 }),
            expect.objectContaining({ index: 1, omGiftTag: false, remark: '' }),
          ],
        }),
      ])
  },
)

test('an approver sees the order read-only if its currency cannot be loaded', async () => {
  app.backend.reply('Order/queryCurrencyList', refuse(500, '无权限'))
  await openWaiting('quondel')
  await expect.element(button('详情')).toBeVisible()
  // An empty list is enough to make the lines editable. It takes effect after switching the tabs,
  // without opening the order anew.
  app.backend.reply('Order/queryCurrencyList', [])
  await tab('订单信息').click()
  await tab('销售产品').click()
  await expect.element(button('编辑')).toBeVisible()
})

// The address has a task id but no process instance id, which is needed to find the application.
test('without an application there is nothing to show', async () => {
  await app.open('/pages/lumbrisk/kzriom/approval/order?taskId=t7', 'lumbrisk')
  await message('流程实例id不存在')
})

// The flag arrives as text, so "false" must not count as true. In state 2 the progress is shown
// without any flag.
test.each([
  { omState: '1', requiredApproval: 'true', shows: true },
  { omState: '1', requiredApproval: 'false', shows: false },
  { omState: 2, shows: true },
])('an order shows the progress of its approval: %o', async ({ shows, ...order }) => {
  const approval = { approvalInstanceId: 'p7', approvalInitUserName: '邓伟' }
  app.backend.reply('Order/queryOrderDetail', { id: 7, omOrder: 'XS7', ...order, ...approval })
  const nodes = [{ name: '主管审批', taskDefinitionKey: 'n1', approvalState: 2, status: 1 }]
  const ended = { isEnded: true, endTime: '2026-12-24 10:00:00', submitRemark: '客户催货' }
  app.backend.reply('Order/queryApplyDetail', { id: 'p7', variables: { processId: 'flow-sales-order' }, nodes, ...ended })
  await app.open('/pages/_quondel/kzrmom/order-list/form/index?type=detail&id=7', 'quondel')
  await message('客户联系方式')
  // The customer field was awaited before, so the missing section is not just one that has yet to
  // load.
  if (!shows) return expect(page.getByText('审批信息').elements()).toEqual([])
  for (const text of ['邓伟', '销售订单审批', '主管审批', '操作时间：2026-12-24 10:00:00', '客户催货']) await message(text)
})
