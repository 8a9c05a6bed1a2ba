/*
 * Drives the page on which the samples of one check item are measured or judged, from typing to
 * the saved request. The backend's replies are replaced, held back or lost to bring about slow
 * networks and failures, and colleagues are played by changing what it stores or returns. The date
 * is faked and moves on only through `pass`, so a test decides how long a request seems to take
 * and how old an answer is. To simulate a slow answer, hold it, then call `pass`, then release it;
 * in another order the request would seem quick.
 */
import { refuse } from '@backend/index'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { findInspection } from '@/testing/inspections'
import { back, button, choice, field, message, pause, pullDown, sleep, tap } from '@/testing/phone'
import type { InspectionKind } from '../kinds'
import { quality } from '../service'

const app = useApp()
// The validity of an answer must not depend on the load of the machine.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())
/**
 * Moves the date on by a number of milliseconds. Timers are not faked, so none of them fires
 * because of this.
 */
const pass = (time: number) => vi.setSystemTime(Date.now() + time)

const value = (sample: number) => field(`样本${sample}`)
const heading = (text: string) => expect.element(page.getByRole('heading', { name: text })).toBeVisible()
/**
 * Bodies of the save requests in the order sent, including those that the backend refused.
 */
const savedSamples = () => app.backend.sent('taskItemResult/updateBatch') as { id: string; resultItemDTOList: object[] }[]

/**
 * Returns the task as it was before the page opened, so its samples do not show what a test saves
 * later.
 */
async function openItems(kind: InspectionKind = 'fqc') {
  const task = await findInspection(kind)
  await app.open(`/pages/kzrqr/${kind}/detailEdit/checkListPage?taskCheckoutId=${task.id}&isEdit=true`)
  return task
}

test('values follow one another as calipers send them, and the next item comes once they are saved', async () => {
  const { taskCheckoutItemJson } = await openItems()
  const [diameter, flatness] = taskCheckoutItemJson!.sizeList!
  await page.getByRole('tab', { name: /^尺寸/ }).click()
  await page.getByText('外径').click()
  await message('24.98 ~ 25.02 mm')
  await value(1).click()
  // Enter and Tab both lead to the next field, so three values fill samples 1 to 3 and leave the
  // focus in the fourth. The second value, 25.021, is just above the upper limit of 25.02 and
  // makes that sample NG.
  for (const typed of ['25{Enter}', '25.021{Tab}', '25.00{Enter}']) await userEvent.keyboard(typed)
  await expect.element(value(4)).toHaveFocus()
  // Going on is refused twice, first for an NG sample without a defect and then for a value with
  // four decimals. Neither attempt may send anything, which the empty list of requests confirms.
  await tap('下一项')
  await message('不良缺陷不能为空')
  await tap(/^NG/)
  await tap('平面度超差')
  await tap('确定')
  await value(4).fill('24.9812')
  await message('检验值不能大于3位小数')
  await tap('下一项')
  expect(savedSamples()).toEqual([])
  await value(4).fill('')
  await tap('下一项')
  await heading('检验项 2/2')
  await expect.element(value(1)).toHaveValue('')
  // For an empty value, the expected `updateUser` is an empty string too, so samples that nobody
  // measured are not put down to the user.
  const judgedSample = (checkoutValue: string, checkoutResult: string) =>
    expect.objectContaining({ checkoutValue, checkoutResult, updateUser: checkoutValue && 'user-standard' })
  // All five samples are sent, the empty ones with result "0", and "25.00" keeps its zeros as
  // typed.
  expect(savedSamples()).toEqual([
    {
      id: diameter.id,
      resultItemDTOList: [
        judgedSample('25', '1'),
        expect.objectContaining({ checkoutResult: '2', qualityDefectIdStr: '平面度超差' }),
        judgedSample('25.00', '1'),
        judgedSample('', '0'),
        judgedSample('', '0'),
      ],
    },
  ])

  await tap('下一项')
  await message('无下一项，点击关闭保存当前数据')
  // The verdict follows the value: -0.01 brings up the NG button, and 0 is saved as OK without a
  // defect.
  await value(1).fill('-0.01')
  await expect.element(button(/^NG/)).toBeVisible()
  await value(1).fill('0')
  await tap('保存并关闭')
  // The list still shows the sizes, with the new figures.
  await heading('检验项目')
  await message(/^外径抽样数5OK数2NG数1检验结果NG$/)
  await message(/^平面度抽样数3OK数1NG数0检验结果--$/)
  // The empty objects match any sample, but the array must still have three entries.
  expect(savedSamples()[1]).toMatchObject({
    id: flatness.id,
    resultItemDTOList: [{ checkoutValue: '0', checkoutResult: '1' }, {}, {}],
  })
})

