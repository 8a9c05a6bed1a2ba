/*
 * Checks the detail page of a work order: its state changes, the sequence of its steps, and
 * reporting and approving work. `open` picks an order in a suitable state and opens it with a
 * `show` value, where 0 offers the actions of the order, 1 reporting and 2 approval. Requests are
 * then lost, failed or delayed, or a colleague changes the order, and the page must still show the
 * stored state. Where repeating a request would do harm, the tests also compare what was sent.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { writeAddress } from '@/kit/pages/address'
import { useApp } from '@/testing/app'
import { drag } from '@/testing/drag'
import { back, button, message, panel, pause, pick, placeOf, tap } from '@/testing/phone'
import type { Account } from '@/testing/signInAs'
import { callAsColleague } from '@/testing/warehouse'
import type { ProcessReport, WorkOrder } from '../records'
import { isWaiting } from '../reported/reports'

const app = useApp()
const requestsTo = (ending: string) => app.backend.sent(ending)
const tab = (name: string) => page.getByRole('tab', { name })
const card = (text: string | RegExp) => page.getByRole('article').filter({ hasText: text })
/**
 * Reads the button labels in their order on the page. It does not wait, so after an action it has
 * to be polled. A page without buttons gives an empty array.
 */
const foot = () => [...document.querySelectorAll('.page-foot .van-button')].map(({ textContent }) => textContent.trim())

/**
 * Each action asks for confirmation first. Nothing here waits for the outcome, so callers check it
 * themselves.
 */
async function runAction(action: string) {
  await tap(action)
  await message(`确定${action}吗？`)
  await tap('确定')
}

/** Opens the first matching order. */
async function open(isMatching: (order: WorkOrder) => boolean, query: object, folder = 'kzrwm', account: Account = 'standard') {
  // The workbench is opened first because the list of orders has to be queried before the address
  // of the order page can be written.
  await app.open('/pages/kzrhome/workbench/index', account)
  const pageQuery = { pageNo: 1, pageSize: 30 }
  const { list } = (await callAsColleague(app, 'kzrWmWorkOrder/queryPage', pageQuery)) as { list: WorkOrder[] }
  // Only the first 30 orders are searched. If none of them matches, `order` is undefined and the
  // next line throws.
  const order = list.find(isMatching)!
  await app.open(writeAddress(`/pages/${folder}/orderReport/detail`, { order: order.orderCode, ...query }), null)
  return order
}
const isIn = (status: number) => (order: WorkOrder) => order.orderStatus === status
/**
 * Only the first step is looked at, so tests that use this find their waiting report there.
 */
const hasWaitingReports = (order: WorkOrder) => isIn(2)(order) && order.processList![0].accountStatus === '待审批'

test('an order goes through its states, and no call is sent twice', async () => {
  const { orderCode } = await open(isIn(1), { show: 0 }, '_kelvarn/kzrwm', 'kelvarn')
  await expect.poll(foot).toEqual(['上线', '撤销'])
  await tap('撤销')
  await message('将变为“未发布”')
  await tap('取消')
  // The answer is lost, but the reloaded order has the new state.
  app.loseOnce('changeStatus')
  await runAction('上线')
  await message('上线成功')
  await expect.poll(foot).toEqual(['完工', '暂停', '首检', '撤销', '终检'])
  // One request although its answer was lost: the page took the success from the reloaded order.
  expect(requestsTo('changeStatus')).toEqual([{ orderCode, orderStatus: 2 }])

  await runAction('终检')
  await message('终检 成功!')
  app.loseOnce('firstInspection')
  await runAction('首检')
  await tab('质检').click()
  await expect.element(card('首检')).toHaveTextContent('待检验')
  // The first request was carried out, as the card shows, but the page never got its answer. A
  // second attempt therefore warns the user, and cancelling leaves it at one request.
  await runAction('首检')
  await message('可能已经生效')
  await tap('取消')
  expect(requestsTo('firstInspection')).toEqual([[orderCode]])

  await runAction('暂停')
  await expect.poll(foot).toEqual(['恢复', '派生'])
  // Only the reload of the steps fails. Without the message about the new order, the user might derive another one.
  app.failOnce('queryProcessList')
  await runAction('派生')
  await message('服务繁忙')
  await expect.element(page.getByRole('alert')).toHaveTextContent(/派生成功，新工单 WO\d+/)
  // A colleague was faster, and the page shows the new state of the order.
  await callAsColleague(app, 'kzrWmWorkOrder/changeStatus', { orderCode, orderStatus: 2 })
  await runAction('恢复')
  await message('工单状态已变更')
  await expect.poll(foot).toContain('完工')
  await runAction('完工')
  await expect.poll(foot).toEqual([])
})

