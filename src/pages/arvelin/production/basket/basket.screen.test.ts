/*
 * Drives the task list and the basket in a browser against a test backend, and checks both what
 * the user sees and what was sent. Each test starts with one stored task, so the expected counts
 * build on 1. Answers are held, refused or lost on purpose, to show that the basket follows what
 * the service has stored.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, message, press, pullDown, scan, tap } from '@/testing/phone'

const app = useApp()
/**
 * Lists the bodies sent to one call, in order. Comparing them with an array therefore also proves
 * that nothing was sent twice.
 */
const requests = (ending: string) => app.backend.sent(`kzrMeWorkOrderProduction/${ending}`)
const expectTicked = (task: string, expected: boolean) =>
  expect.element(choice(task)).toHaveAttribute('aria-checked', String(expected))
async function open() {
  await app.open('/pages/_arvelin/kzrcme/productionReport/index', 'arvelin')
  // This task is stored from the start, so its tick shows that the basket has loaded. Without the
  // wait, a test could act on the empty list that the basket begins with.
  await expectTicked('SC2601#30', true)
}

test('a tick adds a task to the basket at once, and is undone if the service refuses', async () => {
  await open()
  // While the answer is held, the tick can only come from the pending change, not from the stored
  // basket.
  const release = app.hold('addPendingProduction', 'SC2601#10')
  await choice('SC2601#10').click()
  await expectTicked('SC2601#10', true)
  // While the request is running, a second tap has no effect, and no report can be sent without the task.
  press(choice('SC2601#10'))
  await expect.element(button('批量报工')).toBeDisabled()
  release()
  await message('添加待生产任务成功！')
  await expect.element(button('待生产任务(2)')).toBeVisible()
  // Two taps lead to one request, because `setInBasket` returns at once while a change of the same
  // task is pending. `batchNo` is empty since nothing was scanned.
  expect(requests('addPendingProduction')).toEqual([{ productionOrderCode: 'SC2601#10', workshopCode: 'C02', batchNo: '' }])

  app.backend.reply('addPendingProduction', refuse(400, '任务已被锁定'))
  await choice('SC2601#20').click()
  await message('任务已被锁定')
  // Once the pending change is dropped, the tick falls back to the stored basket, which does not
  // hold this task.
  await expectTicked('SC2601#20', false)

  // Only the answer is lost: the reloaded basket shows the result.
  app.loseOnce('removePendingProduction')
  await choice('SC2601#10').click()
  await expect.element(button('待生产任务(1)')).toBeVisible()
  await expectTicked('SC2601#10', false)
})