test('samples stay with their item, even if saving is slow or fails', async () => {
  await openItems()
  // Without ids, and with the value 3 twice, only the position tells the samples apart.
  const itemWith = (id: string, samples: object[]) => ({ id, checkDetail: id, checkType: '5', taskItemResultList: samples })
  // These samples have neither ids nor different values.
  const items = {
    深度: itemWith('深度', [{ checkoutValue: 3 }, { checkoutValue: 3 }, {}]),
    宽度: itemWith('宽度', [{}]),
    高度: refuse(500, '检验项不存在'),
  }
  app.backend.reply(
    'taskItemResult/listApp',
    ({ query }: { query: { taskItemId: keyof typeof items } }) => items[query.taskItemId],
  )
  app.backend.reply('taskItemResult/updateBatch', refuse(500, '服务繁忙'))
  // The index is a string here and a number in other tests; the page has to accept both.
  const param = { id: '深度', nowIndedx: '0', prIdList: [{ id: '深度' }, { id: '宽度' }, { id: '高度' }] }
  await app.open(`/pages/kzrqr/oqc/detailEdit/detailBatch?param=${encodeURIComponent(JSON.stringify(param))}`)
  // The save is refused at first, so the page must stay on the first item and keep the typed 4.
  await value(2).fill('4')
  await tap('下一项')
  await message('服务繁忙')
  await heading('检验项 1/3')
  await expect.element(value(2)).toHaveValue('4')

  app.backend.reply('taskItemResult/updateBatch', null)
  // The save and the loading of the next item are held separately. Until the save is answered, the
  // old samples are locked; after that, the new heading appears without them, and saving stays
  // disabled until the new samples arrive. Otherwise values could end up with the wrong item.
  const giveAnswer = app.hold('taskItemResult/updateBatch')
  const giveItem = app.hold('taskItemResult/listApp', '宽度')
  await tap('下一项')
  await expect.element(value(3)).toBeDisabled()
  await expect.element(button('下一项')).toBeDisabled()
  giveAnswer()
  await heading('检验项 2/3')
  await expect.element(value(1)).not.toBeInTheDocument()
  await expect.element(button('保存并关闭')).toBeDisabled()
  giveItem()
  await expect.element(value(1)).toHaveFocus()
  // Handhelds have a minus key. In fields without negative values, a minus counts as part of a scanned label.
  for (const key of ['-', '1', '.', '5', '{Enter}']) {
    await userEvent.keyboard(key)
    await pause(60)
  }
  await expect.element(value(1)).toHaveValue('-1.5')
  // The typed -1.5 is not saved yet, so leaving brings up a question, and 取消 stays on the item.
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  // An item that fails to load can be skipped.
  await tap('下一项')
  await message('检验项不存在')
  await tap('上一项')
  await tap('上一项')
  await heading('检验项 2/3')
  // Unchanged samples are not sent, since a colleague may have measured them in the meantime.
  await tap('上一项')
  await heading('检验项 1/3')
  // Takes the first property of each sample, which is its value, or undefined for the empty one.
  // The first item appears twice because the refused save was repeated; walking back through the
  // items adds no request.
  expect(
    savedSamples().map(({ id, resultItemDTOList }) => [id, resultItemDTOList.map(sample => Object.values(sample)[0])]),
  ).toEqual([
    ['深度', [3, '4', undefined]],
    ['深度', [3, '4', undefined]],
    ['宽度', ['-1.5']],
  ])
})

