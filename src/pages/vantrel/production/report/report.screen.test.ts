/*
 * Drives the report form of a task in a browser against a simulated backend. The tests replace,
 * hold back or lose single answers, operate the form as a user would, and then compare the
 * messages shown and the bodies sent to submitReport. The helpers at the top find the fields of a
 * line by its quality name, and the app object is shared by the tests. The cases cover shortage,
 * lost answers, inspection, moulds, failed lists, groups and reloaded products.
 */
import { lostAnswer } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, field, message, panel, pause, pick, sleep, tap } from '@/testing/phone'

const app = useApp()
/**
 * Task codes contain a #, which would begin the URL fragment and cut the code off if it were not
 * encoded.
 */
const open = (code: string) =>
  app.open(`/pages/vantrel/kzrime/production-report/handle-task?code=${encodeURIComponent(code)}`, 'vantrel')
/**
 * Several products can have a region of the same name, so this takes the first one on the page.
 */
const line = (name: string) => page.getByRole('region', { name, exact: true }).first()
const quantity = (name = '良品') => line(name).getByRole('textbox', { name: '报工数量' })
const auxiliary = (name = '良品') => line(name).getByRole('textbox', { name: '辅数量' })
const submit = () => tap('确定报工')
const sentReports = () => app.backend.sent('submitReport')
const toTab = (name: string) => page.getByRole('tab', { name }).click()

test('a report that lacks material is corrected, submitted and printed', async () => {
  // The held answer keeps the form in its loading state until releaseClasses is called, so that
  // state can be checked reliably.
  const releaseClasses = app.hold('batchGetQualityData')
  await open('SC2601#10')
  await expect.element(page.getByRole('main').getByText('加载中')).toBeVisible()
  await expect.element(button('确定报工')).not.toBeInTheDocument()
  releaseClasses()
  await submit()
  await message('请填写报工数量')
  await quantity().fill('60')
  await submit()
  await expect.element(panel('该生产任务倒冲物料不足').getByText('冷轧钢板')).toBeVisible()
  await tap('确定')
  // The refused report leaves the typed 60 in place, so the user can correct it.
  await expect.element(quantity()).toHaveValue('60')

  await quantity().fill('20')
  await line('不良').getByRole('button', { name: '更多' }).click()
  const morePanel = panel('不良')
  await morePanel.getByRole('textbox', { name: '报工数量' }).fill('2')
  await morePanel.getByRole('textbox', { name: '备注' }).fill('划痕')
  await morePanel.getByText('入库仓库').click()
  await tap('样品仓')
  await tap('确定', 1)
  await morePanel.getByRole('button', { name: '确定' }).click()
  // The auxiliary quantity follows from the main one at 0.25 per piece: 2 gives 0.5 here, and 20
  // gives the 5 in the body below.
  await expect.element(auxiliary('不良')).toHaveValue('0.5')
  await expect.element(page.getByText('合计报工：22 件')).toBeVisible()
  // A double click must send one report. The two sent in total are the refused one with 60 and
  // this one.
  await button('确定报工').dblClick()
  await expect.element(page.getByText('报工成功！')).toBeVisible()
  expect(sentReports()).toHaveLength(2)
  // Index 1 is the corrected report. Array lengths are compared too, so the list must have exactly
  // six lines; each {} accepts a line whatever its fields are.
  expect(sentReports()[1]).toMatchObject({
    repWorkAccount: 'vantrel',
    repGroupName: '甲班',
    shiftName: '早班',
    equipMode: '1',
    standardWorking: 8,
    repNum: 20,
    unqualifiedNum: 2,
    totalRepNum: 22,
    list: [
      { mainQuantity: 20, secondQuantity: 5, equipMode: '1' },
      { mainQuantity: 2, remark: '划痕', pushWarehouseCode: 'W106' },
      {},
      {},
      {},
      {},
    ],
  })

  await tap('打印')
  await expect.element(panel('生产管理-APP报工打印')).toBeVisible()
  const printCall = app.backend.calls.find(({ path }) => path.includes('printAppOperateRecord'))
  // The path carries two ids joined by a comma, followed by the report number. The query may hold
  // nothing but the ticket.
  expect(printCall?.path).toMatch(/printAppOperateRecord\/[\w-]+,[\w-]+\/BG-1$/)
  expect(Object.keys(printCall!.query)).toEqual(['ticket'])
  await back()
  await back()
  await tap('继续报工')
  await expect.element(quantity()).toHaveValue('')
  // Rejected pieces have to be made again.
  await expect.element(page.getByText('140 件')).toBeVisible()
})

