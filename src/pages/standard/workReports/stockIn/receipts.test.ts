/*
 * Checks the calculations behind the stock receipt form with plain lines and records, without a
 * page or a backend.
 */
import { expect, test } from 'vitest'
import { correctQuantity, linesOf, newLines } from './receipts'

test('a stored quantity can only be increased, and a new one is not empty', () => {
  // The stored quantity wins after rounding: 2.2543 becomes 2.25, which is less than the stored
  // 2.254, so 2.254 stays. 0.001 rounds to 0 and is replaced by 1 without a message, since the
  // input was not empty.
  const cases: [typed: string, stored: number | undefined, quantity: number, fault?: string][] = [
    ['1.256', undefined, 1.26],
    ['1.5', undefined, 1.5],
    ['', undefined, 1, '入库数量已调整为1，请核对'],
    ['0.001', undefined, 1],
    ['-2', undefined, 1, '入库数量不能小于0'],
    ['-2', 12, 12, '入库数量不能小于已经入库数量'],
    ['', 0.5, 0.5, '入库数量不能小于已经入库数量'],
    ['11.99', 12, 12, '入库数量不能小于已经入库数量'],
    ['2.2543', 2.254, 2.254],
    ['13', 12, 13],
  ]
  for (const [typed, storedQuantity, quantity, fault] of cases) {
    const line = { row_id: 'A', productCode: 'A', receiptQuantity: typed, storedQuantity }
    expect(correctQuantity(line), `${typed} of ${storedQuantity}`).toEqual({ quantity, fault })
  }
})

test('a product has one line, unless the service has stored it twice', () => {
  // The second record gets the key A/2, because its product code already occurs before it.
  const storedLines = linesOf([
    { id: 1, productCode: 'A', receiptQuantity: '12.000000' },
    { id: 2, productCode: 'A', receiptQuantity: null },
  ])
  expect(storedLines.map(({ receiptQuantity }) => receiptQuantity)).toEqual([12, 0])
  expect(new Set(storedLines.map(({ row_id }) => row_id)).size).toBe(2)
  expect(newLines(storedLines, [{ itemCode: 'A' }, { itemCode: 'B' }])).toMatchObject([{ productCode: 'B', receiptQuantity: 1 }])
})
