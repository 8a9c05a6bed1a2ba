/*
 * Checks which fault message a stock-out line gets. Each case builds a work line, turns it into a
 * command with buildStockOutWorkRequest and passes that to a fault function, so the conversion is
 * exercised as well. Several cases break more than one rule at once, because the order of the
 * rules decides which message the user sees.
 */
import { expect, test } from 'vitest'
import type { StockOutBatchEntry, StockOutWorkLine } from '../service'
import { batchRules, confirmedRule, combinedPlaceRules, scanOutLineFault, workLineFault } from './checks'
import { buildStockOutWorkRequest } from './work'

const place = { factoryCode: 'F1', warehouseCode: 'W1' }
const batch = (quantity: number | string, more: Partial<StockOutBatchEntry> = {}): StockOutBatchEntry => ({
  batchNo: 'P1',
  quantity,
  orderNum: 1,
  ...more,
})
/** 10 were requested, and 4 have been issued. */
const line = (quantity: number | string, batches: StockOutBatchEntry[] = [], more: object = place) =>
  ({
    id: '7',
    materialNo: 'M-1',
    stockOutQuantity: 10,
    alreadyStockOutQuantity: 4,
    temporaryStorageStockOutQuantity: quantity,
    stockOutWorkDetailBatchVoList: batches,
    ...more,
  }) as StockOutWorkLine
const commandOf = (work: StockOutWorkLine) => buildStockOutWorkRequest({}, [work], 'confirmed').stockOutWorkDetailCommandList[0]
/**
 * An empty quantity adds nothing to the sum: (1, '') gives 1 and fits a batch of 1, while (1, '',
 * 1) gives 2 and does not.
 */
const serials = (...quantities: (number | string)[]) => ({
  stockOutWorkSerialCommandList: quantities.map((quantity, at) => ({ serialNo: String(at), quantity })),
})

// With 10 - 4 = 6 left, 6 passes and 6.5 fails. The batches 0.1 and 0.2 need decimal arithmetic,
// as their floating-point sum would exceed 0.3. The batches -1 and 9 also exceed 6 in total, but
// faults of single batches come before the total.
test.each<[string, StockOutWorkLine, string | undefined]>([
  ['all that is left', line(6), undefined],
  ['more than is left', line(6.5), '本次出库数量不可大于待出库数量，请修改！'],
  ['no place and no quantity', line('', [], {}), '厂别不能为空，请修改！'],
  ['no warehouse and no quantity', line('', [], { factoryCode: 'F1' }), '仓库不能为空，请修改！'],
  ['nothing', line('', [batch(0)]), '出库数量应大于0，请修改！'],
  ['batches that give it exactly', line(0.3, [batch(0.1), batch(0.2)]), undefined],
  ['batches that give less', line(6, [batch(2)]), undefined],
  ['batches that give more', line(6, [batch(3), batch(4)]), '批次数量超过本次出库数量，请修改！'],
  ['a second batch without a number', line(6, [batch(3), batch(0, { batchNo: '' })]), '第2个批次号不能为空，请修改！'],
  ['a batch of which nothing leaves', line(6, [batch('-1'), batch(9)]), '第1个批次数量应大于0，请修改！'],
  ['as many pieces as the batch gives', line(1, [batch(1, serials(1, ''))]), undefined],
  ['more pieces than the batch gives', line(1, [batch(1, serials(1, '', 1))]), '第1个批次关联序列号数量大于批次数量，请修改！'],
])('fault of a line with %s', (_, work, fault) => {
  expect(workLineFault(commandOf(work))).toBe(fault && `物料编码M-1${fault}`)
})

// The batches total 3 of 6 and are otherwise valid, so only the confirmation rule can fail. It is
// not among the default rules, hence the second expectation.
test('the first unconfirmed batch is reported if batches have to be confirmed', () => {
  const work = commandOf(line(6, [batch(1, { checkoutResult: '1' }), batch(2)]))
  expect(workLineFault(work, [...batchRules, confirmedRule])).toBe('物料编码M-1第2个批次号没有扫码确认，请进行扫码确认！')
  expect(workLineFault(work)).toBeUndefined()
})

// The first three lines lack a place too, yet 0 and 7 are reported for their quantity. Only 6,
// exactly what is left, gets as far as the place rules.
test('the quantity of a scanned material is checked before its place', () => {
  expect(scanOutLineFault(commandOf(line(0, [], {})))).toBe('本次出库数量应大于0，请修改！')
  expect(scanOutLineFault(commandOf(line(7, [], {})))).toBe('本次出库数量大于可用库存数，请修改！')
  expect(scanOutLineFault(commandOf(line(6, [], {})))).toBe('厂别不能为空，请修改！')
  expect(scanOutLineFault(commandOf(line(6, [], { factoryCode: 'F1' })), combinedPlaceRules)).toBe('厂别和仓库不能为空，请修改！')
  expect(scanOutLineFault(commandOf(line(6, [batch(7)])))).toBe('批次数量超过本次出库数量，请修改！')
})
