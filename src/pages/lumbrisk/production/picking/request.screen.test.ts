/*
 * Drives the picking pages in a browser as a user would, by tapping, typing and scanning, against
 * a simulated backend. A test typically prepares replies, opens a page, acts on it, and then
 * checks both the visible fields and the bodies that were sent. The helpers below shorten
 * addresses and lookups of sent requests. Order matters within a test: replies have to be set
 * before the page asks for them, and a message often marks the point at which the next step may
 * begin.
 */
import { refuse } from '@backend/index'
import { expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, panel, pause, pick, scan, tap } from '@/testing/phone'

const app = useApp()
/**
 * The address may carry a query: "picking?id=5" opens the stored draft 5, plain "picking" a new
 * request.
 */
const open = (address: string) => app.open(`/pages/lumbrisk/kzrime/producePicking/${address}`, 'lumbrisk')
/**
 * One entry per request, so that comparing with an array also checks how many were sent.
 */
const sentBodies = (ending: string) => app.backend.sent(`product/pick/${ending}`)
const rows = (list: object[]) => ({ list, total: list.length })

test('a request is filled from tasks, completed with single materials, and submitted once it is valid', async () => {
  await open('index')
  await tap('新增领料')
  await expect.element(field('领料类型')).toHaveValue('定额领料')
  await expect.element(field('车间')).toHaveValue('机加工车间')
  await tap('保存')
  await message('请选择物料数据')

  await tap('添加')
  // A scan is not taken as a number, even if the field has the focus. Typing a number selects the task.
  await field('领料套数').click()
  await scan('SC2601#20')
  await expect.element(choice('SC2601#10')).not.toBeInTheDocument()
  await expect.element(choice('SC2601#20')).not.toBeChecked()
  await field('领料套数').fill('100')
  await expect.element(choice('SC2601#20')).toBeChecked()
  await back()
  await message('有内容还没有保存')
  // Declining to leave keeps the page open with the task still selected, which the count in the
  // button proves below.
  await tap('取消')
  // The selection is kept during another search.
  await scan('SC2602#10')
  await expect.element(choice('SC2601#20')).not.toBeInTheDocument()
  await expect.element(button('确认(1)')).toBeEnabled()
  await page.getByRole('tab', { name: '按物料' }).click()
  await choice('M-2002').click()
  await scan('{"materialNo":"M-1001"}')
  await expect.element(choice('M-2002')).not.toBeInTheDocument()
  // Selects only what the search shows, here M-1001. With the task and M-2002, which is hidden but
  // still selected, this makes 3.
  await choice('全选').click()
  // The materials of the task cannot be loaded at first. The selection must survive this, so that
  // a retry adds everything without selecting again.
  app.loseOnce('getBatchRouteOpMaterial')
  await tap('确认(3)')
  await message('所选内容还没有添加')
  await tap('重试')

  // Added materials belong to the same task, and existing lines are not added twice.
  await message('行[3] M-1001')
  // The task brings M-2001 and M-2002. Of the two single materials only M-1001 is new, so there
  // are three lines instead of four.
  await expect.element(page.getByText('行[4]')).not.toBeInTheDocument()
  await expect.element(field('申请领料数量')).toHaveValue('210')
  await expect.element(field('辅单位数量')).toHaveValue('2.1 箱')
  await tap('保存并提交')
  await message('行[3]申请领料数量必须大于0')
  // The index counts from 0, so this is the third line. M-1001 was selected singly and therefore
  // has no proposed quantity, unlike the two lines of the task.
  await field('申请领料数量', 2).fill('5.5034')
  await tap('保存并提交')

  await expect.element(button('新增领料')).toBeVisible()
  const [request] = sentBodies('commit') as { detailList: object[] }[]
  // Expected in all three lines, even in that of M-1001, which was selected without a task. New
  // lines are sent with null as their id.
  const taskFields = { id: null, taskId: 'SC2601#20', factoryCode: 'F1', workshopCode: 'C02', workshopName: '机加工车间' }
  // The first entry is the request whose answer was lost, so only the retry is compared.
  expect(sentBodies('getBatchRouteOpMaterial').slice(1)).toMatchObject([
    [{ taskId: 'SC2601#20', pickNum: 100, production: 1, opCode: 'P20' }],
  ])
  expect(request).toMatchObject({ pickType: 'quotaPick', documentDate: expect.stringMatching(/^\d{4}-\d\d-\d\d$/) })
  // M-2001 has its products as a number because material gets lost: 210 / 2.1 = 100. The others
  // have no loss rate and get a text with 4 decimal places.
  expect(request.detailList).toMatchObject([
    { ...taskFields, itemCode: 'M-2001', applyPickQty: 210, pickNumber: 100, auxiliaryUnitQty: 2.1, warehouseCode: 'W101' },
    { ...taskFields, itemCode: 'M-2002', applyPickQty: 100, pickNumber: '100.0000' },
    { ...taskFields, itemCode: 'M-1001', applyPickQty: 5.5034, pickNumber: '5.5034', baseUsage: 1 },
  ])
})

