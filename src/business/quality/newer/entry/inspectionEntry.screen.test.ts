/*
 * Drives the entry page of the newer inspections in a browser, from opening it to the submitted
 * result, against a simulated backend. The tests shape their data through `service`, then tap and
 * type as a user would, and check what is shown and, in several cases, the requests that
 * `app.backend` has recorded. Held, failed or replaced answers play the slow or unreliable
 * network. Item names and sample counts in the expectations depend on the data of that backend.
 */
import { lostAnswer } from '@backend/index'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { openAbove } from '@/kit/pages/stack'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, panel, tap } from '@/testing/phone'
import { signInAs } from '@/testing/signInAs'
import type { ItemResult } from '../records'
import { createInspectionService } from '../service'

const app = useApp()
// The validity of an answer must not depend on the load of the machine.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())
const service = createInspectionService('/iqms/iqc/web')
const bases = { vantrel: '/pages/vantrel/kzriqc', lumbrisk: '/pages/lumbrisk/kzriqc' }
type Edition = keyof typeof bases

const heading = (text: string) => expect.element(page.getByRole('heading', { name: text })).toBeVisible()
/** Names of all requests that change something, in their order. */
const changes = () => app.backend.calls.map(({ path }) => path.split('/').pop()).filter(name => name!.startsWith('update'))
/**
 * One entry per recorded request, each with the value and verdict of its results in the order
 * sent; a verdict without a measurement has null as its value.
 */
const savedRows = () =>
  (app.backend.sent('updateQcResult') as { itemResults: { measuredValue?: string; inspResult?: string }[] }[]).map(
    ({ itemResults }) => itemResults.map(row => [row.measuredValue, row.inspResult]),
  )

const findInspections = async (standardType: string, checkPoint = '') => {
  const filters = { keyword: '', taskStatus: null, startTime: '', endTime: '', currentPage: 1, pageSize: 5 }
  return (await service.getInspections({ standardType, checkPoint, ...filters })).data!.list!
}

/** Returns the first inspection before delivery, reduced to the given items. */
async function findInspection(edition: Edition, ...names: string[]) {
  await signInAs(edition)
  const [inspection] = await findInspections('OQC')
  const { inspItems } = (await service.getItems({ id: inspection.id })).data!
  await service.deleteItems(inspItems!.filter(({ itemName }) => !names.includes(itemName!)).map(({ id }) => ({ id })))
  return inspection
}

async function openEntry(edition: Edition, id: string) {
  await app.open(`${bases[edition]}/oqc/index`, edition)
  // Puts the entry straight above the list, without the detail page that a user passes through.
  await openAbove(`${bases[edition]}/components/checkItem/index`, { id })
}

test('values are judged as they are sent, however fast they are typed, and lead to the result', async () => {
  const { id, sendOutNo } = await findInspection('vantrel', '标识清晰，与图纸一致', '平面度')
  await app.open(`${bases.vantrel}/oqc/index`, 'vantrel')
  await page.getByText(sendOutNo!).click()
  await tap('检验填报')
  await heading('标识清晰，与图纸一致')
  await choice('OK').click()
  // The first item has two samples and only one verdict so far, so the page stays and asks for the
  // other.
  await tap('下一项 0/2')
  await message('有未填项，请选择检验结果')
  await choice('OK', 1).click()

  // The progress arrives late, and does not change what was typed in the meantime.
  const giveProgress = app.hold('refreshStatus')
  await tap('下一项 0/2')
  await heading('平面度')
  await expect.element(field('样本1')).toHaveFocus()
  // Enter moves to the next sample. The value 0.054 is cut to 0.05, which is within the limits,
  // and the negative one below them is NG.
  await userEvent.keyboard('0{Enter}0.054{Enter}-0.01')
  giveProgress()
  await expect.element(button('提交')).toBeVisible()
  await expect.element(field('样本2')).toHaveValue('0.05')
  await expect.element(field('样本3')).toHaveValue('-0.01')
  await tap(/^NG/)
  // Only defects of the item's own check type are offered, so the scratch from the visual check is
  // missing.
  await expect.element(page.getByText('表面划伤')).not.toBeInTheDocument()
  await tap('平面度超差')
  await tap('确定')

  app.failOnce('updateQcResult')
  await tap('提交')
  await message('服务繁忙')
  await expect.element(field('样本3')).toHaveValue('-0.01')
  await tap('提交')
  await expect.element(panel('检验结果')).toBeVisible()
  // Two rows for three attempts: the failed one is not recorded, and its repetition sends the same
  // three values.
  expect(savedRows()).toEqual([
    [
      [null, 'OK'],
      [null, 'OK'],
    ],
    [
      ['0', 'OK'],
      ['0.05', 'OK'],
      ['-0.01', 'NG'],
    ],
  ])
  await panel('检验结果').getByText('处理结果').click()
  await tap('返工')
  await tap('确定')
  await panel('检验结果').getByRole('button', { name: '提交' }).click()
  await message('如下检验项目检出不良:')
  await message(/^1\.项目名称·.*平面度$/)
  // The detail page of the inspection was closed too.
  await heading('出货检验')
  expect(changes()).toEqual(['updateQcResult', 'updateQcResult', 'updateCommit'])
  // `isShown` is false because the result form was used, and the defect is sent with the third
  // value, the one that was NG.
  expect(app.backend.sent('updateCommit')).toMatchObject([
    {
      id,
      isShown: false,
      inspItems: [{ nonConform: 0 }, { nonConform: 1, itemResults: [{}, {}, { defectName: '平面度超差' }] }],
    },
  ])
})

