/*
 * Drives the totals form by address and visible labels, and checks both the messages on the page
 * and the requests that the simulated backend has received. A test finds an inspection, opens its
 * form, switches to the result tab and then fills, saves or submits. Saving and submitting are
 * separate requests, so several tests let one succeed while the other fails or loses its answer.
 * Replies have to be held, failed or replaced before the tap that triggers them. One app object is
 * shared by the tests and serves as the page under test and as the record of sent requests.
 */
import { lostAnswer } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { openAbove } from '@/kit/pages/stack'
import { useApp } from '@/testing/app'
import { findInspection } from '@/testing/inspections'
import { back, button, choice, field, message, panel, tap } from '@/testing/phone'
import type { Account } from '@/testing/signInAs'
import { quality } from '../service'

const app = useApp()

const open = (address: string, account?: Account) => app.open(`/pages/${address}`, account)
const toResult = () => page.getByRole('tab', { name: '简单填报' }).click()

const catalogue = () => panel('选择缺陷')
/**
 * Each pair names the type to open in the catalogue and then the defect to tick. The choices
 * become lines of the form with the last tap, so quantities can be filled in after this returns.
 */
async function addDefects(...names: [type: string, defect: string][]) {
  await tap('添加缺陷')
  for (const [type, defect] of names) {
    await catalogue().getByRole('button', { name: type }).click()
    await choice(defect).click()
  }
  await tap('提交')
}

test('totals are saved once and go to the approval, with what was stored and the sums of the defects', async () => {
  const { id } = await findInspection('fqc', '2', 'standard', 1)
  const stored = { seriousResultNum: 0, generalResultNum: 1, slightResultNum: 0, checkoutResult: '2', processSchemeId: '' }
  const file = { fileName: '外观.jpg', filePath: '/qr/1.jpg', fileType: '1' }
  await quality.saveTotals({
    ...stored,
    sampleNum: 8,
    sampleNonconformityNum: 2,
    checkoutTime: '2026-03-01 08:00:00',
    fillRemark: '首批',
    taskCheckoutId: id,
    approveFileList: [file],
    taskSimpleResultDTOList: [],
  })
  await open(`kzrqr/simpleFill/index?type=fqc&id=${id}`)
  await toResult()
  await expect.element(field('一般(MA)')).toHaveValue('1')
  await expect.element(button('外观.jpg')).toBeVisible()
  await field('抽检数量').fill('10')

  await addDefects(['尺寸', '平面度超差'], ['外观', '表面划伤'])
  await expect.element(field('缺陷数量', 0)).toHaveFocus()
  // Both quantities are empty here, and the check stops before any request. With 2 and 0 the next
  // attempt passes the check for missing values and fails on the minimum of 1.
  await tap('保存并提交')
  await message('请填写缺陷数量')
  await field('缺陷数量', 0).fill('2')
  await field('缺陷数量', 1).fill('0')
  await tap('保存并提交')
  await message('缺陷数量需大于等于1')
  await field('缺陷数量', 1).fill('3')

  // The save succeeds and just the step after it fails. The form then counts as saved and
  // unchanged, so the next tap skips the save and repeats the failed step. That is why a single
  // save is expected below.
  app.failOnce('submitBeforeCheck')
  await tap('保存并提交')
  await message('数据已保存，提交尚未完成')
  await tap('保存并提交')
  await message('提交审批')
  // Both defects have level 2, so their quantities 2 and 3 add up to 5 for the general level. The
  // sums travel in the address of the next page.
  expect(decodeURIComponent(location.hash)).toContain('{"seriousResultNum":0,"generalResultNum":5,"slightResultNum":0}')

  const saved = app.backend.sent('taskCheckout/simplifyCheckFromApp') as object[]
  expect(saved).toHaveLength(1)
  // The stored level numbers are sent as they were, with 1 for the general level, because the sums
  // of the lines go to the approval page and are not written back into the form. Typed quantities
  // are sent as strings, while the untouched batch quantity is a number.
  expect(saved[0]).toMatchObject({
    ...stored,
    batchNum: 120,
    sampleNum: '10',
    checkoutTime: '2026-03-01 08:00:00',
    fillRemark: '首批',
    approveFileList: [file],
    taskSimpleResultDTOList: [
      { defectLevel: '2', defectNum: '2' },
      { defectLevel: '2', defectNum: '3' },
    ],
  })

  // Later changes are saved again.
  await back()
  await field('抽检数量').fill('11')
  await tap('保存')
  await expect.poll(() => app.backend.sent('taskCheckout/simplifyCheckFromApp')).toHaveLength(2)
})