test('steps without reports can be dragged to another position, and the sequence is stored at once', async () => {
  // Four or more steps, so that some remain behind the two that change places and must keep their
  // order.
  const { processList } = await open(order => isIn(2)(order) && order.processList!.length > 3, { show: 0 })
  const [first, ...others] = processList!.map(({ processName }) => processName)
  await tab('工序进度').click()
  await tap('排序')
  const row = (name: string) => panel('工序排序').getByRole('listitem').filter({ hasText: name })
  const names = () => [...document.querySelectorAll('.step-sorting strong')].map(({ textContent }) => textContent)
  await expect.poll(names).toEqual([first, ...others])
  // Waits until the panel has finished sliding in.
  const height = () => placeOf(row(first)).y
  // Two equal heights with a pause between them mean that the panel stands still. The row must not
  // move any more when the drag begins.
  await expect
    .poll(async () => [height(), await pause(), height()])
    .toSatisfy(([heightBefore, , heightNow]) => heightBefore === heightNow)

  app.failOnce('sortProcessList')
  await drag(row(first), 300, row(others[0]))
  await message('服务繁忙')
  // After the failed request the rows return to the stored sequence, so the panel never shows an
  // order that was not saved.
  await expect.poll(names).toEqual([first, ...others])
  await drag(row(first), 300, row(others[0]))
  // Dragging the first row onto the second swaps them: A, B, C, D becomes B, A, C, D.
  const sorted = [others[0], first, ...others.slice(1)]
  await expect.poll(names).toEqual(sorted)
  // A card starts with the position of its step followed directly by the name, so this also checks
  // the list behind the panel.
  await expect.element(card(`1${others[0]}`)).toBeInTheDocument()
  // Translates the names back into ids in the new sequence. This relies on each name occurring
  // once in the order.
  const ids = sorted.map(name => processList!.find(({ processName }) => processName === name)!.processId)
  await expect.poll(() => requestsTo('sortProcessList').at(-1)).toMatchObject({ processIdList: ids })
})

test('a scanned order has a report button for each step, and a report can be withdrawn until it is approved', async () => {
  const pageQuery = { pageNo: 1, pageSize: 1, orderStatus: 2, hasRecord: 1 }
  await app.open('/pages/kzrhome/workbench/index')
  const { list } = (await callAsColleague(app, 'kzrWmWorkOrder/queryPage', pageQuery)) as { list: WorkOrder[] }
  const { orderCode, processList } = list[0]
  const [step] = processList!
  await callAsColleague(app, 'kzrWmWorkOrderReport/insertReportList', [
    {
      ...step,
      orderProcessId: step.processId,
      repNum: 1,
      unqualifiedNum: 0,
      badRecordList: [],
      repWorkName: '陈立群',
      repWorkAccount: 'standard',
    },
  ])

  // The scanned state 5 differs from the stored state 2. The report button appears all the same,
  // so the page goes by the order it has loaded and not by the scanned data.
  const scanData = JSON.stringify({ orderCode, orderStatus: 5, productName: 'WO' })
  await app.open(writeAddress('/pages/kzrwm/orderReport/detail', { scanData, resCode: 'S02' }), null)
  await expect.element(button('报工')).toBeVisible()
  expect(page.getByText('批量报工').elements()).toEqual([])
  const good = () => card(`1${step.processName}`).element().textContent
  // `step` was read before the report was inserted, so its number lacks the one good piece that
  // the page has to show in addition.
  const countBefore = Number(step.confirmNumber)
  await expect.poll(good).toContain(`良品${countBefore + 1}`)

  await tap('报工记录')
  await tap('撤销')
  await message(/确定撤销这条报工吗？\s+陈立群 1/)
  app.loseOnce('cancelRecord')
  await tap('确定')
  await message('撤销成功')
  await expect.element(button('撤销')).not.toBeInTheDocument()
  await back()
  // The 不 after the number marks its end. Without it, an expected 1 would also be found in 12.
  await expect.poll(good).toContain(`良品${countBefore}不`)

  await tap('报工')
  await expect.poll(() => decodeURIComponent(location.hash)).toContain('orderReport/report?')
  expect(decodeURIComponent(location.hash)).toMatch(/resCode=S02.*isScan=1/)
})

