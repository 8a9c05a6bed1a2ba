/*
 * Drives the repair screens in a browser by their visible texts, then checks the messages shown
 * and the requests that reached the embedded backend. Each test opens a screen through the shared
 * `app`, and some replace single answers with `app.backend.reply`. Several tests lose or fail an
 * answer on purpose, to see whether the screen finds out what the service has stored before it
 * reports success or failure.
 */
import { lostAnswer } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { leavePage, topPage } from '@/kit/pages/stack'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, panel, pick, scan, tap } from '@/testing/phone'
import { mouldChoice } from '../links'
import type { Mould, RepairOrder } from '../records'

const app = useApp()
/**
 * Comparing the whole returned array with one expected entry also shows that a call was not sent
 * twice.
 */
const requestsTo = (ending: string) => app.backend.sent(`moldRepair/${ending}`) as Record<string, unknown>[]
const paths = () => app.backend.calls.map(({ path }) => path)
/**
 * The text may match only part of a card, so "WX-1" also fits "WX-10"; `at` picks among the
 * matches, the first by default.
 */
const card = (text: string | RegExp, at = 0) => page.getByRole('article').filter({ hasText: text }).nth(at)
const act = (order: string, action: string, at = 0) => card(order, at).getByRole('button', { name: action }).click()
/**
 * The total equals the number of records, so the list has no second page to ask for.
 */
const show = (...records: RepairOrder[]) => app.backend.reply('moldRepair/queryPage', { records, total: records.length })
const photo = (name: string) => new File(['x'], name, { type: 'image/png' })

/** Has the picker return a mould that does not exist in the embedded backend. */
async function choose(mould: Mould) {
  await field('SN号').click()
  await expect.poll(() => topPage.value?.path).toContain('modelSelect')
  // These are the conditions under which the form lets the picker offer moulds. Query values
  // travel in the address, so they are text.
  expect(topPage.value!.query).toEqual({ mulSelect: '0', ableStatus: '1,2,4' })
  // The picker closes with the event and the mould as its payload, so a test can hand over a
  // record with exactly the fields it needs.
  await leavePage(topPage.value!, 1, { event: mouldChoice.event, payload: mould })
}

test('a requester searches and filters the list, and deletes ticked rows of several pages', async () => {
  await app.open('/pages/kzrmt/give-repair/index')
  await tap('筛选')
  await pick(field('维修状态'), '待提交')
  await pick(field('模具分类'), '冲压模')
  await panel('筛选').getByRole('button', { name: '关闭' }).click()
  // The labels picked above are sent as their codes. Without a range of days the start date is an
  // empty text, and the page number arrives as `currentPage`.
  const filterQuery = { repairStatus: '1', moldTypeCode: 'CY', queryStartDate: '', currentPage: '1', pageSize: '20' }
  await expect.poll(() => requestsTo('queryPage').at(-1)).toMatchObject({ ...filterQuery, keyword: '' })
  await scan('MJ-0')
  // A scan changes the keyword only; the filters set before must still be in the request.
  await expect.poll(() => requestsTo('queryPage').at(-1)).toMatchObject({ ...filterQuery, keyword: 'MJ-0' })

  // With a page size of 20, 25 rows make two pages: WX-1 to WX-20, then WX-21 to WX-25.
  const rows = Array.from({ length: 25 }, (_, at): RepairOrder => ({ id: at + 1, repairNo: `WX-${at + 1}`, repairStatus: '7' }))
  // The function reads `rows` at each request, so a row removed later is missing from the next
  // answer.
  app.backend.reply('moldRepair/queryPage', ({ query }: { query: { currentPage: string } }) => ({
    records: query.currentPage === '1' ? rows.slice(0, 20) : rows.slice(20),
    total: 25,
  }))
  await tap('清除待提交')
  // The service sends only the code of the status.
  await expect.element(card('WX-1')).toHaveTextContent('已关闭')
  // Nothing is ticked yet, so the button must ask for a selection instead of a confirmation.
  await tap('删除')
  await message('请选择需要删除的数据')
  // The exact name is needed, since "WX-1" is also the start of WX-10 to WX-19.
  await page.getByRole('checkbox', { name: 'WX-1', exact: true }).click()
  const main = page.getByRole('main').element()
  // Each attempt scrolls to the end again and then returns the text, until the second page has
  // been loaded.
  await expect.poll(() => (main.scrollTo(0, 1e6), main.textContent)).toContain('WX-25')
  await choice('WX-25').click()
  // The count covers both pages: WX-1 from the first and WX-25 from the second.
  await tap('删除（2）')
  await message('此操作将删除该选中的数据，是否继续？')
  app.failOnce('moldRepair/deleteBatch')
  await tap('确定')
  await message('服务繁忙')
  // The ticks must survive a failed deletion, so that the user can simply repeat it.
  await expect.element(button('删除（2）')).toBeVisible()
  app.backend.reply('moldRepair/deleteBatch', () => void rows.splice(0, 1))
  await tap('删除（2）')
  await tap('确定')
  await message('操作成功')
  expect(requestsTo('deleteBatch').at(-1)).toEqual({ ids: [1, 25] })
  await expect.element(page.getByRole('checkbox', { name: 'WX-1', exact: true })).not.toBeInTheDocument()
})

