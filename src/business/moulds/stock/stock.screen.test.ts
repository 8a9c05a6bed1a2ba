/*
 * Drives the put-away, stock-out, return and mould picker pages in a browser and checks both what
 * the user sees and which requests reach the backend. Steps build on each other: a later step
 * often needs the document, tick or filter that an earlier one left behind. `app` holds back,
 * fails or loses answers at chosen points, and two tests call `standardMoulds.service` directly to
 * act as a colleague.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { button, choice, field, message, panel, pause, pick, scan, tap } from '@/testing/phone'
import { signInAs } from '@/testing/signInAs'
import { standardMoulds } from '../edition'
import type { ArrivingMould } from '../records'
import { lineOf } from './putaway'

const app = useApp()
const requestsTo = (ending: string) => app.backend.sent(ending) as Record<string, unknown>[]
/**
 * Handed to `expect.poll` as a function, so each attempt reads the requests again until the query
 * after a tap or scan has been sent.
 */
const lastMouldQuery = () => requestsTo('moldInfo/queryPageMo').at(-1)
const article = (text: string) => page.getByRole('article').filter({ hasText: text })

/** Picks the first place of that name in the tree. */
async function place(name: string) {
  await field('存放位置').click()
  await page.getByPlaceholder('输入关键字进行过滤').fill(name)
  // `exact` keeps out longer names that contain this one, and `first()` settles it if several
  // places bear the same name.
  await page.getByRole('radio', { name, exact: true }).first().click()
  // Looked up inside the panel, so a button with the same text elsewhere on the page is not hit.
  await panel('存放位置').getByRole('button', { name: '确认' }).click()
}

test('a put-away shows one line at a time, offers the places of its factory, and opens again with its stored lines', async () => {
  await app.open('/pages/kzrmt/put-shelf/index')
  await tap('新增')
  await message('0/0')
  // Without any line, submitting stops at the missing mould, before a value of a line is asked
  // for.
  await tap('提交')
  await message('请添加模具')
  await tap('添加模具')
  await choice('定位夹具').click()
  // The scan changes the search after the first tick, yet the button below counts two moulds, so
  // ticks outlive a search.
  await scan('MC2')
  await choice('压铸模').click()
  await tap('确认（2）')
  await message('1/2')
  // The picker closes when the user turns to the next mould.
  const answer = app.hold('getUsersInfoList')
  // The users are still on their way when the next mould is shown. Their late answer must not open
  // a picker that would then fill the wrong line.
  await field('维修负责人').click()
  await tap('下一页')
  answer()
  // The late answer gets time to open the panel; without the pause, its absence would prove
  // nothing.
  await pause()
  await expect.element(panel('维修负责人')).not.toBeInTheDocument()
  await tap('上一页')
  await field('申请上架数量').fill('1')
  await field('存放位置').click()
  await message('请先选择厂别')
  await pick(field('厂别'), '第二工厂')
  await place('A区')
  await tap('提交')
  // The line with the missing value is shown.
  await message('请输入申请上架数量')
  await message('2/2')
  await expect.element(article('MC2')).toBeVisible()
  await tap('删除模具')
  await tap('确定')
  await message('1/1')
  // The line left over is the first one, with the place that was entered before the deletion.
  await expect.element(field('存放位置')).toHaveValue('原料仓/A区')

  // Another factory has other places.
  await pick(field('厂别'), '第一工厂')
  await expect.element(field('存放位置')).toHaveValue('')
  await place('B-02')
  await pick(field('维修负责人'), '韩雪')
  await tap('保存')
  await message('保存成功')
  const line = { moldCode: 'MC1', putawayApplyNum: '1', fixBy: 'user-hanxue', factoryCode: 'F1', warehouseStr: '原料仓/B区/B-02' }
  // The names of the whole path are one text, while each level of the place has a code of its own.
  const codes = { warehouseCode: 'W101', warehouseArea: 'W101-B', warehouseSpace: 'W101-B-02' }
  // One request with one line: the deleted mould is not sent.
  expect(requestsTo('moldPutawayDetail/save')).toEqual([{ detailList: [expect.objectContaining({ ...line, ...codes })] }])

  await expect.element(article('上架单号').first()).toHaveTextContent('陈立群')
  await tap('编辑')
  await expect.element(field('存放位置')).toHaveValue('原料仓/B区/B-02')
  await tap('添加模具')
  await choice('下料模').click()
  await tap('确认（1）')
  await field('申请上架数量').fill('2')
  await pick(field('厂别'), '第一工厂')
  await place('成品仓')
  app.loseOnce('moldPutawayDetail/save')
  await tap('保存')
  // The answer was lost, but the service has stored both lines once.
  await message('操作成功')
  await expect.element(button('编辑')).toBeVisible()
  // One save from the first visit and one from this one, so the lost answer did not lead to a
  // second sending.
  expect(requestsTo('moldPutawayDetail/save')).toHaveLength(2)
  await tap('编辑')
  await message('1/2')
})