test('typing the proposed number again selects the task, while a scan into the field changes no selection', async () => {
  // T1 has 5 open products and T2 has 40. The scanned code 5601 begins with the very number
  // proposed for T1, so a digit mistaken for typing would select the task.
  const tasks = [5, 40].map((pickNumber, at) => ({ productionOrderCode: `T${at + 1}`, pickNumber }))
  app.backend.reply('product/pick/getTaskPage', rows(tasks))
  // Real keystrokes with simulated times, so that the test does not depend on the speed of the machine.
  let now = performance.now()
  // Never reset: each input event that is read adds another 300 ms, so the delay of the field
  // keeps growing.
  let drawing = 0
  const clock = vi.spyOn(Event.prototype, 'timeStamp', 'get').mockImplementation(function (this: Event) {
    // On a slow phone the keystrokes of a scan arrive in time, but the field is updated late.
    return this.type === 'input' ? now + (drawing += 300) : now
  })
  // The prototype is shared by all events of the page, so the real clock has to return even if the
  // test fails.
  onTestFinished(() => clock.mockRestore())
  // The time advances by a second before each call and stands still within it. Characters of one
  // call thus look like a scan, while a single key in its own call looks like typing.
  const keys = (text: string) => ((now += 1000), userEvent.keyboard(text))
  // The keys go to whichever field has the focus. The code must nevertheless end up in the search
  // field, and waiting for it there ensures that the scan has been handled before the next step.
  const scanIntoField = async (code: string) => {
    await keys(`${code}{Enter}`)
    await expect.element(page.getByPlaceholder('生产任务单')).toHaveValue(code)
  }
  await open('picking')
  await tap('添加')
  await field('领料套数').click()
  await scanIntoField('5601')
  // The digits of the scan have to be removed from the field again, leaving the proposed number.
  await expect.element(field('领料套数')).toHaveValue('5')
  await expect.element(choice('T1')).not.toBeChecked()

  await field('领料套数').click()
  await keys('5')
  await expect.element(choice('T1')).toBeChecked()
  // The focus is still in the number field of T1. Its selection and its 5 products must outlast
  // this scan, as the request at the end shows.
  await scanIntoField('2602')
  await field('领料套数', 1).fill('30')
  await tap('确认')
  const pickedTasks = [
    { taskId: 'T1', pickNum: 5 },
    { taskId: 'T2', pickNum: 30 },
  ]
  await expect.poll(() => sentBodies('getBatchRouteOpMaterial')).toMatchObject([pickedTasks])
})

