/*
 * Plays the stock take screens in a browser and checks both what the user reads and what reaches
 * the backend. Tests open the task list, tap a task to get to its counting page and edit the lines
 * there. `app.backend.reply` sets the answers a test needs, `app.hold` delays one, and
 * `app.backend.sent` gives the request bodies for comparison at the end. Much depends on the draft
 * in `useStockTake`: a count lives there until it is saved, and leaving the page asks a question
 * only while draft and stored task differ.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, field, message, pause, press, tap } from '@/testing/phone'
import type { StockTakeBatch } from '../service'

const app = useApp()
/**
 * `at` is the position of the quantity field on the page, from 0, so later positions shift once a
 * line above is deleted.
 */
const count = (at: number) => field('盘点数量', at)

test('a stock take is saved, continued and submitted', async () => {
  app.backend.reply('getInventoryEnum', [
    { enCode: 'good', fullName: '合格' },
    { enCode: 'bad', fullName: '不合格' },
  ])
  await app.open('/pages/kzrim/takeTock/index')
  await page.getByText('原料仓/A区/--').click()
  await count(0).fill('170')
  await userEvent.tab()
  await message('盘亏')
  // The variance is an amount without a sign. With 170 counted and 盘亏 as the result, 5.5 means a
  // book quantity of 175.5.
  await expect.element(page.getByText('5.5', { exact: true })).toBeVisible()
  await tap('请选择')
  await tap('不合格')
  await tap('确定')
  await tap('保存')
  await message('操作成功')

  // Saving alone leaves the task in state `check`, so it opens for counting again, now with the
  // stored count.
  await page.getByText('原料仓/A区/--').click()
  await expect.element(count(0)).toHaveValue('170')
  await count(6).fill('3')
  await tap('保存并提交')
  await message('物料编码为M-2003的批次号、序列号必填')
  await expect.element(count(6)).toBeInViewport()
  // Kept to prove that deleting another line leaves this very input element in place. A rebuilt
  // list would pass a comparison of values but not `toBe`.
  const firstCount = count(0).element()
  // Lines that need not be counted can be deleted.
  const remove = page.getByText('删除').all()
  ;(remove[6].element() as HTMLElement).click()
  await message('此操作将删除选中的数据，是否继续？')
  await tap('确定')
  await message('删除成功')
  expect(count(0).element()).toBe(firstCount)
  // An entered 0 is a valid count.
  await count(2).fill('0')
  await tap('保存并提交')
  // Seven lines are left after the deletion. 170 and 0 are entered, which leaves five, and the
  // message names the first of them. With a count for M-1002, four remain and M-1004 comes first,
  // because the line with 0 is skipped.
  await message('M-1002等5种物料未盘点，将按0提交，是否继续？')
  await tap('取消')
  await expect.element(count(1)).toBeInViewport()
  await count(1).fill('3')
  await tap('保存并提交')
  await message('M-1004等4种物料未盘点，将按0提交，是否继续？')
  await tap('确定')
  await expect.element(page.getByText('盘点中')).toHaveLength(2)

  const sentTasks = () => app.backend.sent('updateInventoryTask') as { inventoryState: string; detailList: object[] }[]
  // Exactly two requests: the first save and the final submission. The attempt without serial
  // numbers and the cancelled one have sent nothing.
  await expect.poll(() => sentTasks().map(({ inventoryState }) => inventoryState)).toEqual(['check', 'counted'])
  expect(sentTasks()[1].detailList[0]).toMatchObject({
    itemCode: 'M-1001',
    checkQuantity: '170',
    varianceQuantity: 5.5,
    inventoryResults: '盘亏',
    inventoryAttribute: 'bad',
    inventoryAttributeName: '不合格',
  })
  // The whole body is searched as text, so the deleted line may not turn up at any depth.
  expect(JSON.stringify(sentTasks()[1])).not.toContain('M-2003')
})

test('a task without a state can be counted', async () => {
  // The reply has no `inventoryState`, which `isWaiting` treats like `check`.
  app.backend.reply('queryInventoryToList', { list: [{ id: '9', taskNo: 'PD9' }], total: 1 })
  app.backend.reply('queryInventoryById', { id: '9', detailList: [{ id: '1', itemCode: 'M-1' }] })
  await app.open('/pages/kzrim/takeTock/index')
  await page.getByText('PD9').click()
  await expect.element(count(0)).toBeEnabled()
})

test('during a request, the stock take can be neither saved again nor changed', async () => {
  // Each held request stays unanswered until its release function is called, so the page can be
  // examined in between.
  const releaseDeletion = app.hold('deleteInventoryTaskDetailById')
  const releaseSave = app.hold('updateInventoryTask')
  await app.open('/pages/kzrim/takeTock/index')
  await page.getByText('原料仓/A区/--').click()
  await expect.element(count(0)).toBeVisible()
  const save = button('保存')
  press(page.getByText('删除').all()[0])
  await tap('确定')
  await expect.element(save).toBeDisabled()
  releaseDeletion()
  await expect.element(save).toBeEnabled()
  await save.click()
  await expect.element(count(0)).toBeDisabled()
  releaseSave()
  await message('操作成功')

  // A deleted task cannot be saved.
  app.backend.reply('queryInventoryById', null)
  await page.getByText('原料仓/A区/--').click()
  await message('暂无数据')
  await expect.element(save).toBeDisabled()
})

