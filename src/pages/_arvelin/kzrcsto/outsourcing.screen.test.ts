/*
 * These browser tests work the outsourcing pages as a user does, from writing an order through
 * issue and receipt to sending goods on. Each opens a page through `app`, finds fields, buttons
 * and cards by role and Chinese label, and then checks both what the screen shows and what body
 * the backend was sent. Replies that are lost, late or held back are set up before the step that
 * asks for them. Steps within a test build on each other, since a popup must be open, and the
 * right one on top, before its fields can be found.
 */
import { later, lost } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { storage } from '@/kit/storage'
import { useApp } from '@/testing/app'

const app = useApp()
const orders = '/pages/_arvelin/kzrcsto/work-procedure/index'
/**
 * Exact, so that 提交 does not also hit 提交并继续; a pattern serves where the full name of the button is
 * left open.
 */
const tap = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).click()
const row = (label: string) => page.getByRole('textbox', { name: label, exact: true })
const card = (text: string) => page.getByRole('article').filter({ hasText: text })
const act = (order: string, action: string) => card(order).getByRole('button', { name: action }).click()
/**
 * Undefined if nothing was sent to that ending, so that a comparison with the expected body fails.
 */
const lastBody = (ending: string) => app.backend.sent(`work-procedure/${ending}`).pop()

/** The latest popup lies last. */
const confirm = () => page.getByRole('button', { name: '确定', exact: true }).last().click()

/**
 * The option only becomes the value with the confirmation; until then the picker stays open on top
 * of the form.
 */
async function choose(label: string, option: string) {
  await row(label).click()
  await tap(option)
  await confirm()
}

/**
 * The factory comes first, then the levels from the warehouse down. All but the last are opened,
 * the last is picked: 原料仓, A区, A-02 opens two levels and marks A-02.
 */
async function choosePlace(...levels: string[]) {
  await choose('厂别', '第一工厂')
  await row('仓库/库区/库位').click()
  for (const level of levels.slice(0, -1)) await tap(`${level}的下级`)
  await page.getByRole('radio', { name: levels[levels.length - 1] }).click()
  await confirm()
}

test('an order is written, saved, changed and submitted', async () => {
  await app.open(orders, 'arvelin')
  await tap(/新增/)
  // The processes depend on the product, so asking for one too early gives a hint and no picker.
  await row('委外工序').click()
  await expect.element(page.getByText('请先选择委外产品')).toBeVisible()
  await row('委外产品').click()
  await page.getByRole('tab', { name: '按订单选择' }).click()
  await card('SO2612007').click()
  await expect.element(row('委外产品')).toHaveValue('变频控制柜/M-3001')
  await choose('委外工序', '热处理')
  await row('工序产出').click()
  await card('M-2004').click()
  await tap('保存')
  await expect.element(page.getByText('请选择委外商')).toBeVisible()
  await row('委外商').click()
  await page.getByRole('radio', { name: '江南热处理厂' }).click()
  await tap('确认')
  await tap('保存')
  await expect.element(page.getByText('无工单委外保存成功!')).toBeVisible()
  // No step above types the quantity, the sales order or the preparer; the body has to carry them
  // all the same, along with the names that belong to the chosen codes.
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
  const own = page.getByRole('article').first()
  // The locator is looked up anew at each use. Waiting for the process here makes sure that the
  // reloaded list has the new order first, or the edit would go to another card.
  await expect.element(own).toHaveTextContent('热处理')
  await own.getByRole('button', { name: '编 辑' }).click()
  await expect.element(page.getByText('编辑委外加工单')).toBeVisible()
  await row('委外数量').fill('6')
  await tap('提交')
  await expect.element(page.getByText('无工单委外提交成功!')).toBeVisible()
  expect(lastBody('submitNoOrderWork')).toMatchObject({ outsourceNum: 6, operationNo: 'P20' })
  await expect.element(own.getByText('待审核')).toBeVisible()
  // Submitting only brings the order to 待审核; it takes the approval to let material be issued.
  await own.getByRole('button', { name: '审 核' }).click()
  await confirm()
  await expect.element(own.getByText('待发料')).toBeVisible()
}, 30_000)

