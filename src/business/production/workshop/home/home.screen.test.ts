/*
 * Drives the task list like a user with taps, scans and filters, and checks both the page that
 * opens and the requests that the backend received. `app` and `device` are shared by the tests:
 * canned replies, held answers and single failures are set on `app.backend` or `app` just before
 * the step that needs them. A test usually begins with `open`, which waits for a loaded card, so
 * that later taps don't hit an empty list. Request counts matter as much as addresses, since a
 * task must not be started twice.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { refuse } from '@backend/answers'
import { host } from '@/kit/device'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, panel, pause, pick, pullDown, scan, tap } from '@/testing/phone'

const app = useApp()
const device = useFakeHost()
const open = async (account: 'vantrel' | 'lumbrisk' = 'vantrel', query = '') => {
  await app.open(`/pages/${account}/kzrime/production-report/index${query}`, account)
  await expect.element(card('SC2601#10')).toBeVisible()
}
/**
 * Decoded, because the "#" in a task code is "%23" in the address.
 */
const address = () => decodeURIComponent(location.href)
/**
 * `end` becomes part of a pattern, so callers must escape the "?" before a query. The closing `$`
 * also proves that no further parameter such as `pickTaskNo` follows.
 */
const opens = (end: string) => expect.poll(address).toMatch(new RegExp(`/production-report/${end}$`))
const listQueries = () => app.backend.sent('queryWorkOrderTaskListApp')
const startRequests = () => app.backend.sent('setTaskStart')
const card = (task: string) => page.getByText(task).first()

test('tasks are filtered by their properties', async () => {
  await open('vantrel', '?orderCode=SC2601')
  // The order code of the address is already in the first request, and there is no second one:
  // setting up the filters must not reload the list.
  expect(listQueries()).toEqual([
    {
      keyword: 'SC2601',
      processCodeList: [],
      processName: '',
      productCode: '',
      productName: '',
      workShopCodeList: [],
      pageNo: 1,
      pageSize: 5,
    },
  ])
  await tap('筛选')
  await field('工序').click()
  await choice('粗车外圆').click()
  await panel('工序选择').getByRole('searchbox').fill('热')
  await choice('热处理').click()
  // The number on the button counts the chosen options: 粗车外圆 stays chosen while the search for 热
  // narrows the list.
  await tap('确定(2)')
  await field('产品名称').fill('面板')
  await field('报工人员').click()
  await choice('冯志远').click()
  await tap('确定(1)')
  const filterFields = {
    processCodeList: ['P20', 'P40'],
    processName: '粗车外圆,热处理',
    productName: '面板',
    operatorsBy: ['vantrel'],
  }
  await expect.poll(() => listQueries().at(-1)).toMatchObject(filterFields)
  await back()
  await expect.element(card('SC2601#40')).toBeVisible()
  await tap('清除粗车外圆,热处理')
  // Clearing the chip must reset the codes and the joined names together, while the product and
  // the reporter stay.
  await expect.poll(() => listQueries().at(-1)).toMatchObject({ ...filterFields, processCodeList: [], processName: '' })

  await open('lumbrisk')
  await tap('筛选')
  await pick(field('车间'), '装配车间')
  // This edition sends a single `workShopCode` instead of a list, and no fields for the other
  // filters.
  await expect.poll(() => listQueries().at(-1)).toEqual({ keyword: '', workShopCode: 'C01', pageNo: 1, pageSize: 5 })
  await message('暂无生产任务')
})

test('opening a task starts it, and a finished task cannot be opened', async () => {
  // One task for each status, sent as a number although the page compares strings: 0 is not
  // started, 1 started, 2 finished, 3 closed.
  app.backend.reply('queryWorkOrderTaskListApp', {
    list: [0, 1, 2, 3].map(productionStatus => ({
      id: productionStatus,
      productionOrderCode: `SC2601#10-${productionStatus}`,
      productionStatus,
    })),
    total: 4,
  })
  app.backend.reply('setTaskStart', null)
  await open()
  await card('SC2601#10-2').click()
  await message('任务已完成状态')
  await card('SC2601#10-3').click()
  await message('任务已关闭状态')
  await card('SC2601#10-1').click()
  await opens('handle-task\\?code=SC2601#10-1')
  // Task 1 is under way already, so opening it must not start it again.
  expect(startRequests()).toEqual([])
  await back()
  // A failed start keeps the user on the list. The second tap tries again, and only the successful
  // call is expected among the requests.
  app.failOnce('setTaskStart')
  await card('SC2601#10-0').click()
  await message('服务繁忙')
  await card('SC2601#10-0').click()
  await opens('handle-task\\?code=SC2601#10-0')
  expect(startRequests()).toEqual([{ code: 'SC2601#10-0' }])
})