test('deleting batches and serial numbers on their own pages leaves no unsaved changes', async () => {
  const batch = { id: 'b1', batchNo: 'P1', quantity: 2, serialList: ['S1', 'S2'] }
  const batchNoList = [batch, { ...batch, id: 'b2', batchNo: 'P2' }]
  app.backend.reply('queryInventoryById', { id: '9', detailList: [{ id: '1', itemCode: 'M-1', checkQuantity: 5, batchNoList }] })
  app.backend.reply('deleteBySerialNo', null)
  app.backend.reply('deleteBatchNoById', null)
  // Looks inside the dialog, because the pages for batches and serial numbers have a 确定 button of
  // their own.
  const agree = () => page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await app.open('/pages/kzrim/takeTock/index')
  const task = page.getByText('原料仓/A区/--')
  await task.click()
  await tap('关联序列号（2）', 1)
  await tap('删除S1')
  await agree()
  await expect.element(page.getByText('S1')).not.toBeInTheDocument()
  await back()
  await message('关联序列号（1）')
  await tap('添加批次号')
  await message('批次号合计：2')
  press(page.getByText('删除').all()[0])
  await agree()
  await message('删除批次号成功')
  await tap('确定')
  await expect.element(page.getByText('批次号: P1')).not.toBeInTheDocument()
  await message('批次号: P2')
  await back()
  // A question about unsaved changes would have kept the counting page open. Reaching the list
  // shows that the deletions did not count as changes of the draft.
  await expect.element(task).toBeVisible()
  await expect.element(count(0)).not.toBeInTheDocument()
})

/**
 * Waits until the deleted number has left the page, so that the entry that follows is really a new
 * one.
 */
const enterAgain = async (number: string) => {
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect.element(page.getByText(number, { exact: true })).not.toBeInTheDocument()
  await page.getByPlaceholder('请输入/扫码录入').fill(number)
  await tap('添加')
}
// Each row has a name, the steps on the page and the batches expected in the save. What is entered
// again moves to the end, and batch P1 starts anew with quantity 4 and without its former serial
// numbers.
test.each<[string, enter: () => Promise<unknown>, counted: StockTakeBatch[]]>([
  [
    'a piece',
    async () => {
      await tap('关联序列号（2）')
      await tap('删除S1')
      await enterAgain('S1')
    },
    [
      { batchNo: 'P1', quantity: 5, serialList: ['S2', 'S1'] },
      { batchNo: 'P2', quantity: 3, serialList: ['T1'] },
    ],
  ],
  [
    'a batch',
    async () => {
      await tap('添加批次号')
      await message('批次号合计：2')
      press(page.getByText('删除').all()[0])
      await enterAgain('P1')
      await field('数量2').fill('4')
    },
    [
      { batchNo: 'P2', quantity: 3, serialList: ['T1'] },
      { batchNo: 'P1', quantity: 4, serialList: [] },
    ],
  ],
])('%s that is deleted on its own page and entered again is counted', async (_, enter, expectedBatches) => {
  // Reassigned by the replies below. `task` is a function, so each query gets the batches as they
  // are after the deletion.
  let batchNoList: StockTakeBatch[] = [
    { id: 'b1', batchNo: 'P1', quantity: 5, serialList: ['S1', 'S2'] },
    { id: 'b2', batchNo: 'P2', quantity: 3, serialList: ['T1'] },
  ]
  const task = () => ({ id: '9', detailList: [{ id: '1', itemCode: 'M-1', checkQuantity: 8, batchNoList }] })
  app.backend.reply('queryInventoryById', task)
  app.backend.reply('updateInventoryTask', null)
  app.backend.reply('deleteBySerialNo', () => void (batchNoList[0].serialList = ['S2']))
  app.backend.reply('deleteBatchNoById', () => void (batchNoList = [batchNoList[1]]))
  await app.open('/pages/kzrim/takeTock/index')
  await page.getByText('原料仓/A区/--').click()
  await enter()
  await tap('确定')
  // The task is reloaded.
  await pause()
  await tap('保存')
  await message('操作成功')
  // Additional fields such as `id` are ignored, but arrays must have the same length: one save,
  // one line, two batches and no surplus serial number.
  expect(app.backend.sent('updateInventoryTask')).toMatchObject([{ detailList: [{ batchNoList: expectedBatches }] }])
})

test('the back key asks for confirmation if a count would be lost, but not after only viewing or saving', async () => {
  const isLeaving = '有内容还没有保存，离开后将丢失。'
  await app.open('/pages/kzrim/takeTock/index')
  const task = page.getByText('原料仓/A区/--')
  await task.click()
  await expect.element(count(0)).toBeVisible()
  // Nothing was entered, so the list has to appear without a question, or the next tap on the task
  // would fail.
  await back()
  await task.click()
  await count(0).fill('170')
  await back()
  await message(isLeaving)
  await tap('取消')
  await tap('保存')
  await message('操作成功')
  await task.click()
  await expect.element(count(0)).toHaveValue('170')
  await back()
  await expect.element(count(0)).not.toBeInTheDocument()
})
