/*
 * Walks through issuing material in the running app, and compares fields, messages and list with
 * the requests the backend received. The first test issues from a batch and finds the stock
 * reduced. The others make replies fail or come late: the proposal of the material, the answer to
 * an issue whose popup is closed, and loss rates that arrive after figures were typed. In those
 * tests the order of the steps is the point, so a step cannot be moved without changing what is
 * checked.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { act, card, choosePlace, confirm, orders } from '@/testing/outsourcing'
import { back, choice, field, message, pause, tap } from '@/testing/phone'

const app = useApp()
/**
 * Undefined until such a request has been sent, so poll it where nothing on the page shows that
 * the request is through.
 */
const lastBody = (ending: string) => app.backend.sent(`work-procedure/${ending}`).pop()

test('material is issued from a batch, and is gone from the stock', async () => {
  await app.open(orders, 'arvelin')
  await act('WW26120003', '发 料')
  await expect.element(field('发料物料')).toHaveValue('M-1002-铝合金型材')
  await expect.element(field('可用库存')).toHaveValue('621')
  await field('批次号').click()
  await message('请先选择工厂')
  await choosePlace('原料仓', 'A区', 'A-02')
  // The stock shown was 621 before a place was chosen, and is now that of the chosen shelf.
  await expect.element(field('可用库存')).toHaveValue('295.5')
  await field('批次号').click()
  await tap(/选择/)
  // Choosing the batch fills in its whole quantity, which the user then lowers.
  await expect.element(field('申请发料数量')).toHaveValue('295.5')
  await field('申请发料数量').fill('40')

  // Confirming the same place again keeps its batch and the typed quantity.
  await field('厂别').click()
  await confirm()
  await field('仓库/库区/库位').click()
  await expect.element(page.getByRole('heading', { name: 'A区' })).toBeVisible()
  await confirm()
  await expect.element(field('仓库/库区/库位')).toHaveValue('原料仓/A区/A-02')
  await field('仓库/库区/库位').click()
  // Going back climbs one level at a time, from the shelves to the list of warehouses, and the
  // third step closes the picker.
  for (const level of ['A区', '原料仓', '仓库/库区/库位']) {
    await expect.element(page.getByRole('heading', { name: level })).toBeVisible()
    await back()
  }
  await expect.element(page.getByRole('heading', { name: '仓库/库区/库位' })).not.toBeInTheDocument()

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
  // 621 less the 40 that were issued.
  await expect.element(field('可用库存')).toHaveValue('581')
})

test('where no material is proposed, the user chooses one', async () => {
  app.backend.reply('getItemBomListNew', refuse(500, '物料清单查询失败'))
  await app.open(orders, 'arvelin')
  await act('WW26120003', '发 料')
  await message('物料清单查询失败')
  await field('申请发料数量').fill('40')
  // The first attempt repeats the failure of the query; the next one asks for the material.
  for (const text of ['物料清单查询失败', '请选择发料物料']) {
    await confirm()
    await message(text)
  }
  await field('发料物料').click()
  await page.getByRole('tab', { name: '按物料选择' }).click()
  await page.getByText('M-1001').first().click()
  await expect.element(field('发料物料')).toHaveValue('M-1001-冷轧钢板')
  await confirm()
  await expect.poll(() => lastBody('sendSaveWorkInfo')).toMatchObject({ outsourceMaterialCode: 'M-1001', sendNumApply: '40' })
})

test('an issue that is answered after its popup was closed updates the list, but not a popup that was opened since', async () => {
  await app.open(orders, 'arvelin')
  const release = app.hold('sendSaveWorkInfo')
  app.backend.reply('sendSaveWorkInfo', null)
  await act('WW26120003', '发 料')
  await field('申请发料数量').fill('40')
  await confirm()
  await tap('关闭')
  // Just the first load of the list: closing the popup has not reloaded it.
  expect(app.backend.sent('getPageInfo')).toHaveLength(1)
  await act('WW26120003', '发 料')
  await field('申请发料数量').fill('20')
  release()
  await message('无工单委外发料成功')
  await expect.poll(() => app.backend.sent('getPageInfo')).toHaveLength(2)
  // The second popup is still open with its own quantity, although the first issue has been
  // answered.
  await expect.element(field('申请发料数量')).toHaveValue('20')
})

test('a late loss rate is used for calculated quantities, but does not overwrite typed ones', async () => {
  // Each request replaces `answer` with its own resolver. Wait with `isAsked` before calling it,
  // or the call reaches an earlier request, or none, and the new one stays open.
  let answer: (rates: object[]) => void = () => {}
  app.backend.reply('getLossRates', () => new Promise(resolve => (answer = resolve)))
  const isAsked = (times: number) => expect.poll(() => app.backend.sent('getLossRates')).toHaveLength(times)
  await app.open(orders, 'arvelin-b')
  await act('WW26120005', '发 料')
  await choice('按原材料').click()
  await field('损耗率%').fill('8')
  await userEvent.tab()
  await isAsked(1)
  answer([{ lossRate: 0.05 }])
  await field('申请发料数量').fill('100')
  await userEvent.tab()
  // 100 less the typed 8 %. The rate of 0.05 that arrived later would have given 95.
  await expect.element(field('预计收料数量')).toHaveValue('92')
  await tap('关闭')
  await message('有内容还没有保存，离开后将丢失。')
  await tap('仍要离开')

  await act('WW26120009', '收 料')
  await tap('提交并继续')
  await tap(/添加/)
  await card('江南热处理厂').click()
  await field('发料数量').fill('100')
  await userEvent.tab()
  // No rate has arrived yet, so nothing is taken off. After the answer of 0.1 the same line
  // expects 90.
  await expect.element(field('预计收料数量')).toHaveValue('100')
  await isAsked(2)
  answer([{ lossRate: 0.1 }])
  await confirm()
  await expect.element(card('江南热处理厂')).toHaveTextContent('预计收料数量90')

  // Choosing the process again asks for its rate a third time. The answer is kept back until 8 %
  // has been typed into the line.
  await field('委外工序').click()
  await confirm()
  await card('江南热处理厂').click()
  await field('损耗率%').fill('8')
  await userEvent.tab()
  await confirm()
  await expect.element(card('江南热处理厂')).toHaveTextContent('预计收料数量92')
  await isAsked(3)
  answer([{ lossRate: 0.02 }])
  // Leaves time for the late rate to be applied. It would give 98, but the typed line has to stay
  // at 92.
  await pause(100)
  await expect.element(card('江南热处理厂')).toHaveTextContent('预计收料数量92')
  await field('委外工序').click()
  await confirm()
  await isAsked(4)
  answer([{ lossRate: 0.05 }])
  // This time nothing was typed after the process was chosen, so its rate replaces the typed 8 %.
  await expect.element(card('江南热处理厂')).toHaveTextContent('预计收料数量95')
})