// Without defect lines no sums are passed on, and the approval page reads the level numbers from
// the task that was just saved. The levels add up to 2 + 1 = 3, which equals the bad quantity and
// is therefore still accepted.
test('numbers that were entered by level, without a list of defects, are shown before the submission', async () => {
  const { id } = await findInspection('fqc', '2', 'standard', 1)
  await open(`kzrqr/simpleFill/index?type=fqc&id=${id}`)
  await toResult()
  await choice('NG').click()
  for (const [name, count] of Object.entries({ 抽检数量: '32', 不合格数量: '3', '一般(MA)': '2', '轻微(MI)': '1' }))
    await field(name).fill(count)
  await tap('保存并提交')
  // The patterns are anchored, so a 2 cannot match a longer number such as 20. The serious level
  // was never typed and shows its default of 0.
  for (const shown of [/^严重\(CR\)0$/, /^一般\(MA\)2$/, /^轻度\(MI\)1$/]) await message(shown)
})

test('a task without approval is handed in by itself, once for two taps', async () => {
  const { id } = await findInspection('iqc')
  // Holds the answer with the task, so that the page can be seen before it knows the task. The
  // submit button may not be there yet, and appears after the release.
  const release = app.hold('taskCheckout/thisTaskApp')
  await open(`kzrqr/simpleFill/index?type=iqc&id=${id}`)
  await toResult()
  await expect.element(button('保存并提交')).not.toBeInTheDocument()
  release()
  await tap('保存并提交')
  await message('检验结果不能为空')
  await choice('OK').click()
  // A photo that is still uploading is sent too.
  const giveFile = app.hold('uploadFilesByApp')
  await tap('添加附件')
  await page.getByLabelText('图片').upload(new File(['1'], '外径.png', { type: 'image/png' }))
  app.backend.reply('qr/taskCheckout/simplifyCheckSubmitFromApp', null)
  // Both clicks fall into the time in which the upload is still held. The submission waits for the
  // upload, and the second click must not start another one, so one save and one submission are
  // expected.
  await button('保存并提交').dblClick()
  giveFile()
  await message('提交成功')
  expect(app.backend.sent('taskCheckout/simplifyCheckFromApp')).toHaveLength(1)
  expect(app.backend.sent('taskCheckout/simplifyCheckSubmitFromApp')).toMatchObject([
    {
      id,
      taskCheckoutId: id,
      checkoutUser: 'user-standard',
      checkoutResult: '1',
      isSyncTemplate: '',
      approveFileList: [{ fileName: '外径.png' }],
    },
  ])
  // A task that needs no approval goes straight to its own submission, without the request that
  // precedes an approval.
  expect(app.backend.sent('submitBeforeCheck')).toEqual([])
})

test('kelvarn: a time slot has the decimal places of its task, and a rounded value has to be seen before it is submitted', async () => {
  const { id, taskCheckoutSubArr } = await findInspection('ipqc', '2', 'kelvarn', 1)
  const { taskSubId } = taskCheckoutSubArr![1]
  await open(`_kelvarn/kzrqr/simpleFill/index?type=ipqc&id=${id}&taskSubId=${taskSubId}`, 'kelvarn')
  await toResult()
  await choice('NG').click()
  // The bad quantity is emptied on purpose: the first tap stops at the notice about rounding
  // 3.45678 to 3, and the second gets past it and stops at this empty field.
  await field('不合格数量').fill('')
  await field('抽检数量').fill('3.45678')
  await tap('保存并提交')
  await message('抽检数量取整数：3')
  expect(app.backend.sent('simplifyCheckFromApp')).toEqual([])
  await tap('保存并提交')
  await message('不能为空')
  await field('不合格数量').fill('1')
  await tap('保存并提交')
  await message('提交成功')
  expect(app.backend.sent('taskCheckout/simplifyCheckFromApp')).toMatchObject([{ taskSubId, sampleNonconformityNum: '1' }])
  // A slot is saved through the request of the task, with the slot id added, but submitted through
  // a request of its own, in which the result and the user have names with the prefix "sub".
  expect(app.backend.sent('taskCheckoutSub/simplifyCheckSubmitFromApp')).toMatchObject([
    { taskCheckoutId: id, taskSubId, subCheckoutResult: '2', subCheckoutUser: 'user-kelvarn' },
  ])
})

