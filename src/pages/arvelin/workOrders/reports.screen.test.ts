/*
 * Runs the reporting pages of arvelin in a browser against the backend of `useApp`, and checks
 * fields, messages and the bodies that were sent. `app.hold` keeps an answer back until the
 * returned function is called, and `app.loseFrom` breaks the connection until its function is
 * called. The tests can therefore decide whether an answer arrives before or after the user's next
 * input. Reports without an order are covered as well as reports on the steps of an order.
 */
import type { BackendCall } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, choice, field, message, pause, pick, scan, tap } from '@/testing/phone'

const app = useApp()
const folder = '/pages/_arvelin/kzrcwm'
const stepCard = (name: string) => page.getByRole('article').filter({ hasText: name })

test('a scanned product is reported without an order, with a second unit, batch properties and a related worker', async () => {
  await app.open(`${folder}/wmReport/productChoose`, 'arvelin')
  await expect.element(button('扫码')).toBeVisible()
  await scan('X&1')
  await message('未找到物料')
  // While the answer for M-3002 is held back, the second code arrives. It is dropped with a
  // message, and the report below is for M-3002.
  const release = app.hold('queryMaterialInfo', 'M-3002')
  await scan('M-3002', 'M-3001')
  release()
  await message('刚才的条码未生效，请重新扫描')
  await stepCard('包装').getByRole('button', { name: '报工', exact: true }).click()

  await field('设备').click()
  await choice(/SB-0301/).click()
  await tap('确定(1)')
  await field('良品').fill('20')
  // 20 pieces give 2 in the second unit. By the same ratio, the 0.1 typed as rejected further down
  // gives 1 piece.
  await expect.element(field('辅助良品')).toHaveValue('2')
  // The second quantity stays the same, whatever unit the report has.
  await pick(button('单位'), '箱')
  await expect.element(field('良品')).toHaveValue('2')
  await expect.element(field('辅助良品')).toHaveValue('2')
  await pick(button('单位'), '件')
  await field('辅助不良').fill('0.1')
  await expect.element(field('不良')).toHaveValue('1')
  // Without a price, no related worker is proposed.
  await expect.element(field('关联工序')).toHaveValue('')
  await tap('提交')
  // The colour is a required property, so the first attempt to send stops here.
  await message('颜色: 请填写内容')
  await choice('黑色').click()
  await field('良品分配').click()
  await tap('确定')
  // With a price, `reportedRelation` returns the step that was proposed earlier, although the user
  // has chosen neither step nor worker.
  await field('关联计件单价').fill('0.2')
  await expect.element(field('关联工序')).toHaveValue('冲压')

  await field('克重').fill('12.5')
  await field('废料').fill('-1')
  await tap('提交')
  // The refused -1 does not stay in the report: the next attempt succeeds, and `waste` is sent
  // empty.
  await message('废料值不可小于0')
  await button('提交').dblClick()
  await message('报工成功')
  // `toMatchObject` also compares the length of arrays, so a second report from the double click
  // would fail here. The empty objects stand for entries that must exist but whose content does
  // not matter. The typed '0.1' is sent as text, while the calculated 2 is a number.
  expect(app.backend.sent('kzrWmNoOrderReport/insertReport')).toMatchObject([
    {
      workOrderType: 2,
      itemCode: 'M-3002',
      processCode: 'G40',
      repNum: 20,
      auxiliary_rep_num: 2,
      auxiliary_unqualified_num: '0.1',
      secUnitCode: 'BOX',
      grammage: '12.50',
      waste: '',
      productDeviceCode: 'SB-0301',
      workShopCode: expect.stringMatching(/./),
      relatedProcessName: '冲压',
      relatedPiecePrice: '0.2',
      productPropertyList: [{ projectName: '颜色', projectValue: '黑色' }, {}, {}],
      allocationData: [{ workOderProcessList: [{ processName: '冲压', allocatedQty: 20 }, {}, {}] }],
    },
  ])

  await stepCard('包装').getByRole('button', { name: '报工记录' }).click()
  await message('待审批')
})