test('values of a colleague are merged with typed ones, each with its own verdict and at its old position', async () => {
  await findInspection('fqc')
  // With an upper limit of 5, the colleague's 6 is NG, while 3 and 5 are OK.
  const answerWith = (...values: [id: string, value: string, result: string][]) =>
    app.backend.reply('taskItemResult/listApp', {
      id: '深度',
      standardValueEnd: 5,
      taskItemResultList: values.map(([id, checkoutValue, checkoutResult]) => ({ id, checkoutValue, checkoutResult })),
    })
  answerWith(['a', '4', '1'], ['b', '', '0'], ['c', '', '0'])
  const param = JSON.stringify({ id: '深度', nowIndedx: 0 })
  await app.open(`/pages/kzrqr/fqc/detailEdit/detailBatch?param=${encodeURIComponent(param)}`)
  await value(1).fill('3')
  // The service lists the last changed sample first.
  answerWith(['b', '2', '1'], ['a', '6', '2'], ['c', '', '0'])
  await pullDown()
  await expect.element(value(2)).toHaveValue('2')
  // Sample "a" is now stored as 6 with an NG verdict, but the typed 3 stays and is judged by
  // itself, so no NG button may appear. Sample "b" was not touched and takes over the colleague's
  // 2, in second place although the service lists it first.
  await expect.element(value(1)).toHaveValue('3')
  await expect.element(button(/^NG/)).not.toBeInTheDocument()

  answerWith(['c', '', '0'], ['b', '1', '1'], ['a', '6', '2'])
  await sleep()
  await expect.element(value(2)).toHaveValue('1')
  await value(3).fill('5')
  app.backend.reply('taskItemResult/updateBatch', null)
  // The user has not seen the colleague's value of the first sample.
  await tap('保存并关闭')
  await message('内容刚刚更新，请核对后再提交')
  // The first tap only shows the message; the second one sends, now that the user has had a chance
  // to look.
  await tap('保存并关闭')
  // The samples are expected in the order of the screen, a, b, c, although the last answer listed
  // them as c, b, a.
  const values = { a: '3', b: '1', c: '5' }
  await expect
    .poll(savedSamples)
    .toMatchObject([{ resultItemDTOList: Object.entries(values).map(([id, checkoutValue]) => ({ id, checkoutValue })) }])
})

test('after a lost answer, saved samples are recognized although the service has changed a field of each', async () => {
  await findInspection('fqc')
  let samples: object[] = [{ id: 'a' }, { id: 'b' }]
  let answers = 0
  app.backend.reply('taskItemResult/listApp', () => {
    // Each reading gives new marks, t1 and t2 at first, then t3 and t4, and reverses the order.
    // Comparing whole samples, or comparing them by position, would therefore never find the saved
    // ones.
    const taskItemResultList = samples.map(sample => ({ ...sample, readAt: `t${(answers += 1)}` })).reverse()
    return { id: '深度', standardValueEnd: 5, taskItemResultList }
  })
  app.backend.reply('taskItemResult/updateBatch', ({ body }: { body: { resultItemDTOList: object[] } }) => {
    samples = body.resultItemDTOList
    return null
  })
  const param = JSON.stringify({ id: '深度', nowIndedx: 0 })
  await app.open(`/pages/kzrqr/fqc/detailEdit/detailBatch?param=${encodeURIComponent(param)}`)
  await value(1).fill('3')
  // Only the answer to the save is lost. Success with a single request means that the page found
  // the values by reading them again, not by sending them twice.
  app.loseOnce('taskItemResult/updateBatch')
  await tap('保存并关闭')
  await message('保存成功')
  expect(savedSamples()).toHaveLength(1)
})

