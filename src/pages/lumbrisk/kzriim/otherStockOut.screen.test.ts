/*
 * Plays the outgoing document through in a real browser against a fake backend and a fake device.
 * The first test goes from an empty page to a sent document, the second saves a draft, reopens it
 * and lets sending fail in two ways. The last opens three kinds of documents that no longer exist.
 * What was sent is read from the backend, what the user sees from the page.
 */
import { lost, refuse } from '@backend/index'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { storage } from '@/kit/storage'
import { useApp } from '@/testing/app'

const app = useApp()
const device = useFakeHost()
const address = '/pages/lumbrisk/kzriim/otherStock/form'
/**
 * One character, such as an icon, may stand before the name, but nothing longer, so a button whose
 * name merely ends the same is not tapped.
 */
const tap = (name: string) => page.getByRole('button', { name: new RegExp(`^(\\S\\s*)?${name}$`) }).click()
/**
 * Matched exactly, as 出库数量 is also the start of 出库数量（辅）. Rows count from 0 here, while the
 * messages of the page count from 1.
 */
const row = (label: string, at = 0) => page.getByRole('textbox', { name: label, exact: true }).nth(at)
const scan = (code: string, button = '扫码') => {
  // The code has to be waiting before the button is tapped, since the tap is what asks the device
  // for it.
  device.codes.push(code)
  return tap(button)
}

test('materials are listed by choice and by scan, checked and sent', async () => {
  await app.open(address, 'lumbrisk')
  await scan('W101-A-01&3', '扫描默认库位')
  await expect.element(row('默认仓库/库区/库位')).toHaveValue('原料仓/A区/A-01')
  await tap('选择')
  await page.getByRole('checkbox', { name: /^冷轧钢板/ }).click()
  await tap('确认')
  await expect.element(row('出库数量')).toBeVisible()
  // The scanned default place narrows the list of materials.
  expect(app.backend.sent('inventoryTask/queryItemInfo').pop()).toMatchObject({ type: 'OTHER_OUT', shelfCode: 'W101-A-01' })

  await scan('BZ-9999')
  await expect.element(page.getByText('[BZ-9999]查找失败，请重新扫描！')).toBeVisible()
  await scan('BZ-0001')
  // The package brings its own shelf, A-03, which wins over the default A-01.
  await expect.element(row('仓库/库区/库位', 1)).toHaveValue('原料仓/A区/A-03')
  // The material of this package is listed already, so of the two scans only the second adds a
  // row: there are three, not four.
  device.scan('BZ-0001')
  await new Promise(resolve => setTimeout(resolve, 200))
  device.scan('BZ-0002')
  await expect.element(row('出库数量', 2)).toBeVisible()
  await expect.element(row('出库数量', 3)).not.toBeInTheDocument()

  await row('出库数量').fill('99999')
  await row('出库数量', 2).fill('25')
  await userEvent.tab()
  // 25 in the main unit gives 0.25, so this material has 0.01 auxiliary units in a main one.
  await expect.element(row('出库数量（辅）', 2)).toHaveValue('0.25')
  await tap('提交')
  // Row 1 asks for more than there is and row 2 is still empty. Row 3 is right and is not
  // mentioned.
  await expect.element(page.getByText('行[1]出库数量不可超过可用库存数量175.5,行[2]出库数量不可小于0')).toBeVisible()
  // One faulty line is enough to keep the whole document from being sent.
  expect(app.backend.sent('create-stock-out')).toEqual([])

  await row('出库数量').fill('12.345')
  await row('出库数量', 1).fill('50')
  await tap('提交')
  await expect.element(page.getByText('操作成功')).toBeVisible()
  const [body] = app.backend.sent('create-stock-out') as { createdStockOutDetailCommandList: object[] }[]
  expect(body).toMatchObject({
    type: 'OTHER_OUT',
    stockOutNo: '',
    status: 'confirmed',
    sourceType: 'manual_entry',
    warehouseCode: 'W101',
    billDate: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
  })
  // The typed 12.345 is sent as 12.35, with the auxiliary quantities that followed from the main
  // ones. The order is that in which the materials were listed.
  expect(body.createdStockOutDetailCommandList).toMatchObject([
    { materialNo: 'M-1001', shelfCode: 'W101-A-01', stockOutQuantity: 12.35, auxiliaryStockOutQuantity: 1, deleted: false },
    { materialNo: 'M-1003', shelfCode: 'W101-A-03', stockOutQuantity: 50, auxiliaryStockOutQuantity: 2 },
    { materialNo: 'M-2001', shelfCode: 'W101-A-02', stockOutQuantity: 25, auxiliaryStockOutQuantity: 0.25 },
  ])
})

