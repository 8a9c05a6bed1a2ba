/*
 * Runs a worker's task list in a browser against a test backend and checks where each scanned code
 * leads: to a page, to a list of found tasks or to an error message. The address shows which page
 * is open, and the recorded requests show what was looked up. Answers held back with `app.hold`
 * decide in which order lookups finish in the last test.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { back, button, message, pause, pullDown, scan, tap } from '@/testing/phone'

const app = useApp()
const device = useFakeHost()
const open = async () => {
  await app.open('/pages/kzrme/productionReport/index')
  await message('SC2601#10')
}
const address = () => decodeURIComponent(location.href)
/**
 * The joined parts form a regular expression that must match up to the end of the address. So a
 * `?` needs escaping, and an unexpected further parameter, such as a batch, makes the check fail.
 */
const opens = (...parts: string[]) => expect.poll(address).toMatch(new RegExp(`/productionReport/${parts.join('')}$`))
/** Each card has this row. */
const shows = (label: string) => expect.element(page.getByText(label).first()).toBeVisible()
const listRequests = () => app.backend.sent('searchProcessList')

test('a code leads to the page of its task, to the work on it, or to the tasks of its order', async () => {
  await open()
  expect(app.backend.sent('queryByPage')).toEqual([{ currentPage: 1, pageNo: 1, pageSize: 10, productionOrderCode: '' }])
  await scan('SC2602#10')
  await opens('taskDetailInfo\\?code=SC2602#10&type=start')
  await tap('开工')
  await opens('productionStep\\?code=SC2602#10&below=1')
  await back()
  await back()

  device.codes = ['SC2601#20']
  await tap('扫码开工')
  await opens('productionStep\\?code=SC2601#20')
  await back()

  await scan('SC2601')
  await shows('已投数量')
  // An order has no separate order code, so its own code fills both fields. There is one request
  // only, because the list starts with the rows that `read` has already loaded.
  await expect.poll(listRequests).toEqual([{ orderCode: 'SC2601', code: 'SC2601' }])
  for (const [code, errorText] of [
    ['SC2600', '工单已关闭'],
    ['LABEL', '请扫描生产任务、工单或批次的条码'],
  ]) {
    await scan(code)
    await message(errorText)
    // A refused code leaves the tasks of the previous scan on the screen.
    await expect.element(page.getByText('SC2601#60')).toBeVisible()
  }
  // The code of an order is not passed on as a batch to feed.
  await tap('开工', 1)
  await opens('productionStep\\?code=SC2601#20')
  await back()

  await pullDown()
  await shows('已报工入库')
  await expect.element(page.getByRole('searchbox')).toHaveValue('')
})

test('a batch leads to its tasks, and to a single one at once', async () => {
  await open()
  await scan('P26110001')
  await shows('已投数量')
  await expect.poll(listRequests).toEqual([{ orderCode: 'SC2601', code: 'P26110001' }])
  await tap('开工', 2)
  await opens('productionStep\\?code=SC2601#30')
  await back()
  // The list reloads on return.
  await expect.poll(listRequests).toHaveLength(2)

  app.backend.reply('searchProcessList', { detailList: [{ productionOrderCode: 'SC2601#40' }] })
  await scan('SC2601-B1')
  await opens('productionStep\\?code=SC2601#40')
})

test('scans take effect in their order, and not after the user has opened another page', async () => {
  await open()
  const giveOrder = app.hold('search', 'SC2602')
  await scan('SC2602', 'SC2601')
  await pause(300)
  giveOrder()
  await shows('已投数量')
  await expect.element(page.getByRole('searchbox')).toHaveValue('SC2601')

  // A task and one of its batches, scanned in a row: the batch must not open another task.
  const giveTask = app.hold('search', 'SC2601#20')
  await scan('SC2601#20', 'P26110001')
  // The batch is looked up while the answer for the task is still held, so its action is ready
  // first and has to wait.
  await expect.poll(() => listRequests().length).toBe(3)
  giveTask()
  await opens('productionStep\\?code=SC2601#20')
  await message('刚才的条码未生效，请重新扫描')
  await back()
  await expect.element(page.getByRole('searchbox')).toHaveValue('SC2601')

  const giveLast = app.hold('search', 'SC2601#50')
  await scan('SC2601#50')
  await tap('详情')
  await opens('taskDetailInfo.*')
  await back()
  await expect.element(button('扫码开工')).toBeVisible()
  giveLast()
  // Gives a late action time to open a page. Without the pause the check below would pass before
  // the action could do harm.
  await pause(300)
  await opens('index')
})