test('the report is sent as it was checked, and is not booked twice after a lost answer', async () => {
  await open('SC2601#10')
  await quantity().fill('20')
  // Submitting stops at this check, which leaves time to change the form before the report itself
  // is sent.
  const releaseCheck = app.hold('checkCommit')
  app.loseOnce('submitReport')
  await submit()
  // The input is forced, because the field may not accept typing while the report is being
  // submitted. The body must still have the checked total of 20.
  await quantity().fill('99', { force: true })

  releaseCheck()
  await message('网络连接失败，请检查网络')
  expect(sentReports()).toMatchObject([{ totalRepNum: 20 }])
  await submit()
  // The backend may have booked the report although its answer was lost, so a second attempt asks
  // first. Cancelling must leave the number of sent reports at one.
  await message(/^上次提交没有收到回复/)
  await tap('取消')
  expect(sentReports()).toHaveLength(1)
  await back()
  await message(/离开后请先核对/)
  await tap('取消')
  // The forced 99 has not remained in the form either.
  await expect.element(quantity()).toHaveValue('20')
})

test('the user is asked before typed quantities are cleared, and another mould does not change them', async () => {
  await open('SC2601#30')
  await quantity().fill('3')
  await page.getByRole('radio', { name: '送检', exact: true }).click()
  await message('已填写的内容将被清空，是否继续？')
  await tap('取消')
  await expect.element(quantity()).toHaveValue('3')

  await toTab('模具')
  // The reply is set before the first request is lost, so the later retry receives 7 cavities.
  app.backend.reply('queryDeviceInfo', { modeCavity: 7 })
  app.loseOnce('queryDeviceInfo')
  await tap('上模')
  await panel('选择模具').getByRole('button', { name: '上模' }).first().click()
  await expect.element(panel('选择模具')).not.toBeInTheDocument()
  await toTab('报工')
  // A quantity that is typed now would be converted with the cavities of the previous mould.
  await expect.element(quantity()).toBeDisabled()
  // Holding the retry makes the updating state visible. The quantity must stay disabled until the
  // new number of cavities has arrived.
  const releaseMould = app.hold('queryDeviceInfo')
  await tap('模穴数加载失败，点击重试')
  await expect.element(page.getByText('正在更新模穴数')).toBeVisible()
  await expect.element(quantity()).toBeDisabled()
  releaseMould()
  await expect.element(quantity()).toBeEnabled()
  await line('良品').getByRole('button', { name: '更多' }).click()
  await expect.element(field('模穴数')).toHaveValue('7')
  // With 7 cavities, 3 pieces would not need 6 moulds, so this value still stems from before the
  // change. Only the number of cavities was updated.
  await expect.element(field('模数')).toHaveValue('6')
  await tap('关闭')

  // The same choice as before, but confirmed this time: the quantities are cleared, and a single
  // line 报工 replaces the lines by quality.
  await page.getByRole('radio', { name: '送检', exact: true }).click()
  await tap('确定')
  await expect.element(quantity('报工')).toHaveValue('')
  await expect.element(line('良品')).not.toBeInTheDocument()
  // The conversion also works backwards: an auxiliary quantity of 2 becomes a main quantity of 1
  // in the body.
  await auxiliary('报工').fill('2')
  await submit()
  await expect.element(page.getByText('报工成功！')).toBeVisible()
  expect(sentReports()).toMatchObject([{ checkFQCFlag: '1', repNum: 1, list: [{ mainQuantity: 1, modeNum: 1 }, {}] }])
  // toMatchObject ignores additional keys, so the absence of a warehouse needs its own check.
  expect(sentReports()[0]).not.toHaveProperty('list.0.pushWarehouseCode')
  await tap('选择其他任务')
  await expect.element(page.getByText('SC2601#10')).toBeVisible()
})

test('a task without material cannot be reported, and a process can require the inspection', async () => {
  await open('SC2602#40')
  await expect.element(page.getByRole('radio', { name: '送检', exact: true })).toBeChecked()
  await expect.element(page.getByRole('radio', { name: '否', exact: true })).not.toBeInTheDocument()
  await quantity('报工').fill('5')
  await submit()
  await message('当前任务尚未投料，不允许报工！')
  expect(sentReports()).toEqual([])
  // The process needs no material.
  app.backend.reply('getRouteOpMaterial', [])
  // The form was not reopened after the reply changed, so this passes only if the materials are
  // requested again on submitting.
  await submit()
  await expect.element(page.getByText('报工成功！')).toBeVisible()
})