test('a draft may be incomplete, and a request by order is limited to the need of its tasks', async () => {
  // Each line has an open need of 10 - 4 = 6.
  const item = { itemCode: 'A', itemName: '螺母', unitName: '件', taskId: 7, unitUsage: 1, demandQty: '10.000000', commitQty: 4 }
  // The second material belongs to factory F2 while the request is for F1, so its storage place is
  // dropped. Its proposal of null leaves the quantity empty.
  app.backend.reply('getBatchRouteOpMaterial', [
    { ...item, factoryCode: 'F1', sgCode: 'W101', sgName: '原料仓', applyPickQty: 6 },
    { ...item, factoryCode: 'F2', sgCode: 'W201', sgName: '原料仓', applyPickQty: null },
  ])
  await open('picking')
  await pick(field('领料类型'), '按单领料')
  await tap('添加')
  await choice('SC2601#10').click()
  await tap('确认')
  await expect.element(field('仓库/库区/库位')).toHaveValue('原料仓')
  // This stock is in another factory.
  await expect.element(field('仓库/库区/库位', 1)).toHaveValue('')
  // Exceeds the open need of 6. The check runs when the field loses the focus, and the rejected
  // quantity is cleared, so that both lines are empty on submission.
  await field('申请领料数量').fill('6.5')
  await userEvent.tab()
  await message('申请领料数量超出')
  // The task cannot be changed, since it defines the limit.
  await field('生产任务单').click()
  await pause()
  await expect.element(panel('选择匹配的任务单')).not.toBeInTheDocument()
  await expect.element(field('申请领料数量')).toHaveValue('')
  await tap('保存并提交')
  await message('行[1]申请领料数量必须大于0,行[2]申请领料数量必须大于0')

  // Selecting other tasks replaces the lines.
  await tap('添加')
  await choice('SC2601#20').click()
  await tap('确认')
  await message('将替换已添加的物料')
  await tap('取消')
  // Still only the request of the first selection: the materials of the other task are not loaded
  // until the user agrees to the replacement.
  expect(sentBodies('getBatchRouteOpMaterial')).toHaveLength(1)
  await tap('保存')
  // Saving a draft skips the check that submission applies. An empty quantity is sent as 0, and
  // missing decimal places are sent as 0 too.
  await expect.poll(() => sentBodies('save')).toMatchObject([{ detailList: [{ applyPickQty: 0, meteringUnitMeasure: 0 }, {}] }])
})

test('all requests by order for a task add up to its need', async () => {
  await open('index')
  // A number typed for a task selects it with that many products. Without one, ticking the task
  // takes over the number that is still open.
  const askFor = async (products?: string) => {
    await tap('新增领料')
    await pick(field('领料类型'), '按单领料')
    await tap('添加')
    if (products) await field('领料套数', 1).fill(products)
    else await choice('SC2601#20').click()
    await tap('确认')
  }
  // Each product needs 2.1 of the first material including the loss, so 10 products need 21. The
  // backend remembers the submitted request, on which the next steps build.
  await askFor('10')
  await expect.element(field('申请领料数量')).toHaveValue('21')
  await tap('保存并提交')
  await askFor()
  await message('已领21 件')
  // The rest of the total need of 399.
  await expect.element(field('申请领料数量')).toHaveValue('378')
  // The second material is needed once per product: 180 products are left, which matches 378 / 2.1
  // of the first.
  await expect.element(field('申请领料数量', 1)).toHaveValue('180')
  await tap('保存并提交')
  await tap('新增领料')
  await pick(field('领料类型'), '按单领料')
  await tap('添加')
  await expect.element(choice('SC2601#20')).toHaveTextContent('待领套数 0')
})

test('each package is only added once, even if its label is scanned repeatedly and quickly', async () => {
  const labels: Record<string, object> = {
    L1: { itemCode: 'A', itemName: '钢板', labelQuantity: '5.000000', unit: '张' },
    L2: { itemCode: 'B', itemName: '角钢', labelQuantity: 3, unit: '根' },
    L3: { itemCode: 'A', itemName: '钢板', labelQuantity: 7, unit: '张' },
  }
  // The label is looked up at the time of the request, so L4 can be added later, and a code
  // without an entry such as L5 counts as unknown.
  app.backend.reply('getLabelInfo', ({ query }: { query: { code: string } }) => labels[query.code])
  await open('picking')
  await pick(field('领料类型'), '标签领料')
  await tap('添加')
  await message('请扫描物料标签')
  // Holds back the answer for L1, so that its second scan arrives while the first is still being
  // looked up. A check against finished lookups alone would count the package twice.
  const releaseLabel = app.hold('getLabelInfo', '"L1"')
  await scan('L1', 'L2', 'L1', 'L3')
  releaseLabel()
  await message('该标签已扫描')
  // L1 counts once: 5 + 3 + 7 = 15. The panel then groups the packages by material, which gives 12
  // of A and 3 of B.
  await tap(/合计: 3种物料 共15/)
  await expect.element(panel('已选物料')).toHaveTextContent('合计: 2种物料 共15')
  await panel('已选物料').getByRole('button', { name: '确定' }).click()
  await expect.element(field('申请领料数量')).toHaveValue('12')
  await expect.element(field('申请领料数量', 1)).toHaveValue('3')

  // Further packages are added to the existing line, except for those that it already contains.
  labels.L4 = { ...labels.L2, labelQuantity: 0.1 }
  await tap('添加')
  const code = page.getByPlaceholder('物料码')
  await code.fill('L5')
  await tap('确定')
  await message('未查询到标签信息')
  // A code typed without Enter is added as well, but the user has to see its package before confirming.
  await code.fill('L4')
  await tap('确定')
  await message('内容有变动，请核对后再提交')
  await scan('L3')
  // The total still includes L3: 0.1 + 7 = 7.1. Only on confirmation is it recognised as part of
  // the line of A, which stays at 12, while B grows to 3.1.
  await tap(/共7.1/)
  await panel('已选物料').getByRole('button', { name: '确定' }).click()
  await message('已添加过的标签不再重复计入')
  await expect.element(field('申请领料数量', 1)).toHaveValue('3.1')
  await expect.element(field('申请领料数量')).toHaveValue('12')
})

