/*
 * Runs the pages for the records of a task and for labels of returned material against the test
 * backend. The first test replaces the backend's answers to control quantities and classes; the
 * others use its own data.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useApp } from '@/testing/app'
import { field, message, panel, pick, button, tap } from '@/testing/phone'

const app = useApp()
const code = 'SC2601#10'
/**
 * The "#" in the code must be encoded, or the rest of the address would count as its fragment.
 */
const at = (folder: string, screen: string) => `/pages/${folder}/productionReport/${screen}?code=${encodeURIComponent(code)}`

test('records show their quantity in both units, and are printed with the entered number of copies', async () => {
  const record = { id: 7, recordId: 70, matCode: 'M1', matName: '支架', mainQuantityName: '件', secondQuantityName: '箱' }
  app.backend.reply('queryRepRecordPage', {
    list: [
      { ...record, batchNo: 'B1', itemType: '良品', mainQuantity: '12.000000', secondQuantity: '1.500000', orderLine: 10 },
      { ...record, id: 8, batchNo: 'B2', itemType: '不良', mainQuantity: 3, secondQuantity: 0 },
      { ...record, id: 9, batchNo: 'B3', mainQuantity: 4, secondQuantityName: null },
    ],
    total: 3,
  })
  app.backend.reply('repRecordPrinter', () => undefined)
  await app.open(at('_quondel/kzrmme', 'workRecording'), 'quondel')
  await message('12 件 / 1.5 箱')
  // The anchors prove that nothing follows the main quantity: this batch has 0 boxes, the next one
  // has no auxiliary unit.
  await message(/^3 件$/)
  await message(/^4 件$/)
  await message('不良')
  // Only classes that are not good are named on the cards.
  await expect.element(page.getByText('良品', { exact: true })).not.toBeInTheDocument()
  expect(app.backend.sent('queryRepRecordPage')).toMatchObject([{ productionOrderCode: code, pageNo: 1 }])

  // Entering 0 is corrected to 1 with a message, and that tap prints nothing yet.
  await field('份数').fill('0')
  await tap('打印', 1)
  await message('份数已调整为1，请核对')
  await pick(button('打印', 1), '标识卡 60×40')
  // Index 1 is the second card, hence id 8. The match also fixes the length of the list, so one
  // request was sent.
  await expect.poll(() => app.backend.sent('repRecordPrinter')).toMatchObject([{ id: '8', recordId: '70', printNum: '1' }])
})

test('labels are printed for returned material', async () => {
  await app.open(at('_bremoth/kzrmme', 'backDesc'), 'bremoth')
  await message('M-1001/冷轧钢板/1.5×1250×2500')
  await tap('打印')
  await expect.element(panel('退料打印')).toBeVisible()
  expect(app.backend.calls.map(({ path }) => path)).toContain('/3333/mme/v2/web/kzrMePrinter/printReturnMaterial')
})

test('a task without records says so', async () => {
  await app.open(at('_arvelin/kzrcme', 'workRecording').replace('2601', '2602'), 'arvelin')
  await message('无报工记录')
  await expect.element(field('份数')).not.toBeInTheDocument()
})
