/*
 * Covers the stock-out form from an empty document to its deletion: adding lines, checks against
 * the available stock, conversion between units, and refused or lost answers. The tests read the
 * requests that reached the backend, so they also prove that a rejected document was not sent. The
 * last test opens the edit forms of three document types with a document that is gone.
 */
import { lostAnswer, refuse } from '@backend/index'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useFakeHost } from '@/kit/device/fake'
import { useApp } from '@/testing/app'
import { back, button, choice, field, message, pause, press, tap } from '@/testing/phone'

const app = useApp()
const device = useFakeHost()
const address = '/pages/lumbrisk/kzriim/otherStock/form'
/** Taps a button that opens the camera. */
const scanBy = (name: string, code: string) => {
  // The code must be queued before the tap, because the tap starts the scan that takes it.
  device.codes.push(code)
  return tap(name)
}

test('materials are added by selection and by scan, checked and sent', async () => {
  await app.open(address, 'lumbrisk')
  await expect.element(page.getByRole('heading', { name: '其它出库' })).toBeVisible()
  await scanBy('扫描默认库位', 'W101-A-01&3')
  await expect.element(field('默认仓库/库区/库位')).toHaveValue('原料仓/A区/A-01')
  await tap('选择')
  await choice(/^冷轧钢板/).click()
  await tap('确认')
  await expect.element(field('出库数量')).toBeVisible()
  // The default place scanned above is passed to the selection page and narrows its query to that
  // shelf.
  expect(app.backend.sent('inventoryTask/queryItemInfo').pop()).toMatchObject({ type: 'OTHER_OUT', shelfCode: 'W101-A-01' })

  await scanBy('扫码', 'BZ-9999')
  // An unknown label adds no line, so the next package becomes the line with index 1.
  await message('[BZ-9999]查找失败，请重新扫描！')
  await scanBy('扫码', 'BZ-0001')
  // The package lies on shelf A-03. Its own place wins over the default place A-01.
  await expect.element(field('仓库/库区/库位', 1)).toHaveValue('原料仓/A区/A-03')
  device.scan('BZ-0001')
  // BZ-0001 is already in the document and its second scan adds nothing. That is why BZ-0002 gets
  // index 2 and no field with index 3 exists.
  await pause()
  device.scan('BZ-0002')
  await expect.element(field('出库数量', 2)).toBeVisible()
  await expect.element(field('出库数量', 3)).not.toBeInTheDocument()

  await field('出库数量').fill('99999')
  await field('出库数量', 2).fill('25')
  await userEvent.tab()
  // The auxiliary quantity is the typed one times the coefficient of the line: 25 becomes 0.25,
  // which means a coefficient of 0.01.
  await expect.element(field('出库数量（辅）', 2)).toHaveValue('0.25')
  await tap('提交')
  // This message counts lines from 1, while field counts from 0. The first line asks for 99999 of
  // 175.5 available, and the second has no quantity yet, which fails the same rule as zero.
  await message('行[1]出库数量不可超过可用库存数量175.5,行[2]出库数量不可小于0')
  expect(app.backend.sent('create-stock-out')).toEqual([])

  await field('出库数量').fill('12.345')
  await field('出库数量', 1).fill('50')
  await tap('提交')
  await message('操作成功')
  const [body] = app.backend.sent('create-stock-out') as { createdStockOutDetailCommandList: object[] }[]
  expect(body).toMatchObject({
    type: 'OTHER_OUT',
    stockOutNo: '',
    status: 'confirmed',
    sourceType: 'manual_entry',
    warehouseCode: 'W101',
    billDate: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
  })
  // 12.345 arrives as 12.35, because the form rounds the typed quantity as well as the converted
  // one.
  expect(body.createdStockOutDetailCommandList).toMatchObject([
    { materialNo: 'M-1001', shelfCode: 'W101-A-01', stockOutQuantity: 12.35, auxiliaryStockOutQuantity: 1, deleted: false },
    { materialNo: 'M-1003', shelfCode: 'W101-A-03', stockOutQuantity: 50, auxiliaryStockOutQuantity: 2 },
    { materialNo: 'M-2001', shelfCode: 'W101-A-02', stockOutQuantity: 25, auxiliaryStockOutQuantity: 0.25 },
  ])
})

test('a saved document can be changed, and keeps its input if the service refuses it', async () => {
  await app.open('/pages/lumbrisk/kzriim/otherStock/index', 'lumbrisk')
  await tap('新增')
  await scanBy('扫码', 'BZ-0001')
  await expect.element(field('出库数量')).toBeVisible()
  await scanBy('扫码', 'BZ-0002')
  await field('出库数量').fill('50')
  await field('出库数量', 1).fill('25')
  await tap('保存')
  // Both lines got their places from the packages, but the head of the new document has no
  // factory, and even a draft needs one.
  await message('请选择工厂')
  await scanBy('扫描默认库位', 'W101&1')
  await expect.element(field('默认仓库/库区/库位')).toHaveValue('原料仓')
  await tap('保存')

  await tap('修改')
  await expect.element(field('出库数量', 1)).toHaveValue('25')
  // After the first line is removed, the one with 25 moves up to index 0.
  press(page.getByText('删除').first())
  await expect.element(field('出库数量')).toHaveValue('25')
  await field('出库数量').fill('30')
  app.backend.reply('update-stock-out', refuse(400, '库存正在盘点'))
  await tap('提交')
  await message('库存正在盘点')
  await expect.element(field('出库数量')).toHaveValue('30')

  // The stock is requested before the document is sent. If that answer is lost, the submission
  // stops there, so the list below still holds just the refused request from before.
  app.backend.reply('getAvailableQuantity', lostAnswer)
  await tap('提交')
  await message('网络连接失败，请检查网络')
  // The removed line is still sent because the service has already stored it. 30 × 0.01 gives the
  // auxiliary quantity 0.3.
  expect(app.backend.sent('update-stock-out')).toMatchObject([
    {
      stockOutNo: expect.stringMatching(/./),
      status: 'confirmed',
      sourceType: 'manual_entry',
      updatedStockOutDetailCommandList: [
        { materialNo: 'M-2001', stockOutQuantity: 30, auxiliaryStockOutQuantity: 0.3, deleted: false },
        // The service deletes lines with this mark.
        { materialNo: 'M-1003', deleted: true },
      ],
    },
  ])

  // The form still has unsaved input, so leaving it has to be confirmed.
  await back()
  await tap('仍要离开')
  await tap('删除')
  await tap('确定')
  await message('删除成功')
  await expect.element(button('修改')).not.toBeInTheDocument()
})

// Each row names a form with the key of its document and the query that loads it. The null reply
// represents the deleted document, for which no button to save or submit may appear.
test.each([
  ['otherStock/form?stockOutNo=CK1', 'stock-out/query-info'],
  ['otherInStock/form?stockInId=1', 'stock-in/get-stock-in-edit'],
  ['stockMove/editForm?moveNo=YD1', 'stock-move/query-stock-move'],
])('a document that a colleague has deleted cannot be saved at %s', async (form, ending) => {
  app.backend.reply(ending, null)
  await app.open(`/pages/lumbrisk/kzriim/${form}`, 'lumbrisk')
  await message('暂无数据')
  await expect.element(button(/保存|提交/)).not.toBeInTheDocument()
})
