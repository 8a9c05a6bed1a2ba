/*
 * Runs the order pages in a browser against a simulated backend, and checks both what the user
 * sees and what is sent. The tests open the order list, act on a card found by its number, and
 * look at the request bodies by the ending of their path. They cover the life of an order, changes
 * by a colleague, filters, late or lost answers, and the questions that protect unsaved or
 * possibly booked work.
 */
import { later, lostAnswer } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { act, card, choose, confirm, orders } from '@/testing/outsourcing'
import { back, button, choice, field, message, tap } from '@/testing/phone'
import { callAsColleague } from '@/testing/warehouse'

const app = useApp()
/**
 * Body of the latest request to a path, or undefined if none was sent.
 */
const lastBody = (ending: string) => app.backend.sent(`work-procedure/${ending}`).pop()

test('an order is written, saved, changed and submitted', async () => {
  await app.open(orders, 'arvelin')
  await tap(/新增/)
  // Processes depend on the product, so the field refuses to open before one is chosen.
  await field('委外工序').click()
  await message('请先选择委外产品')
  await field('委外产品').click()
  await page.getByRole('tab', { name: '按订单选择' }).click()
  // The order line also brings the quantity of 8 and the sales order codes that are expected in
  // the body below; nobody types them.
  await card('SO2612007').click()
  await expect.element(field('委外产品')).toHaveValue('变频控制柜/M-3001')
  await choose('委外工序', '热处理')
  await field('工序产出').click()
  await card('M-2004').click()
  await tap('保存')
  await message('请选择委外商')
  await field('委外商').click()
  await choice('江南热处理厂').click()
  await tap('确认')
  await tap('保存')
  await message('无工单委外保存成功!')
  expect(lastBody('saveNoOrderWork')).toMatchObject({
    productCode: 'M-3001',
    productName: '变频控制柜',
    operationNo: 'P20',
    operationName: '热处理',
    outsourceMaterialCode: 'M-2004',
    processType: '0',
    byPacket: 0,
    outsourceNum: 8,
    outsourceSupplierNo: 'V-002',
    outsourceSupplier: '江南热处理厂',
    preparedByUserId: 'user-arvelin',
    preparedByUserName: '林晓梅',
    saleOrderCode: 'SO2612007',
    saleOrderLineCode: '10',
  })

  // The list has the new order on top.
  const ownCard = page.getByRole('article').first()
  await expect.element(ownCard).toHaveTextContent('热处理')
  await ownCard.getByRole('button', { name: '编 辑' }).click()
  await message('编辑委外加工单')
  await field('委外数量').fill('6')
  await tap('提交')
  await message('无工单委外提交成功!')
  expect(lastBody('submitNoOrderWork')).toMatchObject({ outsourceNum: 6, operationNo: 'P20' })
  // Submitting leads to 待审核, and approving leads on to 待发料.
  await expect.element(ownCard.getByText('待审核')).toBeVisible()
  await ownCard.getByRole('button', { name: '审 核' }).click()
  await confirm()
  await expect.element(ownCard.getByText('待发料')).toBeVisible()
})

test('the buttons match the status, and declining a question changes nothing', async () => {
  await app.open(orders, 'arvelin')
  const buttons = (text: string) =>
    card(text)
      .getByRole('button')
      .elements()
      .map(({ textContent }) => textContent?.trim())
  await expect.element(card('WW26120001')).toBeVisible()
  // The numbers stand for different states: 06 shows the actions of status 999, for instance, and
  // 07 the single one of status 5.
  expect(['01', '02', '03', '06', '07', '08'].map(number => buttons(`WW261200${number}`))).toEqual([
    ['删 除', '编 辑'],
    ['取 消', '审 核'],
    ['取 消', '发 料'],
    ['发 料', '收 料'],
    ['取 消'],
    ['收 料'],
  ])
  await act('WW26120001', '删 除')
  await message('此操作将永久删除该选中数据，是否继续？')
  await tap('取消')
  // Declining must not send a request at all, which the unchanged card alone would not prove.
  expect(app.backend.sent('deleteBatchWork')).toEqual([])
  await act('WW26120001', '删 除')
  await confirm()
  await message('删除成功!')
  expect(lastBody('deleteBatchWork')).toEqual(['outsourcing-1'])
  await expect.element(card('WW26120001')).not.toBeInTheDocument()
})

test('an order that was submitted since the list was loaded is read-only, and the user is told', async () => {
  await app.open(orders, 'arvelin')
  await expect.element(card('WW26120001')).toBeVisible()
  // The colleague submits after the card was drawn, so the card still offers 编 辑 and the form
  // itself has to notice the new status.
  const order = await callAsColleague(app, 'work-procedure/queryNoOrderWorkInfo', { id: 'outsourcing-1' })
  await callAsColleague(app, 'work-procedure/submitNoOrderWork', order as object)
  await act('WW26120001', '编 辑')
  await message('委外单状态已变化，不能再修改')
  await expect.element(button('提交')).not.toBeInTheDocument()
})

test('a date filter of more than 31 days is refused', async () => {
  await app.open(orders, 'arvelin')
  const lastQuery = () => lastBody('getPageInfo')
  const day = (number: number) => page.getByRole('gridcell', { name: String(number), exact: true }).click()
  await tap('筛选')
  await field('单据日期').click()
  await tap('上个月')
  await day(5)
  await day(8)
  await tap('确定')
  await expect.poll(lastQuery).toMatchObject({ startTime: expect.stringMatching(/-05$/), endTime: expect.stringMatching(/-08$/) })
  await field('单据日期').click()
  // From the 4th of one month to the 8th of the next is at least 33 days, even in a February of
  // 28, so the test does not depend on the date on which it runs.
  await day(4)
  await tap('下个月')
  await day(8)
  await tap('确定')
  await message('日期可选范围31天!')
  // The refused range also removes the accepted one from before, so the list is queried without
  // dates.
  await expect.poll(lastQuery).toMatchObject({ startTime: '', endTime: '' })
  await expect.element(button(/^清除/)).not.toBeInTheDocument()
})

