/*
 * Drives the patrol page in a browser against the test backend: it opens a patrol, picks one of
 * its time slots, enters a result, and checks both what the user sees and which requests were
 * sent. The ids are read through the same client that the app uses, so that a test can compare
 * them with the page address and the request bodies. Replies that are held back, lost or replaced
 * have to be set up before the tap that asks for them.
 */
import { lostAnswer } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, panel, tap } from '@/testing/phone'
import { signInAs } from '@/testing/signInAs'
import { quality } from '../service'

const app = useApp()

/** Opens the first patrol with the given status, to fill it in. */
async function openPatrol(status: string) {
  await signInAs()
  const filters = { headQuery: '', keyword: '', queryStartTime: '', queryEndTime: '' }
  const { data } = await quality.getTasks({ businessScenario: 4, currentPage: 1, pageSize: 20, status, ...filters })
  // Throws here if the backend has no patrol with this status, so a gap in the test data does not
  // show up later as a puzzling failure on the page.
  const { id } = data!.records![0]
  const { data: task } = await quality.getTask({ taskCheckoutId: id })
  await app.open(`/pages/kzrqr/ipqc/detailEdit/index?id=${id}&isEdit=true`)
  // The order is that of the stored patrol: slots[0] is the slot from 08:00 and slots[1] the one
  // from 10:00.
  return { id, slots: task!.taskCheckoutSubArr!.map(({ taskSubId }) => taskSubId) }
}

/**
 * Passes the items of a slot behind the back of the page, which only learns of it when it loads
 * the slot again. A group of items may be null, so it is replaced by an empty list.
 */
async function passAll(taskCheckoutId: string, taskSubId: string) {
  const { data } = await quality.getSlot({ taskCheckoutId, taskSubId })
  const items = Object.values(data!.taskCheckoutItemJson!).flatMap(group => group ?? [])
  await quality.passItems({ idArr: items.map(item => item.id) })
}

const pending = (count: number) => expect.element(button(new RegExp(`^未检测数量 ?${count}`))).toBeVisible()

test('the input for a time slot is kept while its items are open, and is sent for that slot', async () => {
  const { id, slots } = await openPatrol('2')
  // Holds the answer for the first slot until the second one is open. Once released, this late
  // answer must not replace the form of the second slot.
  const release = app.hold('taskCheckoutSub/thisTaskApp', slots[0])
  await tap(/08:00 - 10:00/)
  await tap('样本填报')
  await back()
  await tap(/10:00 - 12:00/)
  await tap('样本填报')
  await expect.element(page.getByRole('heading', { name: '巡检时间段 10:00 - 12:00' })).toBeVisible()
  release()

  // No result is chosen yet, so this tap may only show the message. The single request expected at
  // the end proves that nothing was sent here.
  await tap('提交')
  await message('检验结果不能为空')
  await choice('NG').click()
  await field('备注').fill('外径偏大')
  await pending(7)
  await tap(/^未检测数量/)
  // The page of the items takes its edit flag as Y or N, while the patrol page is opened with true
  // or false.
  await expect.poll(() => location.hash).toContain(`checkListPage?taskId=${id}&taskSubId=${slots[1]}&isEdit=Y`)
  await passAll(id, slots[1])
  await back()
  await pending(0)
  await expect.element(field('备注')).toHaveValue('外径偏大')

  // The back key leads to the time slots, after the user has agreed to lose the input.
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  await tap('提交')
  await expect.element(button(/10:00 - 12:00 ?已完成 检验结果 NG/)).toBeVisible()
  const sent = app.backend.sent('taskCheckoutSub/submitFromApp')
  // One entry in the list, with the second slot's id: neither the rejected tap nor the first slot
  // led to a request.
  expect(sent).toEqual([
    expect.objectContaining({
      taskCheckoutId: id,
      taskSubId: slots[1],
      startTime: '10:00',
      subCheckoutResult: '2',
      subCheckoutUser: 'user-standard',
      fillRemark: '外径偏大',
      approveFileList: [],
      isSyncTemplate: 0,
      commitType: '1',
    }),
  ])
})

