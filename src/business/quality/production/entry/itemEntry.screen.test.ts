/*
 * Drives the page on which the items of an inspection are entered, for two accounts whose pages
 * behave differently, and compares the requests with what was typed. A test first brings the
 * stored inspection into the state it needs, often by passing the items it does not enter itself,
 * and then opens the page. Only the date is faked: tests can let answers grow old or time slots
 * begin, while timers and polling run as usual. Held answers let a test act while a save or a
 * reload is still under way.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { findInspection } from '@/testing/inspections'
import { back, button, choice, field, message, panel, pause, pick, tap } from '@/testing/phone'
import { formatMapType } from '@/utils/dictionaries'
import type { MeasuredItem } from '../../records'
import { quality } from '../../service'

const app = useApp()
// The validity of an answer must not depend on the load of the machine.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }))
// Tests move the clock by minutes or even days, which must not reach the next test.
afterEach(() => void vi.useRealTimers())
/**
 * Time slots and whole patrols are submitted under paths with the same last part, so the part
 * before it has to be given as well.
 */
const sent = (ending: string) => app.backend.sent(ending)
const value = (sample: number) => field(`样本${sample}`)
const heading = (name: string | RegExp) => expect.element(page.getByRole('heading', { name })).toBeVisible()
/**
 * Opens the list of the items first, then picks one by its name.
 */
const goTo = async (name: string) => {
  await tap(/^检验项/)
  await tap(new RegExp(name))
}
const passItems = (items: (MeasuredItem | undefined)[]) => quality.passItems({ idArr: items.map(item => item!.id) })

test('quondel: Enter leads from value to value, and after the last item to the result', async () => {
  const { id, taskCheckoutItemJson, ...task } = await findInspection('fqc', '2', 'quondel')
  // The task had the result OK before its items were inspected.
  await quality.saveTask({ ...task, id, checkoutResult: '1', isSyncTemplate: '0' })
  const [diameter, flatness] = taskCheckoutItemJson!.sizeList!
  const others = Object.values(taskCheckoutItemJson!).flatMap(items => items ?? [])
  // With all other items passed, these two are the last ones open, so finishing them has to lead
  // to the result.
  await passItems(others.filter(item => ![diameter.id, flatness.id].includes(item.id)))

  await app.open(`/pages/_quondel/kzrmqr/components/checkItem/index?id=${id}&standardType=FQC`, 'quondel')
  await goTo('外径')
  await heading('外径（3/7）')
  await value(1).click()
  // The keys go to whichever field has the focus, so the values only land in the right samples if
  // Enter moves on each time. The second one has four decimal places, which must keep the last
  // Enter from saving.
  for (const typed of ['25.02', '25.0215', '25', '25', '24.98']) await userEvent.keyboard(`${typed}{Enter}`)
  await message('只能输入3位小数')
  expect(sent('updateBatch')).toEqual([])
  await value(2).fill('25.021')
  await tap(/^NG/)
  await tap('尺寸超差')
  await tap('确定')
  // Both requests are held, so that the typing below falls first into the save and then into the
  // reload.
  const giveProgress = app.hold('listByTaskCheckoutId')
  const giveSaved = app.hold('updateBatch')
  await tap(/^下一项/)
  // Digital calipers keep typing while the last item is saved, and while all items are reloaded.
  await userEvent.keyboard('0{Enter}-0.0')
  giveSaved()
  await heading('平面度（4/7）')
  await expect.element(value(2)).toHaveFocus()
  // Completes the second value to -0.01. This only works if neither the change of the heading nor
  // the focus has dropped the characters typed before.
  await userEvent.keyboard('1{Enter}')
  // The reloaded items arrive after the typing and must not overwrite it, which the two values
  // below prove.
  giveProgress()
  await expect.element(button('提交')).toBeVisible()
  await expect.element(value(1)).toHaveValue('0')
  await expect.element(value(2)).toHaveValue('-0.01')
  await value(3).fill('0.05')
  await userEvent.keyboard('{Enter}')
  // Polls, since the second save is only sent after the Enter. An empty object matches any sample,
  // so only the results that matter are named: 25.021 and -0.01 are NG, the values around them OK.
  await expect
    .poll(() => sent('updateBatch'))
    .toMatchObject([
      { id: diameter.id, resultItemDTOList: [{ checkoutResult: '1' }, { checkoutResult: '2' }, {}, {}, { checkoutResult: '1' }] },
      { id: flatness.id, resultItemDTOList: [{ checkoutResult: '1' }, { checkoutResult: '2' }, { checkoutResult: '1' }] },
    ])

  await message('检验单信息')
  // The stored result OK has given way to NG, as one sample of each entered item is NG.
  await expect.element(choice('NG')).toBeChecked()
  // The page has a submit button of its own, so the second one, in the panel, is meant.
  await tap('提交', 1)
  await message('请选择处理结果')
  await pick(button(/^处理结果/), '返工')
  await choice('当日不再弹出此提交画面').click()
  await message('当日不再显示')
  await tap('提交', 1)
  // The template flag was stored as the text "0" and is sent as a number.
  await expect
    .poll(() => sent('taskCheckout/submitFromApp'))
    .toMatchObject([{ id, checkoutResult: '2', dayNoShow: '1', isSyncTemplate: 0 }])
})

