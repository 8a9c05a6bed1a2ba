/*
 * Drives the pages for inspection tasks in a browser and checks both what they show and what they
 * send. Tests script the backend through the shared `app` with `reply`, `failOnce` and `hold`,
 * open a page by its address, then act on it with the phone helpers. `device` stands for the host
 * that delivers scanned codes. Requests go out some time after a tap, so they are usually polled
 * for; where a late answer must have no effect, a fixed pause gives it time to do harm first.
 */
import type { BackendCall } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { formatDate } from '@/utils/dates'
import { back, button, choice, field, message, pause, pick, press, scan, scrollTo, tap } from '@/testing/phone'

const app = useApp()
const device = useFakeHost()

/**
 * Undefined as long as no such request was sent, which a poll simply tries again.
 */
const lastSent = (ending: string) => app.backend.sent(ending).pop()
const search = () => page.getByPlaceholder('单号/批次号')
const tab = (name: string | RegExp) => page.getByRole('tab', { name })

/** Answers with 45 tasks to inspect, or with the matches of a keyword: seven for "B7". */
function answerTasks() {
  app.backend.reply('taskCheckout/list', ({ query }: BackendCall) => {
    const { keyword, currentPage, pageSize } = query
    // The last digit of a keyword is the number of matches, so "GD-9" has nine and "B2" has two. A
    // keyword used with this answer has to end in a digit.
    const total = keyword ? Number(keyword.slice(-1)) : 45
    // Ids carry the keyword, as in "B7task1". The dot closes the number, so that looking for the
    // text "GD-1." does not also find "GD-10.".
    const records = Array.from({ length: total }, (_, at) => ({
      id: `${keyword}task${at + 1}`,
      status: '2',
      productionWorkNo: `${keyword}GD-${at + 1}.`,
    }))
    // Query values arrive as text. Page 2 with a size of 10 ends at 20 and gets records 10 to 19
    // counted from zero; page 5 gets just the remaining five.
    const end = Number(currentPage) * Number(pageSize)
    return { records: records.slice(end - Number(pageSize), end), total }
  })
}

test('a claimed task can be worked on at once; a refused claim shows how the tasks are now', async () => {
  const ending = 'taskCheckout/list'
  await app.open('/pages/kzrqr/fqc/index')
  await tab(/待认领\s*\(1\)/).click()
  await expect.poll(() => lastSent(ending)).toMatchObject({ headQuery: 'accept', currentPage: '1' })
  // A task that is still to be claimed offers no other action than the claim.
  await expect.element(button('检验填报')).not.toBeInTheDocument()

  // Refuses the first claim only. The list has to be requested again even then, which the count
  // taken before the tap proves; the second claim goes through.
  app.failOnce('taskCheckout/getTaskBatch')
  const before = app.backend.sent(ending).length
  await tap('认领')
  await message('服务繁忙')
  await expect.poll(() => app.backend.sent(ending).length).toBeGreaterThan(before)
  await tap('认领')
  await expect.element(tab(/待认领\s*\(0\)/)).toBeVisible()
  await message('暂无数据')
  await tab(/我的任务\s*\(3\)/).click()
  // The index counts from zero, so this is the button of the third task.
  await expect.element(button('检验填报', 2)).toBeEnabled()
})

test('a task that was written by hand stands in the list, from which it can be deleted', async () => {
  await app.open('/pages/kzrqr/ipqc/index')
  await expect.element(tab(/全部任务\s*\(5\)/)).toBeVisible()
  await tap('新增')
  await tap('保存')
  await message('请选择 预设检验员')
  // The lines on offer depend on the workshop, so without one the form asks for it instead of
  // opening the picker.
  await field('生产产线').click()
  await message('请选择 生产车间')
  await field('物料信息').click()
  await choice('M-2001').click()
  await tap('确认')
  await field('批次数量').fill('12.5')
  await pick(field('生产车间'), '装配车间')
  await pick(field('生产产线'), '装配二线')
  // A production line belongs to one workshop.
  await pick(field('生产车间'), '机加工车间')
  await expect.element(field('生产产线')).toHaveValue('')
  await pick(field('生产产线'), '精加工线')
  await pick(field('预设检验员'), '韩雪')
  // Leaving with unsaved input asks first, and cancelling keeps the form as it was filled in.
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  // Holding the answer back keeps the first request under way during the second click. The list of
  // bodies below has a single entry, so a double tap creates one task.
  const giveAnswer = app.hold('taskCheckout/add')
  await button('保存').dblClick()
  giveAnswer()

  await expect.element(tab(/全部任务\s*\(6\)/)).toBeVisible()
  await message(/^12\.5$/)
  // The inspector is split in two: the id goes to `checkoutUser` and the name to `inspUserNames`.
  // Line L21 is the one picked after the workshop was changed to C02.
  expect(app.backend.sent('taskCheckout/add')).toEqual([
    {
      businessScenario: 4,
      materCode: 'M-2001',
      batchNum: '12.5',
      workshopCode: 'C02',
      plCode: 'L21',
      checkoutUser: 'user-hanxue',
      inspUserNames: '韩雪',
    },
  ])
  // The new task is assigned to a colleague, so the next one is deleted.
  press(button('删除'))
  await message('确定删除该检验任务吗？')
  await tap('确定')
  await expect.element(tab(/全部任务\s*\(5\)/)).toBeVisible()
  await message(/^12\.5$/)
})