test('only the requester can withdraw a request and accept its repair, even if an answer is lost', async () => {
  await app.open('/pages/kzrmt/give-repair/index')
  await expect.element(card('待验收')).toBeVisible()
  await act('待验收', '验收')
  await tap('确定')
  await message('请选择')
  // Confirming without a choice must stop at the message and send nothing.
  expect(requestsTo('check')).toEqual([])
  await page.getByRole('radio', { name: '重新维修' }).click()
  app.loseOnce('moldRepair/check')
  await tap('确定')
  await message('操作成功')
  await expect.element(panel('验收')).not.toBeInTheDocument()
  // One entry means that the call was not repeated after its lost answer. The choice "重新维修" is
  // sent as "3", which returns the repair.
  expect(requestsTo('check')).toEqual([{ id: expect.anything(), repairStatus: '3' }])

  // Reads the page anew at each call, so it can be polled while the list refreshes.
  const withdrawals = () => page.getByRole('button', { name: '撤回' }).elements().length
  await expect.poll(withdrawals).toBe(3)
  await act('待维修', '撤回')
  await message('确定撤回？')
  await tap('确定')
  await message('操作成功')
  await expect.poll(withdrawals).toBe(2)
})

test('a new request waits for its photo, and is not sent twice after a lost answer', async () => {
  await app.open('/pages/kzrmt/give-repair/index')
  await tap('新增')
  await field('SN号').click()
  await choice('MJ-005').click()
  await tap('确认')
  await pick(field('故障类型'), '刃口磨损')
  await choice('紧急').click()
  // Keeps the upload pending, so that the form is submitted while its photo has no stored path
  // yet.
  const releaseUpload = app.hold('uploadFilesByApp')
  await tap('添加附件')
  await userEvent.upload(page.getByLabelText('图片'), photo('裂纹.png'))
  await tap('提交')
  expect(requestsTo('submit')).toEqual([])
  // This must be set before the upload is released, because the waiting submission then goes out
  // by itself.
  app.loseOnce('moldRepair/submit')
  releaseUpload()
  // A new request has no id by which it could be looked up, so the form can only report the lost
  // connection.
  await message('网络连接失败')
  await tap('提交')
  // The first submission may have taken effect, so a second one needs a confirmation; cancelling
  // it sends nothing.
  await message(/可能已经生效/)
  await tap('取消')
  const mould = { moldId: '5', moldNo: 'MJ-005', moldCode: 'MC0', moldTypeCode: 'CY', moldTypeCodeStr: '冲压模' }
  const fault = { faultId: 'mouldFault-2', faultName: '刃口磨损', emergencyLevel: '2', emergencyLevelStr: '紧急' }
  const file = { type: 'image', fileName: '裂纹.png', filePath: expect.stringMatching(/./) }
  // Still a single request, although the submit button was tapped twice.
  expect(requestsTo('submit')).toEqual([
    expect.objectContaining({ ...mould, ...fault, faultFileList: [expect.objectContaining(file)] }),
  ])
  await back()
  await message(/离开后请先核对/)
  await tap('仍要离开')
  // The submission whose answer was lost did take effect: the order is in the list.
  await expect.element(card('MJ-005').getByText('待维修')).toBeVisible()
})