test('on a slow network, a tap does not wait for the check for changes by colleagues, which are reported nevertheless', async () => {
  const { taskCheckoutItemJson } = await openItems()
  const [diameter, flatness] = taskCheckoutItemJson!.sizeList!
  const requests = () => app.backend.sent('taskItemResult/listApp')
  let answer = app.hold('taskItemResult/listApp')
  /** Waits for an item whose samples take two seconds to load. */
  async function showSlowly(place: string) {
    await heading(`检验项 ${place}`)
    // The date moves while the answer is held, so loading seems to take two seconds. The minute
    // added afterwards makes the loaded samples old enough for another check.
    pass(2000)
    answer()
    await expect.element(value(1)).toBeVisible()
    pass(60_000)
  }
  await page.getByRole('tab', { name: /^尺寸/ }).click()
  await page.getByText('外径').click()
  await showSlowly('1/2')
  await value(1).fill('25')
  // The first request loaded the item; the second is the check that typing sets off.
  await expect.poll(requests).toHaveLength(2)
  answer = app.hold('taskItemResult/listApp')
  // Requests for samples are held again from here, yet the heading of the second item must appear
  // before one is answered.
  await tap('下一项')
  await showSlowly('2/2')
  expect(savedSamples()).toMatchObject([{ id: diameter.id }])

  const [first] = flatness.taskItemResultList!
  // A colleague fills the first sample after the page has loaded it; the user then types into the
  // second.
  await quality.saveSamples({ id: flatness.id, resultItemDTOList: [{ ...first, checkoutValue: '0.01', checkoutResult: '1' }] })
  await value(2).fill('0.02')
  await tap('保存并关闭')
  await message('内容刚刚更新，请核对后再提交')
  await expect.element(value(1)).toHaveValue('0.01')
  await tap('保存并关闭')
  // The final save carries both values, so the colleague's 0.01 is not overwritten with an empty
  // one.
  await expect
    .poll(() => savedSamples().at(-1))
    .toMatchObject({ id: flatness.id, resultItemDTOList: [{ checkoutValue: '0.01' }, { checkoutValue: '0.02' }, {}] })
})

test('typing several values in a row does not send a request for each of them', async () => {
  const { taskCheckoutItemJson } = await openItems()
  await page.getByRole('tab', { name: /^尺寸/ }).click()
  const answer = app.hold('taskItemResult/listApp')
  await page.getByText('外径').click()
  await heading('检验项 1/2')
  // Loading seems to take 400 ms, and the five values then come 200 ms apart, one second in all.
  pass(400)
  answer()
  for (const sample of [1, 2, 3, 4, 5]) {
    await value(sample).fill('25')
    pass(200)
  }
  await tap('下一项')
  await heading('检验项 2/2')
  // One request for each of the two items is expected, hence none for a check in between.
  const items = taskCheckoutItemJson!.sizeList!.map(({ id }) => ({ taskItemId: id }))
  await expect.poll(() => app.backend.sent('taskItemResult/listApp')).toEqual(items)
})

test('values that a colleague has saved in the last seconds are not overwritten with old ones', async () => {
  const { taskCheckoutItemJson } = await openItems()
  const [{ id, taskItemResultList }] = taskCheckoutItemJson!.sizeList!
  await page.getByRole('tab', { name: /^尺寸/ }).click()
  const answer = app.hold('taskItemResult/listApp')
  await page.getByText('外径').click()
  await heading('检验项 1/2')
  pass(500)
  answer()
  await value(1).fill('25')
  // The colleague changes samples 4 and 5, while the user has typed only into the first.
  const colleagueSamples = taskItemResultList!
    .slice(3)
    .map(sample => ({ ...sample, checkoutValue: '25.01', checkoutResult: '1' }))
  await quality.saveSamples({ id, resultItemDTOList: colleagueSamples })
  // After three seconds, the samples loaded are too old to be saved unchecked, unlike after the
  // one second of quick typing in the previous test.
  pass(3000)
  await tap('下一项')
  await message('内容刚刚更新，请核对后再提交')
  await expect.element(value(5)).toHaveValue('25.01')
  await expect.element(value(1)).toHaveValue('25')
})

