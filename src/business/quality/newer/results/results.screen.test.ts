/*
 * Fills in the overall result of inspections and periods, on the page for totals and in the panel
 * that opens before a submission, for two editions. Inspections are looked up through the service
 * itself, then the form is used through the screen and the submitted record is compared. The
 * numbers rest on a batch of 100. Held or failing answers show what the form does while it loads,
 * uploads or is refused.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { writeAddress } from '@/kit/pages/address'
import { openAbove } from '@/kit/pages/stack'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, panel, pick, tap } from '@/testing/phone'
import { signInAs } from '@/testing/signInAs'
import { createInspectionService } from '../service'

const app = useApp()
// The backend has the same inspections under the paths of both editions.
const service = createInspectionService('/yqms/iqc/web')
const bases = { vantrel: '/pages/vantrel/kzriqc', lumbrisk: '/pages/lumbrisk/kzriqc' }

/**
 * Signs in before it asks for the list, so the later calls of a test to `service` run as the same
 * user. Takes the first inspection of the kind.
 */
async function findInspection(edition: keyof typeof bases, standardType = 'FQC', checkPoint = '') {
  await signInAs(edition)
  const filters = { keyword: '', taskStatus: null, startTime: '', endTime: '', currentPage: 1, pageSize: 5 }
  return (await service.getInspections({ standardType, checkPoint, ...filters })).data!.list![0]
}
/**
 * The parameters travel in the address, even a whole period.
 */
const openTotals = (edition: keyof typeof bases, parameters: object) =>
  app.open(writeAddress(`${bases[edition]}/components/simpleFill/index`, parameters as never), edition)
const sent = (ending: string) => app.backend.sent(ending) as Record<string, unknown>[]

test('vantrel: a result is sent once, with the values that were shown last and its files', async () => {
  const { id } = await findInspection('vantrel')
  // While the stored result is held back there must be no button to save, or a form without its
  // values could be sent.
  const release = app.hold('getTaskInspDefectDetailInfo')
  await openTotals('vantrel', { id })
  await expect.element(page.getByRole('main').getByText('加载中')).toBeVisible()
  await expect.element(button('保存')).not.toBeInTheDocument()
  release()

  await field('允收数').fill('120')
  await message('允收数不能大于100')
  // The other quantity is the rest of the batch: 100 - 98.5 = 1.5.
  await field('允收数').fill('98.5')
  await expect.element(field('拒收数')).toHaveValue('1.5')
  await field('样本数').fill('10')
  await field('样本不合格数').fill('12')
  // The tap came before the user could see the corrected value.
  await tap('保存')
  await message('样本不合格数不能大于样本数')
  await expect.element(field('样本不合格数')).toHaveValue('10')
  await tap('保存')
  await message('处理结果不能为空')
  // Neither the tap with the corrected value nor the one without a handling result may have sent
  // anything.
  expect(sent('sampleInsert')).toEqual([])
  await pick(button(/处理结果/), '返工')

  for (const name of ['表面划伤', '平面度超差']) {
    await tap('添加缺陷')
    await choice(name).click()
    await panel('选择缺陷').getByRole('button', { name: '提交' }).click()
  }
  await field('缺陷数量', 0).fill('2')
  await field('缺陷数量', 1).fill('3')
  // Removes the defect that was counted 3 times, so only the 2 of the first one are left in
  // `genNum` below.
  await tap('删除平面度超差')
  await tap('删除')

  // The upload is still under way when the button is tapped twice. The result has to wait for the
  // file, and the second tap must not send it again.
  const giveFile = app.hold('uploadFilesByApp')
  await tap('添加附件')
  await page.getByLabelText('图片').upload(new File(['1'], '外径.png', { type: 'image/png' }))
  await button('保存').dblClick()
  giveFile()
  await message('填报成功')
  // `toMatchObject` allows further fields but compares the length of the list, so a second
  // submission would fail here.
  expect(sent('sampleInsert')).toMatchObject([
    {
      id,
      standardType: 'FQC',
      inspResult: 'NG',
      handleResult: 'CL3',
      handleResultDesc: '返工',
      peNum: 98.5,
      reNum: 1.5,
      inspDefect: [{ defectName: '表面划伤', defectNum: '2' }],
      sevNum: 0,
      genNum: 2,
      minNum: 0,
      inspList: [{ fileName: '外径.png', fileType: '1' }],
    },
  ])
})