test('quondel: two inspectors enter values of one item, and both are kept', async () => {
  const { id, taskCheckoutItemJson } = await findInspection('fqc', '2', 'quondel')
  const [diameter, flatness] = taskCheckoutItemJson!.sizeList!
  await app.open(`/pages/_quondel/kzrmqr/components/checkItem/index?id=${id}&standardType=FQC`, 'quondel')
  await goTo('外径')
  await value(2).fill('25.01')
  const [first] = diameter.taskItemResultList!
  // Plays the second inspector, who saves only the first sample, while the page holds an unsaved
  // value for the second.
  await quality.saveSamples({ id: diameter.id, resultItemDTOList: [{ ...first, checkoutValue: '24.99', checkoutResult: '1' }] })
  // A minute later the page no longer relies on the items it has loaded, and asks for them again
  // before it saves.
  vi.setSystemTime(Date.now() + 60_000)
  await tap(/^下一项/)
  await message('内容刚刚更新，请核对后再提交')
  await expect.element(value(1)).toHaveValue('24.99')
  // The first tap only merged the other inspector's value into the view. The second one saves both
  // values together.
  await tap(/^下一项/)
  await heading(/^平面度/)
  expect(sent('updateBatch').at(-1)).toMatchObject({
    resultItemDTOList: [{ checkoutValue: '24.99' }, { checkoutValue: '25.01' }, {}, {}, {}],
  })

  // On a slow network, the check runs while the user types, so the tap does not wait for it.
  const answer = app.hold('listByTaskCheckoutId')
  await tap(/^检验项/)
  // The list cannot be opened again while its check is still waiting for the answer.
  await expect.element(button(/^检验项/)).toBeDisabled()
  vi.setSystemTime(Date.now() + 2000)
  answer()
  await tap(/平面度/, 1)
  const requestCount = () => sent('listByTaskCheckoutId').length
  const before = requestCount()
  vi.setSystemTime(Date.now() + 60_000)
  // Typing alone starts the check, once the last answer is old enough.
  await value(1).fill('0')
  await expect.poll(requestCount).toBe(before + 1)
  // This answer is never given. If the tap waited for a check of its own, the save below would not
  // be sent.
  app.hold('listByTaskCheckoutId')
  await tap(/^下一项/)
  await expect.poll(() => sent('updateBatch').at(-1)).toMatchObject({ id: flatness.id })
})

