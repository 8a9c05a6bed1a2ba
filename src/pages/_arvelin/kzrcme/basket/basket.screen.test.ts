/*
 * Plays the task list and its basket in a browser against a backend that can hold, refuse, fail or
 * lose an answer. Each test opens the list with one task already in the basket, then compares what
 * the screen shows with the calls that were sent. Counts on the buttons therefore start at 1. The
 * tests cover single ticks, batches that were scanned or typed, and a report whose outcome is
 * unknown.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, message, press, pullDown, scan, tap } from '@/testing/phone'

const app = useApp()
const sent = (ending: string) => app.backend.sent(`kzrMeWorkOrderProduction/${ending}`)
const isTicked = (task: string, ticked: boolean) => expect.element(choice(task)).toHaveAttribute('aria-checked', String(ticked))
/**
 * Waiting for the tick of SC2601#30 makes sure that the basket has arrived before a test goes on.
 */
async function open() {
  await app.open('/pages/_arvelin/kzrcme/productionReport/index', 'arvelin')
  await isTicked('SC2601#30', true)
}

test('a tick puts a task into the basket at once, and goes back when the service refuses', async () => {
  await open()
  // The answer is kept back until `give` is called, which leaves time to look at the state in
  // between.
  const give = app.hold('addPendingProduction', 'SC2601#10')
  await choice('SC2601#10').click()
  await isTicked('SC2601#10', true)
  // It is on its way: a second tap is none, and a report would leave it out.
  press(choice('SC2601#10'))
  // `isBusy` holds as long as a change of any task is pending.
  await expect.element(button('批量报工')).toBeDisabled()
  give()
  await message('添加待生产任务成功！')
  await expect.element(button('待生产任务(2)')).toBeVisible()
  // Exactly one call: the second tap came while the task was still in `wanted`, and `want` turned
  // it away.
  expect(sent('addPendingProduction')).toEqual([{ productionOrderCode: 'SC2601#10', workshopCode: 'C02', batchNo: '' }])

  app.backend.reply('addPendingProduction', refuse(400, '任务已被锁定'))
  await choice('SC2601#20').click()
  await message('任务已被锁定')
  // The tick came from the wish alone. Once that is dropped, the basket decides, and the task is
  // not in it.
  await isTicked('SC2601#20', false)

  // Only the answer is lost: the basket says how it is.
  app.loseOnce('removePendingProduction')
  // The removal worked although its answer was lost. The basket is read again and holds 2 - 1 = 1
  // task, so the tick goes too.
  await choice('SC2601#10').click()
  await expect.element(button('待生产任务(1)')).toBeVisible()
  await isTicked('SC2601#10', false)
})

test('a scanned batch goes into the basket with one task; a pull also shows those that got no material', async () => {
  await open()
  const fedOnly = { currentPage: 1, pageNo: 1, pageSize: 10, productionOrderCode: '', appType: 'Y', feedingRecords: '1' }
  expect(sent('queryByPage')).toEqual([fedOnly])
  await scan('P26110001')
  await expect.element(page.getByRole('searchbox')).toHaveValue('P26110001')
  // Two ticks in a row: the batch is on its way with the first.
  const answer = app.hold('addPendingProduction')
  await choice('SC2601#10').click()
  await choice('SC2601#20').click()
  answer()
  for (const task of ['SC2601#10', 'SC2601#20']) await isTicked(task, true)
  await expect.element(page.getByRole('searchbox')).toHaveValue('')
  // The batch must go with the first task only; the second is sent with an empty one although it
  // was ticked before the first answer came.
  await expect
    .poll(() => sent('addPendingProduction'))
    .toMatchObject([{ batchNo: 'P26110001' }, { productionOrderCode: 'SC2601#20', batchNo: '' }])

  // What the scan has found comes anew, and what was reported shows.
  await tap('批量报工')
  await message('批量报工成功！')
  await expect.element(button('待生产任务(0)')).toBeVisible()
  await expect.poll(() => sent('searchProcessList')).toHaveLength(2)
  // The search for the batch runs a second time after the report, with the same code as before.
  expect(sent('searchProcessList')[1]).toMatchObject({ orderCode: 'SC2601', code: 'P26110001', feedingRecords: '1' })
  await tap('批量报工')
  await message('暂无待生产任务！')
  // An empty basket is refused before anything is sent, so the count stays at 1.
  expect(sent('batchReport')).toHaveLength(1)

  await tap('退料')
  await message(/确定退料？\s+SC2601#10/)
  await tap('确定')
  await message('退料成功')
  await expect.element(page.getByText('SC2601#10')).not.toBeInTheDocument()
  await pullDown()
  await expect.element(page.getByText('SC2601#10')).toBeVisible()
  await expect.element(button(/^清除/)).not.toBeInTheDocument()
  // Pulling down drops the filter on fed tasks, which is why SC2601#10 shows again after its
  // material went back.
  expect(sent('queryByPage').pop()).not.toHaveProperty('feedingRecords')
  await expect.element(button('退料')).toBeVisible()
})

test('a typed batch finds its tasks, and went along with one although the answer was lost', async () => {
  await open()
  const search = page.getByRole('searchbox')
  await search.fill('#20')
  await userEvent.keyboard('{Enter}')
  // What is no code narrows the list.
  await expect.element(page.getByText('SC2601#10')).not.toBeInTheDocument()
  await isTicked('SC2601#20', false)
  // He types on before it is known what that was.
  const give = app.hold('/search')
  await search.fill('SC2601')
  await userEvent.keyboard('{Enter}')
  await search.fill('P26110001')
  give()
  await expect.poll(() => sent('searchProcessList')).toHaveLength(1)
  // The late answer still starts its search, but it must not overwrite what has been typed since.
  await expect.element(search).toHaveValue('P26110001')
  await userEvent.keyboard('{Enter}')
  app.loseOnce('addPendingProduction')
  await choice('SC2601#10').click()
  await expect.element(button('待生产任务(2)')).toBeVisible()
  // The field is emptied because `want` finds the task in the basket and so counts the lost answer
  // as done.
  await expect.element(page.getByRole('searchbox')).toHaveValue('')
  await choice('SC2601#20').click()
  await expect.element(button('待生产任务(3)')).toBeVisible()
  expect(sent('addPendingProduction')).toMatchObject([{ batchNo: 'P26110001' }, { batchNo: '' }])
})

test('a batch report whose answer was lost is not sent again unasked', async () => {
  await open()
  await tap('待生产任务(1)')
  await expect.element(button('删除')).toBeVisible()
  await tap('开工')
  await expect.poll(() => decodeURIComponent(location.href)).toMatch(/productionStep\?code=SC2601#30$/)
  await back()

  app.loseOnce('batchReport')
  await tap('批量报工(1)')
  await message('网络连接失败，请检查网络')
  // The basket shows that it has been reported.
  await message('暂无数据内容')
  await expect.element(button('批量报工(0)')).toBeDisabled()
  await back()
  await choice('SC2601#10').click()
  await tap('批量报工')
  // The list asks about the report that was sent from the basket page, so the open question
  // outlives the change of page.
  await message(/上次提交没有收到回复/)
  await tap('取消')
  expect(sent('batchReport')).toHaveLength(1)

  await tap('待生产任务(1)')
  app.failOnce('batchReport')
  // The first round fails at the service and the second goes through. The question has to be
  // confirmed in both.
  for (const told of ['服务繁忙', '批量报工成功！']) {
    await tap('批量报工(1)')
    await tap('确定')
    await message(told)
  }
  await expect.element(button('待生产任务(0)')).toBeVisible()
})