test('by samples, each value has its own limits, and without the result form the inspection is submitted at once', async () => {
  const { id } = await findInspection('lumbrisk', '标识清晰，与图纸一致', '平面度')
  await service.skipResultForm()
  await openEntry('lumbrisk', id)
  await heading('标识清晰，与图纸一致')
  await choice('OK').click()
  // From now on, the service only sends the status of each sample.
  const { inspSamples } = (await service.getSamples({ id })).data!
  const isSaved = (at: number) => savedRows().length > at
  // Status alone must be enough: limits and item names stay those loaded first. A sample counts as
  // done once more results were saved than its position, so the first one after one save.
  app.backend.reply('refreshStatus', () => ({
    inspSamples: inspSamples!.map(({ id: sample }, at) => ({ id: sample, sampleStatus: isSaved(at) ? '已完成' : '待检' })),
  }))
  await tap('按样本')
  await message('是否切换填报模式')
  await tap('确定')
  await heading('样本1')
  // The drawings were loaded with the items.
  await tap('SIP')
  await expect.element(button('放大')).toBeVisible()
  await back()
  for (const [at, value] of ['0.050', '0', '0.01'].entries()) {
    await heading(`样本${at + 1}`)
    // No input has the focus if a verdict comes first, since the keyboard would cover it.
    const first = expect.element(field('平面度'))
    // The first two samples begin with a verdict, while the third has only the measured value and
    // so takes the focus.
    await (at < 2 ? first.not : first).toHaveFocus()
    if (at < 2) await choice('OK').click()
    // On the first sample 0.054 is over the limit and shows NG; 0.050 typed over it must turn the
    // verdict back to OK.
    await field('平面度').fill(at ? value : '0.054')
    if (!at) await expect.element(button(/^NG/)).toBeVisible()
    await field('平面度').fill(value)
    await tap(at < 2 ? /^下一项/ : '提交')
  }
  await heading('出货检验')
  expect(savedRows()).toEqual([
    [
      [null, 'OK'],
      ['0.050', 'OK'],
    ],
    [
      [null, 'OK'],
      ['0', 'OK'],
    ],
    [['0.01', 'OK']],
  ])
  expect(app.backend.sent('updateCommit')).toMatchObject([
    { id, isShown: true, inspSamples: [{ nonConform: 0, itemResults: [{}, { measuredValue: '0.050' }] }, {}, {}] },
  ])
})

test('the last period of a patrol is submitted once, and after a lost answer the patrol can be submitted from the list', async () => {
  await signInAs('vantrel')
  const [, patrol] = await findInspections('PQC', 'PI')
  const periods = (await service.getPeriods(patrol)).data!
  const { id } = periods.find(({ taskStatus }) => taskStatus !== 'YWC')!
  const { inspItems } = (await service.getPeriodItems({ id })).data!
  // All items are passed in advance, so that the first tap on the button can submit the period.
  await service.passItems({ ids: inspItems!.map(item => item.id) })
  await service.skipResultForm()
  await app.open(`${bases.vantrel}/ipqc/index`, 'vantrel')
  // `timeCount: 1` makes this the last period, which leads to the question about the whole patrol.
  await openAbove(`${bases.vantrel}/components/checkItem/index`, { type: 'ipqc', id, timeCount: 1, dataInfo: patrol })

  // The period itself is stored, and only the answer for the patrol is lost; the page closes all
  // the same.
  app.backend.reply('updateComplete', lostAnswer)
  await tap('提交')
  await message('已完成最后一个时段，是否提交整个巡检任务？')
  await tap('确定')
  await message('网络连接失败，请检查网络')
  await heading('过程巡检')
  app.backend.reply('updateComplete', null)
  await page.getByRole('article').filter({ hasText: patrol.inspDocNo }).getByRole('button', { name: '检验填报' }).click()
  await panel('巡检时间段选择').getByRole('button', { name: '提交' }).click()
  await message(/^上次提交没有收到回复/)
  await tap('确定')
  await expect.element(panel('巡检时间段选择')).not.toBeInTheDocument()
  // One `updateCommit` shows that the period was not sent again, while the patrol was sent twice.
  expect(changes()).toEqual(['updateCommit', 'updateComplete', 'updateComplete'])
  expect(app.backend.sent('updateComplete')[1]).toMatchObject({ id: patrol.id })
})