test('a report works without optional lists that failed to load, and requests them again when they are opened', async () => {
  // Unlike loseOnce, these replies fail on every request until another reply is set.
  for (const list of ['queryCurrentShiftInfo', 'queryShiftList', 'getGroupList', 'queryReportUserList'])
    app.backend.reply(list, lostAnswer)
  for (const list of ['getOnLineDeviceList', 'getStorageCategoryList']) app.backend.reply(list, lostAnswer)
  await open('SC2601#20')
  await quantity().fill('5')
  await field('报工信息').click()
  // The signed-in user is proposed as reporter even though the list of workers failed.
  await expect.element(field('报工人')).toHaveValue('冯志远')
  // Opening the field requests the list again. It fails once more, and only the reply set
  // afterwards makes 丙班 available.
  await field('班组').click()
  await message('网络连接失败')
  app.backend.reply('getGroupList', [{ groupCode: 'BZ09', groupName: '丙班' }])
  await pick(field('班组'), '丙班')
  await submit()
  await expect.element(page.getByText('报工成功！')).toBeVisible()
  // The empty shift does not block the report, since the shift lists could not be loaded.
  expect(sentReports()).toMatchObject([{ repWorkAccount: 'vantrel', repGroupCode: 'BZ09', shiftName: '', totalRepNum: 5 }])
})

test('another reporter brings their own group, unless the user has selected one', async () => {
  const names = { vantrel: '冯志远', wangyi: '王一' }
  const workers = Object.entries(names).map(([employeeNo, name]) => ({ employeeNo, name }))
  app.backend.reply('queryReportUserList', { 'C01#机加工车间': workers })
  const groups = { vantrel: { groupCode: 'G2', groupName: '二组' }, wangyi: { groupCode: 'G1', groupName: '一组' } }
  // Answers with the group of the worker who was asked for. The list of selectable groups below
  // contains neither G1 nor G2, so those can only come from this lookup.
  app.backend.reply('queryUserList', ({ body }: { body: { employeeNo: keyof typeof groups } }) => ({
    list: [groups[body.employeeNo]],
  }))
  app.backend.reply('getGroupList', [{ groupCode: 'G3', groupName: '三组' }])
  const report = async (group?: string) => {
    await quantity().fill('5')
    await field('报工信息').click()
    await expect.element(field('班组')).toHaveValue('二组')
    if (group) await pick(field('班组'), group)
    await field('报工人').click()
    // The signed-in user is already selected, so clicking both names deselects vantrel and leaves
    // wangyi as the only reporter.
    for (const name of Object.values(names)) await panel('报工人员选择').getByRole('checkbox', { name }).click()
    await panel('报工人员选择').getByRole('button', { name: /^确定/ }).click()
    await submit()
  }
  await open('SC2601#20')
  // Only the lookup for wangyi is held; the one for the signed-in user still answers, as the form
  // expects 二组 first.
  const releaseGroup = app.hold('queryUserList', 'wangyi')
  await report()
  // The report is submitted while the group is still loading. It must wait for G1 instead of going
  // out with the old group.
  await pause()
  releaseGroup()
  await tap('继续报工')
  await report('三组')
  await expect.poll(sentReports).toMatchObject([
    { repWorkAccount: 'wangyi', repGroupCode: 'G1', repGroupName: '一组' },
    { repWorkAccount: 'wangyi', repGroupCode: 'G3', repGroupName: '三组' },
  ])
})

// An empty object means that no product has quality classes.
test('a product without quality classes shows why no quantity can be entered', async () => {
  app.backend.reply('batchGetQualityData', {})
  await open('SC2601#10')
  await expect.element(page.getByText('未设置，无法填写数量').first()).toBeVisible()
})

test('a typed quantity stays with its product, even if the products are reloaded in another order', async () => {
  const products = ['M-2004', 'M-2002'].map(matCode => ({ matCode, matName: matCode, mainUnitName: '件', totalNum: 100 }))
  app.backend.reply('getProcessOutputMaterial', { processStockIn: products })
  await open('SC2601#10')
  await quantity().click()
  // The order is reversed while the page is asleep, and waking it requests the products a second
  // time.
  await sleep(() => app.backend.reply('getProcessOutputMaterial', { processStockIn: [...products].reverse() }))
  await expect.poll(() => app.backend.sent('getProcessOutputMaterial')).toHaveLength(2)
  await expect.element(page.getByRole('article').first()).toHaveTextContent('M-2002')
  // A locator would now find the field of M-2002, which has moved to the top. Writing to the
  // focused element imitates a user who goes on typing in the field opened for M-2004.
  const focusedInput = document.activeElement as HTMLInputElement
  focusedInput.value = '5'
  focusedInput.dispatchEvent(new Event('input', { bubbles: true }))
  await submit()
  await expect.poll(sentReports).toHaveLength(1)
  const [{ list }] = sentReports() as { list: { productCode: string; mainQuantity: unknown }[] }[]
  // Empty and zero quantities are dropped, which leaves the products that were really reported.
  expect(list.filter(({ mainQuantity }) => Number(mainQuantity)).map(({ productCode }) => productCode)).toEqual(['M-2004'])
})
