/*
 * Checks how stock-in lines become request bodies, which fault is reported first, and how places
 * and quantities are prepared and reloaded. The same lines go through the form functions and the
 * scan-in functions, because the two differ on purpose in details such as ids, number types and
 * messages. The builders at the top supply valid defaults, so each case states just what departs
 * from them.
 */
import { expect, test } from 'vitest'
import { emptyPlace } from '@/components/places'
import type { StockInBatchRow, StockInPendingLine } from '../service'
import { scanInError, workFormFault } from './checks'
import { prepareAtDocumentPlace, prepareLines, updateBatches } from './pending'
import { scanInRequest, workFormRequest } from './work'

const shelf = (name: string) => ({ id: `id-${name}`, warehouseCode: name, factoryCode: 'F1' })
const batch = (id: string, batchNo: string, more: Partial<StockInBatchRow> = {}): StockInBatchRow => ({
  id,
  batchNo,
  quantity: 2,
  ...more,
})
/**
 * By default 10 are requested and 4 received, which leaves 6 pending, so the quantity of 5 fits.
 * The cases below rely on this: 6 passes in the form and 6.01 does not.
 */
const line = (batches: StockInBatchRow[] | null, more: Partial<StockInPendingLine> = {}): StockInPendingLine => ({
  ...emptyPlace(),
  factoryCode: 'F1',
  warehouseCode: 'W1',
  stockInId: '1',
  stockInDetailId: '11',
  materialNo: 'M1',
  applyQuantity: 10,
  stockInQuantity: 4,
  currentQuantity: '5',
  batchNoStockVOList: batches,
  ...more,
})

const serials = [
  { id: 's1', serialNo: 'A' },
  { id: 's2', serialNo: 'B' },
]
/**
 * A row with an empty batch number holds goods without one, but it can still carry a place.
 */
const batchWithoutNo = batch('b1', '', { stockInShelfVO: shelf('W9') })

// Each expected row lists batch number, batch id, quantity, place id and count of pieces. A lone
// row without a number takes the 5 of its line instead of its own 2, and just scan-in sends its
// id. Beside a numbered batch, such a row keeps its own id and 2. The form passes the text '3' on
// unchanged, while scan-in turns it into a number.
test.each<[string, StockInBatchRow[] | null, form: unknown[][], scanIn: unknown[][]]>([
  ['no batches', null, [[null, null, 5, null, 0]], [[null, null, 5, null, 0]]],
  ['goods without a batch number', [batchWithoutNo], [[null, null, 5, 'id-W9', 0]], [[null, 'b1', 5, 'id-W9', 0]]],
  [
    'a batch with pieces',
    [batch('b1', 'P1', { quantity: '3', serialNoStockVOList: serials })],
    [['P1', 'b1', '3', null, 2]],
    [['P1', 'b1', 3, null, 2]],
  ],
  [
    'goods without a number beside a batch',
    [batch('b1', 'P1'), batchWithoutNo],
    [
      ['P1', 'b1', 2, null, 0],
      [null, 'b1', 2, 'id-W9', 0],
    ],
    [
      ['P1', 'b1', 2, null, 0],
      [null, 'b1', 2, 'id-W9', 0],
    ],
  ],
])('request body for a line with %s', (_, batches, form, scanIn) => {
  const bodies = [workFormRequest('1', [line(batches)], 'draft'), scanInRequest(line(batches), 'draft')].map(
    ({ stockInWorkDetailCommandList: [command] }) =>
      command.batchNoStockCommandList.map(({ batchNo, batchNoStockId, quantity, stockInShelfId, serialNoStockCommandList }) => [
        batchNo,
        batchNoStockId,
        quantity,
        stockInShelfId,
        serialNoStockCommandList.length,
      ]),
  )
  expect(bodies).toEqual([form, scanIn])
})

// The first line keeps its 5 although its batches hold 2 + 2. The second has no quantity, so the
// total of 4 is sent.
test('a line with batches is sent with its own quantity, or else with the total of the batches', () => {
  const twoBatches = [batch('b1', 'P1'), batch('b2', 'P2')]
  const request = workFormRequest('1', [line(twoBatches), line(twoBatches, { currentQuantity: undefined })], 'draft')
  expect(request.stockInWorkDetailCommandList.map(({ currentQuantity }) => currentQuantity)).toEqual([5, 4])
})

/**
 * Two pieces in a batch with a quantity of 1, which the form rejects and scan-in accepts.
 */