test('a task can also be started from its detail', async () => {
  await app.open('/pages/vantrel/kzrime/production-report/index?orderCode=SC2602%2310', 'vantrel')
  await tap('详情')
  await tap('开工')
  await opens('handle-task\\?code=SC2602#10')
  expect(startRequests()).toEqual([{ code: 'SC2602#10' }])
})

test('a code leads to the work on a task, or to the tasks of its order', async () => {
  await open()
  await scan('SC2602#10')
  await opens('handle-task\\?code=SC2602#10')
  expect(startRequests()).toEqual([{ code: 'SC2602#10' }])
  await back()
  // The button reads its code from the fake host, whereas `scan` delivers one without a tap.
  device.codes = ['SC2601#20']
  await tap('扫码报工')
  await opens('handle-task\\?code=SC2601#20')
  await back()

  // A scanned picking document is passed on to the task.
  for (const [type, startCount] of [
    [4, 2],
    ['41', 2],
  ] as const) {
    // The type comes once as a number and once as a string. Type 4 starts SC2601#30, which makes
    // two starts with SC2602#10 from above; type 41 stands for a started task, so the count stays
    // at 2.
    app.backend.reply('scanCodeSearch', { type, orderCode: 'SC2601#30' })
    await scan('LL2601')
    // The task comes from `orderCode` of the reply, and the scanned text itself becomes
    // `pickTaskNo`.
    await opens('handle-task\\?code=SC2601#30&pickTaskNo=LL2601')
    expect(startRequests()).toHaveLength(startCount)
    await back()
  }

  // Type 3 leads to an order. Its tasks are looked up with the `orderCode` of the reply, not with
  // the scanned P1, and the user chooses among several.
  app.backend.reply('scanCodeSearch', { type: 3, orderCode: 'SC2602' })
  await scan('P1')
  await panel('选择任务').getByText('SC2602#40').click()
  await opens('handle-task\\?code=SC2602#40')
  expect(app.backend.sent('getProcessTaskList')).toEqual([{ qrCode: 'SC2602', produceWay: 'self' }])
  await back()

  const tasks = (...detailList: object[]) => app.backend.reply('getProcessTaskList', { detailList })
  // The lookup gives the state as `status`, which has to be taken over as `productionStatus`. A
  // single open task is opened without a choice.
  tasks({ productionOrderCode: 'SC1#1', status: 1 })
  await scan('P1')
  await opens('handle-task\\?code=SC1#1')
  await back()
  // A single finished task is not opened; the sheet shows it next to the message, so that the user
  // sees what was found.
  tasks({ productionOrderCode: 'SC1#2', status: 2 })
  await scan('P1')
  await message('任务已完成状态')
  await expect.element(panel('选择任务').getByText('SC1#2')).toBeVisible()
  tasks()
  await scan('P1')
  await message('暂无生产任务!')

  // An empty message with code 700 and an unknown type such as "9" both end in the default text.
  for (const [reply, errorText] of [
    [refuse(700, '不属于本车间'), '不属于本车间'],
    [refuse(700, ''), '数据无权限！'],
    [{ type: '9' }, '数据无权限！'],
  ] as const) {
    app.backend.reply('scanCodeSearch', reply)
    await scan('X')
    await message(errorText)
  }
})

test('of two codes in a row only the first opens a task, and none after the user has opened another page', async () => {
  await open()
  const give = app.hold('scanCodeSearch', 'SC2601#20')
  await scan('SC2601#20', 'SC2602#30')
  // Lets the second code arrive while the lookup of the first is still unanswered.
  await pause(200)
  give()
  await opens('handle-task\\?code=SC2601#20')
  await message('刚才的条码未生效，请重新扫描')
  expect(startRequests()).toEqual([])
  await back()

  const giveLate = app.hold('scanCodeSearch')
  await scan('SC2602#30')
  await tap('报工记录')
  await opens('report-record')
  giveLate()
  // Gives the late answer time to do harm; without the pause the next check would pass before it
  // could open a page.
  await pause(300)
  await opens('report-record')
  expect(startRequests()).toEqual([])
})

