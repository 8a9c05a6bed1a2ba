/*
 * Runs scanned batches through the comparison with a plan and checks what is proposed, refused or
 * counted as too much. Each batch is built by batchOf, compared with plan lines and collected
 * batches, and then judged by the rules of an edition. The same batch can get a different answer
 * from another edition, so the tables about rules name one in each row. Rules and rounding are the
 * real ones; only the decimal places of the units are set here.
 */
import { expect, test } from 'vitest'
import { firstFailure } from '@/utils/rules'
import { auxiliaryIn, batchOf, remainingOf } from './batch'
import { lineSideFeeding, materialFeeding, plainFeeding, recipeFeeding } from './edition'
import { batchesByLine, feedingOf, isOverfed, proposeFeeding } from './propose'

/**
 * The default code M1 is the one the plans below ask for, so another code such as M9 makes the
 * batch unplanned.
 */
const steel = (batchCount: number | string, itemCode = 'M1') =>
  batchOf({ batchNo: 'B1', batchCount, itemCode, itemName: '钢板', unit: '千克' })
/**
 * Cartons have no decimal places in placesOf, so an open 0.17 of 4.17 becomes 1.
 */
const cartons = batchOf({ batchNo: 'B1', batchCount: 50, itemCode: 'M1', itemName: '纸箱', unit: '个' })
const placesOf = (unitName?: string) => (unitName === '千克' ? 2 : 0)
const beyond = '投入数量已超出计划用量，不允许投料！'

test.each([
  // As much as the task still needs, or the whole batch.
  [plainFeeding, steel(50), [10, 0], false, { quantity: 10, isCut: true }],
  [plainFeeding, steel('8.000000'), [10, 0], false, { quantity: 8, isCut: false }],
  [plainFeeding, steel(50), ['100.000000', 69.744], false, { quantity: 30.26, isCut: true }],
  [plainFeeding, steel(50), undefined, true, { quantity: 50, isCut: false }],
  // The rest of the plan is too small for the decimals of the unit.
  [plainFeeding, steel(50), [10, 9.996], false, '钢板物料已投满！'],
  [plainFeeding, steel(50), [10, 9.996], true, beyond],
  [materialFeeding, steel(50), [10, 12], false, '钢板物料已投满！'],
  // A part of a carton is rounded up to a whole one.
  [plainFeeding, cartons, [4.17, 4], true, { quantity: 1, isCut: true }],
  [recipeFeeding, cartons, ['0.400000', 0], false, { quantity: 1, isCut: true }],
  [plainFeeding, cartons, [4.17, 5], true, beyond],
  [plainFeeding, cartons, ['4.004000', 4], false, '纸箱物料已投满！'],
  [recipeFeeding, steel(50), [10, 10], true, '钢板物料已投满！'],
  [lineSideFeeding, steel(50), [10, 12], false, { quantity: 0, isCut: true }],
  [lineSideFeeding, steel(50), [10, 12], true, beyond],
  // The batch is empty, or the task does not need it.
  [plainFeeding, steel('0.0000', 'M9'), [10, 0], false, '！此批次码数量为0！'],
  [plainFeeding, steel(5, 'M9'), [10, 0], false, '未找到对应物料，请确认批次码！'],
  [recipeFeeding, steel(0, 'M9'), [10, 0], false, '未找到物料，请确认批次码！'],
  [recipeFeeding, steel(0), undefined, false, '！此批次码数量为0！'],
] as const)('a scanned batch %#', (edition, batch, plan, isFixed, expected) => {
  // A row without a plan leaves lines undefined, which means that the task only records and the
  // whole batch counts as needed.
  const lines = plan && [{ productCode: 'M1', needQuantity: plan[0], feedingQuantity: plan[1] }]
  const proposal = proposeFeeding([batch], { lines, isFixed, collectedBatches: [], placesOf }, edition.batchRules)
  // A refusal comes back as a plain message, a proposal as an object. toEqual ignores undefined
  // properties, so the missing auxiliaryRemaining does not matter here.
  expect(proposal).toEqual(typeof expected === 'string' ? expected : { batch, remaining: batch.quantity, ...expected })
})

test('of several materials, the first one of the plan is fed, less what is already collected', () => {
  // M2 is scanned first but planned second, so the order of the plan has to win.
  const batches = [steel(20, 'M2'), steel(30)]
  const lines = ['M1', 'M2'].map(productCode => ({ productCode, needQuantity: 100, feedingQuantity: 60 }))
  const collectedBatches = [
    { productCode: 'M1', productBatchNo: 'B1', feedingQuantity: 25 },
    { productCode: 'M1', productBatchNo: 'B2', feedingQuantity: 12 },
  ]
  const propose = (collected: typeof collectedBatches) =>
    proposeFeeding(batches, { lines, isFixed: true, collectedBatches: collected, placesOf }, recipeFeeding.batchRules)
  expect(propose([])).toEqual({ batch: batches[1], quantity: 30, remaining: 30, isCut: false })
  // Both collected batches reduce the open 40 of the line to 3, but only B1 is the scanned batch,
  // so 30 - 25 = 5 are left of it. The smaller number is proposed.
  expect(propose(collectedBatches)).toEqual({ batch: batches[1], quantity: 3, remaining: 5, auxiliaryRemaining: 0, isCut: true })
})