/** Prepares a patrol with one open time slot, which began at midnight and has only one item left to inspect. */
async function lastSlot(account: 'quondel' | 'bremoth', at = 0, more: object = {}) {
  const patrol = await findInspection('ipqc', '2', account, at)
  const { id, taskCheckoutSubArr } = patrol
  const itemsOf = async (taskSubId: string) => {
    const { data } = await quality.getSlotResult({ taskCheckoutId: id, taskSubId })
    return Object.values(data!.taskCheckoutItemJson!).flatMap(items => items ?? [])
  }
  const slot = taskCheckoutSubArr![1]
  await passItems(await itemsOf(slot.taskSubId))
  // `more` can add fields such as the choice to hide the form, but not change the result, since
  // the fixed fields are spread after it.
  await quality.submitSlot({ ...slot, ...more, taskCheckoutId: id, subCheckoutResult: '1', isSyncTemplate: 0, commitType: '1' })
  // A slot from midnight has begun at whatever time of day the tests run.
  await quality.addSlot({ taskCheckoutId: id, startTime: '00:00', endTime: '23:59' })
  // The patrol is read again to learn the id of the added slot, which is the third one after the
  // two that it came with.
  const { taskSubId } = (await quality.getTask({ taskCheckoutId: id })).data!.taskCheckoutSubArr![2]
  // Leaves out the first item, the only one that the test itself enters.
  await passItems((await itemsOf(taskSubId)).slice(1))
  return { id, taskSubId, patrol }
}

test('quondel: the slot that is due is inspected, and the last one asks for the whole patrol', async () => {
  const { id, taskSubId } = await lastSlot('quondel')
  await app.open(`/pages/_quondel/kzrmqr/components/checkItem/index?id=${id}&type=IPQC`, 'quondel')
  // The link names no time slot, so the page has to find the one that is due by itself.
  await heading('表面无划痕、无锈蚀（1/7）')
  await tap(/^时段\s*00:00$/)
  const done = { color: formatMapType('EAM_COLOR', 'success') }
  // The first time slot was inspected before, the second one just now.
  for (const slot of [/08:00 - 10:00/, /10:00 - 12:00/]) await expect.element(button(slot).getByText('已完成')).toHaveStyle(done)
  await tap(/08:00 - 10:00/)
  await message('该时间段已完成检验')
  await tap('关闭')
  for (const at of [0, 1, 2]) await choice('OK', at).click()
  const giveSaved = app.hold('updateBatch')
  await tap('提交')
  // No other time slot can be selected while this one is submitted.
  await expect.element(button(/^时段/)).toBeDisabled()
  giveSaved()
  await message('检验单信息')
  // The three samples of the item offer an OK each, so the fourth one belongs to the result form.
  await expect.element(choice('OK', 3)).toBeChecked()
  await tap('提交', 1)
  await message('已完成最后一个时段，是否提交整个巡检任务？')
  expect(sent('taskCheckoutSub/submitFromApp')).toMatchObject([{ taskCheckoutId: id, taskSubId, subCheckoutResult: '1' }])
  await tap('确定')
  // Agreeing submits the patrol itself, in a second request after that of its last slot.
  await expect.poll(() => sent('taskCheckout/submitFromApp')).toMatchObject([{ taskCheckoutId: id, isSyncTemplate: 0 }])
})

test.each(['1', '0'])('quondel: the choice "%s" to hide the result form for today also applies to patrols', async dayNoShow => {
  // The choice is sent with the slot that lastSlot submits, and has to hold for the next slot too.
  const { id, taskSubId, patrol } = await lastSlot('quondel', 0, { dayNoShow })
  await quality.saveTask({ ...patrol, isSyncTemplate: '1' })
  await app.open(`/pages/_quondel/kzrmqr/components/checkItem/index?id=${id}&type=IPQC`, 'quondel')
  await heading('表面无划痕、无锈蚀（1/7）')
  for (const at of [0, 1, 2]) await choice('OK', at).click()
  await tap('提交')
  if (dayNoShow === '0') await expect.element(choice('当日不再弹出此提交画面')).not.toBeChecked()
  else await message('已完成最后一个时段，是否提交整个巡检任务？')
  // Without the form, the template flag is taken from the patrol.
  const handedIn = dayNoShow === '0' ? [] : [{ taskSubId, subCheckoutResult: '1', isSyncTemplate: 1 }]
  // If the form is shown, nothing is sent yet, so the list is empty. Otherwise the text "1" of the
  // patrol is sent as the number 1.
  expect(sent('taskCheckoutSub/submitFromApp')).toMatchObject(handedIn)
})

