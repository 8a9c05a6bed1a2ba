/*
 * Checks the messages for a single entry and for a choice of batches, above all which fault wins
 * when several apply. The cases vary valid input and use a mocked excess check. Undefined means
 * that the usual rules found nothing, while an empty text means that the excess check allowed the
 * quantity and ended the checking.
 */
import { expect, test, vi } from 'vitest'
import type { StockOutType } from '../../service'
import { editionWithProposals } from './edition'
import { batchRules, choiceFault, entryFault, quantityRules, type IssueEntry } from './rules'

/**
 * Of the 8 still to issue, other entries take 3, so 5 is the largest quantity that fits.
 */
const need = {
  stockOutQuantity: 10,
  alreadyStockOutQuantity: 2,
  waitOutQuantity: 8,
  waitOutAuxiliaryQuantity: 4,
  otherEntriesQuantity: 3,
}
/**
 * The quantity lies exactly on both limits, 5 in stock and 5 + 3 = 8 to issue, so one more unit
 * breaks them.
 */
const validEntry: IssueEntry = {
  batchNo: 'P1',
  quantity: 5,
  auxiliaryQuantity: 0,
  auxiliaryUnitCode: 'BOX',
  availableQuantity: 5,
  need,
}

/** Mock of a service that allows this excess percentage. */
function serviceAllowing(percent?: number | string, verifyPassed = false) {
  const verifyOverInOutQuantity = vi.fn(async () => ({ code: 200, msg: '', data: { percent, verifyPassed } }))
  return { verifyOverInOutQuantity }
}
const tooMany = '当前出库数量已超出申请出库数量的比例10%,请重新填写'

// Some cases break several rules to fix their order: quantity 6 with no stock exceeds both limits,
// and the limit of the line is reported first. A null stock must fail like one that is too small.
test.each<[fault: string | undefined, changes: Partial<IssueEntry>, rules?: typeof batchRules]>([
  [undefined, {}],
  ['请填写批次号', { batchNo: '', quantity: 0 }, batchRules],
  ['数量需大于0', { quantity: '', auxiliaryQuantity: '', availableQuantity: 0 }],
  ['辅数量需大于0', { quantity: 99, auxiliaryQuantity: '' }],
  ['辅数量需大于0', { auxiliaryQuantity: -1 }],
  [undefined, { auxiliaryQuantity: '', auxiliaryUnitCode: '' }],
  ['本次出库数量不可大于待出库数量', { quantity: 6, availableQuantity: 0 }],
  ['本次出库数量不可大于可出库库存数量', { availableQuantity: 4 }],
  ['本次出库数量不可大于可出库库存数量', { availableQuantity: null }],
])('an entry: %s', async (fault, changes, rules = quantityRules) => {
  expect(await entryFault(rules, { ...validEntry, ...changes }, 'shipment', serviceAllowing())).toBe(fault)
})

// Quantity 99 exceeds both the line and the stock of 5, so an empty result shows that an allowed
// excess skips both limits. Zero percent hands the decision back to those limits, whereas a
// missing percentage leaves it to verifyPassed.
test.each<[name: string, type: StockOutType, service: ReturnType<typeof serviceAllowing>, fault: string | undefined]>([
  ['is no matter elsewhere', 'shipment', serviceAllowing(10, true), '本次出库数量不可大于待出库数量'],
  ['is decided by the tenant alone', 'producePicking', serviceAllowing(10, true), ''],
  ['may be refused', 'producePicking', serviceAllowing(10), tooMany],
  ['is not allowed at 0 percent', 'producePicking', serviceAllowing(0, true), '本次出库数量不可大于待出库数量'],
  ['is not allowed at "0.00" percent', 'producePicking', serviceAllowing('0.00', true), '本次出库数量不可大于待出库数量'],
  ['is decided alone where no percentage is said', 'producePicking', serviceAllowing(undefined, true), ''],
])('to issue more than was asked for %s', async (_, type, service, fault) => {
  expect(await entryFault(quantityRules, { ...validEntry, quantity: 99 }, type, service)).toBe(fault)
  if (type === 'producePicking')
    expect(service.verifyOverInOutQuantity).toHaveBeenCalledWith({
      compareQuantity: 10,
      stockQuantity: 2 + 3 + 99,
      type: 'PRODUCTION_OUT',
    })
})

const total = '所有选择批次的本次出库数量合计不可大于需出库数量'
// Rows are checked in order, so the excess of P1 is reported before the zero quantity of P2,
// although the quantity rule comes first within a row. For the total, 4 + 4 = 8 still fits and 4 +
// 5 = 9 does not.
test.each<[fault: string | undefined, quantities: [quantity: number, auxiliary: number | '', available: number][]]>([
  [undefined, []],
  [
    undefined,
    [
      [4, 0, 4],
      [4, 1, 9],
    ],
  ],
  [
    '批次号【P2】数量需大于0',
    [
      [4, 1, 4],
      [0, '', 0],
      [9, 1, 1],
    ],
  ],
  ['批次号【P1】辅数量需大于0', [[4, '', 1]]],
  [
    '批次号【P1】本次出库数量不可大于批次的可出库库存数量',
    [
      [9, 1, 1],
      [0, 1, 1],
    ],
  ],
  [
    total,
    [
      [4, 1, 4],
      [5, 1, 9],
    ],
  ],
])('a choice of batches: %s', async (fault, quantities) => {
  const selectedRows = quantities.map(([quantity, auxiliaryQuantity, availableQuantity], at) => {
    const batchNo = `P${at + 1}`
    return { key: batchNo, stockOutBatchNoStockId: '', batchNo, quantity, auxiliaryQuantity, availableQuantity }
  })
  const findFault = (type: StockOutType, service = serviceAllowing()) =>
    choiceFault(
      selectedRows,
      { auxiliaryUnitCode: 'BOX' },
      { ...need, otherEntriesQuantity: 0 },
      editionWithProposals,
      type,
      service,
    )
  expect(await findFault('shipment')).toBe(fault)
  // An allowed excess lifts only the limit on the total, since a faulty row is returned before the
  // service is asked.
  if (fault === total) expect(await findFault('producePicking', serviceAllowing(10, true))).toBe('')
})