test('two keepers add moulds to one put-away, and none is lost or duplicated, even after a lost answer', async () => {
  // The service is called directly before the app is opened, so the user has to be signed in
  // first.
  await signInAs()
  const service = standardMoulds.service
  const lineWith = (mould: ArrivingMould) => {
    const shelf = { factoryCode: 'F1', warehouseStr: '原料仓', warehouseCode: 'W101' }
    // The order of the spreads matters: `lineOf` brings empty place fields, which the shelf has to
    // overwrite.
    return { ...lineOf(mould), ...shelf, putawayApplyNum: '1', row_id: undefined }
  }
  const { list } = await service.getMouldsToPutAway({ keyword: '', pageNo: 1, pageSize: 5 })
  const [first, second] = list!.map(lineWith)
  await service.savePutaway({ detailList: [first] })
  await app.open('/pages/kzrmt/put-shelf/index')
  await tap('编辑')
  await tap('添加模具')
  await choice('压铸模').click()
  await tap('确认（1）')
  await field('申请上架数量').fill('3')
  await pick(field('厂别'), '第一工厂')
  await place('成品仓')

  const { id } = (await service.getPutaways({ keyword: '', pageNo: 1, pageSize: 5 })).list![0]
  const { detailList } = (await service.getPutaway({ id })).data!
  // The colleague stores a second line while the form is open. The form knows only the first line
  // and the user's own new one.
  await service.savePutaway({ id, detailList: [...detailList!, second] })
  await tap('保存')
  await message('内容刚刚更新，请核对后再提交')
  // Three lines now: the one stored first, the colleague's and the user's own, which has to
  // survive the update.
  await message('2/3')
  const reconnect = app.loseFrom('moldPutawayDetail/save')
  await tap('保存')
  await message('网络连接失败')
  // The button has to come back after the failure, or the user could not try again.
  await expect.element(button('保存')).toBeEnabled()
  reconnect()
  // The user is not warned about their own change.
  await tap('保存')
  await message('保存成功')
  // A repeated save must not append the user's line again, which would make four.
  expect((await service.getPutaway({ id })).data!.detailList).toHaveLength(3)
  expect(JSON.stringify(requestsTo('moldPutawayDetail/save'))).not.toContain('row_id')
})

test('a document that a colleague has submitted since the list was loaded is read only', async () => {
  await app.open('/pages/kzrmt/put-shelf/index')
  // The list has to load the old state before the colleague submits; otherwise nothing would have
  // changed between list and form.
  await expect.element(article('待上架').first()).toBeVisible()
  const { service } = standardMoulds
  const { id } = (await service.getPutaways({ keyword: '', pageNo: 1, pageSize: 5 })).list![0]
  const { detailList } = (await service.getPutaway({ id })).data!
  await service.submitPutaway({ id, detailList: detailList! })
  await tap('编辑')
  await message('单据已提交，不能再修改')
  // Waiting for the form first gives the missing button below a meaning.
  await expect.element(page.getByText('申请上架数量')).toBeVisible()
  await expect.element(button('提交')).not.toBeInTheDocument()
})

test('a document can be changed if its service never sends a state', async () => {
  // The reply has no `status`. `untilSubmitted` takes a missing state as open, even though the
  // address names state 1.
  app.backend.reply('stockOutHead/queryInfo', { id: 1, stockNo: 'CK1', moldList: [{ id: 3, moldNo: 'MJ-003' }] })
  await app.open('/pages/kzrmt/stock-out/detail/index?id=1&status=1')
  await tap('删除MJ-003')
  await expect.element(button('提交')).toBeVisible()
})

test('a mould keeps its name and code if the service uses the field names of a put-away line', async () => {
  await app.open('/pages/vantrel/kzrimt/put-shelf/add/index', 'vantrel')
  await tap('添加模具')
  await choice('定位夹具').click()
  await tap('确认（1）')
  await expect.element(article('MC1')).toHaveTextContent('定位夹具')
})

