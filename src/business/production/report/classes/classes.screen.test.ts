/*
 * Runs the report step for three accounts whose forms differ, against a simulated backend that can
 * hold, refuse or lose single answers. A typical test opens a task at its fourth step, fills in
 * quantities, batch properties, date and shift, taps the report button, and then compares the
 * messages and the requests that were sent. Many tests concern repetition: after a refused or lost
 * answer, neither the report nor the feeding of its batch may be booked twice. Order matters in
 * them, since a failure must be armed before the tap that triggers the request.
 */
import { refuse } from '@backend/index'
import { beforeEach, describe, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { user } from '@/api/user'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, panel, pause, pick, placeOf, scan, tap } from '@/testing/phone'

const app = useApp()
const folders = { 'standard-m': 'kzrme', bremoth: '_bremoth/kzrmme', quondel: '_quondel/kzrmme' }

const toStep = (name: string) => page.getByRole('tab', { name }).click()
/**
 * Task codes contain "#", which would start the fragment of the address if it were not encoded.
 */
const addressOf = (account: keyof typeof folders, code: string) =>
  `/pages/${folders[account]}/productionReport/productionStep?code=${encodeURIComponent(code)}`
async function open(account: keyof typeof folders, code: string) {
  await app.open(addressOf(account, code), account)
  await toStep('4 入库')
}
const report = () => tap('确认，并入库')
/**
 * `at` selects the line of the form. The last check waits until the picked value has reached the
 * field, so that the next step does not run ahead of the panel.
 */
async function describeBatch(at = 0) {
  await field('批次属性', at).click()
  await choice('灰色').click()
  await tap('确定')
  await expect.element(field('批次属性', at)).toHaveValue('颜色：灰色')
}
const sent = (ending = 'kzrMeWorkOrderOperateRecord/commit') => app.backend.sent(ending)
const lostMessage = /^上次提交没有收到回复/

test('a shift reports together, with its date; the form waits for all data that its figures depend on', async () => {
  const answers = ['getUnitsByItemCodes', 'getBatchPropertyList'].map(ending => app.hold(ending))
  await open('standard-m', 'SC2601#10')
  // The loading text is checked before each answer is given. In the second round this proves that
  // the first answer alone does not open the form.
  for (const answer of answers) {
    await pause()
    await expect.element(page.getByRole('main').getByText('加载中')).toBeVisible()
    await expect.element(button('确认，并入库')).not.toBeInTheDocument()
    answer()
  }
  await report()
  await message('请正确填写报工数量！')
  await field('本次入库').fill('14')
  // The auxiliary quantity follows when the user leaves the quantity field, here by filling the
  // next one: 14 pieces at a quarter each give 3.5.
  await expect.element(field('辅单位数量')).toHaveValue('')
  await field('本次入库', 1).fill('3')
  await expect.element(field('辅单位数量')).toHaveValue('3.5')
  await describeBatch()
  await report()
  await message('颜色: 请填写内容')
  // The second line has a quantity too, so it needs its own batch properties.
  await describeBatch(1)

  await field('选择报工人').click()
  await choice('韩雪').click()
  await tap(/^确定/)
  await report()
  await message('请选择报工日期')
  await field('报工日期').click()
  await tap('确定')
  await report()
  await message('请选择班次')
  await pick(field('班次'), '中班')
  // The second click arrives while the first report is under way, and must not send another one.
  await button('确认，并入库').dblClick()
  await message('报工入库成功！')
  expect(sent()).toHaveLength(1)
  // The accounts of both workers are joined with a comma, the user first. `repNum` is 14, not 17:
  // the 3 pieces of the second line are not counted in it.
  expect(sent()[0]).toMatchObject({
    multiplayerFlag: 0,
    repWorkAccount: expect.stringMatching(/^standard-m,\w+$/) as string,
    repNum: 14,
    isChecked: '0',
  })
})