test('a field to type in says so', async () => {
  await app.open('/pages/kzrqr/addTask/index?type=iqc')
  for (const name of ['批次数量', '到货单号']) await expect.element(field(name)).toHaveAttribute('placeholder', '请输入')
})

test('the list has kept its place when the user comes back, and shows how the tasks are now', async () => {
  answerTasks()
  await app.open('/pages/kzrqr/fqc/index')
  await message('GD-1.')
  await scrollTo(page.getByText('GD-20.'))
  await message('GD-25.')
  await page.getByText('GD-25.').click()
  await expect.element(search()).not.toBeInTheDocument()
  // Counted before going back, so that the poll proves a new request was made on return.
  const before = app.backend.sent('taskCheckout/list').length
  await back()
  await expect.poll(() => app.backend.sent('taskCheckout/list').length).toBeGreaterThan(before)
  // Time for the refreshed records to be drawn, as they could move the list away from its place.
  await pause(300)
  await expect.element(page.getByText('GD-25.')).toBeInViewport()
})

test('opens the approval of the task that was tapped last, however late the checks are answered', async () => {
  answerTasks()
  app.backend.reply('taskCheckout/submitBeforeCheck', null)
  await app.open('/pages/kzrqr/fqc/index')
  await message('GD-1.')
  // The closing quote limits the hold to task1; without it the ids task10 to task19 would match
  // too.
  const giveFirst = app.hold('submitBeforeCheck', 'task1"')
  await tap('提交审批')
  // A loading button shows a spinner instead of its text, so this taps the next one.
  await tap('提交审批')
  await expect.poll(() => location.href).toContain('/approval/index?type=fqc&id=task2&islist=1&fromType=1')
  await back()
  await expect.element(search()).toBeVisible()
  // The check of task1 is answered after the user has moved on to task2 and back, so it must not
  // open a page any more.
  giveFirst()
  await pause(300)
  await expect.element(search()).toBeVisible()

  const giveThird = app.hold('submitBeforeCheck', 'task3"')
  await tap('提交审批', 2)
  // Opening a task drops the pending check of task3, so its late answer leads nowhere.
  press(page.getByText('GD-1.'))
  // These tasks have status 2 and no inspector, so their state would allow editing. It is false
  // because this edition has no `entry`.
  await expect.poll(() => location.href).toContain('/fqc/detailEdit/index?id=task1&isEdit=false')
  await back()
  giveThird()
  await pause(300)
  await expect.element(search()).toBeVisible()
})

// Rows with a `scenario` have the scanned code looked up first and search for the batch number in
// the answer, B2. The others search for the code itself and send no lookup. "A&B=3" shows that
// characters with a meaning in addresses arrive whole.
test.each([
  { account: 'standard', folder: 'kzrqr/fqc', code: 'GD-9', keyword: 'GD-9' },
  { account: 'standard', folder: 'kzrqr/ipqc', code: 'GD-9', keyword: 'B2', scenario: '4' },
  { account: 'arvelin', folder: '_arvelin/kzrcqr/fai', code: 'GD-9', keyword: 'B2', scenario: '5' },
  { account: 'ostrelk', folder: '_ostrelk/kzrwqr/oqc', code: 'A&B=3', keyword: 'A&B=3' },
] as const)('a scan of $code on $folder looks for $keyword from page 1', async ({ account, folder, code, keyword, ...scope }) => {
  answerTasks()
  app.backend.reply('taskCheckout/queryBatchNo', { batchNo: 'B2' })
  await app.open(`/pages/${folder}/index`, account)
  device.codes = [code]
  // With the camera, and with the scan key of a handheld.
  for (const findByCode of [() => tap('扫码'), () => scan(code)]) {
    // Emptied before each way of scanning, so the second cannot pass on what the first left
    // behind.
    await search().fill('')
    await findByCode()
    await expect.element(search()).toHaveValue(keyword)
    await expect.poll(() => lastSent('taskCheckout/list')).toMatchObject({ keyword, currentPage: '1' })
  }
  // One lookup for each of the two ways of scanning.
  const lookup = { paramStr: code, businessScenario: 'scenario' in scope && scope.scenario }
  expect(app.backend.sent('taskCheckout/queryBatchNo')).toEqual('scenario' in scope ? [lookup, lookup] : [])
})