test('a time slot that was saved but not handed in says so, and keeps all that was typed', async () => {
  const { id, taskCheckoutSubArr } = await findInspection('ipqc')
  const { taskSubId } = taskCheckoutSubArr![1]
  await open('kzrqr/ipqc/index')
  await openAbove('/pages/kzrqr/simpleFill/index', { type: 'ipqc', id, taskSubId })
  await toResult()
  await choice('NG').click()
  await field('抽检数量').fill('5')
  await field('不合格数量').fill('1')
  // After a failed submission the stored result is loaded again. The slot is still open there, so
  // the form stays editable and the typed values must survive the reload.
  app.backend.reply('taskCheckoutSub/simplifyCheckSubmitFromApp', lostAnswer)
  await tap('保存并提交')
  await message('网络连接失败，请检查网络')
  await message('数据已保存，提交尚未完成')
  await expect.element(choice('NG')).toBeChecked()
  await expect.element(field('抽检数量')).toHaveValue('5')

  app.backend.reply('taskCheckoutSub/simplifyCheckSubmitFromApp', null)
  await tap('保存并提交')
  await message('提交成功')
  // Two taps lead to one save, since nothing was changed after the first.
  expect(app.backend.sent('taskCheckout/simplifyCheckFromApp')).toHaveLength(1)
})

test('bremoth: the switch shows whether the result is saved as the template, and its value is sent', async () => {
  const { id } = await findInspection('iqc', '2', 'bremoth')
  const openResult = () => open(`_bremoth/kzrmqr/simpleFill/index?type=iqc&id=${id}`, 'bremoth')
  const renewal = page.getByRole('switch', { name: '作业记录同步为企业模板' })
  await openResult()
  await toResult()
  await choice('OK').click()
  await renewal.click()
  await tap('保存')
  await message('填报成功')
  expect(app.backend.sent('taskCheckout/simplifyCheckFromApp')).toMatchObject([{ isSyncTemplate: '1' }])

  // Opening the address again builds the form from the stored task, so a checked switch proves
  // that the flag was stored and not just kept on the page.
  await openResult()
  await toResult()
  await expect.element(renewal).toBeChecked()
  app.backend.reply('qr/taskCheckout/simplifyCheckSubmitFromApp', null)
  await tap('保存并提交')
  await message('提交成功')
  expect(app.backend.sent('taskCheckout/simplifyCheckSubmitFromApp')).toMatchObject([{ isSyncTemplate: '1' }])
})

test('the catalogue shows the last search, and no defect is listed twice', async () => {
  const { id } = await findInspection('oqc', '2', 'standard', 1)
  await open(`kzrqr/simpleFill/index?type=oqc&id=${id}`)
  await toResult()
  // A panel that is closed before the catalogue arrives starts again.
  const first = app.hold('allTreeList')
  await tap('添加缺陷')
  await tap('关闭')
  first()
  await addDefects(['外观', '锈蚀'])

  await tap('添加缺陷')
  await expect.element(choice('锈蚀')).toBeDisabled()
  await choice('表面划伤').click()
  const search = page.getByPlaceholder('搜索')
  // Holds just the answer to this search. It is released after the next search has been answered,
  // and must not replace the newer list.
  const late = app.hold('allTreeList', '硬度')
  await search.fill('硬度')
  await choice('标识不清').click()
  await search.fill('超差')
  await userEvent.tab()
  await expect.element(choice('尺寸超差')).toBeVisible()
  // The tick on 标识不清 was set before the search changed, and does not count any more, so there is
  // nothing to submit.
  await tap('提交')
  await message('请选择缺陷项')
  late()
  await choice('全选').click()
  await expect.element(choice('硬度不足')).not.toBeInTheDocument()
  await tap('提交')
  await expect.element(page.getByText('缺3')).toBeVisible()

  await tap('删除锈蚀')
  await message('此操作将删除该选中的数据，是否继续？')
  await tap('删除')
  await expect.element(page.getByText('缺3')).not.toBeInTheDocument()
  await expect.element(page.getByText('尺寸·平面度超差')).toBeVisible()
  await back()
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')
})

test('a result that is only read shows all and changes nothing', async () => {
  const { id } = await findInspection('fai', '2', 'standard', 1)
  await open(`kzrqr/simpleFill/index?type=fai&id=${id}&isEdit=false`)
  await toResult()
  await message('其中不合格品')
  await expect.element(field('检验时间')).toHaveValue('')
  // The absence of buttons is checked after the content has appeared, because it would also hold
  // on a page that is still empty.
  for (const name of ['保存', '保存并提交', '添加缺陷', '添加附件']) await expect.element(button(name)).not.toBeInTheDocument()
})