test('only a list of materials can be narrowed down to a category', async () => {
  await app.open(orders, 'arvelin')
  await tap(/新增/)
  await field('委外产品').click()
  await tap('筛选')
  await field('物料分类').click()
  await choice('零部件').click()
  await confirm()
  await tap('关闭')
  await expect.element(button('清除零部件')).toBeVisible()
  await expect.poll(() => app.backend.sent('queryListItemInfoPage').at(-1)).toMatchObject({ categorysCode: 'PART' })
  // The category applies to materials, so the tab with sales orders shows neither the chosen
  // category nor the filter button.
  await page.getByRole('tab', { name: '按订单选择' }).click()
  await expect.element(button('清除零部件')).not.toBeInTheDocument()
  await expect.element(button('筛选')).not.toBeInTheDocument()
})

test('a picker waits for a late list, and loads a lost one again', async () => {
  await app.open(orders, 'arvelin')
  // The issue page asks for the factories as soon as it opens, so the lost answer has to be set up
  // before that.
  app.backend.reply('getFacSgAll', lostAnswer)
  await act('WW26120003', '发 料')
  await expect.element(field('发料物料')).toBeVisible()
  // The list is available from now on, and using the picker has to fetch it again without
  // reloading the page.
  app.backend.reply('getFacSgAll', [{ label: '新工厂', value: 'F9' }])
  await choose('厂别', '新工厂')
  await expect.element(field('厂别')).toHaveValue('新工厂')
  await tap('关闭')
  // The chosen factory counts as unsaved work, hence the question.
  await tap('仍要离开')

  // The processes are requested for the chosen product, and the picker is used while the answer is
  // still on its way.
  app.backend.reply('listOutsourcingProcessByProduct', later(400, [{ processCode: 'P90', processName: '电镀' }]))
  await tap(/新增/)
  await field('委外产品').click()
  await card('M-1001').click()
  await choose('委外工序', '电镀')
  await expect.element(field('委外工序')).toHaveValue('电镀')
})

/**
 * Waiting for the proposed quantity makes sure that the receipt has loaded before a test goes on.
 */
const receive = async () => {
  await act('WW26120009', '收 料')
  await expect.element(field('收料数量')).toHaveValue('100.00')
}

test('the back key asks before entered values are lost, also on the page that follows', async () => {
  const leaveQuestion = '有内容还没有保存，离开后将丢失。'
  await app.open(orders, 'arvelin-b')
  await act('WW26120001', '编 辑')
  await expect.element(field('委外数量')).toHaveValue('60')
  // Nothing was changed, so no question comes up and the list can be used at once.
  await back()
  await act('WW26120001', '编 辑')
  await field('委外数量').fill('50')
  await back()
  await message(leaveQuestion)
  await tap('取消')
  // After the question is declined, the form is still open and can be saved.
  await tap('保存')
  await message('无工单委外保存成功!')

  await receive()
  await back()
  await receive()
  await field('收料数量').fill('60')
  await tap('提交并继续')
  await message('连续委外')
  // Nothing was typed on this page, but the changed quantity of the receipt would be lost with it.
  await back()
  await message(leaveQuestion)
  await tap('仍要离开')
  await expect.element(card('WW26120009')).toBeVisible()
})

// Each row names the path, the button that sends, and the steps up to that button. The last row
// has shorter steps for the second visit, because there the question already appears on the way to
// the next page.
test.each<[what: string, ending: string, send: string, enter: () => Promise<unknown>, again?: () => Promise<unknown>]>([
  [
    'an order',
    'submitNoOrderWork',
    '提交',
    async () => {
      await act('WW26120001', '编 辑')
      await expect.element(field('委外数量')).toHaveValue('60')
    },
  ],
  [
    'an issue',
    'sendSaveWorkInfo',
    '确定',
    async () => {
      await act('WW26120005', '发 料')
      await field('申请发料数量').fill('5')
    },
  ],
  ['a receipt', 'submit', '保存', receive],
  [
    'a receipt that is sent on',
    'submitContinue',
    '提交',
    async () => {
      await receive()
      await tap('提交并继续')
      await tap(/添加/)
      await card('江南热处理厂').click()
      await field('发料数量').fill('100')
      await confirm()
      await expect.element(card('江南热处理厂')).toBeVisible()
    },
    async () => {
      await receive()
      await tap('提交并继续')
    },
  ],
])('%s whose answer was lost is only booked again after a question', async (_what, ending, send, enter, enterAgain) => {
  const sendAgain = enterAgain ?? (() => enter().then(() => tap(send)))
  await app.open(orders, 'arvelin-b')
  await enter()
  // The request goes out but its answer is lost, so the user cannot know whether it was booked.
  app.backend.reply(`work-procedure/${ending}`, lostAnswer)
  await tap(send)
  await message('网络连接失败，请检查网络')
  await tap(send)
  await message(/上次提交没有收到回复/)
  // Declining leaves the count at one request, so the second tap on the button has sent nothing.
  await tap('取消', -1)
  expect(app.backend.sent(`work-procedure/${ending}`)).toHaveLength(1)

  // The question also comes after the user has left the page.
  await app.open(orders, 'arvelin-b')
  await sendAgain()
  await message(/上次提交没有收到回复/)
})