test('the user is asked only once whether a draft already contains the scanned packages', async () => {
  // The stored line has a quantity but no label codes, so the page cannot tell which packages are
  // already in it and has to ask.
  const line = { id: 1, itemCode: 'A', itemName: '钢板', applyPickQty: '12.000000' }
  const draft = { id: 5, status: 'draft', pickType: 5, factoryCode: 'F1', workshopCode: 'C02', detailList: [line] }
  app.backend.reply('product/pick/detail/5', draft)
  // The first letter of a code is its material, and every package contains 5.
  const itemOf = (code: string) => ({ itemCode: code[0], itemName: code, labelQuantity: 5 })
  app.backend.reply('getLabelInfo', ({ query }: { query: { code: string } }) => itemOf(query.code))
  await open('picking?id=5')
  const add = async (...codes: string[]) => {
    await tap('添加')
    await message('请扫描物料标签')
    await scan(...codes)
    await tap(new RegExp(`共${codes.length * 5}`))
    await panel('已选物料').getByRole('button', { name: '确定' }).click()
  }
  await add('A1', 'A2', 'B1')
  await message('A已有领料数量，标签可能已计入，是否继续添加？')
  // Only the packages of A are left out. B has no line yet, so B1 is added without being in
  // question.
  await tap('不添加')
  await expect.element(field('申请领料数量', 1)).toHaveValue('5')
  await expect.element(field('申请领料数量')).toHaveValue('12')

  // A refusal settles only the packages at hand, so A3 raises the question again. B is not
  // mentioned, because its quantity came from scanned labels.
  await add('A3', 'B2')
  await message(/^A已有领料数量/)
  await tap('继续添加')
  await expect.element(field('申请领料数量')).toHaveValue('17')
  await expect.element(field('申请领料数量', 1)).toHaveValue('10')
  // After the consent no question may come: an open one would keep the quantity at 17 instead of
  // 22.
  await add('A4')
  await expect.element(field('申请领料数量')).toHaveValue('22')
})

test('a line-side request requires a line-side warehouse, and changing the factory or the type asks before clearing data', async () => {
  await open('picking')
  await pick(field('领料类型'), '线边领料')
  await tap('添加')
  await choice('M-1001').click()
  await tap('确认')
  await field('申请领料数量').fill('2')
  await tap('保存并提交')
  await message('行[1]线边仓库 必选')
  await field('线边仓').click()
  // The field has the same label as its option.
  await tap('线边仓', 1)
  await tap('确定')
  // The warehouse was selected in the head, and the line without one has taken it over.
  await expect.element(field('线边仓库')).toHaveValue('线边仓')

  await pick(field('工厂'), '第二工厂')
  await message('物料的仓库将被清空')
  await tap('确定')
  // A workshop and warehouses belong to a factory, so they change or are cleared with it. The
  // requested quantity does not depend on it and stays.
  await expect.element(field('车间')).toHaveValue('注塑车间')
  await expect.element(field('仓库/库区/库位')).toHaveValue('')
  await expect.element(field('线边仓库')).toHaveValue('')
  await expect.element(field('申请领料数量')).toHaveValue('2')
  await pick(field('领料类型'), '定额领料')
  await message('已添加的物料将被清空')
  await tap('取消')
  await expect.element(field('领料类型')).toHaveValue('线边领料')
  await tap('保存')
  // The lines must follow the head to F2, or they would still name the previous factory.
  await expect
    .poll(() => sentBodies('save'))
    .toMatchObject([{ factoryCode: 'F2', detailList: [{ factoryCode: 'F2', warehouseCode: '' }] }])
})