test('a stored request copies all fields of another mould, and keeps its files without their local paths', async () => {
  // `tempFilePath` serves only to show the file here and must not be sent back; the other three
  // fields must be.
  const faultFileList = [{ fileName: '说明.docx', filePath: '/a/1', fileSuffix: '.docx', tempFilePath: 'https://x/?ticket=1' }]
  const stored = {
    id: 9,
    repairStatus: '1',
    moldId: 1,
    moldNo: 'MJ-001',
    moldTypeCode: 'CY',
    moldTypeCodeStr: '冲压模',
    faultDesc: null,
  }
  app.backend.reply('moldRepair/queryInfo', { ...stored, faultFileList })
  await app.open('/pages/kzrmt/give-repair/edit/index?rowId=9&type=give-edit')
  await expect.element(field('SN号')).toHaveValue('MJ-001')
  await field('故障描述').fill('有异响')
  // This mould has no `moldTypeCodeStr`. The form must empty that field, as checked below, or the
  // name "冲压模" would stay beside the code "JJ".
  await choose({ id: 2, moldNo: 'MJ-002', moldTypeCode: 'JJ' })
  await expect.element(field('SN号')).toHaveValue('MJ-002')
  await expect.element(field('故障描述')).toHaveValue('有异响')
  await tap('保存')
  // The embedded backend has no order 9, so saving fails, but the request can still be inspected.
  await message('维修单不存在')
  const { faultFileList: files, ...fields } = requestsTo('save')[0]
  expect(fields).toMatchObject({ id: '9', moldId: 2, moldTypeCode: 'JJ', moldTypeCodeStr: '', faultDesc: '有异响' })
  expect(files).toEqual([{ fileName: '说明.docx', filePath: '/a/1', fileSuffix: '.docx' }])

  // The request counts as submitted although the service has changed the name of the mould type.
  const submittedRequest = { ...stored, ...fields, faultFileList, moldTypeCodeStr: '夹具', repairStatus: '2' }
  app.backend.reply('moldRepair/submit', lostAnswer)
  // Until a submission has arrived the order keeps state "1"; afterwards the reload finds state
  // "2" and the sent fields.
  app.backend.reply('moldRepair/queryInfo', () => (requestsTo('submit').length ? submittedRequest : { ...stored, faultFileList }))
  await tap('提交')
  await message('操作成功')
})

test('a request opens read only, together with its repair', async () => {
  await app.open('/pages/kzrmt/give-repair/index')
  await card('待验收').getByText('待验收').click()
  await expect.element(page.getByText('更换导柱并重新研配')).toBeVisible()
  await expect.element(button('保存')).not.toBeInTheDocument()
  await expect.element(button('添加附件')).not.toBeInTheDocument()
  // The request and its repair must come from one call, not from one each.
  expect(requestsTo('queryInfo')).toHaveLength(1)
})

test('a repairer claims one order, or all ticked ones', async () => {
  // WX-1 with null and WX-2 without the field both count as unclaimed, while WX-3 has a repairer
  // already.
  show(
    { id: 1, repairNo: 'WX-1', repairStatus: '2', repairBy: null },
    { id: 2, repairNo: 'WX-2', repairStatus: '2' },
    { id: 3, repairNo: 'WX-3', repairStatus: '2', repairBy: 'user-vantrel' },
  )
  app.backend.reply('moldRepair/getBatch', null)
  await app.open('/pages/kzrmt/maintain/index')
  await expect.element(card('WX-3')).toBeVisible()
  await expect.element(card('WX-3').getByRole('button', { name: '维修' })).not.toBeInTheDocument()
  await act('WX-2', '接取')
  await message('操作成功')
  await choice('WX-3').click()
  await message('该维修单不可接取')
  await choice('全选').click()
  await tap('接取（2）')
  // A single claim also sends a list of ids. The list answer stays as it was, so WX-2 can be
  // claimed again with WX-1, and "全选" leaves out WX-3.
  await expect.poll(() => requestsTo('getBatch')).toEqual([{ ids: [2] }, { ids: [1, 2] }])
})

test('the tab of a saved repair shows all its texts in full, and codes that came as numbers', async () => {
  const repairReasonAnalysis = '润滑不足\n导柱拉伤\n间隙超差'
  app.backend.reply('moldRepair/updateAndQueryInfo', null)
  // The state and result are numbers here, while the form sends the result as text: 2 must still
  // tick "大修".
  app.backend.reply('moldRepair/queryInfo', { id: 1, repairStatus: 4, repairResult: 2, repairReasonAnalysis })
  await app.open('/pages/kzrmt/maintain/deal/index?rowId=1&type=maintain')
  await page.getByRole('tab', { name: '维修处理' }).click()
  await expect.element(choice('大修')).toBeChecked()
  const reason = field('原因分析').element()
  // A difference of 0 means that the field has grown to its three lines and hides none of them.
  await expect.poll(() => reason.scrollHeight - reason.clientHeight).toBe(0)
})