test('moulds leave the store for a work order and are returned, and each document is booked once', async () => {
  await app.open('/pages/kzrmt/stock-out/index')
  await tap('新增')
  await tap('确认')
  await message('请输入生产工单号')
  await field('生产工单号').fill('SC2602')
  await tap('确认')
  await message('请选择申请人')
  await pick(field('申请人'), '韩雪')
  await tap('确认')
  await expect
    .poll(() => requestsTo('stockOutHead/saveHeadData'))
    .toEqual([{ productionWorkNo: 'SC2602', applyUser: 'user-hanxue' }])
  await article('SC2602').first().getByRole('button', { name: '编辑' }).click()
  await tap('提交')
  await message('请选择模具')

  // Moulds of several searches can be selected together.
  await tap('添加模具')
  // State 1 is the picker query of a stock-out; the return further down asks for state 2.
  await expect.poll(lastMouldQuery).toMatchObject({ status: '1' })
  await scan('MJ-003')
  // Waits until the search has taken effect, so the next choice is made in the new list.
  await expect.element(choice('MJ-001')).not.toBeInTheDocument()
  // A stock-out sends the scanned text as `outKeyword`, a return as `inKeyword`.
  expect(lastMouldQuery()).toMatchObject({ outKeyword: 'MJ-003' })
  await choice('MJ-003').click()
  await scan('MJ-005')
  await choice('MJ-005').click()
  await tap('确认（2）')
  await tap('添加模具')
  await choice('MJ-003').click()
  await tap('确认（1）')
  await tap('删除MJ-005')
  app.loseOnce('stockOutHead/submitItemData')
  await tap('提交')
  await message('操作成功')
  // MJ-003 was picked twice and MJ-005 removed, so one mould is left. The lost answer caused no
  // second request.
  expect(requestsTo('stockOutHead/submitItemData')).toMatchObject([{ moldList: [{ moldNo: 'MJ-003' }] }])
  await expect.element(article('SC2602').first()).toHaveTextContent('已出库')

  await app.open('/pages/kzrmt/stock-in/index')
  await tap('新增')
  await tap('添加模具')
  await expect.poll(lastMouldQuery).toMatchObject({ status: '2' })
  await scan('SC2602')
  await expect.poll(lastMouldQuery).toMatchObject({ inKeyword: 'SC2602' })
  await choice('MJ-003').click()
  await tap('确认（1）')
  // Both faults are used up by the first two taps, one with a lost connection and one with a
  // service error, so the third goes through.
  app.failOnce('stockInHead/saveSubItem')
  app.loseOnce('stockInHead/saveSubItem')
  await tap('提交')
  // The return was created, but not submitted.
  await message('网络连接失败')
  await tap('提交')
  await message('服务繁忙')
  // The next tap does not create a second return.
  await tap('提交')
  await message('提交成功')
  // Three taps on submit share one created return.
  expect(requestsTo('stockInHead/insertIn')).toHaveLength(1)
  await expect.element(article('入库单号').first()).toHaveTextContent('已入库')
  await article('入库单号').first().click()
  await expect.element(page.getByText('原料仓/A区/A-03')).toBeVisible()
  await expect.element(button('提交')).not.toBeInTheDocument()
})

test('the picker only offers moulds in selectable states, and filters them by place and type', async () => {
  await app.open('/pages/vantrel/kzrimt/modelSelect/index?mulSelect=0&ableStatus=1,2,4')
  await tap('确认')
  await message('请选择数据')
  await choice('MJ-001').click()
  await choice('MJ-002').click()
  // With `mulSelect=0`, the second choice replaces the first.
  await expect.element(choice('MJ-001')).not.toBeChecked()
  await tap('筛选')
  await expect.element(field('物料属性')).not.toBeInTheDocument()
  await pick(field('模具状态'), '维修中')
  await pick(field('模具分类'), '冲压模')
  await expect.poll(lastMouldQuery).toMatchObject({ status: '3', moldTypeCode: 'CY' })
  await tap('关闭')
  // State 3 is not in `ableStatus`. `force` skips the browser driver's check that the element can
  // be clicked, so the refusal itself is tested.
  await choice('维修中').click({ force: true })
  await expect.element(choice('维修中')).not.toBeChecked()
  await tap('清除维修中')
  await tap('筛选')
  await place('A-03')
  // No factory was picked in the filter: the place A-03 brings its factory and the codes of the
  // levels above it.
  await expect
    .poll(lastMouldQuery)
    .toMatchObject({ factoryCode: 'F1', warehouseCode: 'W101', warehouseArea: 'W101-A', warehouseSpace: 'W101-A-03' })
  await tap('关闭')
  await expect.element(choice('MJ-009')).toBeVisible()
  await expect.element(choice('MJ-001')).not.toBeInTheDocument()
})