test('vantrel: the whole batch is accepted or rejected with its result, until the user divides it', async () => {
  const { id } = await findInspection('vantrel')
  await openTotals('vantrel', { id })
  // One bad sample makes the result NG, which rejects the whole batch of 100.
  await field('样本不合格数').fill('1')
  await expect.element(field('拒收数')).toHaveValue('100')
  await choice('OK').click()
  await expect.element(field('拒收数')).toHaveValue('0')
  // From here on the division is the user's: the change to NG below keeps the 10 instead of
  // rejecting all 100.
  await field('拒收数').fill('10')
  await choice('NG').click()
  await pick(button(/处理结果/), '退货')
  await expect.element(field('拒收数')).toHaveValue('10')
  // An NG result that rejects nothing is allowed only after a question. Cancelling it sends
  // nothing and leaves the form open.
  await field('拒收数').fill('0')
  await tap('保存')
  await message('结果为NG，但拒收数为0，是否提交？')
  await tap('取消')
  await field('拒收数').fill('10')
  await tap('保存')
  await message('填报成功')
  expect(sent('sampleInsert')).toMatchObject([{ id, inspResult: 'NG', peNum: 90, reNum: 10 }])
})

test('lumbrisk: a period needs no loading, its batch follows the result, and nothing typed is lost', async () => {
  const { data: periods } = await service.getPeriods(await findInspection('lumbrisk', 'PQC', 'PI'))
  const period = periods!.find(({ taskStatus }) => taskStatus !== 'YWC')!
  await openTotals('lumbrisk', { type: 'ipqc', item: period })
  // Consumed samples are neither accepted nor rejected, so 100 - 2.5 = 97.5 remain to be divided.
  // With NG this rest moves to the rejected quantity.
  await field('样品消耗数').fill('2.5')
  await expect.element(field('允收数')).toHaveValue('97.5')
  await choice('NG').click()
  await expect.element(field('拒收数')).toHaveValue('97.5')
  // The rest becomes 100 - 0.1 = 99.9, exactly and without the error of binary fractions.
  await field('样品消耗数').fill('0.1')
  await pick(button(/处理结果/), '退货')
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  await field('样本数').fill('5')
  // The first attempt to save fails. The form must keep its values, so that a second tap is
  // enough.
  app.failOnce('inspPeriod/updateCommit')
  await tap('保存')
  await message('服务繁忙')
  await expect.element(field('拒收数')).toHaveValue('99.9')
  await tap('保存')
  await message('填报成功')
  expect(sent('inspPeriod/updateCommit')).toMatchObject([{ id: period.id, peNum: 0, reNum: 99.9, sampleConsumptionNum: 0.1 }])
  // The period came with the address, so its stored result was never asked for.
  expect(sent('getTaskInspDefectDetailInfo')).toEqual([])
})