test('line and station belong to the workshop chosen last, and late answers do not overwrite entered values', async () => {
  await app.open(`${folder}/wmReport/orderChoose`, 'arvelin')
  await page.getByText('输送线支架').first().click()
  // The steps are held back until a price has been typed. By then `isTouched` is true, so their
  // arrival must not propose a step.
  const releaseSteps = app.hold('queryListByItemInfo')
  await stepCard('冲压').getByRole('button', { name: '报工', exact: true }).click()
  await field('关联计件单价').fill('0.2')
  releaseSteps()
  await expect.element(field('产线')).toHaveValue('装配一线')
  await expect.element(button(/冲压一号位/)).toBeVisible()
  // The lines of C02 arrive only after the user has gone back to the first workshop, when they no
  // longer apply.
  const releaseLines = app.hold('queryProductLineList', 'C02')
  await pick(field('车间'), '机加工车间')
  // The old stations disappear as soon as the workshop changes, without waiting for the new lines.
  await expect.element(button(/冲压一号位/)).not.toBeInTheDocument()
  // The stations of L11 are held back too, so that they arrive after another line has been chosen.
  const releaseStations = app.hold('queryStationList', 'L11')
  await pick(field('车间'), '装配车间')
  await expect.element(field('产线')).toHaveValue('装配一线')
  await pick(field('产线'), '装配二线')
  await expect.element(button(/冲压二号位/)).toHaveAttribute('aria-pressed', 'true')
  releaseLines()
  releaseStations()
  // The values checked below are already right before the late answers arrive. Without this wait,
  // the checks could pass before an answer had a chance to overwrite anything.
  await pause()
  await expect.element(field('产线')).toHaveValue('装配二线')
  await expect.element(button(/冲压二号位/)).toHaveAttribute('aria-pressed', 'true')
  // A typed price does not select a worker by itself.
  await expect.element(field('关联计件单价')).toHaveValue('0.2')
  await expect.element(field('关联工序')).toHaveValue('')
})

test('people who do not belong to a newly chosen workshop are removed from the report', async () => {
  const han = { realName: '韩雪', account: 'hanxue', id: 1 }
  const deng = { realName: '邓伟', account: 'dengwei', id: 2 }
  // Answers both calls for people. It looks through all values of the body, so it does not depend
  // on the key under which a call sends the workshop. Only the second person belongs to C02.
  const peopleIn = ({ body }: BackendCall) =>
    Object.values(body as object).some(value => value === 'C02') ? [deng] : [han, deng]
  for (const ending of ['queryReportingUserList', 'queryAccountList']) app.backend.reply(ending, peopleIn)
  await app.open(`${folder}/wmReport/productChoose`, 'arvelin-b')
  await expect.element(button('扫码')).toBeVisible()
  await scan('M-3002')
  await stepCard('包装').getByRole('button', { name: '报工', exact: true }).click()
  // The same person becomes reporter, additional worker and related worker and also receives the
  // allocation, so the change of workshop has to clear each of these places.
  await field('报工用户').click()
  await choice('韩雪').click()
  await tap('确定(1)')
  await tap('添加报工人')
  await choice('韩雪').click()
  await choice('邓伟').click()
  await tap('确定(2)')
  await pick(field('关联工序'), '冲压')
  await pick(field('关联工人'), '韩雪 hanxue')
  await field('良品分配').click()
  await tap('确定')
  await expect.element(field('良品分配')).toHaveValue('冲压：韩雪，焊接：韩雪，喷涂：韩雪')

  await field('良品').fill('10')
  await choice('黑色').click()
  // The users of C02 are still on their way when the report is submitted. Sending has to wait for
  // them, as they decide who is removed.
  const release = app.hold('queryReportingUserList', 'C02')
  await pick(field('车间'), '机加工车间')
  await tap('提交')
  release()
  // The name appears once although the person is removed from several places, because
  // `showMessage` drops duplicates. The pattern allows for the line break between the two texts.
  await message(/韩雪不在机加工车间，已从报工中移除\s+请重新选择良品分配/)
  // The removal changed the report, so the waiting submission must not go through.
  expect(app.backend.sent('insertReport')).toEqual([])
  await expect.element(field('报工用户')).toHaveValue('何志刚')
  await expect.element(field('关联工人')).toHaveValue('')
  await expect.element(field('良品分配')).toHaveValue('')
  await expect.element(page.getByRole('region', { name: '韩雪' })).not.toBeInTheDocument()
  // The second person also belongs to the new workshop and stays.
  await expect.element(page.getByRole('region', { name: '邓伟' })).toBeVisible()
})

// The calls form a chain: the steps lead to the workers, and a worker leads to the price. Each run
// breaks the chain at another link.
test.each(['queryListByItemInfo', 'queryAccountList', 'queryWageInfo'])(
  'the related worker is still proposed after the network has failed in %s',
  async call => {
    await app.open(`${folder}/wmReport/productChoose`, 'arvelin-b')
    await scan('M-3002')
    // Comes after the scan, so the product itself is still found.
    const connect = app.loseFrom(call)
    await stepCard('包装').getByRole('button', { name: '报工', exact: true }).click()
    await field('良品').fill('10')
    await tap('提交')
    await message('网络连接失败，请检查网络')
    connect()
    await tap('提交')
    // The second attempt loads what was missing, which fills in the proposal. The user has to see
    // it before a further attempt sends the report.
    await message('内容刚刚更新，请核对后再提交')
    await expect.element(field('关联工序')).toHaveValue('冲压')
    await choice('黑色').click()
    await tap('提交')
    await message('报工成功')
    const report = { relatedProcessName: '冲压', relatedAccountName: expect.stringMatching(/./), relatedPiecePrice: 0.35 }
    // The price is the number from the service here, not typed text as in the first test.
    expect(app.backend.sent('insertReport')).toMatchObject([report])
  },
)

