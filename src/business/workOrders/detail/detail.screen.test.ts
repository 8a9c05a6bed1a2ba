import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { writeAddress } from '@/kit/pages/address'
import { useApp } from '@/testing/app'
import { drag } from '@/testing/drag'
import { back, button, message, panel, pause, pick, placeOf, tap } from '@/testing/phone'
import type { Account } from '@/testing/signInAs'
import { colleague } from '@/testing/warehouse'
import type { ProcessReport, WorkOrder } from '../records'
import { isWaiting } from '../reported/reports'

const app = useApp()
const sent = (ending: string) => app.backend.sent(ending)
const tab = (name: string) => page.getByRole('tab', { name })
const card = (text: string | RegExp) => page.getByRole('article').filter({ hasText: text })
const foot = () => [...document.querySelectorAll('.page-foot .van-button')].map(({ textContent }) => textContent.trim())

async function agree(action: string) {
  await tap(action)
  await message(`确定${action}吗？`)
  await tap('确定')
}

/** Opens the first order that is meant. */
async function open(isMeant: (order: WorkOrder) => boolean, given: object, folder = 'kzrwm', account: Account = 'standard') {
  await app.open('/pages/kzrhome/workbench/index', account)
  const asked = { pageNo: 1, pageSize: 30 }
  const { list } = (await colleague(app, 'kzrWmWorkOrder/queryPage', asked)) as { list: WorkOrder[] }
  const order = list.find(isMeant)!
  await app.open(writeAddress(`/pages/${folder}/orderReport/detail`, { order: order.orderCode, ...given }), null)
  return order
}
const isIn = (status: number) => (order: WorkOrder) => order.orderStatus === status
const waitsIn = (order: WorkOrder) => isIn(2)(order) && order.processList![0].accountStatus === '待审批'

test('an order is led from state to state, and nothing is sent twice', async () => {
  const { orderCode } = await open(isIn(1), { show: 0 }, '_kelvarn/kzrwm', 'kelvarn')
  await expect.poll(foot).toEqual(['上线', '撤销'])
  await tap('撤销')
  await message('将变为“未发布”')
  await tap('取消')
  // Its answer is lost, but the order says that it is done.
  app.loseOnce('changeStatus')
  await agree('上线')
  await message('上线成功')
  await expect.poll(foot).toEqual(['完工', '暂停', '首检', '撤销', '终检'])
  expect(sent('changeStatus')).toEqual([{ orderCode, orderStatus: 2 }])

  await agree('终检')
  await message('终检 成功!')
  app.loseOnce('firstInspection')
  await agree('首检')
  await tab('质检').click()
  await expect.element(card('首检')).toHaveTextContent('待检验')
  await agree('首检')
  await message('可能已经生效')
  await tap('取消')
  expect(sent('firstInspection')).toEqual([[orderCode]])

  await agree('暂停')
  await expect.poll(foot).toEqual(['恢复', '派生'])
  // Only what the page shows of it does not come: whoever thinks that it failed derives another one.
  app.failOnce('queryProcessList')
  await agree('派生')
  await message('服务繁忙')
  await expect.element(page.getByRole('alert')).toHaveTextContent(/派生成功，新工单 WO\d+/)
  // A colleague was faster: the page shows what the order has become.
  await colleague(app, 'kzrWmWorkOrder/changeStatus', { orderCode, orderStatus: 2 })
  await agree('恢复')
  await message('工单状态已变更')
  await expect.poll(foot).toContain('完工')
  await agree('完工')
  await expect.poll(foot).toEqual([])
})

test('steps that nobody has begun are dragged into another order, which is stored at once', async () => {
  const { processList } = await open(order => isIn(2)(order) && order.processList!.length > 3, { show: 0 })
  const [first, ...others] = processList!.map(({ processName }) => processName)
  await tab('工序进度').click()
  await tap('排序')
  const row = (name: string) => panel('工序排序').getByRole('listitem').filter({ hasText: name })
  const names = () => [...document.querySelectorAll('.step-sorting strong')].map(({ textContent }) => textContent)
  await expect.poll(names).toEqual([first, ...others])
  // The panel slides in.
  const height = () => placeOf(row(first)).y
  await expect.poll(async () => [height(), await pause(), height()]).toSatisfy(([before, , now]) => before === now)

  app.failOnce('sortProcessList')
  await drag(row(first), 300, row(others[0]))
  await message('服务繁忙')
  await expect.poll(names).toEqual([first, ...others])
  await drag(row(first), 300, row(others[0]))
  const sorted = [others[0], first, ...others.slice(1)]
  await expect.poll(names).toEqual(sorted)
  await expect.element(card(`1${others[0]}`)).toBeInTheDocument()
  const ids = sorted.map(name => processList!.find(({ processName }) => processName === name)!.processId)
  await expect.poll(() => sent('sortProcessList').at(-1)).toMatchObject({ processIdList: ids })
})