test('only the last label counts, and none that was scanned before something was typed', async () => {
  answerTasks()
  app.backend.reply('taskCheckout/queryBatchNo', ({ query }: BackendCall) => ({ batchNo: query.paramStr }))
  await app.open('/pages/kzrqr/iqc/index')
  const giveFirst = app.hold('queryBatchNo', 'B4')
  // One code for each tap: B4, whose lookup is held back, then B3, which is answered first and has
  // to win, then B4 again just before B1 is typed.
  device.codes = ['B4', 'B3', 'B4']
  await tap('扫码')
  await tap('扫码')
  await expect.element(search()).toHaveValue('B3')
  await tap('扫码')
  await search().fill('B1')
  await userEvent.keyboard('{Enter}')
  giveFirst()
  await pause(300)
  await expect.element(search()).toHaveValue('B1')
  await expect.poll(() => lastSent('taskCheckout/list')).toMatchObject({ keyword: 'B1' })
  // The camera is closed without a code, so the keyword stays.
  await tap('扫码')
  await pause()
  // Not polled: after the pause, the last request must still be the one for B1.
  expect(lastSent('taskCheckout/list')).toMatchObject({ keyword: 'B1' })
})

test('shows quantities and counts as they are read, however the service writes them', async () => {
  // A missing count and a count of zero differ: null leaves the tab with its bare title, while 0
  // is shown as "(0)".
  app.backend.reply('taskCheckout/taskCount', [
    { id: 1, taskName: '全部任务', taskNum: null },
    { id: 2, taskName: '我的任务', taskNum: 0 },
  ])
  // Zeros at the end are dropped on the way to the screen: "50.500000" is read as 50.5 and
  // "5.000000" as 5. The same task answers the list and the detail page, and both are checked.
  const task = { id: '1', status: '2', batchNum: '50.500000', sampleNum: '5.000000', productionWorkNo: 'GD-1.' }
  app.backend.reply('taskCheckout/list', { records: [task], total: 1 })
  app.backend.reply('taskCheckout/thisTaskApp', task)
  await app.open('/pages/kzrqr/fqc/index')
  await expect.element(tab(/我的任务\s*\(0\)/)).toBeVisible()
  await expect.element(tab('全部任务')).toHaveTextContent(/^全部任务$/)
  await message(/^50\.5$/)
  await page.getByText('GD-1.').click()
  for (const part of ['检验作业', '基本信息']) {
    await tab(part).click()
    for (const figure of [/^50\.5$/, /^5$/]) await message(figure)
  }
})

test('a production line brings its workshop along, and goes with it; urgency is sent as it was picked', async () => {
  await app.open('/pages/kzrqr/fqc/index')
  await tap('筛选')
  await pick(field('产线'), '精加工线')
  await expect.element(field('车间')).toHaveValue('机加工车间')
  await tap('关闭')
  const ending = 'taskCheckout/list'
  await expect.poll(() => lastSent(ending)).toMatchObject({ productionLineCode: 'L21', workshopCode: 'C02' })
  // The line cannot stay without its workshop, so clearing one empties both codes in the next
  // request.
  await tap('清除机加工车间')
  await expect.poll(() => lastSent(ending)).toMatchObject({ productionLineCode: '', workshopCode: '' })
  await expect.element(button('清除精加工线')).not.toBeInTheDocument()

  await app.open('/pages/kzrqr/iqc/index', null)
  await expect.poll(() => lastSent(ending)).toMatchObject({ isUrgent: '', warehouseCode: '' })
  await tap('筛选')
  // The range starts at midnight.
  await field('开始时间').click()
  await tap('确定')
  await expect.poll(() => lastSent(ending)).toMatchObject({ queryStartTime: `${formatDate()} 00:00:00` })
  // "No" is a choice of its own and is sent as "false". An empty string means that nothing was
  // picked, as in the first request of this list.
  await pick(field('加急'), '否')
  await expect.poll(() => lastSent(ending)).toMatchObject({ isUrgent: 'false', status: '' })
})