test('on a slow network too, the user is told before a typed value replaces that of a colleague', async () => {
  const { taskCheckoutItemJson } = await openItems()
  const [diameter] = taskCheckoutItemJson!.sizeList!
  await page.getByRole('tab', { name: /^尺寸/ }).click()
  await page.getByText('外径').click()
  await value(1).fill('24.99')
  // This time the colleague's values cover sample 1, into which the user has typed, as well as the
  // untouched sample 2.
  const colleagueSamples = diameter
    .taskItemResultList!.slice(0, 2)
    .map(sample => ({ ...sample, checkoutValue: '25.01', checkoutResult: '1' }))
  await quality.saveSamples({ id: diameter.id, resultItemDTOList: colleagueSamples })
  const answer = app.hold('taskItemResult/listApp')
  await sleep()
  pass(2000)
  answer()
  await expect.element(value(2)).toHaveValue('25.01')
  await tap('保存并关闭')
  await message('内容刚刚更新，请核对后再提交')
  // The typed 24.99 stays in its field, and it replaces the stored 25.01 only with the second tap,
  // after the message.
  await expect.element(value(1)).toHaveValue('24.99')
  await tap('保存并关闭')
  await heading('检验项目')
  expect(savedSamples().at(-1)).toMatchObject({
    resultItemDTOList: [{ checkoutValue: '24.99' }, { checkoutValue: '25.01' }, {}, {}, {}],
  })
})

test('a defect that is about to be chosen when the user goes on is not lost', async () => {
  await findInspection('fqc', '2', 'quondel')
  const item = { id: 'a', checkType: '5', standardValueEnd: 1, taskItemResultList: [{}] }
  app.backend.reply('taskItemResult/listApp', item)
  app.backend.reply('taskItemResult/updateBatch', null)
  const param = { id: 'a', nowIndedx: 0, prIdList: [{ id: 'a' }, { id: 'b' }] }
  // The list of defects is held, so that 下一项 is tapped while the choice for the NG sample is still
  // open. That tap must not save the sample without its defect.
  const giveDefects = app.hold('qualityDefect/allList')
  const query = `param=${encodeURIComponent(JSON.stringify(param))}`
  await app.open(`/pages/_quondel/kzrmqr/fqc/detailEdit/detailBatch?${query}`, 'quondel')
  await value(1).fill('2')
  await tap(/^NG/)
  await tap('下一项')
  giveDefects()
  await tap('尺寸超差')
  await tap('确定')
  expect(savedSamples()).toEqual([])
  // Only this second tap saves and goes on, with the chosen defect in the request.
  await tap('下一项')
  await heading('检验项 2/2')
  expect(savedSamples()).toMatchObject([{ id: 'a', resultItemDTOList: [{ qualityDefectIdStr: '尺寸超差' }] }])
})

test('what is judged by eye is tapped, and a finished task can only be read', async () => {
  const { id } = await openItems('fai')
  await page.getByText('标识清晰，与图纸一致').click()
  await choice('OK').click()
  // Marks the second sample as NG; the defect is asked for at once.
  await choice('NG', 1).click()
  await tap('标识不清')
  await tap('确定')
  await tap('保存并关闭')
  await heading('检验项目')
  await message(/^标识清晰，与图纸一致抽样数2OK数1NG数1检验结果NG$/)
  await expect.poll(savedSamples).toMatchObject([{ resultItemDTOList: [{ checkoutResult: '1' }, { checkoutResult: '2' }] }])

  // With `isEdit=false`, the same item shows its defect but offers no choice of verdict.
  await app.open(`/pages/kzrqr/fai/detailEdit/checkListPage?taskCheckoutId=${id}&isEdit=false`)
  await expect.element(button('一键合格')).not.toBeInTheDocument()
  await page.getByText('标识清晰，与图纸一致').click()
  await message('标识不清')
  await expect.element(choice('OK')).not.toBeInTheDocument()
  // The item is the last of two, so there is no next one, and the message does not speak of saving
  // as it does while editing.
  await tap('下一项')
  await message('无下一项')
  await tap('上一项')
  await heading('检验项 1/2')
  await tap('关闭')
  await heading('检验项目')
  // The save from the first half is no longer in the log after the page was opened again, so an
  // empty list means that reading sent nothing.
  expect(savedSamples()).toEqual([])
})