test('quondel: a patrol cannot be entered while it is being submitted', async () => {
  const { id } = await lastSlot('quondel')
  await app.open(`/pages/_quondel/kzrmqr/components/checkItem/index?id=${id}&type=IPQC`, 'quondel')
  await tap(/^时段\s*00:00$/)
  const slots = panel('巡检时间段选择')
  const giveAnswer = app.hold('taskCheckout/submitFromApp')
  await slots.getByRole('button', { name: '提交' }).click()
  await message('还有1个时段未检验，提交后不能再填，是否提交整个巡检任务？')
  await tap('确定')
  // While the answer is held, neither a slot nor the close button may have an effect, or values
  // could be entered into a patrol that is being submitted.
  await slots.getByRole('button', { name: /00:00 - 23:59/ }).click()
  await slots.getByRole('button', { name: '关闭' }).click()
  // Gives a panel that closes by mistake the time to do so, before it is expected to be still
  // there.
  await pause()
  await expect.element(slots).toBeVisible()
  giveAnswer()
  await message('还有时间段未完成检验')
  // From this panel, a template flag that is not set is sent as an empty text. After the last
  // slot, it is sent as 0.
  expect(sent('taskCheckout/submitFromApp')).toMatchObject([{ taskCheckoutId: id, isSyncTemplate: '' }])
  // The service has refused the patrol, so the panel can be closed again and entry can go on.
  await slots.getByRole('button', { name: '关闭' }).click()
  await expect.element(slots).not.toBeInTheDocument()
})

test('quondel: Enter only submits once all items are inspected', async () => {
  const { id, taskCheckoutItemJson } = await findInspection('fqc', '2', 'quondel')
  // Three items stay open, among them the last one of the list, which is item 7 of 7.
  const openNames = ['绝缘电阻', '空载噪声', '每箱数量']
  const items = Object.values(taskCheckoutItemJson!).flatMap(group => group ?? [])
  await passItems(items.filter(({ checkDetail }) => !openNames.includes(checkDetail!)))
  await app.open(`/pages/_quondel/kzrmqr/components/checkItem/index?id=${id}&standardType=FQC`, 'quondel')
  await goTo('每箱数量')
  // Even on the last item the button leads on, because two others are still open.
  await expect.element(button(/^下一项/)).toBeVisible()
  await value(1).fill('12')
  await userEvent.keyboard('{Enter}')
  // After the last item, Enter starts over at the first one, although that is already inspected.
  await heading('表面无划痕、无锈蚀（1/7）')

  // An inspector who was led to the last item may submit with items left out.
  await goTo('空载噪声')
  // Being led from item to item up to the last one, instead of picking it from the list, makes the
  // submit button appear.
  await tap(/^下一项/)
  await heading('每箱数量（7/7）')
  await expect.element(button('提交')).toBeVisible()
  await value(1).click()
  // Enter comes too easily to submit with gaps, so it leads to the first item even where the
  // button would submit.
  await userEvent.keyboard('{Enter}')
  await heading('表面无划痕、无锈蚀（1/7）')
})

test.each<[string, [number, number]]>([
  ['once it does', [10, 1]],
  ['also past midnight', [24, 30]],
])('quondel: before any time slot has begun their list is shown, and a slot can be opened %s', async (_, later) => {
  const { id } = await findInspection('ipqc', '2', 'quondel')
  // The patrol was created yesterday.
  vi.setSystemTime(new Date().setHours(-24, 30))
  await app.open(`/pages/_quondel/kzrmqr/components/checkItem/index?id=${id}&type=IPQC`, 'quondel')
  await tap(/10:00 - 12:00/)
  await message('该时间段还未开始')
  // Counts from the faked day: 10 and 1 give 10:01 of the same day, 24 and 30 give 00:30 of the
  // next. There the clock alone would say that the slot has not begun, so the day of the patrol
  // has to decide.
  vi.setSystemTime(new Date().setHours(...later))
  await tap(/10:00 - 12:00/)
  await heading('表面无划痕、无锈蚀（1/7）')
})