test('the buttons fit the state, and a question that is refused changes nothing', async () => {
  await app.open(orders, 'arvelin')
  const buttons = (text: string) =>
    card(text)
      .getByRole('button')
      .elements()
      .map(button => button.textContent?.trim())
  // `elements()` below reads at once and does not wait, so the list has to be there before.
  await expect.element(card('WW26120001')).toBeVisible()
  expect(['01', '02', '03', '06', '07', '08'].map(number => buttons(`WW261200${number}`))).toEqual([
    ['删 除', '编 辑'],
    ['取 消', '审 核'],
    ['取 消', '发 料'],
    ['发 料', '收 料'],
    ['取 消'],
    ['收 料'],
  ])
  await act('WW26120001', '删 除')
  await expect.element(page.getByText('此操作将永久删除该选中数据，是否继续？')).toBeVisible()
  // Without a space this is the button of the question; the 取 消 on the cards is written with one
  // and does not match.
  await tap('取消')
  expect(app.backend.sent('deleteBatchWork')).toEqual([])
  await act('WW26120001', '删 除')
  await confirm()
  await expect.element(page.getByText('删除成功!')).toBeVisible()
  expect(lastBody('deleteBatchWork')).toEqual(['outsourcing-1'])
  await expect.element(card('WW26120001')).not.toBeInTheDocument()
})

test('material is issued from a batch, and is gone from the stock', async () => {
  await app.open(orders, 'arvelin')
  await act('WW26120003', '发 料')
  await expect.element(row('发料物料')).toHaveValue('M-1002-铝合金型材')
  // Before a place is chosen the stock is that of all places; with A-02 it falls to 295.5 below.
  await expect.element(row('可用库存')).toHaveValue('621')
  await row('批次号').click()
  await expect.element(page.getByText('请先选择工厂')).toBeVisible()
  await choosePlace('原料仓', 'A区', 'A-02')
  await expect.element(row('可用库存')).toHaveValue('295.5')
  await row('批次号').click()
  await tap(/选择/)
  // The batch proposes all it has, which is then typed over with 40.
  await expect.element(row('申请发料数量')).toHaveValue('295.5')
  await row('申请发料数量').fill('40')

  // Looked at once more and confirmed as it was, the place keeps its batch and what was typed.
  await row('厂别').click()
  await confirm()
  await row('仓库/库区/库位').click()
  await expect.element(page.getByRole('heading', { name: 'A区' })).toBeVisible()
  await confirm()
  await expect.element(row('仓库/库区/库位')).toHaveValue('原料仓/A区/A-02')
  await row('仓库/库区/库位').click()
  // The picker reopens at the chosen place, three levels deep. Each step back leaves one level,
  // innermost first, and the last one closes the picker but not the issue beneath it.
  for (const level of ['A区', '原料仓', '仓库/库区/库位']) {
    await expect.element(page.getByRole('heading', { name: level })).toBeVisible()
    history.back()
  }
  await expect.element(page.getByRole('heading', { name: '仓库/库区/库位' })).not.toBeInTheDocument()

  // With the picker gone, the last 确定 is that of the issue itself.
  await confirm()
  await expect.element(card('WW26120003').getByText('部分发料')).toBeVisible()
  expect(lastBody('sendSaveWorkInfo')).toMatchObject({
    workOrderId: 'outsourcing-3',
    productDetailId: expect.stringContaining('outsourcingProduct'),
    outsourceMaterialCode: 'M-1002',
    sendType: 1,
    sendNumApply: '40',
    batchNo: 'P26120003',
    warehouseStr: '原料仓/A区/A-02',
    saveType: '2',
  })
  await act('WW26120003', '发 料')
  // 621 less the 40 issued.
  await expect.element(row('可用库存')).toHaveValue('581')
})