const pieces = [batch('b1', 'P1', { quantity: 1, serialNoStockVOList: serials })]

// Both columns hold the first fault, or undefined if the lines pass. The order matters: a line
// lacking factory, warehouse and quantity is reported for the factory in the form, but for the
// quantity in scan-in.
test.each<[StockInPendingLine[], form: string | undefined, scanIn: string | undefined]>([
  [[line(null), line(null, { currentQuantity: '0.3', applyQuantity: 0.4, stockInQuantity: 0.1 })], undefined, undefined],
  [[line(null, { currentQuantity: 6 })], undefined, undefined],
  [[line(null, { currentQuantity: '6.01' })], '本次入库数量必须小于等于待入库数量', undefined],
  [[line(null, { currentQuantity: '', factoryCode: '', warehouseCode: '' })], '请选择厂别', '本次入库数量应大于0，请修改！'],
  [[line(null, { currentQuantity: '', warehouseCode: '' })], '请选择仓库', '本次入库数量应大于0，请修改！'],
  [[line(null, { currentQuantity: 0 })], '本次入库数量不可为空或0', '本次入库数量应大于0，请修改！'],
  [[line(null), line(null, { factoryCode: '', warehouseCode: '' })], '请选择厂别', '物料编码：M1 厂别不能为空，请修改！'],
  [[line(null), line(null, { warehouseCode: '' })], '请选择仓库', '物料编码：M1 仓库不能为空，请修改！'],
  [[line(pieces)], '序列号数量不能大于批次号数量', undefined],
  [[line([batch('b1', 'P1', { quantity: '' })])], '批次号对应的数量必须大于0', undefined],
  // The quantity of the line may be missing.
  [[line([batch('b1', 'P1')], { currentQuantity: '' })], undefined, undefined],
  [
    [line([batch('b1', 'P1', { quantity: '' })], { currentQuantity: '' })],
    '本次入库数量不可为空或0',
    '本次入库数量应大于0，请修改！',
  ],
  // All batches are received, even if the quantity of the line is lower.
  [
    [line([batch('b1', 'P1', { quantity: 4 }), batch('b2', '', { quantity: 3 })])],
    '本次入库数量必须小于等于待入库数量',
    undefined,
  ],
  [[line([batch('b1', '', { quantity: 7 })])], undefined, undefined],
  // All lines are checked before any batches.
  [[line(pieces), line(null, { currentQuantity: 0 })], '本次入库数量不可为空或0', '物料编码：M1 本次入库数量应大于0，请修改！'],
])('the first fault of the lines is reported: case %#', (lines, form, scanIn) => {
  // The form names the material in front of each fault, so the table leaves that prefix out.
  expect(workFormFault(lines, workFormRequest('1', lines, 'draft'))?.text).toBe(form && `物料编码：M1 ${form}`)
  // The first line is passed as the scanned one. Its faults come without the material number,
  // those of other lines with it.
  expect(scanInError(lines, lines[0])).toBe(scanIn)
})

test('a line takes the place of its last batch that has one, and a reload keeps a typed quantity', () => {
  const at = (warehouseCode: string) => batch('b1', 'P1', { stockInShelfVO: shelf(warehouseCode) })
  const lines = prepareLines([
    line([at('W8'), at('W9')]),
    line([at('W8'), batch('b2', '')], { stockInDetailId: '12' }),
    line(null, { stockInDetailId: '13' }),
  ])
  // The second line gets W8 because its last batch has no place. The third has no batches, so its
  // own W1 is cleared.
  expect(lines.map(({ warehouseCode, isCounted }) => [warehouseCode, isCounted])).toEqual([
    ['W9', true],
    ['W8', true],
    ['', false],
  ])
  // Here the line keeps the W1 of the document, unlike with `prepareLines`.
  expect(prepareAtDocumentPlace([line(null)])[0].warehouseCode).toBe('W1')

  const storedLines = [line([batch('b1', 'P1', { serialNoStockVOList: serials })], { currentQuantity: 2 })]
  // Another call may write the ids as numbers.
  storedLines.forEach(entry => Object.assign(entry, { stockInDetailId: Number(entry.stockInDetailId) }))
  lines.forEach(entry => updateBatches(entry, storedLines))
  expect(lines[0]).toMatchObject({
    currentQuantity: 2,
    warehouseCode: 'W9',
    batchNoStockVOList: [{ serialNoStockVOList: serials }],
  })
  expect(lines[1].currentQuantity).toBe('5')
})