test('changing the line-side warehouse in the head updates all lines without one of their own', async () => {
  const lineSides = ['甲', '乙', '丙'].map(name => ({ sgCode: name, sgName: `线边${name}`, sgType: 'templibrary' }))
  app.backend.reply('getStorageCategoryList', lineSides)
  await open('picking')
  await pick(field('领料类型'), '线边领料')
  await pick(field('线边仓'), '线边甲')
  await tap('添加')
  for (const material of ['M-1001', 'M-2001', 'M-2002']) await choice(material).click()
  await tap('确认')
  await pick(field('线边仓库', 1), '线边丙')
  await pick(field('线边仓'), '线边乙')
  await tap('保存')
  // All three lines start with 甲 from the head. The second gets 丙 by hand, so the later change of
  // the head to 乙 reaches only the first and the third.
  const detailList = ['乙', '丙', '乙'].map(alWarehouseCode => ({ alWarehouseCode }))
  await expect.poll(() => sentBodies('save')).toMatchObject([{ alWarehouseCode: '乙', detailList }])
})

test('a draft can be edited with its current stock, submitted and cancelled', async () => {
  await open('index')
  await tap('新增领料')
  await tap('添加')
  await choice('SC2601#10').click()
  await tap('确认')
  await tap('保存')
  await page.getByText('草稿').click()
  await expect.element(button('取消')).not.toBeInTheDocument()
  await tap('编辑')
  await field('申请领料数量').fill('30')
  // The line is assigned to another task.
  await field('生产任务单').click()
  await choice('SC2601#20').click()
  // Filters the list so that the task ticked before disappears. Ticking another one must replace
  // it, since a line has a single task.
  await scan('SC2601#30')
  await expect.element(choice('SC2601#20')).not.toBeInTheDocument()
  await choice('SC2601#30').click()
  await panel('选择匹配的任务单').getByRole('button', { name: '确定' }).click()
  await tap('保存并提交')
  await message('待出库')
  const [request] = sentBodies('commit') as { id: string; detailList: { demandQty?: number }[] }[]
  // The draft keeps its stored id, so submitting updates it instead of creating a second request.
  expect(request.id).toMatch(/^pick-/)
  // The need belonged to the previous task.
  expect(request.detailList[0].demandQty).toBeUndefined()
  expect(request.detailList[0]).toMatchObject({
    id: expect.stringMatching(/^pickDetail-/),
    applyPickQty: 30,
    taskId: 'SC2601#30',
    availableQty: 1330,
    realtimeQty: 1340,
  })

  await tap('详情信息', 1)
  await expect.element(panel('详情信息')).toHaveTextContent('可用库存数1470 件')
  await tap('关闭')
  await tap('取消')
  await message('取消后数据将无法恢复，是否取消？')
  // The answer to the cancellation gets lost once. Success must be reported all the same, without
  // the user confirming again.
  app.loseOnce(`product/pick/cancel/${request.id}`)
  await tap('确定')
  await message('取消成功')
  await expect.element(button('新增领料')).toBeVisible()
})

test('a request that the warehouse has started to process is read-only', async () => {
  // The name sent by the service is shown instead of the page's own text for "partial", 部分出库.
  app.backend.reply('product/pick/page', rows([{ id: 5, stockOutApplyNo: 'LS5', status: 'partial', statusName: '出库中' }]))
  // The empty task number must also hide its label, which is checked below.
  const line = { id: 1, itemCode: 'A', itemName: '螺母', taskId: '', alWarehouseName: '二线边仓', warehouseDetail: '原料仓/A区' }
  app.backend.reply('product/pick/detail/5', { id: 5, status: 'partial', pickType: 'lineEdgePick', detailList: [line] })
  await open('index')
  await message('出库中')
  await page.getByText('LS5').click()
  await message('螺母 · A')
  await message('二线边仓')
  await expect.element(page.getByText('生产任务单')).not.toBeInTheDocument()
  await expect.element(button(/取消|删除|编辑/)).not.toBeInTheDocument()
})

