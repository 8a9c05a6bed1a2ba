/*
 * Follows a report from its result page to labels, inspection sheets and the exits of the page.
 * `report` first builds the stack of pages and commits batches to the test backend, then returns
 * them, so that each test can compare print requests with the ids that were really assigned. The
 * editions differ in which batches have labels, where the open quantity comes from and which
 * address prints.
 */
import { refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { openAbove } from '@/kit/pages/stack'
import { useApp } from '@/testing/app'
import type { Account } from '@/testing/signInAs'
import { back, button, message, panel, pick, tap } from '@/testing/phone'
import type { Report } from '../links'
import { stepsService } from '../steps/service'

const app = useApp()
const code = 'SC2601#10'
const heading = (name: string | RegExp) => expect.element(page.getByRole('heading', { name, level: 1 })).toBeVisible()
/** Requests to the print service, without the parts that change each time. */
const printed = () =>
  app.backend.calls
    .filter(({ path }) => path.includes('kzrMePrinter'))
    .map(({ path, query: { ticket, ...query } }) => ({ path: path.replace(/^.*web/, ''), ...query, hasTicket: !!ticket }))

/** Opens the result of a report, above the pages of a task that was opened from the list. */
async function report(account: Account, folder: string, isChecked = '0') {
  // The list has to be loaded before other pages are opened above it, since one test later returns
  // to it.
  await app.open(`/pages/${folder}/productionTask/index`, account)
  await expect.element(button('派工')).toBeVisible()
  // Three classes cover the cases of the page: good, reject, and one that is neither.
  const line = { productCode: 'M-2004', pushWarehouseCode: 'W102', secondQuantity: '', orderLine: '10', proBatchNo: 'SC2601-B1' }
  const list = [
    { ...line, itemType: '良品', mainQuantity: 30, secondQuantity: 7.5 },
    { ...line, itemType: '不良', mainQuantity: 2 },
    { ...line, itemType: '降级', mainQuantity: 1 },
  ]
  // `isChecked` "1" makes these batches go to a full inspection instead of straight into stock.
  const { data } = await stepsService.commit({ productionOrderCode: code, isChecked, list } as never)
  const reportHead = { productionOrderCode: code, processCode: 'P10', reporter: '赵国强', reportTime: '2026-01-05 10:00:00' }
  const materials = [
    { productCode: 'M-2004', productName: '控制面板', num1: 33, num2: 127, orderLine: '10', proBatchNo: 'SC2601-B1' },
  ]
  // `num2` is the open quantity that the report itself carries; editions with `openQuantityOf`
  // show another one.
  const reportData: Report = { ...reportHead, isChecked, mode: 'processStockIn', materials, batches: data! }
  await openAbove(`/pages/${folder}/productionReport/taskDetailInfo`, { code, type: 'start' })
  await openAbove(`/pages/${folder}/productionReport/productionStep`, { code, below: '1' })
  await openAbove(`/pages/${folder}/productionReport/warehousingSuccess`, { report: reportData, below: '1' })
  await heading('报工结果')
  return data!
}

test('good batches have labels, a common label also names rejects, and the exit leads to the list', async () => {
  const [good, reject] = await report('quondel', '_quondel/kzrmme')
  await message('2026-01-05 10:00:00 由赵国强报工')
  // The service counts 160 open pieces, less the 31 that are no rejects.
  await message('129')
  // A batch that is neither good nor a reject stays hidden until the other batches are unfolded
  // below.
  await expect.element(page.getByText('降级')).not.toBeInTheDocument()
  await pick(button('打印'), '标识卡 100×80')
  await panel('生产任务').getByRole('button', { name: '打印' }).click()
  await message('打印任务发送成功')
  const single = { recordId: good.recordId, id: good.id, proCode: code, templateCode: 'BS-100', hasTicket: true }
  // Choosing the template opens the panel and sends the request with `isRemote` 1; the print
  // button in the panel sends the same one with 2.
  expect(printed()).toEqual([
    { path: '/kzrMePrinter/repRecordPrinter', ...single, isRemote: '1' },
    { path: '/kzrMePrinter/repRecordPrinter', ...single, isRemote: '2' },
  ])

  await pick(button('合并打印'), '标识卡 60×40')
  await expect.element(panel('生产任务')).toBeVisible()
  // The common label joins the ids of the good batch and the reject with commas. The third batch
  // is left out, as its class starts with neither "良品" nor "不良".
  await expect
    .poll(() => printed()[2])
    .toMatchObject({
      path: '/kzrMePrinter/repRecordMergePrinter',
      recordId: `${good.recordId},${reject.recordId}`,
      id: `${good.id},${reject.id}`,
      templateCode: 'BS-60',
    })
  // Closes the panel, so that the page below can be used again.
  await back()
  await tap(/^显示其他/)
  await message('降级')
  // Ending the report skips the step and detail pages, and goes straight to the list at the bottom
  // of the stack.
  await tap('结束报工')
  await heading('生产任务')
  await expect.element(button('派工')).toBeVisible()
})

test('a tenant without an industry letter prints by an address without one, and can go on reporting', async () => {
  await report('standard', 'kzrme')
  await message('报工入库成功！')
  // This edition has no `openQuantityOf`, so the figure is the 127 of the report, not the 129 that
  // the service gives above.
  await message('127')
  // Without full labels there is a single print button for the three batches, and no common label.
  expect(button('打印').elements()).toHaveLength(1)
  await expect.element(button('合并打印')).not.toBeInTheDocument()
  await pick(button('打印'), '标识卡 60×40')
  await expect.element(panel('生产任务')).toBeVisible()
  expect(app.backend.calls.map(({ path }) => path)).toContain('/1000/me/v2/web/kzrMePrinter/repRecordPrinter')
  await back()
  await tap('继续报工')
  await heading(/SC2601#10/)
})

test('batches that go to a full inspection get a sheet', async () => {
  // Has to be set before the report is opened, because the result page asks for the open quantity
  // at once.
  app.backend.reply('getProMaterialByProOrderCode', refuse(500, ''))
  const [first, second] = await report('bremoth', '_bremoth/kzrmme', '1')
  await message('当前工序报工成功！')
  // The open quantity failed to load, which does not prevent printing.
  await message(/^--$/)
  // Both rows have the same material and order line, so only the batch number can tell them apart.
  // "SC2601-B1" is the batch of the report, which gives 88 and not 50.5.
  const open = { matCode: 'M-2004', orderLine: '10' }
  app.backend.reply('getProMaterialByProOrderCode', {
    processStockIn: [
      { ...open, batchNo: 'PB1', totalNum: 50.5 },
      { ...open, batchNo: 'SC2601-B1', totalNum: '88.000000' },
    ],
  })
  await tap('加载失败，点击重试')
  await message(/^88$/)
  // Here a tap on the batch number opens the sheet.
  await page.getByText(second.batchNo!).click()
  await expect.element(panel('全检任务')).toBeVisible()
  const sheet = { path: '/kzrMePrinter/printAllTask', templateCode: 'QJ-A5', isRemote: '1', hasTicket: true }
  // The sheet is found by the id of the inspection task, not by that of the batch, and needs
  // neither record id nor task code.
  expect(printed()).toEqual([{ ...sheet, id: second.allTaskId }])
  await back()

  // `kind` switches the page of records from reported batches to those sent to inspection.
  await openAbove('/pages/_bremoth/kzrmme/productionReport/workRecording', { code, processName: '下料', kind: 'check' })
  await message('下料-SC2601#10')
  await message('30 件 / 7.5 箱')
  await tap('打印')
  await expect.element(panel('全检任务')).toBeVisible()
  // Unlike the result page, the page of records also sends the number of copies.
  await expect.poll(() => printed()[1]).toEqual({ ...sheet, id: first.allTaskId, printNum: '1' })
})