test('with the last step of an order, the good pieces are allocated, and a search keeps the choices', async () => {
  await app.open(`${folder}/wmReport/index`, 'arvelin')
  await page.getByRole('article').filter({ hasText: 'M-2004' }).first().click()
  await stepCard('焊接').getByRole('button', { name: '报工', exact: true }).click()
  await expect.element(field('良品')).toBeVisible()
  // Only the last step of the order offers the allocation.
  await expect.element(field('良品分配')).not.toBeInTheDocument()
  await tap('返回')
  await stepCard('包装').getByRole('button', { name: '报工', exact: true }).click()
  await field('良品分配').click()
  await tap('韩雪')
  const search = page.getByPlaceholder('请输入工序/人员姓名')
  await search.fill('包装')
  search.element().blur()
  await expect.element(button('焊接')).not.toBeInTheDocument()
  // The search hides the other step, but confirming must keep its worker as well.
  await tap('确定')
  await expect.element(field('良品分配')).toHaveValue('焊接：韩雪，包装：韩雪')

  await field('良品分配').click()
  await expect.element(button('韩雪')).toHaveAttribute('aria-pressed', 'true')
  await tap('返回')
  await field('良品').fill('2')
  await field('计件单价').fill('10000')
  await message('计件单价不能超过9999.9999')
  // A price above the limit brings a message but does not switch off the piece price.
  await expect.element(choice('计件单价')).toBeChecked()
  await field('计件单价').fill('0.5')
  await tap('提交')
  await message('报工成功')
  // Each call sends a list of reports, so this takes the first report of the first call.
  const [[body]] = app.backend.sent('insertReportList') as object[][]
  // The wage is 2 pieces at 0.5 each, which makes 1.
  expect(body).toMatchObject({
    processName: '包装',
    repNum: 2,
    pieceWage: 1,
    allocationData: [{ processName: '焊接', userList: [{ repWorkName: '韩雪' }] }, { processName: '包装' }],
  })
})

test('quantities are also reported if work is only paid by the hour', async () => {
  app.backend.reply('kzrWmSystemSetting/query', { wagePieceControl: '0', wageTimeControl: '1' })
  await app.open(`${folder}/wmReport/index`, 'arvelin')
  await page.getByRole('article').filter({ hasText: 'M-2004' }).first().click()
  await stepCard('焊接').getByRole('button', { name: '报工', exact: true }).click()
  await field('良品').fill('2')
  await field('不良').fill('1')
  await field('克重').fill('12.5')
  await tap('提交')
  await message('报工成功')
  await tap('批量报工')
  await field('良品').fill('3')
  await tap('提交')
  await message('良品 3 · 不良 0 件')
  await tap('提交(1)')
  await message('报工成功')
  // One entry for each call: first the single report, then the batch report.
  expect(app.backend.sent('insertReportList')).toMatchObject([
    [{ repType: '1', repNum: 2, unqualifiedNum: 1, grammage: '12.50' }],
    [{ repType: '1', repNum: 3 }],
  ])

  await app.open(`${folder}/wmReport/productChoose`, 'arvelin')
  await scan('M-3002')
  await stepCard('包装').getByRole('button', { name: '报工', exact: true }).click()
  for (const name of ['良品', '辅助良品', '废料', '良品分配']) await expect.element(field(name)).toBeVisible()
  // The rejected quantity is typed in the second unit before its coefficient is known.
  await pick(field('辅助单位'), '千克')
  await field('辅助单位系数').fill('')
  await field('辅助不良').fill('6')
  // Imitates typing 12 digit by digit. If the 1 were applied on the way, the rejected quantity
  // would become 6, and the change to 12 would then discard the typed value.
  for (const coefficient of ['1', '12']) await field('辅助单位系数').fill(coefficient)
  await field('辅助良品').click()
  // 6 in the second unit divided by 12 gives 0.5, and the typed 6 is kept.
  await expect.element(field('不良')).toHaveValue('0.5')
  await expect.element(field('辅助不良')).toHaveValue('6')
})