test('lumbrisk: the result form can be hidden for the rest of the day', async () => {
  const { id } = await findInspection('lumbrisk')
  const { inspItems } = (await service.getItems({ id })).data!
  // All items are passed through the service first, so the test can go straight to the submission.
  await service.passItems({ ids: inspItems!.map(item => item.id) })
  await app.open(`${bases.lumbrisk}/fqc/index`, 'lumbrisk')
  // The entry page is put on top of the list, as if it had been opened from there.
  await openAbove(`${bases.lumbrisk}/components/checkItem/index`, { id })
  const release = app.hold('getTaskInspDefectDetailInfo')
  await tap('提交')
  const form = panel('检验结果')
  await expect.element(form.getByText('加载中')).toBeVisible()
  release()
  // Read-only, since it follows from an OK result.
  await expect.element(form.getByRole('textbox', { name: '允收数' })).toHaveAttribute('readonly')
  // More defects of one level than samples are refused in this edition, and nothing is sent.
  await form.getByRole('textbox', { name: '轻微(MI)' }).fill('9')
  await form.getByRole('button', { name: '提交' }).click()
  await message('缺陷等级数量不能大于样本数量')
  await form.getByRole('textbox', { name: '轻微(MI)' }).fill('1')
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
  await choice('当日不再弹出此提交画面').click()
  await message('当日不再显示')
  // The choice is stored as soon as it is ticked, before the result itself is submitted.
  expect((await service.skipsResultForm()).data).toBe(true)
  app.failOnce('updateCommit')
  await form.getByRole('button', { name: '提交' }).click()
  await message('服务繁忙')
  await expect.element(form.getByRole('textbox', { name: '轻微(MI)' })).toHaveValue('1')
  await form.getByRole('button', { name: '提交' }).click()
  await message('提交成功')
  // The quantity is sent as the text that was typed, hence '1' and not 1.
  expect(sent('inspTask/updateCommit')).toMatchObject([{ id, inspResult: 'OK', minNum: '1', isShown: true }])
})

test('lumbrisk: bad samples of a period reject its batch, although the form hides the quantities', async () => {
  const patrol = await findInspection('lumbrisk', 'PQC', 'PI')
  const { id } = (await service.getPeriods(patrol)).data!.find(({ taskStatus }) => taskStatus !== 'YWC')!
  const { inspItems } = (await service.getPeriodItems({ id })).data!
  await service.passItems({ ids: inspItems!.map(item => item.id) })
  await app.open(`${bases.lumbrisk}/ipqc/index`, 'lumbrisk')
  // With `timeCount` 2 another period stays open, so the patrol itself is not up for submission
  // yet.
  await openAbove(`${bases.lumbrisk}/components/checkItem/index`, { type: 'ipqc', id, timeCount: 2, dataInfo: patrol })
  await tap('提交')
  // Nobody picks NG here: the bad samples set it. The batch then follows without being shown, with
  // 100 - 1 = 99 rejected.
  await field('样本不合格数').fill('2')
  await field('样品消耗数').fill('1')
  await pick(button(/处理结果/), '返工')
  await panel('检验结果').getByRole('button', { name: '提交' }).click()
  await message('提交成功')
  expect(sent('inspPeriod/updateCommit')).toMatchObject([
    { id, inspResult: 'NG', batchNum: 100, peNum: 0, reNum: 99, sampleConsumptionNum: 1 },
  ])
})

test('lumbrisk: after the last period is submitted its form closes, even if the patrol is refused', async () => {
  const patrol = await findInspection('lumbrisk', 'PQC', 'PI')
  const { id } = (await service.getPeriods(patrol)).data!.find(({ taskStatus }) => taskStatus !== 'YWC')!
  const { inspItems } = (await service.getPeriodItems({ id })).data!
  await service.passItems({ ids: inspItems!.map(item => item.id) })
  await app.open(`${bases.lumbrisk}/ipqc/index`, 'lumbrisk')
  // `timeCount` 1 marks the last open period, which is why the question about the whole patrol
  // follows.
  await openAbove(`${bases.lumbrisk}/components/checkItem/index`, { type: 'ipqc', id, timeCount: 1, dataInfo: patrol })
  await tap('提交')
  const form = panel('检验结果')
  await form.getByRole('radio', { name: 'OK' }).click()
  await field('样品消耗数').fill('1')
  // Only the submission of the patrol is refused. The period before it is accepted.
  app.backend.reply('updateComplete', refuse(500, '请补充说明'))
  await form.getByRole('button', { name: '提交' }).click()
  await message('已完成最后一个时段，是否提交整个巡检任务？')
  await tap('确定')
  await message('请补充说明')
  // The heading belongs to the list: the period is already stored, so its form must not stay open
  // for a second submission.
  await expect.element(page.getByRole('heading', { name: '过程巡检' })).toBeVisible()
  expect(sent('inspPeriod/updateCommit')).toMatchObject([{ id, inspResult: 'OK', sampleConsumptionNum: 1 }])
  expect(sent('updateComplete')).toHaveLength(1)
})