test('bremoth: a time slot is entered from its patrol, needs all values, and is sent with both field names', async () => {
  const { id, patrol } = await lastSlot('bremoth', 1)
  await app.open(`/pages/_bremoth/kzrmqr/ipqc/detailEdit/index?id=${id}&isEdit=true`, 'bremoth')
  await page.getByText('00:00 - 23:59').click()
  await tap('样本填报')
  await heading('表面无划痕、无锈蚀')
  // Drawings, order and material come from the patrol, and the quantities from the time slot.
  await tap('SIP')
  await expect.element(button('放大')).toBeVisible()
  await back()
  await tap('基本信息')
  await panel('基本信息').getByText('检验单信息').click()
  const { checkoutCode, productionWorkNo, materialCodeStr, materialCode, materialSpec, checkoutUserStr, batchNum } = patrol
  for (const expectedText of [checkoutCode, productionWorkNo, materialCodeStr, materialCode, materialSpec, checkoutUserStr])
    await expect.element(panel('基本信息').getByText(expectedText!, { exact: true })).toBeVisible()
  await expect.element(panel('基本信息').getByText(`${batchNum}/5`)).toBeVisible()
  await back()
  // Only the first of three samples gets a result, so submitting must be refused.
  await choice('OK').click()
  await tap('提交')
  await message('有未填项，请选择检验结果')
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  await choice('OK', 1).click()
  await choice('NG', 2).click()
  // All defects are offered, not only those of the check type.
  await panel('缺陷名称').getByRole('button', { name: '尺寸' }).click()
  await choice('尺寸超差').click()
  await panel('缺陷名称').getByRole('button', { name: '提交' }).click()
  await tap('提交')
  await message('检验单信息')
  // The name of the defect is sent under two field names with the same text.
  const sentDefect = { defectCode: 'QX008', defectName: '尺寸超差', qualityDefectIdStr: '尺寸超差' }
  expect(sent('updateBatch')).toMatchObject([{ resultItemDTOList: [{ checkoutResult: '1', measuredValue: '' }, {}, sentDefect] }])
  // Going back only closes the result form. The item behind it stays open and can be submitted
  // again.
  await back()
  await expect.element(page.getByText('检验单信息')).not.toBeInTheDocument()
  await heading('表面无划痕、无锈蚀')
  await tap('提交')
  await pick(button(/^处理结果/), '返工')
  await tap('提交', 1)
  // This was the last open slot, so the user now agrees to submit the whole patrol, which leads to
  // the approval page.
  await tap('确定')
  await heading('提交审批')
  await back()
  // The time slot is submitted.
  await heading('过程检验')
})

test('bremoth: values stay as typed, a stored defect keeps its code, and NG items are listed at the end', async () => {
  const { id, taskCheckoutItemJson } = await findInspection('fqc', '2', 'bremoth')
  const diameter = taskCheckoutItemJson!.sizeList![0]
  await passItems(Object.values(taskCheckoutItemJson!).flatMap(items => items ?? []))
  const [{ id: qualityDefectId, defectCode }] = (await quality.getDefects({ businessScenario: 2, checkoutType: '5' })).data!
  const storedDefect = { checkoutResult: '2', qualityDefectId, defectCode }
  // Only the first sample gets the defect: `!at` is true for index 0 alone, and spreading false
  // adds nothing.
  const resultItemDTOList = diameter.taskItemResultList!.map((row, at) => ({
    ...row,
    checkoutValue: '25',
    ...(!at && storedDefect),
  }))
  await quality.saveSamples({ id: diameter.id, resultItemDTOList })

  await app.open(`/pages/_bremoth/kzrmqr/components/checkItem/index?id=${id}&standardType=FQC`, 'bremoth')
  await goTo('外径')
  // Six decimal places are accepted here, and leaving the field must neither round the value nor
  // show a message.
  await value(2).fill('25.000123')
  await value(3).click()
  await expect.element(page.getByText(/位小数/)).not.toBeInTheDocument()
  await tap('提交')
  await message('检验单信息')
  // The first sample was not touched, yet it has to be sent with the id and code of its stored
  // defect.
  expect(sent('updateBatch')).toMatchObject([{ resultItemDTOList: [storedDefect, { measuredValue: '25.000123' }, {}, {}, {}] }])
  await pick(button(/^处理结果/), '返工')
  // The panel does not render the page again, so the task is only loaded once.
  expect(sent('taskCheckout/thisTaskApp')).toHaveLength(1)
  await tap('提交', 1)
  // After the result is submitted, the items with a defect are listed by number, here the one
  // whose first sample was stored as NG.
  await message('如下检验项目检出不良:')
  await message('1.项目名称·外径')
})