test('a missing list to pick from does not block a report, and is loaded again when its picker opens', async () => {
  const replies: Record<string, unknown> = {
    getStorageCategoryList: [{ sgCode: 'W102', sgName: '成品仓' }],
    getDeviceList: [],
    getUnitInfoList: [],
    queryReportUserList: [{ employeeNo: 'hanxue', name: '韩雪' }],
    queryShiftList: [{ shiftName: '中班' }],
    getBatchPropertyList: [{ projectJson: [{ projectName: '产地', emptyMark: 0 }] }],
  }
  let isDown = true
  // The reply is computed for each request, so that switching `isDown` later brings all the lists
  // back at once.
  for (const [ending, list] of Object.entries(replies)) app.backend.reply(ending, () => (isDown ? refuse(500, '服务繁忙') : list))
  await open('standard-m', 'SC2601#10')
  await field('本次入库').fill('14')
  await field('报工日期').click()
  await tap('确定')
  // Without the batch properties, required values could be missing.
  await report()
  // The failure stops the first tap as a warning. The second tap sends the report without batch
  // properties.
  await message('服务繁忙')
  await report()
  await message('报工入库成功！')
  // No shift and no other worker could be picked, so the shift is sent empty and the user is the
  // sole worker.
  expect(sent()).toMatchObject([{ repWorkAccount: 'standard-m', list: [{ mainQuantity: 14, shiftName: '' }, {}, {}, {}] }])

  await tap('继续报工')
  await field('本次入库').fill('2')
  isDown = false
  await pick(field('入库仓库'), '成品仓')
  await pick(field('班次'), '中班')
  await field('选择报工人').click()
  await choice('韩雪').click()
  await tap(/^确定/)
  await report()
  // The batch properties have loaded in the meantime and now require an entry. The form first asks
  // the user to look at the change, and the next tap names the missing value.
  await message('内容刚刚更新，请核对后再提交')
  await report()
  await message('产地: 请填写内容')
  await field('批次属性').click()
  await expect.element(panel('批次属性')).toBeVisible()
})

test('bremoth counts by pallets and moulds, and a lost answer books nothing twice', async () => {
  await open('bremoth', 'SC2601#40')
  await field('本次入库').fill('30')
  await field('托数').click()
  // A pallet holds 12 pieces, so 30 pieces make 2 full pallets and leave 6.
  await expect.element(field('托数')).toHaveValue('2')
  await expect.element(field('单托余数')).toHaveValue('6')
  // Each shot makes two pieces, and weighs half a kilogram.
  await expect.element(field('模数')).toHaveValue('15')
  await expect.element(field('辅单位数量')).toHaveValue('7.5')
  await pick(field('报工设备'), /SB-0302/)
  await describeBatch()
  // Leaving the step would drop the entries, so the user is asked first. Cancelling keeps the form
  // as it was.
  await toStep('3 质检')
  await message('有内容还没有保存，离开后将丢失。')
  await tap('取消')

  app.loseOnce('/commit')
  // Holding this answer keeps the report between the tap and its commit, which is the moment in
  // which the entry of 99 below is made.
  const flags = app.hold('getCheckFlag')
  await report()
  // Later entries do not change a report that is being sent.
  const { x, y } = placeOf(field('本次入库'))
  // While the report is being sent, something else lies over the field, so a finger can't reach
  // it.
  expect(document.elementFromPoint(x, y)?.tagName).not.toBe('INPUT')
  // `force` types in spite of the cover. The request must still carry the 30 pieces from the time
  // of the tap.
  await field('本次入库').fill('99', { force: true })
  flags()
  await message('网络连接失败，请检查网络')
  await report()
  await message(lostMessage)
  await tap('取消')
  // The second tap only led to the question about the lost answer. As the user cancelled it, there
  // is still one commit.
  expect(sent()).toHaveLength(1)
  expect(sent()[0]).toMatchObject({
    list: [
      {
        itemType: '良品',
        mainQuantity: 30,
        palletsPerNum: 12,
        palletsNum: 2,
        surplusPalletsNum: 6,
        modeNum: 15,
        secondQuantity: 7.5,
        deviceCode: 'SB-0302',
        checkFQCFlag: 1,
      },
      {},
      {},
      {},
    ],
  })
})

