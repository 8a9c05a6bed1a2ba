/*
 * Checks how scanned codes steer the inspection list when they compete with filters, tabs, paging
 * and late answers. The backend is simulated, and most checks compare the last list request with
 * the code that should be in force. The first test invents its tasks through `answerWork`, while
 * the second uses the prepared batches and follows one to a new patrol.
 */
import type { BackendCall } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { back, button, field, message, pause, pick, scan, scrollTo, tap } from '@/testing/phone'

const app = useApp()
const device = useFakeHost()

const list = 'taskCheckout/list'
const lastList = () => app.backend.sent(list).pop()
const queryOf = (taskCode: string) => ({ taskCode, statusList: '1,2,3', currentPage: '1' })
const expectAllTasks = () => expect.poll(lastList).toMatchObject({ headQuery: '', keyword: '', currentPage: '1' })
async function openList(kind: string) {
  await app.open(`/pages/_bremoth/kzrmqr/${kind}/index`, 'bremoth')
  await expect.element(page.getByRole('tab', { name: /全部任务/ })).toBeVisible()
}

/** Every code except "LABEL" is a production task with more inspections than fit on a page. */
function answerWork() {
  // Type 11 makes the code a task code, and an empty type leads to the message that asks for
  // another code.
  app.backend.reply('kzrMeWorkOrderProduction/search', ({ query }: BackendCall) => ({ type: query.code === 'LABEL' ? '' : 11 }))
  app.backend.reply(list, ({ query }: BackendCall) => {
    // Names carry the code and the page, as in `SC3-2-0.`, so a visible row tells which request it
    // came from. The final dot keeps `-1-1.` from also matching `-1-10.`.
    const name = `${query.taskCode ?? '全部'}-${query.currentPage}`
    const records = Array.from({ length: 20 }, (_, at) => ({ id: `${name}-${at}`, productionWorkNo: `${name}-${at}.` }))
    return { records, total: 45 }
  })
}

test('the last code counts, whatever it contains, until the user looks for something else', async () => {
  answerWork()
  app.backend.reply('taskCheckout/queryBatchNo', { batchNo: 'B2' })
  await openList('fqc')
  await tap('筛选')
  await pick(field('任务状态'), '待检验')
  await field('车间').click()
  await expect.element(button('确定')).toBeVisible()
  // The first search stays open while the second is answered, so the replies arrive in reverse
  // order.
  const giveFirst = app.hold('search', 'LABEL')
  await scan('LABEL', 'SC&2#10')
  await message('SC&2#10-1-0.')
  for (const name of ['确定', '关闭']) await expect.element(button(name)).not.toBeInTheDocument()
  giveFirst()
  await pause(300)
  // The message would seem to belong to the second code.
  await expect.element(page.getByText('请扫批次号或任务单号')).not.toBeInTheDocument()
  // An exact comparison, so a leftover filter or keyword would fail it. The `&` and `#` in the
  // code would cut the query short if they were not escaped.
  expect(lastList()).toEqual({ businessScenario: '2', pageSize: '20', ...queryOf('SC&2#10') })
  await scrollTo(page.getByText('SC&2#10-1-19.'))
  await expect.poll(lastList).toMatchObject({ ...queryOf('SC&2#10'), currentPage: '2' })

  await tap('清除生产任务：SC&2#10')
  await expectAllTasks()
  // Pairs a way of changing the search with the query it must lead to. Before each one `SC3` is
  // scanned, so that there is a task code to be dropped.
  const searches: [() => unknown, object][] = [
    [() => page.getByRole('tab', { name: /待认领/ }).click(), { headQuery: 'accept' }],
    [() => tap('扫码'), { keyword: 'B2' }],
    [() => tap('筛选').then(() => pick(field('任务状态'), '待检验')), { status: '2', keyword: '' }],
  ]
  for (const [changeSearch, expectedQuery] of searches) {
    await scan('SC3')
    await expect.poll(lastList).toMatchObject(queryOf('SC3'))
    // Read by the scan button, where the batch answer from above turns it into the keyword `B2`.
    // The same code from `scan` is looked up as a production code instead.
    device.codes = ['LABEL']
    await changeSearch()
    await expect.poll(lastList).toMatchObject({ ...expectedQuery, currentPage: '1' })
    expect(lastList()).not.toHaveProperty('taskCode')
    await expect.element(button('清除生产任务：SC3')).not.toBeInTheDocument()
  }

  // A late answer does not change the list after the user has opened an inspection.
  await tap('关闭')
  const giveLast = app.hold('search', 'SC4')
  await scan('SC4')
  await page.getByText('全部-1-0.').click()
  await expect.poll(() => location.href).toContain('/detailEdit/index')
  giveLast()
  await back()
  // The filter chosen in the last round is still set, so the visit to the inspection has neither
  // reset the list nor let `SC4` in.
  await expect.element(button('清除待检验')).toBeVisible()
  expect(lastList()).not.toHaveProperty('taskCode')
})

test('a batch leads to the tasks of its order, one of which is picked', async () => {
  await openList('ipqc')
  await scan('SC2602-B1')
  await message('SC2602#20')
  const tasks = 'kzrMeWorkOrderProduction/queryByPage'
  const lastTasks = () => app.backend.sent(tasks).pop()
  // Compared in full, so that a second batch may change `orderCode` and nothing else.
  const all = {
    currentPage: 1,
    pageNo: 1,
    pageSize: 10,
    productionOrderCode: '',
    orderCode: 'SC2602',
    productionStatusList: [0, 1, 2],
  }
  expect(lastTasks()).toEqual(all)
  await tap(/^详情/)
  await message('所属工单-SC2602')
  await back()
  // A code without a result gives a message, and the next batch must still be accepted after it.
  await scan('LABEL')
  await message('请扫批次号或任务单号')
  await scan('SC2601-B1')
  await expect.poll(lastTasks).toEqual({ ...all, orderCode: 'SC2601' })
  await message('SC2601#60')
  await tap('质检', 5)
  await message('无检验任务，是否申请巡检？')
  await tap('确定')
  await message('创建成功')
  // The patrol is requested for the picked task `SC2601#60`, not for the batch or its order.
  expect(app.backend.sent('taskCheckout/addIPQCTask')).toEqual([{ productionOrderCode: 'SC2601#60' }])
  await expect.element(button('认领')).toBeVisible()
})