test('the proposed quantity can be fed, even if the plan has more decimals than the unit', () => {
  const line = { productCode: 'M1', needQuantity: '33.336667', feedingQuantity: 0 }
  // The open 33.336667 is rounded up to 33.34, slightly more than the plan. The check for
  // overfeeding must round in the same way, or it would refuse the very quantity that was
  // proposed.
  const { needed } = feedingOf([steel(90)], { lines: [line], collectedBatches: [], isFixed: true, placesOf })
  const lineBatches = (feedingQuantity: number) => [{ unit: '千克', feedingQuantity }]
  expect([needed, isOverfed(line, lineBatches(needed), placesOf), isOverfed(line, lineBatches(33.35), placesOf)]).toEqual([
    33.34,
    false,
    true,
  ])
  // The rounded quantity does not count as too much either.
  expect(isOverfed({ ...line, feedingQuantity: needed }, [], placesOf)).toBe(false)
})

test('a material on several lines goes to one that still needs it', () => {
  // The lines still need 0, 40 and 100, so the first one is already full.
  const lines = [100, 60, 0].map(feedingQuantity => ({ productCode: 'M1', needQuantity: 100, feedingQuantity }))
  const collectedBatches = [40, 30].map(feedingQuantity => ({ productCode: 'M1', productBatchNo: 'B2', feedingQuantity }))
  const plan = { lines, collectedBatches, isFixed: true, placesOf }
  expect(feedingOf([steel(90)], { ...plan, collectedBatches: [] })).toMatchObject({ line: lines[1], needed: 40 })
  // The collected 40 fill the second line, so the collected 30 go to the third, which then needs
  // 100 - 30 = 70.
  expect(feedingOf([steel(90)], plan)).toMatchObject({ line: lines[2], needed: 70 })
  expect([...batchesByLine(plan).values()]).toEqual([[], [collectedBatches[0]], [collectedBatches[1]]])
})

test.each([
  [plainFeeding, 2.345, 1, '投料数量最多2位小数！'],
  [recipeFeeding, '2.30', 1, undefined],
  [materialFeeding, 2, '1.5', '辅单位数量请输入整数！'],
  [lineSideFeeding, 2.345, 1, '投料数量最多2位小数！'],
  // The whole batch can be fed, whatever its decimals.
  [lineSideFeeding, 9.999, 0.25, undefined],
])('a quantity %# has no more places than its unit', (edition, quantity, auxiliaryQuantity, fault) => {
  const batch = batchOf({
    batchNo: 'B1',
    batchCount: 9.999,
    itemCode: 'M1',
    unit: '千克',
    subUnit: '件',
    auxiliaryQuantity: 0.25,
  })
  // Without lines there is no planned material, so no plan limits the quantity and the rows differ
  // only in the decimals.
  const feeding = feedingOf([batch], { collectedBatches: [], isFixed: true, placesOf })
  expect(firstFailure(edition.entryRules, { ...feeding, quantity, auxiliaryQuantity, isCollected: false })).toBe(fault)
})

/**
 * Quantity and pieces of a batch collected earlier; empty if there is none.
 */
type Collected = [] | [quantity: number, pieces: number]
// In the first rows the part is taken in proportion: 70 of 100 with 6 pieces gives 4.2, so 4.
// After 70 with 4 pieces, the last 30 get the 1 piece that is left of 5, although their own share
// would be 1.5. If more pieces are collected than the batch has, the result is 0, not negative.
test.each<[pieces: number | undefined, coefficient: number | undefined, Collected, part: unknown, expected: number]>([
  [6, 0.05, [], '100', 6],
  [6, 0.05, [], '70', 4],
  [6, undefined, [], 50, 3],
  [undefined, 0.05, [], 100, 5],
  // The parts add up to the whole, however each is rounded.
  [5, 0.05, [70, 4], 30, 1],
  [undefined, 0.05, [70, 4], 30, 1],
  [5, 0.05, [60, 4], 39, 1],
  [5, 0.05, [70, 6], 30, 0],
])('a part of a batch has its part of the auxiliary quantity: %#', (pieces, coefficient, collected, part, expected) => {
  const batch = batchOf({ batchCount: 100, subUnit: '件', auxiliaryStockQuantity: pieces, coefficient })
  const [feedingQuantity, subFeedingQuantity] = collected
  // An empty tuple must give no part at all, not a part with undefined quantities.
  const parts = collected.length ? [{ feedingQuantity, subFeedingQuantity }] : []
  expect(auxiliaryIn({ batch, ...remainingOf(batch, parts, placesOf) }, part, placesOf)).toBe(expected)
})
