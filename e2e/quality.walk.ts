/*
 * Plays inspections through up to their submission or approval: a final inspection with measured
 * samples, a patrol with its own time slot, and a final inspection where only totals are entered.
 * The bodies sent to the backend are compared, where a result is a code: '1' for passed, '2' for
 * failed. passItems handles groups that pass as a whole, and sentTo starts to listen before it
 * acts. The order within a test matters, as later requests repeat ids and files from earlier ones.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { button, field, message, pick, sentTo, tab, tap, touch, usePhone } from './phone.ts'

const phone = usePhone()

const choice = (page: Page, name: string) => touch(page.getByRole('radio', { name }))

/** Passes all items of some groups. The last group must be "其他", whose only item is then shown as passed. */
async function passItems(page: Page, ...groups: [name: RegExp, items: number][]) {
  for (const [name, items] of groups) {
    await tab(page, name)
    await tap(page, '一键合格')
    // The number of ids must equal the number of items that the group has in the backend's data,
    // so the two have to change together.
    const { idArr } = await sentTo(page, /taskItemResult\/allSucceed$/, () => tap(page, '确定'))
    expect(idArr).toHaveLength(items)
  }
  await message(page, /^每箱数量.*检验结果OK$/)
}

test('a final inspection is filled in and sent for approval, and the approver sees the whole result', async () => {
  const page = await phone.signIn()
  await tap(page, /完工检验/)
  await tab(page, /我的任务/)
  await tap(page, '检验填报', 1)
  await tap(page, /检验作业/)
  await tab(page, /^尺寸/)
  await touch(page.getByText('外径'))
  // entries() counts from 0 and the labels from 1, so 25.021 goes into 样本1 and 24.98 into 样本5.
  for (const [at, value] of ['25.021', '25.02', '25', '25', '24.98'].entries()) await field(page, `样本${at + 1}`).fill(value)
  await tap(page, /^NG/)
  await tap(page, '尺寸超差')
  await tap(page, '确定')
  const resultsOf = (body: { resultItemDTOList: Record<string, string>[] }) =>
    body.resultItemDTOList.map(sample => [sample.checkoutValue, sample.checkoutResult, sample.qualityDefectIdStr])
  // Only 25.021 fails, with '2' and the chosen defect. 25.02 and 24.98 are still accepted with
  // '1', and the values stay text exactly as typed.
  expect(resultsOf(await sentTo(page, /taskItemResult\/updateBatch$/, () => tap(page, '下一项')))).toEqual([
    ['25.021', '2', '尺寸超差'],
    ['25.02', '1', ''],
    ['25', '1', ''],
    ['25', '1', ''],
    ['24.98', '1', ''],
  ])
  // The lower limit of this item is 0.
  await message(page, '0 ~ 0.05 mm')
  // Both limits, 0 and 0.05, are entered as samples and must pass, so 0 has to count as a real
  // value.
  for (const [at, value] of ['0', '0.05', '0.01'].entries()) await field(page, `样本${at + 1}`).fill(value)
  expect(resultsOf(await sentTo(page, /taskItemResult\/updateBatch$/, () => tap(page, '保存并关闭')))).toEqual([
    ['0', '1', ''],
    ['0.05', '1', ''],
    ['0.01', '1', ''],
  ])
  // 尺寸 is left out because its items were measured above, and 其他 comes last as passItems needs it.
  await passItems(page, [/^外观/, 2], [/^性能/, 2], [/^其他/, 1])

  await page.goBack()
  await message(page, /^未检测数量\s*0$/)
  // One sample failed, so the whole inspection is judged NG, which is sent as checkoutResult '2'.
  await choice(page, 'NG')
  await pick(page, field(page, '处理结果'), '返工')
  await tap(page, '添加附件')
  await page.getByLabel('图片').setInputFiles({ name: '外径.png', mimeType: 'image/png', buffer: Buffer.from('1') })
  const header = await sentTo(page, /taskCheckout\/updateCheckoutFromApp$/, () => tap(page, '保存并提交'))
  expect(header).toMatchObject({ checkoutResult: '2', generalResultNum: 1, approveFileList: [{ fileName: '外径.png' }] })
  await pick(page, field(page, '审批模版'), '质量检验审批')
  await message(page, '主管审批')
  const { id, processSchemeId, approveFileList } = header
  // The approval request has to carry the same id, scheme and files that the saved header held.
  expect(await sentTo(page, /submitApproveSample$/, () => tap(page, '提交'))).toMatchObject({
    id,
    checkoutResult: '2',
    processSchemeId,
    approveFileList,
  })
  await page.getByRole('heading', { name: '完工检验' }).waitFor()

  await page.goBack()
  await tab(page, /^审批/)
  await tap(page, /待审批/)
  // The approval just sent is expected at the top of the list. The value 25.021 and its defect,
  // checked further down, confirm that the right one was opened.
  await touch(page.getByText('质量检验审批').first())
  await tab(page, /检验作业/)
  await message(page, /^检验结果\s*NG$/)
  await tap(page, /检验作业/)
  await tab(page, /^尺寸/)
  await touch(page.getByText('外径'))
  await message(page, '25.021')
  await message(page, '尺寸超差')
  await tap(page, '关闭')
  await page.getByRole('heading', { name: '检验项目' }).waitFor()
  await page.goBack()
  await tab(page, /审批信息/)
  await button(page, '外径.png').waitFor()
  await tap(page, '通过')
  await tap(page, '确定')
  await page.getByRole('heading', { name: '审批中心' }).waitFor()
})