test('an order that is not in production cannot be reported on, nor can a step before the previous one is reported', async () => {
  await open(isIn(3), { show: '1' })
  await message('工单临时下线，不能报工')
  expect(page.getByRole('button', { name: '报工', exact: true }).elements()).toEqual([])

  await open(isIn(2), { show: 1 })
  await expect.element(button('批量报工')).toBeVisible()
  await expect.element(button('报工', 0)).toBeEnabled()
  // The second step stays closed until something has been reported on the first.
  await expect.element(button('报工', 1)).toBeDisabled()
  expect(foot()).toEqual([])
})

test('an approver sees the waiting reports of one step or of all steps', async () => {
  const { processList } = await open(hasWaitingReports, { show: 2 })
  const [first, second] = processList!
  await pick(button('审批状态'), '待审批')
  await expect.element(card(second.processName)).not.toBeInTheDocument()
  await pick(button('待审批'), '全部')

  // The reports of one step arrive late, after the user has opened those of all steps.
  const release = app.hold('queryRecordList', `"processCode":"${first.processCode}"`)
  // This request stays unanswered while the panel is closed and opened again for all steps.
  await card(first.processName).getByRole('button', { name: '审批' }).click()
  await panel('待审批报工').getByRole('button', { name: '关闭' }).click()
  await callAsColleague(app, 'kzrWmWorkOrderReport/insertReportList', [
    {
      ...second,
      orderProcessId: second.processId,
      repNum: 1,
      unqualifiedNum: 0,
      badRecordList: [],
      repWorkName: '韩雪',
      repWorkAccount: 'hanxue',
    },
  ])
  await page.getByRole('contentinfo').getByRole('button', { name: '审批' }).click()
  // One waiting report of the first step and the colleague's new one for the second.
  await expect.element(button('审批通过 (2)')).toBeVisible()
  release()
  await pause()
  // The late answer with the reports of one step must not replace the list that is open now.
  await expect.element(panel('待审批报工')).toHaveTextContent(/工时4.*不良备注划伤:2/)

  app.loseOnce('approveRecordList')
  await tap('审批通过 (2)')
  await message('审批成功')
  await expect.element(card(first.processName).getByRole('button', { name: '已审批' })).toBeDisabled()
  expect(requestsTo('approveRecordList')).toHaveLength(1)
})

test('reports that a colleague has approved in the meantime are not approved again', async () => {
  const { orderCode, processList } = await open(hasWaitingReports, { show: 2 })
  const first = card(processList![0].processName)
  await first.getByRole('button', { name: '审批' }).click()
  await expect.element(button('审批通过 (1)')).toBeVisible()
  const { list } = (await callAsColleague(app, 'kzrWmWorkOrderOperateRecord/queryRecordList', { orderCode })) as {
    list: ProcessReport[]
  }
  // Approves by id just the reports that still wait, including the one in the user's open panel,
  // whose button goes on offering it.
  await callAsColleague(app, 'kzrWmWorkOrderOperateRecord/approveRecordList', {
    idList: list.filter(isWaiting).map(({ id }) => id),
  })
  await tap('审批通过 (1)')
  await message('报工记录已变更')
  await message('暂无待审批的报工')
  await panel('待审批报工').getByRole('button', { name: '关闭' }).click()
  await expect.element(first.getByRole('button', { name: '已审批' })).toBeDisabled()
})

test('an order is read only if it was opened from a list of own reports; an entry of its history opens the reports on its step', async () => {
  // Values in an address are text, so the switch is the word `false` and not a boolean.
  const { processList } = await open(hasWaitingReports, { show: 0, showFooterBtn: 'false' })
  await tab('报工履历').click()
  await card('划伤:2').click()
  await message('待审批')
  const [{ processId, processCode }] = processList!
  // The request names the step by id and code, so the page opens with the reports on this step
  // only.
  await expect.poll(() => requestsTo('queryRecordList').at(-1)).toMatchObject({ orderProcessId: processId, processCode })
  // `elements()` does not wait. The report has to be visible first, as checked above, or the
  // missing button would prove nothing.
  expect(button('撤销').elements()).toEqual([])
  await back()
  await tab('工序进度').click()
  expect(foot()).toEqual([])
  expect(button('排序').elements()).toEqual([])
})