test('a list that was late or lost is there when something is to be picked', async () => {
  await app.open(orders, 'arvelin')
  app.backend.reply('getFacSgAll', lost)
  await act('WW26120003', '发 料')
  await expect.element(row('发料物料')).toBeVisible()
  // Set after the first request was lost, so 新工厂 can only appear if the picker asks for the list
  // again.
  app.backend.reply('getFacSgAll', [{ label: '新工厂', value: 'F9' }])
  await choose('厂别', '新工厂')
  await expect.element(row('厂别')).toHaveValue('新工厂')
  await tap('关闭')

  // The answer is delayed, so the picker may be opened before it has options and must take them in
  // when they arrive.
  app.backend.reply('listOutsourcingProcessByProduct', later(400, [{ processCode: 'P90', processName: '电镀' }]))
  await tap(/新增/)
  await row('委外产品').click()
  await card('M-1001').click()
  await choose('委外工序', '电镀')
  await expect.element(row('委外工序')).toHaveValue('电镀')
})

test('an issue that is answered after its popup was closed changes the list, and not the popup that is open by then', async () => {
  await app.open(orders, 'arvelin')
  // Holds the answer back until `give` is called, by when the first popup is closed and a second
  // one is open.
  const give = app.hold('sendSaveWorkInfo')
  app.backend.reply('sendSaveWorkInfo', null)
  await act('WW26120003', '发 料')
  await row('申请发料数量').fill('40')
  await confirm()
  await tap('关闭')
  // Closing alone does not reload the list; the second request further down comes from the answer.
  expect(app.backend.sent('getPageInfo')).toHaveLength(1)
  await act('WW26120003', '发 料')
  await row('申请发料数量').fill('20')
  give()
  await expect.element(page.getByText('无工单委外发料成功')).toBeVisible()
  await expect.poll(() => app.backend.sent('getPageInfo')).toHaveLength(2)
  await expect.element(row('申请发料数量')).toHaveValue('20')
})

/**
 * The proposed quantity shows that the record has arrived; only then can the form be sent.
 */
const receive = async () => {
  await act('WW26120009', '收 料')
  await expect.element(row('收料数量')).toHaveValue('100.00')
}

// Each `enter` leaves a form that one tap on `button` sends, and `ending` is where it goes.
test.each<[what: string, ending: string, button: string, enter: () => Promise<unknown>]>([
  [
    'an order',
    'submitNoOrderWork',
    '提交',
    async () => {
      await act('WW26120001', '编 辑')
      await expect.element(row('委外数量')).toHaveValue('60')
    },
  ],
  [
    'an issue',
    'sendSaveWorkInfo',
    '确定',
    async () => {
      await act('WW26120005', '发 料')
      await row('申请发料数量').fill('5')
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
      // All of the 100 received, since the quantities sent on must add up to it.
      await row('发料数量').fill('100')
      await confirm()
      await expect.element(card('江南热处理厂')).toBeVisible()
    },
  ],
])('%s whose answer was lost is not booked again unasked', async (_what, ending, button, enter) => {
  // After a lost answer nobody knows whether the booking was made. The second tap therefore has to
  // ask first, and declining leaves it at one request.
  await app.open(orders, 'arvelin-b')
  await enter()
  app.backend.reply(`work-procedure/${ending}`, lost)
  await tap(button)
  await expect.element(page.getByText('网络连接失败，请检查网络')).toBeVisible()
  await tap(button)
  await expect.element(page.getByText(/上次提交没有收到回复/)).toBeVisible()
  await page.getByRole('button', { name: '取消', exact: true }).last().click()
  expect(app.backend.sent(`work-procedure/${ending}`)).toHaveLength(1)
})