test('the user is asked if an item became NG after the result OK was chosen, but not if it was chosen again since', async () => {
  const { id, slots } = await openPatrol('2')
  const slot = { taskSubId: slots[1], subCheckStatus: '1' }
  // Sets the answer for the slot, with a single item. A second call replaces it, as if a colleague
  // had inspected the item in the meantime.
  const item = (checkoutResult: string, penInspectionCount: number) =>
    app.backend.reply('taskCheckoutSub/thisTaskApp', {
      id,
      taskCheckoutSubVO: slot,
      penInspectionCount,
      taskCheckoutItemJson: { sizeList: [{ id: 'a', checkoutResult }] },
    })
  item('0', 1)
  await tap(/10:00 - 12:00/)
  await tap('样本填报')
  await choice('OK').click()
  item('2', 0)
  await tap(/检验作业/)
  await back()
  // Waits until the page shows the new answer. Submitting earlier would still judge by the old
  // one, in which the item was not inspected.
  await pending(0)
  await tap('提交')
  await message('有检验项为NG，结果仍为OK，是否提交？')
  await tap('取消')
  const sent = () => app.backend.sent('taskCheckoutSub/submitFromApp')
  expect(sent()).toEqual([])
  // Going to NG and back to OK is a new decision, made with the NG item in view, so the next tap
  // sends the result without asking.
  await choice('NG').click()
  await choice('OK').click()
  await tap('提交')
  await expect.poll(sent).toMatchObject([{ subCheckoutResult: '1' }])
})

test('a changed slot counts as submitted once the service has stored it, even if the answer was lost', async () => {
  await openPatrol('2')
  const openSlot = async () => {
    await tap(/08:00 - 10:00/)
    await tap('样本填报')
  }
  await openSlot()
  await choice('NG').click()
  // The service stores this result and only its answer is lost, so the page has to find out by
  // itself that the slot is submitted.
  app.loseOnce('taskCheckoutSub/submitFromApp')
  await tap('提交')
  await message('操作成功')
  await expect.element(button(/08:00 - 10:00 ?已完成 检验结果 NG/)).toBeVisible()

  await openSlot()
  await choice('OK').click()
  await field('备注').fill('复检合格')
  // This time the result does not reach the store. The slot is already done with NG from before,
  // so being done must not be taken for success, and the input has to stay for another try.
  app.backend.reply('taskCheckoutSub/submitFromApp', lostAnswer)
  await tap('提交')
  await message('网络连接失败，请检查网络')
  await expect.element(button('提交')).toBeEnabled()
  await expect.element(choice('OK')).toBeChecked()
  await expect.element(field('备注')).toHaveValue('复检合格')
})

test('a new slot needs two times in their order, and can then be inspected before the one that is due', async () => {
  const { id } = await openPatrol('2')
  await tap('+ 巡检时间段')
  await tap('保存')
  await message('时间段不能为空')
  // Both panels are confirmed without a change, which gives the same time twice. An end equal to
  // the start is refused too.
  for (const row of ['开始时间', '结束时间']) {
    await field(row).click()
    await panel(row).getByRole('button', { name: '确定' }).click()
  }
  await tap('保存')
  await message('结束时间要大于开始时间')
  await field('结束时间').click()
  // The hours also contain a "01", so the last match is taken, which is the one among the minutes.
  // The end becomes 08:01, one minute after the start.
  await panel('结束时间').getByRole('button', { name: '01' }).last().click()
  await panel('结束时间').getByRole('button', { name: '确定' }).click()
  await tap('保存')
  await expect.element(button(/08:00 - 08:01/)).toBeVisible()
  expect(app.backend.sent('taskCheckoutSub/insert')).toEqual([{ taskCheckoutId: id, startTime: '08:00', endTime: '08:01' }])

  await tap(/08:00 - 08:01/)
  await tap('样本填报')
  await expect.element(page.getByRole('heading', { name: '巡检时间段 08:00 - 08:01' })).toBeVisible()
})

test('a finished patrol is only read, each slot in the way in which it was recorded', async () => {
  const { id, slots } = await openPatrol('4')
  // In a finished patrol, one tap opens the slot, without the choice between two ways of entry
  // that an open patrol offers.
  await tap(/08:00 - 10:00/)
  await expect.element(field('检验结果')).toHaveValue('OK')
  await expect.element(button('提交')).not.toBeInTheDocument()
  await back()
  await expect.element(button('+ 巡检时间段')).not.toBeInTheDocument()
  await tap(/10:00 - 12:00/)
  await expect.poll(() => location.hash).toContain(`simpleFill/index?type=ipqc&id=${id}&taskSubId=${slots[1]}&isEdit=false`)
})

test('without the right to the simple fill, a slot opens at once', async () => {
  // An empty menu grants no rights. It is set before openPatrol, which signs in and opens the
  // page.
  app.backend.reply('upc/queryAppMenu', [])
  await openPatrol('2')
  await tap(/10:00 - 12:00/)
  await expect.element(button('提交')).toBeVisible()
})