test('values stay with their samples, and where they were typed, in whatever order the service lists them', async () => {
  const { id } = await findInspection('vantrel', '标识清晰，与图纸一致', '平面度')
  const { inspItems } = (await service.getItems({ id })).data!
  await openEntry('vantrel', id)
  await heading('标识清晰，与图纸一致')
  await choice('OK').click()
  await choice('OK', 1).click()
  // The service lists the last changed entry last.
  const [first, second] = inspItems!
  const reorderedItems = [
    { ...second, itemResults: [...second.itemResults!].reverse() },
    { ...first, inspStatus: 'OK' },
  ]
  const giveProgress = app.hold('refreshStatus')
  app.backend.reply('refreshStatus', { inspItems: reorderedItems })
  await tap('下一项 0/2')
  await heading('平面度')
  await field('样本1').fill('0.01')
  giveProgress()
  await expect.element(button('提交')).toBeVisible()
  await expect.element(field('样本1')).toHaveValue('0.01')
  await field('样本2').fill('0.02')
  await field('样本3').fill('0.03')
  await tap('提交')
  // The fixed answer still shows the second item as open, so submitting stops here, but its values
  // have been sent already.
  await message('还有待检项未填写，请在检验项中查看')
  const [, { itemResults }] = app.backend.sent('updateQcResult') as { itemResults: ItemResult[] }[]
  const valueOf = (result: ItemResult) => itemResults.find(sent => sent.id === result.id)!.measuredValue
  // Compared by id in the order first loaded, so a value saved under another sample's id would
  // fail here.
  expect(second.itemResults!.map(valueOf)).toEqual(['0.01', '0.02', '0.03'])
})

test('typing continues in the same input although the samples are reordered and one is deleted', async () => {
  const { id } = await findInspection('vantrel', '外径', '平面度')
  const { inspSamples } = (await service.getSamples({ id })).data!
  await openEntry('vantrel', id)
  await tap('按样本')
  await tap('确定')
  await heading('样本1')
  await field('外径').fill('25')
  await field('平面度').fill('0.01')
  const giveProgress = app.hold('refreshStatus')
  // Of five samples the answer brings 5, 4, 3 and 2. Put back into loaded order they are 2 to 5,
  // so the second becomes the first.
  app.backend.reply('refreshStatus', { inspSamples: inspSamples!.slice(1).reverse() })
  await tap('下一项 0/5')
  await heading('样本2')
  await expect.element(field('外径')).toHaveFocus()
  // Half of the number is typed before the answer and half after it, so 25.01 appears only if the
  // input and its focus survive.
  await userEvent.keyboard('25')
  giveProgress()
  await expect.element(button('下一项 0/4')).toBeVisible()
  await userEvent.keyboard('.01')
  await expect.element(field('外径')).toHaveValue('25.01')
  // The second sample has moved to the first position.
  await heading('样本1')
})

test('several items are passed or deleted after a question, and without any there is nothing to inspect', async () => {
  const { sendOutNo } = await findInspection('vantrel', '标识清晰，与图纸一致', '平面度')
  await app.open(`${bases.vantrel}/oqc/index`, 'vantrel')
  await page.getByText(sendOutNo!).click()
  await tap('检验填报')
  // NG with a defect is chosen but not saved, so that passing the item has something to override.
  await choice('NG').click()
  await tap('表面划伤')
  await tap('确定')
  await tap('检验项')
  await message('未保存')
  await tap('一键合格')
  await message('请选择要判为合格的数据')
  await choice('标识清晰').click()
  await tap('一键合格')
  await tap('确定')
  await message('操作成功')
  // The unsaved input of the item is dropped.
  await expect.element(choice('OK')).toBeChecked()
  await tap('检验项')
  await message('检验项 2 待检 1')
  await choice('全选').click()
  await tap('删除')
  await message('确定删除选中的2项吗？')
  await tap('确定')
  await message('没有可检验项目')
  // With no items left, both the entry and the detail page close, which brings back the list.
  await expect.poll(() => location.hash).toContain('oqc/index')
})

test('several samples are passed or deleted alike', async () => {
  const { id } = await findInspection('vantrel', '标识清晰，与图纸一致', '平面度')
  await openEntry('vantrel', id)
  await tap('按样本')
  await tap('确定')
  await heading('样本1')
  await choice('NG').click()
  await tap('表面划伤')
  await tap('确定')
  await tap('检验项')
  await message('样本 3 待检 3')
  await choice('样本1').click()
  await tap('一键合格')
  // The question names the samples whose NG would be replaced.
  await message(/也将改为OK：样本1$/)
  await tap('确定')
  await expect.element(choice('OK')).toBeChecked()
  await tap('检验项')
  await message('样本 3 待检 2')
  await choice('样本3').click()
  await tap('删除')
  await tap('确定')
  await tap('检验项')
  // Three samples less the deleted one are two, of which the first is passed.
  await message('样本 2 待检 1')
})