/** The number of the one draft there is. */
async function draftNumber() {
  const path = '/api/kzrim/stock-out/query-other-out-list'
  const body = { status: 'draft', pageNo: 1, pageSize: 9 }
  // The backend is asked directly, so the ticket of the signed-in user has to be added by hand.
  const headers = { ticket: storage.get<string>('st-flag')! }
  const answer = await app.backend.handle({ method: 'POST', path, query: {}, headers, body })
  const { list } = JSON.parse(String(answer.body)).data as { list: { stockOutNo: string }[] }
  // Fails while the draft has not arrived, which makes `vi.waitFor` try again, and also if saving
  // had created two.
  expect(list).toHaveLength(1)
  return list[0].stockOutNo
}

test('a saved document is changed, and stays as it is entered when that is refused', async () => {
  await app.open(address, 'lumbrisk')
  await scan('BZ-0001')
  await expect.element(row('出库数量')).toBeVisible()
  await scan('BZ-0002')
  await row('出库数量').fill('50')
  await row('出库数量', 1).fill('25')
  await tap('保存')
  // Both lines have places from their packages, but a new document needs a factory in its head
  // too, even as a draft.
  await expect.element(page.getByText('请选择工厂')).toBeVisible()
  await scan('W101&1', '扫描默认库位')
  await expect.element(row('默认仓库/库区/库位')).toHaveValue('原料仓')
  await tap('保存')

  const stockOutNo = await vi.waitFor(draftNumber, 5000)
  await app.open(`${address}?stockOutNo=${stockOutNo}`, 'lumbrisk')
  // Waits until the stored lines are shown, as there is nothing to delete before.
  await expect.element(row('出库数量', 1)).toHaveValue('25')
  ;(page.getByText('删除').first().element() as HTMLElement).click()
  // The second line has moved up: 25 was its quantity, 50 that of the deleted one.
  await expect.element(row('出库数量')).toHaveValue('25')
  await row('出库数量').fill('30')
  app.backend.reply('update-stock-out', refuse(400, '库存正在盘点'))
  await tap('提交')
  await expect.element(page.getByText('库存正在盘点')).toBeVisible()
  // The refusal must not reset the form to what is stored, which is 25.
  await expect.element(row('出库数量')).toHaveValue('30')

  // Now the question for the stock fails, which comes before saving. So the list below still holds
  // one request, the refused one.
  app.backend.reply('getAvailableQuantity', lost)
  await tap('提交')
  await expect.element(page.getByText('网络连接失败，请检查网络')).toBeVisible()
  expect(app.backend.sent('update-stock-out')).toMatchObject([
    {
      stockOutNo,
      status: 'confirmed',
      sourceType: 'manual_entry',
      updatedStockOutDetailCommandList: [
        { materialNo: 'M-2001', stockOutQuantity: 30, auxiliaryStockOutQuantity: 0.3, deleted: false },
        // The service takes out what is marked.
        { materialNo: 'M-1003', deleted: true },
      ],
    },
  ])
})

test.each([
  ['otherStock/form?stockOutNo=CK1', 'stock-out/query-info'],
  ['otherInStock/form?stockInId=1', 'stock-in/get-stock-in-edit'],
  ['stockMove/editForm?moveNo=YD1', 'stock-move/query-stock-move'],
])('of a document that somebody has deleted there is nothing to save at %s', async (form, ending) => {
  // Set before the page opens, because the document is asked for while it loads.
  app.backend.reply(ending, null)
  await app.open(`/pages/lumbrisk/kzriim/${form}`, 'lumbrisk')
  await expect.element(page.getByText('暂无数据')).toBeVisible()
  // An empty form with these buttons could be saved as if it were the deleted document.
  await expect.element(page.getByRole('button', { name: /保存|提交/ })).not.toBeInTheDocument()
})
