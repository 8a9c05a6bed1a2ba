/*
 * Tests the form for reports without a task from the home page onwards, against a simulated
 * backend. The first test follows a report through its messages to the exact body and the list of
 * records. The others cover a change of product while its units are still loading, and an answer
 * that is lost after sending. choose searches for a product in the open selection panel and is
 * used for the first product as well as for a later one.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, panel, pick, tap } from '@/testing/phone'

const app = useApp()
const sentReports = () => app.backend.sent('insertNoSourceOrder')
const home = '/pages/vantrel/kzrime/production-report/index'

async function choose(product: string) {
  const selectButtons = panel('选择产品').getByRole('button', { name: '选择', exact: true })
  await panel('选择产品').getByPlaceholder('产品编码/名称/规格').fill(product)
  await userEvent.keyboard('{Enter}')
  // Waits until the search has left a single product. Clicking earlier could select a row of the
  // unfiltered list.
  await expect.poll(() => selectButtons.elements()).toHaveLength(1)
  await selectButtons.click()
  await expect.element(field('产品')).toHaveValue(expect.stringContaining(product))
}

test('a product made without a task is reported for a colleague of another group, and appears in the records', async () => {
  const users = [
    { employeeNo: 'vantrel', name: '冯志远', groupCode: 'G2', groupName: '二组' },
    { employeeNo: 'wangyi', name: '王一', groupCode: 'G1', groupName: '一组' },
  ]
  app.backend.reply('queryUserList', { list: users })
  await app.open(home, 'vantrel')
  await tap('无任务报工')
  await choose('M-2003')
  await tap('确认报工')
  await message('请设置当前报工工序')
  // The later process is added first on purpose: the body must number them in the order of
  // selection, not by code.
  await pick(button('添加'), '检验包装')
  await pick(button('添加'), '下料')
  await tap('确认报工')
  await message('请输入报工数量')
  await field('报工数量').fill('3')
  await tap('确认报工')
  // The next message is about the shift, so workshop, route, reporter and date have been filled in
  // without the user.
  await message('请选择班次')
  await expect.element(field('辅单位数量')).toHaveValue('3 箱')
  await pick(field('班次'), '早班')
  await expect.element(field('班组')).toHaveValue('二组')
  await field('报工人').click()
  // The signed-in user is preselected, so clicking both names removes vantrel and adds wangyi. The
  // group changes from 二组 to G1 in the body.
  for (const { name } of users) await choice(name).click()
  await panel('报工人员选择').getByRole('button', { name: /^确定/ }).click()
  await tap('确认报工')
  await expect.element(button('无任务报工')).toBeVisible()

  // The date depends on the day of the run, so its format is checked and the two planned times are
  // compared with the date that was sent.
  const [body] = sentReports() as { date: string }[]
  expect(body).toEqual({
    productCode: 'M-2003',
    productName: '伺服电机',
    productSpec: '750W 带抱闸',
    productType: 'PART',
    workShopCode: 'C02',
    workShopName: '机加工车间',
    productionNumber: 3,
    planNumber: 3,
    secondQuantity: 3,
    productLineCode: 'GY-M-2003-1',
    productLineName: '标准工艺',
    productLineId: 'route-M-2003-1',
    repGroupcode: 'G1',
    repGroupName: '一组',
    shiftName: '早班',
    user: ['wangyi'],
    repWorkAccount: 'wangyi',
    repWorkName: '王一',
    date: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
    planStartTimeHMS: `${body.date} 00:00:00`,
    planEndTimeHMS: `${body.date} 00:00:00`,
    unitCode: '件',
    unitName: '件',
    meteringUnitMeasure: 0,
    auxiliaryCode: '箱',
    auxiliaryName: '箱',
    subUnitMeasure: 2,
    coefficient: 1,
    fixedUnit: '1',
    productVersion: '1.0',
    workOrderProcessDomains: [
      { processCode: 'P60', processName: '检验包装', processSeq: 0 },
      { processCode: 'P10', processName: '下料', processSeq: 1 },
    ],
  })
  await tap('报工记录')
  await expect.element(page.getByText('伺服电机').first()).toBeVisible()
})

test('changing the product clears its quantity, and its workshop may be inaccessible to the user', async () => {
  await app.open(home, 'vantrel')
  await tap('无任务报工')
  await choose('M-2001')
  await field('报工数量').fill('10')
  // This auxiliary unit is not fixed: 0.114 is rounded to 0.11 and is not recalculated when the
  // main quantity changes to 20.
  await field('辅单位数量').fill('0.114')
  await field('报工数量').fill('20')
  await expect.element(field('辅单位数量')).toHaveValue('0.11')
  // Holds the units of the next product, so that a quantity can be typed before they are known.
  const releaseUnits = app.hold('queryListItem')
  await field('产品').click()
  await choose('M-1001')
  await message('当前登录人员无此物料车间权限')
  // The workshop of M-1001 is not available to the user, so the previous one stays selected.
  await expect.element(field('生产车间')).toHaveValue('机加工车间')
  await field('报工数量').fill('20.126')
  releaseUnits()
  // Once the units arrive, the quantity typed meanwhile is converted without another input.
  await expect.element(field('辅单位数量')).toHaveValue('1 件')
  await back()
  await message('有内容还没有保存')
})

test('a report whose answer was lost is not sent again without a question, not even from a new form', async () => {
  const report = async () => {
    await tap('无任务报工')
    await choose('M-2003')
    await pick(button('添加'), '检验包装')
    await field('报工数量').fill('3')
    await pick(field('班次'), '早班')
    await tap('确认报工')
  }
  await app.open(home, 'vantrel')
  // The backend receives the report, but the form does not get the answer.
  app.loseOnce('insertNoSourceOrder')
  await report()
  await message('网络连接失败')
  await back()
  await tap('仍要离开')
  // The new form holds the same report, and the question must appear although the first form was
  // left. The count below shows that nothing was sent again.
  await report()
  await message('上次提交没有收到回复')
  expect(sentReports()).toHaveLength(1)
})