test('the tab of the devices is only shown if devices are put on line', async () => {
  await open()
  await page.getByRole('tab', { name: '报工设备' }).click()
  await expect.element(button('扫码上机')).toBeVisible()
  await expect.element(page.getByRole('searchbox')).not.toBeInTheDocument()
  await page.getByRole('tab', { name: '待处理任务' }).click()
  await expect.element(button('扫码报工')).toBeVisible()
  await pullDown()
  await expect.poll(() => listQueries().length).toBe(3)

  app.backend.reply('KzrWmSystemSetting/query', { upDownMachine: 0 })
  await open()
  // The expectation needs exactly one matching tab, so it also proves that the tab of the devices
  // is gone.
  await expect.element(page.getByRole('tab')).toHaveTextContent('待处理任务(18)')
})

test('the detail of a task leads to its documents, and a problem can be reported there', async () => {
  await open()
  // The index counts from 0, so this is the third card, SC2601#30, whose process P30 appears in
  // the requests below.
  await tap('详情', 2)
  await tap('工序特性')
  await message('公差')
  await back()
  await tap('SOP')
  await opens('sop\\?orderCode=SC2601&processCode=P30&productionOrderCode=SC2601#30')
  await expect.element(button('划伤位置')).toBeVisible()
  // Replaced, so that no real viewer opens; its second argument is the name shown for the
  // document.
  const openDocument = vi.spyOn(host, 'openDocument').mockResolvedValue()
  await tap('检验报告')
  await expect.poll(() => openDocument.mock.lastCall?.[1]).toBe('检验报告20260105093000.pdf')
  expect(app.backend.sent('getRouteOpDocumentListByStatus')).toEqual([
    { orderCode: 'SC2601', routeOpCode: 'P30', productionOrderCode: 'SC2601#30', status: 'Y', type: 'sop' },
  ])
  await back()

  await tap('异常上报')
  await expect.element(field('工厂')).toHaveValue('第一工厂')
  // The category is checked before the details, so an empty form reports only the missing
  // category.
  await tap('确定')
  await message('异常类型不能为空')
  /** The picker covers the sheet, which has a button with the same name. */
  const pickInSheet = async (row: string, name: string) => {
    await field(row).click()
    await tap(name)
    await tap('确定', 1)
  }
  await pickInSheet('异常类型', '物料异常')
  await tap('确定')
  await message('异常明细不能为空')
  await pickInSheet('异常明细', '缺料')
  await pickInSheet('生产单元', '精加工线')
  await field('异常描述').fill('端盖不足')
  await tap('确定')
  await message('操作成功')
  // F1 and C02 were never picked here: they come from the task. The typed text replaces the
  // suggested description.
  expect(app.backend.sent('insertPm')).toEqual([
    {
      questionCategory: '2',
      questionDetails: '200',
      questionDesc: '端盖不足',
      factoryCode: 'F1',
      workshopCode: 'C02',
      storehouseCode: '',
      productionLineCode: 'L21',
      stationCode: '',
    },
  ])
  await app.open('/pages/vantrel/kzripm/issuesList/index', 'vantrel')
  await message('端盖不足')
})

test('lumbrisk finishes a task in its detail, and then leaves its page', async () => {
  await open('lumbrisk')
  await message('(10)下料 · SC2601#10')
  await card('SC2601#10').click()
  await opens('handle-task\\?code=SC2601#10')
  // Several buttons can have this name, as the cards of the list do, so the last one is taken.
  await page.getByRole('button', { name: '详情' }).last().click()
  await tap('完工')
  await tap('取消')
  expect(app.backend.sent('setTaskFinish')).toEqual([])
  app.failOnce('setTaskFinish')
  await tap('完工')
  await tap('确定')
  await message('服务繁忙')
  // After the failure the detail is still open, so the user can finish the task from there again.
  await tap('完工')
  await tap('确定')
  await message('操作成功')
  await opens('index')
  await expect.element(card('SC2601#20')).toBeVisible()
  await expect.element(page.getByText('SC2601#10')).not.toBeInTheDocument()
  expect(app.backend.sent('setTaskFinish')[0]).toMatchObject({ status: '2' })
})