test('a scanned batch is sent with one task only, and pulling down also shows tasks without material', async () => {
  await open()
  const firstQuery = { currentPage: 1, pageNo: 1, pageSize: 10, productionOrderCode: '', appType: 'Y', feedingRecords: '1' }
  expect(requests('queryByPage')).toEqual([firstQuery])
  await scan('P26110001')
  await expect.element(page.getByRole('searchbox')).toHaveValue('P26110001')
  // Two ticks in a row: the batch is sent with the first one.
  const release = app.hold('addPendingProduction')
  await choice('SC2601#10').click()
  await choice('SC2601#20').click()
  release()
  for (const task of ['SC2601#10', 'SC2601#20']) await expectTicked(task, true)
  // The search field is emptied after the batch was sent, so the second task cannot carry it
  // again.
  await expect.element(page.getByRole('searchbox')).toHaveValue('')
  await expect
    .poll(() => requests('addPendingProduction'))
    .toMatchObject([{ batchNo: 'P26110001' }, { productionOrderCode: 'SC2601#20', batchNo: '' }])

  // After the report, the tasks of the scanned batch are searched again.
  await tap('批量报工')
  await message('批量报工成功！')
  await expect.element(button('待生产任务(0)')).toBeVisible()
  // The first search came from the scan, the second from the report.
  await expect.poll(() => requests('searchProcessList')).toHaveLength(2)
  expect(requests('searchProcessList')[1]).toMatchObject({ orderCode: 'SC2601', code: 'P26110001', feedingRecords: '1' })
  await tap('批量报工')
  await message('暂无待生产任务！')
  // With an empty basket, `report` shows the message and returns before it books anything, so the
  // count stays at 1.
  expect(requests('batchReport')).toHaveLength(1)

  await tap('退料')
  await message(/确定退料？\s+SC2601#10/)
  await tap('确定')
  await message('退料成功')
  // The task has no material left, so it drops out of a list that is limited to fed tasks. Pulling
  // down brings it back by leaving out `feedingRecords`.
  await expect.element(page.getByText('SC2601#10')).not.toBeInTheDocument()
  await pullDown()
  await expect.element(page.getByText('SC2601#10')).toBeVisible()
  await expect.element(button(/^清除/)).not.toBeInTheDocument()
  expect(requests('queryByPage').pop()).not.toHaveProperty('feedingRecords')
  await expect.element(button('退料')).toBeVisible()
})

test('a typed batch finds its tasks, and is sent with one task only, even if the answer is lost', async () => {
  await open()
  const search = page.getByRole('searchbox')
  await search.fill('#20')
  await userEvent.keyboard('{Enter}')
  // A text that is no code filters the list.
  await expect.element(page.getByText('SC2601#10')).not.toBeInTheDocument()
  await expectTicked('SC2601#20', false)
  // The user goes on typing before the answer arrives.
  const release = app.hold('/search')
  await search.fill('SC2601')
  await userEvent.keyboard('{Enter}')
  await search.fill('P26110001')
  release()
  await expect.poll(() => requests('searchProcessList')).toHaveLength(1)
  // The late answer to the search for SC2601 must not overwrite the newer text.
  await expect.element(search).toHaveValue('P26110001')
  await userEvent.keyboard('{Enter}')
  app.loseOnce('addPendingProduction')
  await choice('SC2601#10').click()
  // The count rises from 1 to 2 although the answer was lost. The reloaded basket proves that the
  // batch was used, so the field is cleared and the next task is sent without it.
  await expect.element(button('待生产任务(2)')).toBeVisible()
  await expect.element(page.getByRole('searchbox')).toHaveValue('')
  await choice('SC2601#20').click()
  await expect.element(button('待生产任务(3)')).toBeVisible()
  expect(requests('addPendingProduction')).toMatchObject([{ batchNo: 'P26110001' }, { batchNo: '' }])
})

test('a batch report whose answer was lost is only sent again after a question', async () => {
  await open()
  await tap('待生产任务(1)')
  await expect.element(button('删除')).toBeVisible()
  await tap('开工')
  // The `#` of a task code is escaped as %23 in an address, as it would otherwise start the
  // fragment. The address is decoded before it is compared.
  await expect.poll(() => decodeURIComponent(location.href)).toMatch(/productionStep\?code=SC2601#30$/)
  await back()

  app.loseOnce('batchReport')
  await tap('批量报工(1)')
  await message('网络连接失败，请检查网络')
  // The empty basket shows that the tasks have been reported.
  await message('暂无数据内容')
  await expect.element(button('批量报工(0)')).toBeDisabled()
  await back()
  await choice('SC2601#10').click()
  await tap('批量报工')
  await message(/上次提交没有收到回复/)
  await tap('取消')
  // Cancelling the question sends nothing: the one request is still the report whose answer was
  // lost.
  expect(requests('batchReport')).toHaveLength(1)

  await tap('待生产任务(1)')
  app.failOnce('batchReport')
  // Both rounds have to confirm, because a failed attempt does not settle the question about the
  // earlier report.
  for (const text of ['服务繁忙', '批量报工成功！']) {
    await tap('批量报工(1)')
    await tap('确定')
    await message(text)
  }
  await expect.element(button('待生产任务(0)')).toBeVisible()
})