test('a loss rate that is late counts for what was entered meanwhile, but not against what was typed', async () => {
  // Replaced with each request, so that a call answers the latest one.
  let answer: (rates: object[]) => void = () => {}
  app.backend.reply('getLossRates', () => new Promise(resolve => (answer = resolve)))
  await app.open(orders, 'arvelin-b')
  await act('WW26120005', '发 料')
  await page.getByRole('radio', { name: '按原材料' }).click()
  await row('损耗率%').fill('8')
  await userEvent.tab()
  answer([{ lossRate: 0.05 }])
  await row('申请发料数量').fill('100')
  await userEvent.tab()
  // 100 less the typed 8 percent; the late rate of 5 would have given 95.
  await expect.element(row('预计收料数量')).toHaveValue('92')
  await tap('关闭')

  await act('WW26120009', '收 料')
  await tap('提交并继续')
  await tap(/添加/)
  await card('江南热处理厂').click()
  await row('发料数量').fill('100')
  await userEvent.tab()
  await expect.element(row('预计收料数量')).toHaveValue('100')
  answer([{ lossRate: 0.1 }])
  await confirm()
  // The line was confirmed right after the rate came in: 100 less 10 percent is 90, no longer the
  // 100 shown without a rate.
  await expect.element(card('江南热处理厂')).toHaveTextContent('预计收料数量：90')

  await row('委外工序').click()
  await confirm()
  await card('江南热处理厂').click()
  await row('损耗率%').fill('8')
  await userEvent.tab()
  await confirm()
  await expect.element(card('江南热处理厂')).toHaveTextContent('预计收料数量：92')
  answer([{ lossRate: 0.02 }])
  // 92 stood there before the answer too, so a check at once would prove nothing; the pause gives
  // a wrong update time to show.
  await new Promise(resolve => setTimeout(resolve, 100))
  await expect.element(card('江南热处理厂')).toHaveTextContent('预计收料数量：92')
  await row('委外工序').click()
  await confirm()
  // Before the fourth request is out, `answer` still belongs to the one before. Choosing the
  // process anew gives up the typed 8, so its rate of 5 counts and leaves 95.
  await expect.poll(() => app.backend.sent('getLossRates')).toHaveLength(4)
  answer([{ lossRate: 0.05 }])
  await expect.element(card('江南热处理厂')).toHaveTextContent('预计收料数量：95')
})

test('what is sent on at once is received as it was entered', async () => {
  const page13 = (name: string) => `/pages/_arvelin/kzrcsto/work-procedure/${name}?item={"workOrderId":"outsourcing-13"}`
  await app.open(page13('ReceivingMaterials'), 'arvelin-b')
  await expect.element(page.getByText('已收小包数：40')).toBeVisible()
  // This order is counted in packets: the 40 that came back are taken off, and 60 are left to
  // propose.
  await expect.element(row('收料数量')).toHaveValue('60.00')
  await row('收料数量').fill('15')
  await tap('提交并继续')
  await expect.element(page.getByText('克重需大于0')).toBeVisible()
  await row('克重').fill('250')
  await row('批次号').fill('BX1')
  await row('备注').fill('三件破损')
  // 15 kilograms at 250 grams each make 60 packets.
  await expect.element(row('小包数')).toHaveValue('60')
  await tap('提交并继续')
  await tap(/添加/)
  await card('江南热处理厂').click()
  await row('发料数量').fill('15')
  await confirm()
  await tap('提交')
  await expect
    .poll(() => lastBody('submitContinue'))
    .toMatchObject({
      outsourceReceiveVo: {
        receiveDetailList: [
          { receiveNumApply: 15, grammage: 250, unitNum: 60, batchNo: 'BX1', remark: '三件破损', factoryCode: 'F1' },
        ],
      },
    })

  // Nobody said where to put it: it lies in the first warehouse.
  await app.open(page13('detail'), 'arvelin-b')
  await page.getByRole('tab', { name: '收料明细' }).click()
  await expect.element(card('三件破损')).toHaveTextContent('原料仓/--/--')
})