describe('a batch that quondel uses up with its report', () => {
  // This service returns numbers instead of strings.
  const system = { processInputMaterial: 1, materialStockIn: 1, noFeeding: 0, feedReportControl: 1, repMode: 0, repPallets: 1 }
  // With these settings, pallets determine the main quantity, and a batch can be scanned in the
  // form. The empty list of shifts leaves nothing to pick, so these reports need a date but no
  // shift.
  beforeEach(() => {
    app.backend.reply('queryProcessSystem', system)
    app.backend.reply('queryShiftList', [])
    const classes = [
      [1, '良品'],
      [3, '不良'],
    ].map(([code, name]) => ({ typeCode: code, typeDesc: name, basicTypeCode: code, basicTypeDesc: name }))
    app.backend.reply('queryProcessWarehouse', classes)
  })
  const batch = () => field('投料批次')
  // The pallets count 3 pieces each, so "1" gives a quantity of 3. The final click leaves the
  // field, which makes the form compute it.
  async function enterPallets(pallets: string) {
    await field('每托数量').fill('3')
    await field('托数').fill(pallets)
    await field('单托余数').click()
  }
  async function enterDate() {
    await field('报工日期').click()
    await tap('确定')
  }

  test('is fed once, although the report is refused and the user leaves the page', async () => {
    await open('quondel', 'SC2602#10')
    await scan('P26120010')
    await expect.element(batch()).toHaveValue('P26120010')
    await enterPallets('1')
    await expect.element(field('本次入库')).toHaveValue('3')
    await describeBatch()
    await enterDate()
    // Feeding comes before the commit. The user sees the refusal of the commit, so the lost answer
    // of the feeding has not stopped the report.
    app.failOnce('/commit')
    app.loseOnce('/feedingMaterial')
    await report()
    await message('服务繁忙')
    // Each piece takes one auxiliary unit, or 100 main units, of the batch: 3 pieces take 300.
    expect(sent('feedingMaterial')).toMatchObject([{ productBatchNo: 'P26120010', auxiliaryQuantity: 3, feedingQuantity: 300 }])
    // Removed from the report, the batch is still fed to the task.
    await tap('清除投料批次')
    await message('批次P26120010已投料未使用，请在投料中退料')
    await expect.element(batch()).toHaveValue('')

    // A part of the batch is returned in the meantime.
    await app.open(addressOf('quondel', 'SC2602#10'), 'quondel')
    await tap('退料P26120010')
    await field('退料数量').fill('100')
    await tap('确定')
    await page.getByRole('dialog').filter({ hasText: '确定要删除此数据？' }).getByRole('button', { name: '确定' }).click()
    await expect.element(panel('退料')).not.toBeInTheDocument()
    await toStep('4 入库')
    await expect.element(batch()).toHaveValue('P26120010')
    await enterPallets('1')
    // A fraction of a piece is rejected when the field is left, and does not count: the feeding
    // below is still computed for 3 pieces.
    await field('单托余数').fill('2.5')
    await field('批次属性').click()
    await message('请输入整数')
    await describeBatch()
    await field('库区/库位').click()
    await tap('A区')
    await tap('A-02')
    await expect.element(field('库区/库位')).toHaveValue('A区/A-02')
    await enterDate()
    await report()
    await message('报工入库成功！')
    // Of the 300 units fed before, 100 were returned. The report needs 300 again, so only the
    // missing 100 are fed.
    expect(sent('feedingMaterial')).toMatchObject([{ productBatchNo: 'P26120010', auxiliaryQuantity: 1, feedingQuantity: 100 }])
    // The second line is that of the rejects. Its class came from the service as the number 3, and
    // is sent as a string.
    expect(sent()).toMatchObject([
      {
        list: [
          { shelfCode: 'W101-A-02', batchPropertyList: [{ projectValue: 'GY' }, {}] },
          { basicTypeCode: '3', pushWarehouseCode: 'W105' },
        ],
      },
    ])
  })

  test('is fed in the way that the user has chosen for the task', async () => {
    // Now all three ways of feeding are on, so the tab that the user opens before the report
    // decides between them.
    app.backend.reply('queryProcessSystem', { ...system, recordInputMaterial: 1, bomInputMaterial: 1 })
    await app.open(addressOf('quondel', 'SC2602#20'), 'quondel')
    await toStep('工单BOM')
    await toStep('4 入库')
    await scan('P26120010')
    await expect.element(batch()).toHaveValue('P26120010')
    await field('本次入库').fill('3')
    await describeBatch()
    await enterDate()
    await report()
    await message('报工入库成功！')
    expect(sent('scanIm')).toMatchObject([{ itemCodeList: ['M-2001', 'M-2002'] }])
    expect(sent('feedingMaterial')).toMatchObject([{ inputMaterialType: '1', inputType: 'bomInputMaterial' }])
  })

  // Index 1 addresses the line of the rejects; the good pieces stay at zero. The batch must count
  // as used all the same.
  test('is consumed by a report of rejects, as the records show after a lost answer', async () => {
    await open('quondel', 'SC2602#10')
    await scan('P26120010')
    await expect.element(batch()).toHaveValue('P26120010')
    await field('本次入库', 1).fill('2')
    await describeBatch(1)
    await enterDate()
    app.failOnce('/commit')
    await report()
    await message('服务繁忙')
    // The user signs in again.
    await user.logout()
    await open('quondel', 'SC2602#10')
    await expect.element(batch()).toHaveValue('P26120010')
    await field('本次入库', 1).fill('2')
    await describeBatch(1)
    await enterDate()
    app.loseOnce('/commit')
    await report()
    await message('网络连接失败，请检查网络')
    // The batch was already fed before the refused commit, and was proposed again after signing
    // in. This report therefore feeds nothing.
    expect(sent('feedingMaterial')).toEqual([])
    // The service is slow to save the report. The user is asked about it, and cancels to check.
    const { handle } = app.backend
    const isRecordQuery = (path: string) => path.endsWith('queryRepRecordPage')
    // Answers the query for records with those of another task, so that the lost report can't be
    // found, as if it were not saved yet. Other calls pass unchanged.
    app.backend.handle = call => handle(isRecordQuery(call.path) ? { ...call, body: { productionOrderCode: 'SC2602#30' } } : call)
    await report()
    await message(lostMessage)
    await tap('取消')
    app.backend.handle = handle

    // With the right records, the reopened page recognises that the report was saved: the batch is
    // used up and no longer proposed.
    await open('quondel', 'SC2602#10')
    await expect.element(field('本次入库', 1)).toHaveValue('0')
    await expect.element(batch()).toHaveValue('')
  })

  // The second value is the number of commits: one if the user finds that the lost report took
  // effect, two if it has to be sent again.
  test.each([
    ['已生效', 1],
    ['未生效', 2],
  ] as const)(
    'is reported even if the earlier records fail to load; after a lost answer the user checks, and selects: %s',
    async (outcome, times) => {
      // Without records the app can't find out by itself what became of the lost report, so it has
      // to ask the user.
      app.backend.reply('queryRepRecordPage', refuse(500, '服务繁忙'))
      await open('quondel', 'SC2602#20')
      await scan('P26120010')
      await expect.element(batch()).toHaveValue('P26120010')
      await field('本次入库').fill('3')
      await describeBatch()
      await enterDate()
      app.loseOnce('/commit')
      await report()
      await message('网络连接失败，请检查网络')
      await report()
      await message(/^上次报工没有收到回复/)
      await tap('报工记录')
      await message('份数')
      await back()
      // Looking at the records leaves the page. The entries must still be there afterwards, since
      // they may have to be sent again.
      for (const name of ['本次入库', '批次属性', '报工日期', '投料批次'])
        await expect.element(field(name).first()).not.toHaveValue('')
      await expect.element(field('本次入库').first()).toHaveValue('3')
      await page.getByRole('radio', { name: outcome }).click()
      await report()
      // If the lost report did not take effect, the same entries go out again. Otherwise this tap
      // sends nothing, and the form lets go of the used batch.
      if (outcome === '未生效') await message('报工入库成功！')
      else {
        await message(/^上次报工已生效/)
        await expect.element(batch()).toHaveValue('')
      }
      expect(sent()).toHaveLength(times)
      // The batch is fed only once.
      expect(sent('feedingMaterial')).toHaveLength(1)
    },
  )

  test('counts for one report only, and the user is told about a surplus', async () => {
    await open('quondel', 'SC2602#20')
    await scan('P26120010')
    await expect.element(batch()).toHaveValue('P26120010')
    // 7 pieces would take 700 units, more than the batch contains.
    await field('本次入库').fill('7')
    await describeBatch()
    await enterDate()
    await report()
    await message('投料数量超过所扫批次内数量')
    await field('本次入库').fill('3')
    app.loseOnce('/commit')
    await report()
    await message('网络连接失败，请检查网络')
    // Here the records can be read, so the app finds the lost report itself instead of asking the
    // user.
    await report()
    await message(/^上次报工已生效/)
    await expect.element(batch()).toHaveValue('')
    // Another tap does not book the same report again.
    await expect.element(field('本次入库')).toHaveValue('0')
    // The quantity was reset to 0, so this tap already fails at the check of the quantity.
    await report()
    await message('请正确填写报工数量！')

    await scan('P26120010')
    await expect.element(batch()).toHaveValue('P26120010')
    await field('本次入库').fill('3')
    await describeBatch()
    app.failOnce('/commit')
    await report()
    await message('服务繁忙')
    // 300 units were fed for 3 pieces. One piece needs 100, which leaves 200 to be returned.
    await field('本次入库').fill('1')
    await field('辅单位数量').click()
    await message('多投200 件，请在投料中退料')
    // Another batch takes the place of the first one, which stays fed to the task, so the user is
    // told to return it.
    await scan('P26120009')
    await message('批次P26120010已投料未使用，请在投料中退料')
    await expect.element(batch()).toHaveValue('P26120009')
    await report()
    await message('报工入库成功！')
    // The first 300 were consumed by the report with the lost answer, so the next report had to
    // feed the batch anew. The last feeding covers the one piece made from the other batch.
    expect(sent('feedingMaterial')).toMatchObject([
      { productBatchNo: 'P26120010', feedingQuantity: 300 },
      { productBatchNo: 'P26120010', feedingQuantity: 300 },
      { productBatchNo: 'P26120009', feedingQuantity: 100 },
    ])

    // The next report has the same date.
    await tap('继续报工')
    await expect.element(field('本次入库')).toHaveValue('0')
    await expect.element(field('报工日期')).not.toHaveValue('')
    await scan('P26120009')
    await expect.element(batch()).not.toHaveValue('')
    // An answer of null stands for an unknown batch. It also clears the batch that was scanned
    // before, so that a report can't use it by mistake.
    app.backend.reply('scanIm', null)
    await scan('P1')
    await message('未找到物料，请确认批次码！')
    await expect.element(batch()).toHaveValue('')
  })
})