test('a scanned order is reported on step by step; what was reported can be withdrawn until it is approved', async () => {
  const asked = { pageNo: 1, pageSize: 1, orderStatus: 2, hasRecord: 1 }
  await app.open('/pages/kzrhome/workbench/index')
  const { list } = (await colleague(app, 'kzrWmWorkOrder/queryPage', asked)) as { list: WorkOrder[] }
  const { orderCode, processList } = list[0]
  const [step] = processList!
  await colleague(app, 'kzrWmWorkOrderReport/insertReportList', [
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

  const scanData = JSON.stringify({ orderCode, orderStatus: 5, productName: 'WO' })
  await app.open(writeAddress('/pages/kzrwm/orderReport/detail', { scanData, resCode: 'S02' }), null)
  await expect.element(button('报工')).toBeVisible()
  expect(page.getByText('批量报工').elements()).toEqual([])
  const good = () => card(`1${step.processName}`).element().textContent
  const before = Number(step.confirmNumber)
  await expect.poll(good).toContain(`良品${before + 1}`)

  await tap('报工记录')
  await tap('撤销')
  await message(/确定撤销这条报工吗？\s+陈立群 1/)
  app.loseOnce('cancelRecord')
  await tap('确定')
  await message('撤销成功')
  await expect.element(button('撤销')).not.toBeInTheDocument()
  await back()
  await expect.poll(good).toContain(`良品${before}不`)

  await tap('报工')
  await expect.poll(() => decodeURIComponent(location.hash)).toContain('orderReport/report?')
  expect(decodeURIComponent(location.hash)).toMatch(/resCode=S02.*isScan=1/)
})

test('nobody reports on an order that is not in production, nor on a step whose turn has not come', async () => {
  await open(isIn(3), { show: '1' })
  await message('工单临时下线，不能报工')
  expect(page.getByRole('button', { name: '报工', exact: true }).elements()).toEqual([])

  await open(isIn(2), { show: 1 })
  await expect.element(button('批量报工')).toBeVisible()
  await expect.element(button('报工', 0)).toBeEnabled()
  await expect.element(button('报工', 1)).toBeDisabled()
  expect(foot()).toEqual([])
})

test('whoever approves sees the reports that wait, of one step or of all', async () => {
  const { processList } = await open(waitsIn, { show: 2 })
  const [first, second] = processList!
  await pick(button('审批状态'), '待审批')
  await expect.element(card(second.processName)).not.toBeInTheDocument()
  await pick(button('待审批'), '全部')

  // Those of one step come late, when he has turned to all.
  const release = app.hold('queryRecordList', `"processCode":"${first.processCode}"`)
  await card(first.processName).getByRole('button', { name: '审批' }).click()
  await panel('待审批报工').getByRole('button', { name: '关闭' }).click()
  await colleague(app, 'kzrWmWorkOrderReport/insertReportList', [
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
  await expect.element(button('审批通过 (2)')).toBeVisible()
  release()
  await pause()
  await expect.element(panel('待审批报工')).toHaveTextContent(/工时4.*不良备注划伤:2/)

  app.loseOnce('approveRecordList')
  await tap('审批通过 (2)')
  await message('审批成功')
  await expect.element(card(first.processName).getByRole('button', { name: '已审批' })).toBeDisabled()
  expect(sent('approveRecordList')).toHaveLength(1)
})

test('what a colleague has approved meanwhile is not approved again', async () => {
  const { orderCode, processList } = await open(waitsIn, { show: 2 })
  const first = card(processList![0].processName)
  await first.getByRole('button', { name: '审批' }).click()
  await expect.element(button('审批通过 (1)')).toBeVisible()
  const { list } = (await colleague(app, 'kzrWmWorkOrderOperateRecord/queryRecordList', { orderCode })) as {
    list: ProcessReport[]
  }
  await colleague(app, 'kzrWmWorkOrderOperateRecord/approveRecordList', { idList: list.filter(isWaiting).map(({ id }) => id) })
  await tap('审批通过 (1)')
  await message('报工记录已变更')
  await message('暂无待审批的报工')
  await panel('待审批报工').getByRole('button', { name: '关闭' }).click()
  await expect.element(first.getByRole('button', { name: '已审批' })).toBeDisabled()
})

test('whoever looks back at his reports only looks; an entry of the history opens the reports on its step', async () => {
  const { processList } = await open(waitsIn, { show: 0, showFooterBtn: 'false' })
  await tab('报工履历').click()
  await card('划伤:2').click()
  await message('待审批')
  const [{ processId, processCode }] = processList!
  await expect.poll(() => sent('queryRecordList').at(-1)).toMatchObject({ orderProcessId: processId, processCode })
  expect(button('撤销').elements()).toEqual([])
  await back()
  await tab('工序进度').click()
  expect(foot()).toEqual([])
  expect(button('排序').elements()).toEqual([])
})