test('a tenant that weighs sends what came back straight on to the next vendor', async () => {
  await app.open(orders, 'arvelin-b')
  await act('WW26120005', '发 料')
  await row('申请发料数量').fill('100')
  // What follows from the quantity appears under the finger, and is typed over.
  await row('预计收料数量').click()
  await expect.element(row('预计收料数量')).toHaveValue('95')
  await userEvent.keyboard('80')
  await userEvent.tab()
  // Counted backwards from what is typed: (100 − 80) / 100 is a loss of 20 percent, in place of
  // the 5 that gave 95.
  await expect.element(row('损耗率%')).toHaveValue('20')
  await confirm()
  await expect.element(card('WW26120005').getByText('部分发料')).toBeVisible()
  expect(lastBody('sendSaveWorkInfo')).toMatchObject({ sendNumApply: '100', lossRatio: 20, expectReceiveNum: 80, byPacket: 0 })

  await act('WW26120009', '收 料')
  await expect.element(row('收料数量')).toHaveValue('100.00')
  await row('收料数量').fill('')
  await userEvent.tab()
  // An empty quantity is named at the field once it is left, and again in an alert when saving is
  // tried.
  await expect.element(page.getByText('请输入收料数量')).toBeVisible()
  await tap('保存')
  await expect.element(page.getByRole('alert').getByText('请输入收料数量')).toBeVisible()
  await row('收料数量').fill('60')
  await tap('提交并继续')

  await expect.element(row('委外工序')).toHaveValue('激光切割')
  await tap(/添加/)
  await card('江南热处理厂').click()
  await row('发料数量').fill('50')
  await userEvent.tab()
  await expect.element(row('预计收料数量')).toHaveValue('45')
  await confirm()
  // Only 50 of the 60 received are sent on, so this is refused until the line is changed to 60, of
  // which 10 percent loss leaves 54.
  await tap('提交')
  await expect.element(page.getByText('委外明细的发料数量的总和需要等于可发料数量')).toBeVisible()
  await card('江南热处理厂').click()
  await row('发料数量').fill('60')
  await userEvent.tab()
  await confirm()
  await expect.element(card('江南热处理厂')).toHaveTextContent('54')
  await tap('提交')
  await expect.element(card('WW26120009').getByText('部分收料')).toBeVisible()
  // The quantity goes out twice: as written, "60.00", and as the number 60 on the receipt line.
  expect(lastBody('submitContinue')).toMatchObject({
    receivedNum: '60.00',
    operationNo: 'P40',
    outsourceWorkDetailList: [{ outsourceSupplierNo: 'V-002', sendNumApply: 60, lossRatio: 10, outsourceNum: 54 }],
    outsourceReceiveVo: { outsourceWorkId: 'outsourcing-9', receiveDetailList: [{ receiveNumApply: 60, dataSource: '1' }] },
  })
  expect(storage.get('CSTO_CONTINUE')).toMatchObject({ id: 'outsourcing-9', receivedNum: '60.00' })
})

test('what comes back enters the stock, and the order shows it', async () => {
  await app.open(orders, 'arvelin')
  app.backend.reply('getFacSgAll', lost)
  await act('WW26120008', '收 料')
  await expect.element(row('收料数量')).toHaveValue('100')
  // Nothing comes back to no factory.
  app.backend.reply('getFacSgAll', [{ label: '第一工厂', value: 'F1', children: [{ label: '成品仓', value: 'W102' }] }])
  // Without a factory nothing is sent; the tap fetches the lost list and fills in its first
  // factory instead.
  await tap('保存')
  await expect.element(row('厂别')).toHaveValue('第一工厂')
  expect(app.backend.sent('work-procedure/submit')).toEqual([])
  await row('仓库/库区/库位').click()
  await page.getByRole('radio', { name: '成品仓' }).click()
  await confirm()
  await row('收料数量').fill('0')
  await tap('保存')
  await expect.element(page.getByText('收料数量需大于0')).toBeVisible()
  await row('收料数量').fill('70')
  await row('单价').fill('1.5')
  await tap('保存')
  await expect.element(page.getByText('保存成功')).toBeVisible()
  expect(lastBody('submit')).toMatchObject({
    outsourceWorkId: 'outsourcing-8',
    receiveDetailList: [{ receiveNumApply: 70, receivePrice: 1.5, factoryCode: 'F1', warehouseCode: 'W102', needCheckout: 0 }],
  })
  await expect.element(card('WW26120008').getByText('部分收料')).toBeVisible()
  await card('WW26120008').getByText('WW26120008').click()
  await page.getByRole('tab', { name: '收料明细' }).click()
  // Only a warehouse was picked, so area and space show as dashes.
  await expect.element(page.getByText('成品仓/--/--')).toBeVisible()
})