test('a task stays locked if the user turns back to its feeding while the report is still loading', async () => {
  const answer = app.hold('getBatchPropertyList')
  await open('quondel', 'SC2602#10')
  await expect.poll(() => app.backend.sent('getProMaterialByProOrderCode')).toHaveLength(1)
  await toStep('1 投料')
  await expect.element(button('扫码投料')).toBeVisible()
  // Turning back to the feeding leaves one `unLook` request. The count is taken while the report
  // still waits for its answer.
  await expect.poll(() => sent('unLook')).toHaveLength(1)
  answer()
  await pause()
  // The late answer completes the loading of a report that the user has already left, and must not
  // cause another request.
  expect(sent('unLook')).toHaveLength(1)
})

test('the products of a work step go on to the next one, or to an inspection', async () => {
  // The task needs no material, so this failure does not matter.
  app.backend.reply('getDetail', refuse(500, '服务繁忙'))
  await open('quondel', 'SC2601#50')
  await report()
  await message('请选择工步')
  // Only the products of this step go into stock, so the warehouse is offered here and disappears
  // with the other step.
  await pick(field('工步'), '精磨入库')
  await expect.element(field('入库仓库')).toBeVisible()
  await pick(field('工步'), '粗磨')
  await expect.element(field('入库仓库')).not.toBeInTheDocument()
  // The coefficient for all lines, which also have one each.
  await field('系数').fill('0.5')
  // The shots from 100 to 104 are 4, with 2 pieces each: 8 pieces, and with the coefficient of 0.5
  // an auxiliary quantity of 4.
  await field('开始模数').fill('100')
  await field('结束模数').fill('104')
  await field('模数').fill('2')
  await field('每托数量').click()
  await expect.element(field('数量')).toHaveValue('8')
  await expect.element(field('辅单位数量')).toHaveValue('4')
  // A cleared coefficient is computed from both quantities.
  await tap('清除系数')
  // 4 divided by 8 gives 0.5 again, now shown in the field of the line.
  await expect.element(field('系数', 1)).toHaveValue('0.5')
  // With the inspection the form has other fields, so switching to it discards the entries once
  // the user agrees.
  await choice('全检').click()
  await message('已填写的内容将被清空，是否继续？')
  await tap('确定')
  await expect.element(field('开始模数')).not.toBeInTheDocument()
  await field('数量').fill('5')
  await pick(field('辅单位'), '托')
  // One piece is 0.005 of this unit, so 5 pieces give 0.025.
  await expect.element(field('辅单位数量')).toHaveValue('0.025')
  await describeBatch()
  await field('报工日期').click()
  await tap('确定')
  await pick(field('班次'), '早班')
  await report()
  await message('当前工序报工成功！')
  // Before the inspection the quality is unknown, so there is a single line without a class.
  expect(sent()).toMatchObject([
    { workStepId: 'WS1', isChecked: '1', list: [{ itemType: null, mainQuantity: 5, checkFQCFlag: 0 }] },
  ])

  // Without an inspection, the products do not go into stock either.
  await tap('继续报工')
  await field('数量').fill('8')
  await describeBatch()
  await report()
  await message('当前工序报工成功！')
  await message('本次报工')
  // The work step, the date and the shift carry over to the next report, but the choice of the
  // inspection does not.
  expect(sent()[1]).toMatchObject({ workStepId: 'WS1', isChecked: '0' })
})

test('a task that need not be fed is reported even if its fed material fails to load', async () => {
  const task = { productionOrderCode: 'SC2601#10', orderCode: 'SC2601', processCode: 'P10', workShopCode: 'C01' }
  app.backend.reply('queryInfoByProCode', { ...task, productionType: 1 })
  // With an empty list of shifts, the date is all that has to be picked.
  app.backend.reply('queryShiftList', [])
  app.backend.reply('getDetail', refuse(500, '服务繁忙'))
  await open('standard-m', 'SC2601#10')
  await field('本次入库').fill('14')
  await describeBatch()
  await field('报工日期').click()
  await tap('确定')
  await report()
  // A single tap is enough here, while missing batch properties stop the first one.
  await message('报工入库成功！')
})