test('after a lost answer, a repair counts as submitted only if the service has all entries', async () => {
  const order = { id: 1, faultId: 'F1', faultName: '裂纹', repairStatus: '4' }
  // Opening a repair changes its state, which this answer does not contain yet.
  app.backend.reply('moldRepair/updateAndQueryInfo', { ...order, repairStatus: '2' })
  // State "4" already differs from the "2" of the opening answer, so a changed state alone would
  // wrongly count the first attempt as submitted.
  app.backend.reply('moldRepair/queryInfo', order)
  app.backend.reply('moldRepair/submitRepair', lostAnswer)
  await app.open('/pages/vantrel/kzrimt/maintain/deal/index?rowId=1&type=maintain', 'vantrel')
  await page.getByRole('tab', { name: '维修处理' }).click()
  await field('维修时间').click()
  await panel('维修时间').getByRole('button', { name: '确定' }).click()
  await tap('添加附件')
  await userEvent.upload(page.getByLabelText('图片'), photo('裂纹.png'))
  await tap('提交')
  await message('网络连接失败')
  await expect.element(button('提交')).toBeEnabled()
  // After the failed attempt the form keeps its entries, including the uploaded photo.
  await expect.element(button('删除裂纹.png')).toBeVisible()

  app.backend.reply('moldRepair/queryInfo', () => {
    // Skips the first request, which did not take effect. Until a second one arrives, this is
    // undefined and the order stays unchanged.
    const [, submittedRepair] = requestsTo('submitRepair') as unknown as RepairOrder[]
    if (!submittedRepair) return order
    const { repairFileList, ...otherFields } = submittedRepair
    // The service adds a field of its own to each file, which must not make the entries count as
    // different.
    const files = repairFileList!.map(file => ({ ...file, createTime: '2026-12-01' }))
    return { ...order, ...otherFields, repairFileList: files, repairStatus: '5' }
  })
  await tap('提交')
  await message('操作成功')
})

const editions = [
  { account: 'standard', folder: '/pages/kzrmt', base: '/mt', hasResult: true },
  { account: 'vantrel', folder: '/pages/vantrel/kzrimt', base: '/iprm/imt/web', hasResult: false },
  { account: 'lumbrisk', folder: '/pages/lumbrisk/kzrimt', base: '/yprm/imt/web', hasResult: false },
] as const
test.each(editions)('$account: a repair starts with the reported fault, and is sent with all entries', async edition => {
  const { account, folder, base, hasResult } = edition
  await app.open(`${folder}/maintain/index`, account)
  await act('待维修', '维修')
  await expect.element(page.getByText('报修人')).toBeVisible()
  await tap('提交')
  // The first missing entry is named: the result where the edition has one, otherwise the time.
  await message(hasResult ? '请选择维修结果' : '请选择维修时间')
  // Read before anything is typed, to compare the prefilled fault with the one sent.
  const fault = (field('故障类型').element() as HTMLInputElement).value
  expect(fault).toMatch(/./)
  await field('维修时间').click()
  await panel('维修时间').getByRole('button', { name: '确定' }).click()
  if (hasResult) await choice('大修').click()
  else await expect.element(page.getByText('维修结果')).not.toBeInTheDocument()
  await field('维修措施').fill('更换顶针')
  app.loseOnce('moldRepair/submitRepair')
  await tap('提交')
  await message('操作成功')
  await expect.element(card('待维修')).toBeVisible()

  // The comparison covers the whole body, so a `repairResult` sent by an edition without that
  // field would fail here.
  expect(requestsTo('submitRepair').at(-1)).toEqual({
    id: expect.anything(),
    repairFaultId: expect.stringMatching(/mouldFault/),
    repairFaultName: fault,
    repairReasonAnalysis: '',
    repairMeasure: '更换顶针',
    repairTime: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/),
    repairFileList: [],
    ...(hasResult && { repairResult: '2' }),
  })
  // Opening a repair changes its state, and would reopen a submitted one.
  expect(paths().filter(path => path.endsWith(`${base}/moldRepair/updateAndQueryInfo`))).toHaveLength(1)
})
