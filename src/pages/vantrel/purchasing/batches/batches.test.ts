/*
 * Checks the rules for batches and the functions that write batches, quantities and numbers to a
 * line, without a screen or a service. The helpers build small batches and lines, which the
 * functions change in place, so the tests look at the line afterwards.
 */
import { expect, test } from 'vitest'
import { inOrderUnits, applyDeliveredQuantity } from '@/business/purchasing/deliveredQuantity'
import { withinOverCharge } from '@/business/purchasing/quantities'
import type { ArrivalBatch, ArrivalLine } from '@/business/purchasing/records'
import { firstFailure } from '@/utils/rules'
import { batchesRules, batchRules, newBatch, setBatches, trimmedBatch } from './batches'
import { correctBatches } from './arrivalChecks'
import { assignNumbers, countMissingNumbers } from './numbering'

/**
 * The quantity of 1 satisfies the quantity rule, so a case about numbers fails for its number
 * alone.
 */
const batch = (batchNo: string, quantity: ArrivalBatch['quantity'] = 1): ArrivalBatch => ({ ...newBatch(batchNo), quantity })
/**
 * The cast allows lines with just the fields a test needs. Batch control is on unless a test
 * overrides it.
 */
const line = (fields: Partial<ArrivalLine>) => ({ id: '1', itemCode: 'A', batchControl: 1, ...fields }) as ArrivalLine

test.each<[numbers: string[], fault: string | undefined]>([
  [[], '请填写批次号相关信息'],
  [['P1', ''], '已填写部分批次号，其他批次号都不可为空'],
  [['P1', 'P2', 'P1'], '批次号不可重复'],
  [['', ''], undefined],
])('rules for all batches of a line: %j', (numbers, fault) =>
  expect(
    firstFailure(
      batchesRules,
      numbers.map(number => batch(number)),
    ),
  ).toBe(fault),
)

// An empty quantity counts as 0, ` P1 ` equals `P1` once trimmed, and two batches without a number
// are no duplicates.
test.each<[added: ArrivalBatch, fault: string | undefined]>([
  [batch('P2', ''), '数量需大于0'],
  [batch('P2', '0'), '数量需大于0'],
  [batch(' P1 '), '批次号不可重复'],
  [batch(''), undefined],
])('rules for a batch added beside P1: %j', (added, fault) =>
  expect(firstFailure(batchRules, { batch: trimmedBatch(added), others: [batch('P1'), batch('')] })).toBe(fault),
)

test('the quantity of a line is the total of its batches, in both units', () => {
  const arrivalLine = line({ convertCoefficient: '10', unitMeasure: 2, convertShipQuantity: 5 })
  const property = { projectCode: 'F', projectValue: 'L1' }
  // The total replaces the former 5. It is exactly 0.3, where plain floating point would give
  // 0.30000000000000004, and the coefficient of 10 turns it into 3.
  setBatches(arrivalLine, [{ ...batch('P1', '0.1'), batchNoPropertyItemList: [property] }, batch('P2', 0.2)], inOrderUnits)
  expect(arrivalLine).toMatchObject({ batchNo: 'P1,P2', convertShipQuantity: 0.3, shipQuantity: 3 })
  expect(arrivalLine.batchNoInfoList![0]).toMatchObject({
    quantity: 0.1,
    batchNoPropertyItemList: [{ ...property, itemCode: 'A', batchNo: 'P1', fSort: 1 }],
  })
})

test.each([
  ['as delivered', 110, 100],
  ['otherwise', '105', '105'],
])('correcting the batches of a line that was counted %s', (_, countedQuantity, arrivalQuantity) => {
  // 110 equals the announced quantity, so it counts as unedited and becomes the new total of 60 +
  // 40 = 100. 105 was entered by the user and stays.
  const arrivalLine = line({
    convertShipQuantity: 110,
    arrivalQuantity: countedQuantity,
    batchNoInfoList: [batch('P1', 60), batch('P2', 50)],
  })
  correctBatches(arrivalLine, [batch('P1', 60), batch('P2', 40)])
  expect(arrivalLine).toMatchObject({ arrivalQuantity, convertShipQuantity: 110 })
})

const byMaterial = ({ itemCode }: ArrivalLine) => itemCode
const byLine = ({ id }: ArrivalLine) => id
test.each([
  { by: byMaterial, items: ['A', 'A', 'B'], has: [], needed: 2, numbers: ['N1', 'N1', 'N2'] },
  { by: byMaterial, items: ['A', 'A', 'B'], has: ['P1,P2'], needed: 1, numbers: ['P1,P2', 'P1', 'N1'] },
  { by: byLine, items: ['A', 'A', 'B'], has: ['P1'], needed: 2, numbers: ['P1', 'N1', 'N2'] },
])('lines of $items with the numbers $has need $needed new ones', ({ by, items, has, needed, numbers }) => {
  // In the second case the first line has `P1,P2`. The other line of material A takes the first of
  // these, so just B needs a new number.
  const lines = items.map((itemCode, at) => line({ id: `${at}`, itemCode, batchNo: has[at] }))
  // Neither of these needs a number: one has no batch control, the other already has a batch, even
  // though that batch is unnumbered.
  const others = [
    line({ id: 'x', itemCode: 'C', batchControl: 0 }),
    line({ id: 'y', itemCode: 'D', batchNoInfoList: [batch('')] }),
  ]
  expect(countMissingNumbers([...lines, ...others], by)).toBe(needed)
  // Hands over exactly as many numbers as were counted, so counting and assigning must agree.
  assignNumbers([...lines, ...others], ['N1', 'N2'].slice(0, needed), by)
  expect(lines.map(({ batchNo }) => batchNo)).toEqual(numbers)
  expect(others.map(({ batchNo }) => batchNo)).toEqual([undefined, undefined])
})

test.each([
  ['110', 2, 110],
  ['111', 2, ''],
  ['110.009', 2, 110],
  ['110.1', 0, 110],
])('%s typed with %d decimals, 100 open and 10 more allowed: %j', (typed, unitMeasure, expected) => {
  // The limit is 100 + 10 = 110. Decimals are cut before the rule is applied, so 110.009 passes as
  // 110, while 111 breaks the rule and clears the field.
  const rules = () => [withinOverCharge(() => 'too much')]
  const delivered = line({ convertShipQuantity: typed, unitMeasure, syQty: '100', overChargeQty: '10' })
  applyDeliveredQuantity(delivered, { ...inOrderUnits, rules })
  expect(delivered.convertShipQuantity).toBe(expected)
})