test('changes of a colleague are merged into an edited draft, even if its lines have new ids', async () => {
  // Replaces the stored draft. The second call plays the colleague: the ids of A and B change, B
  // goes from 3 to 5, and C is new.
  const detail = (...lines: [id: number, itemCode: string, applyPickQty: number][]) =>
    app.backend.reply('product/pick/detail/5', {
      id: 5,
      status: 'draft',
      pickType: 'quotaPick',
      factoryCode: 'F1',
      workshopCode: 'C02',
      detailList: lines.map(([id, itemCode, quantity]) => ({ id, itemCode, applyPickQty: quantity })),
    })
  app.backend.reply('product/pick/save', null)
  detail([1, 'A', 12], [2, 'B', 3])
  await open('picking?id=5')
  await field('申请领料数量').fill('9')
  detail([3, 'A', 12], [4, 'B', 5], [5, 'C', 7])
  await tap('保存')
  // The first attempt only merges and sends nothing, so the user sees the new content before
  // saving it. That is why a single body is expected at the end.
  await message('内容刚刚更新，请核对后再提交')
  await expect.element(field('申请领料数量', 2)).toHaveValue('7')
  await tap('保存')
  const detailList = [
    { id: 3, applyPickQty: 9 },
    { id: 4, applyPickQty: 5 },
    { id: 5, applyPickQty: 7 },
  ]
  await expect.poll(() => sentBodies('save')).toMatchObject([{ detailList }])
})

test('a draft can be saved although its lists failed to load, and they are requested again when the user opens them', async () => {
  const lists: Record<string, unknown> = {
    getWorkshopFacList: { facList: [{ facCode: 'F2', facDesc: '第二工厂' }] },
    getCompatibleWorkshops: [{ facCode: 'F2', workshopCode: 'C09', workshopDesc: '注塑车间' }],
    getInventoryEnum: [{ enCode: '5', fullName: '标签领料' }],
  }
  const requestCounts = () => Object.keys(lists).map(ending => app.backend.sent(ending).length)
  let isDown = true
  // The flag is read at each request, so one assignment later brings all three lists back.
  for (const [ending, list] of Object.entries(lists)) app.backend.reply(ending, () => (isDown ? refuse(500, '服务繁忙') : list))
  const line = { id: 1, itemCode: 'A', itemName: '钢板', applyPickQty: 12 }
  const head = { id: 5, status: 'draft', pickType: 'quotaPick', factoryCode: 'F1', workshopCode: 'C02' }
  app.backend.reply('product/pick/detail/5', { ...head, detailList: [line] })
  app.backend.reply('product/pick/save', null)
  await open('picking?id=5')
  await field('申请领料数量').fill('9')
  await tap('保存')
  await expect.poll(() => sentBodies('save')).toMatchObject([{ detailList: [{ applyPickQty: 9 }] }])
  // One failed attempt per list: neither editing nor saving asks for them again.
  expect(requestCounts()).toEqual([1, 1, 1])

  await open('picking?id=5')
  // The reply is fixed, so the saved 9 is not in it. Waiting for the 12 ensures that the draft was
  // loaded while the lists were still failing.
  await expect.element(field('申请领料数量')).toHaveValue('12')
  isDown = false
  await pick(field('工厂'), '第二工厂')
  await pick(field('车间'), '注塑车间')
  await pick(field('领料类型'), '标签领料')
  // The question appears only if the type could be selected, which proves that its list was loaded
  // at last.
  await message('更换领料类型后，已添加的物料将被清空，是否继续？')
})

test('a draft without a type requires one before materials can be added', async () => {
  // The type decides which page opens for adding materials, so nothing can be opened while it is
  // null.
  app.backend.reply('product/pick/detail/5', { id: 5, status: 'draft', pickType: null, factoryCode: 'F1', workshopCode: 'C02' })
  await open('picking?id=5')
  await tap('添加')
  await message('请选择领料类型')
  await pick(field('领料类型'), '标签领料')
  await tap('添加')
  await message('请扫描物料标签')
})