test('an approver sees the pictures and documents of a result', async () => {
  const page = await phone.signIn()
  await tab(page, /^审批/)
  await tap(page, /待审批/)
  await touch(page.getByText('质量检验审批').first())
  await tab(page, /审批信息/)
  await tap(page, '划伤位置.png')
  await page.locator('.picture-preview img').waitFor()
  await page.goBack()
  // The download is awaited before the tap, as the event would be missed if it came at once.
  const report = page.waitForEvent('download')
  await tap(page, '检验报告.pdf')
  expect((await report).suggestedFilename()).toBe('检验报告.pdf')
})

test('a time slot is added to a patrol, inspected and submitted', async () => {
  const page = await phone.signIn()
  await tap(page, /过程检验/)
  await tab(page, /我的任务/)
  await tap(page, '检验填报')
  await tap(page, '+ 巡检时间段')
  await touch(field(page, '开始时间'))
  await tap(page, '确定')
  await touch(field(page, '结束时间'))
  // The start was confirmed as offered, which is 08:00. For the end only the hour 09 is tapped and
  // the minutes stay as they are, which gives 09:00.
  await tap(page, '09')
  await tap(page, '确定')
  const slot = { startTime: '08:00', endTime: '09:00' }
  expect(await sentTo(page, /taskCheckoutSub\/insert$/, () => tap(page, '保存'))).toMatchObject(slot)

  await tap(page, /08:00 - 09:00/)
  await tap(page, '样本填报')
  await tap(page, /检验作业/)
  // Here 尺寸 is passed as a group too, without typed samples.
  await passItems(page, [/^外观/, 2], [/^性能/, 2], [/^尺寸/, 2], [/^其他/, 1])
  await page.goBack()
  await message(page, /^未检测数量\s*0$/)
  await choice(page, 'OK')
  await field(page, '备注').fill('首检合格')
  expect(await sentTo(page, /taskCheckoutSub\/submitFromApp$/, () => tap(page, '提交'))).toMatchObject({
    ...slot,
    taskCheckoutId: expect.stringMatching(/^taskCheckout-/),
    taskSubId: expect.stringMatching(/^taskSub-/),
    subCheckoutResult: '1',
    subCheckoutUser: 'user-standard',
    fillRemark: '首检合格',
    commitType: '1',
  })
  await button(page, /08:00 - 09:00\s*已完成/).waitFor()
})

test('the totals of a final inspection are saved and submitted, with a defect and its picture', async () => {
  const page = await phone.signIn('pelmora')
  await tap(page, /完工检验/)
  await tab(page, /我的任务/)
  await tap(page, '简单填报')
  await tab(page, /简单填报/)
  await touch(field(page, '抽检数量'))
  // Keys go to the element that has the focus, so the touch before must have put it into the
  // field. The body must later hold exactly '13', so no earlier content may remain in front of it.
  await page.keyboard.type('13')
  await touch(field(page, '不合格数量'))
  await page.keyboard.type('2')
  await field(page, '一般(MA)').fill('2')
  await choice(page, 'NG')
  await tap(page, '添加缺陷')
  await touch(page.getByRole('checkbox', { name: '表面划伤' }))
  await tap(page, '提交')
  await message(page, '外观·表面划伤')
  await field(page, '缺陷数量').fill('3')
  await tap(page, '添加附件')
  await page.getByLabel('图片').setInputFiles({ name: '划伤.png', mimeType: 'image/png', buffer: Buffer.from('1') })

  // One tap causes two requests, a save and a submit. The wait for the second must exist before
  // the tap, or that request could be missed while the first is handled.
  const submitRequest = page.waitForRequest(/simplifyCheckSubmitFromApp$/)
  // The defects are split off because the submit repeats only the totals.
  const { taskSimpleResultDTOList, ...savedTotals } = await sentTo(page, /simplifyCheckFromApp$/, () => tap(page, '保存并提交'))
  // Typed numbers arrive as text, such as '13', while untouched counts stay the number 0. toEqual
  // also fails if the body has a further field with a value.
  expect(savedTotals).toEqual({
    taskCheckoutId: expect.stringMatching(/^taskCheckout-/),
    batchNum: 100,
    sampleNum: '13',
    sampleNonconformityNum: '2',
    seriousResultNum: 0,
    generalResultNum: '2',
    slightResultNum: 0,
    checkoutResult: '2',
    processSchemeId: '',
    checkoutTime: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/),
    fillRemark: '',
    approveFileList: [expect.objectContaining({ fileName: '划伤.png', fileType: '1' })],
  })
  expect(taskSimpleResultDTOList).toEqual([
    { defectLevel: '2', defectNum: '3', qualityDefectId: expect.stringMatching(/^qualityDefect-/) },
  ])
  // The submit names the task twice, as id and as taskCheckoutId.
  const form = { ...savedTotals, id: savedTotals.taskCheckoutId, checkoutUser: 'user-pelmora', isSyncTemplate: '' }
  expect((await submitRequest).postDataJSON()).toEqual(form)
  await page.getByRole('heading', { name: '完工检验' }).waitFor()
})
