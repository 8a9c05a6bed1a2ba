import { expect, test } from 'vitest'
import { firstFailure } from '@/utils/rules'
import { auxiliaryIn, batchOf, leftOf } from './batch'
import { lineSideFeeding, materialFeeding, plainFeeding, recipeFeeding } from './edition'
import { collectedBy, feedingOf, isOverfed, proposeFeeding } from './propose'

const steel = (batchCount: number | string, itemCode = 'M1') =>
  batchOf({ batchNo: 'B1', batchCount, itemCode, itemName: '钢板', unit: '千克' })
const cartons = batchOf({ batchNo: 'B1', batchCount: 50, itemCode: 'M1', itemName: '纸箱', unit: '个' })
const placesOf = (unitName?: string) => (unitName === '千克' ? 2 : 0)
const beyond = '投入数量已超出计划用量，不允许投料！'

test.each([
  // As much as the task still needs, or all there is.
  [plainFeeding, steel(50), [10, 0], false, { quantity: 10, isCut: true }],
  [plainFeeding, steel('8.000000'), [10, 0], false, { quantity: 8, isCut: false }],
  [plainFeeding, steel(50), ['100.000000', 69.744], false, { quantity: 30.26, isCut: true }],
  [plainFeeding, steel(50), undefined, true, { quantity: 50, isCut: false }],
  // What is left of the plan is less than its unit can say.
  [plainFeeding, steel(50), [10, 9.996], false, '钢板物料已投满！'],
  [plainFeeding, steel(50), [10, 9.996], true, beyond],
  [materialFeeding, steel(50), [10, 12], false, '钢板物料已投满！'],
  // Of the last carton that is needed, a whole one goes in.
  [plainFeeding, cartons, [4.17, 4], true, { quantity: 1, isCut: true }],
  [recipeFeeding, cartons, ['0.400000', 0], false, { quantity: 1, isCut: true }],
  [plainFeeding, cartons, [4.17, 5], true, beyond],
  [plainFeeding, cartons, ['4.004000', 4], false, '纸箱物料已投满！'],
  [recipeFeeding, steel(50), [10, 10], true, '钢板物料已投满！'],
  [lineSideFeeding, steel(50), [10, 12], false, { quantity: 0, isCut: true }],
  [lineSideFeeding, steel(50), [10, 12], true, beyond],
  // Nothing is left of it, or nobody needs it.
  [plainFeeding, steel('0.0000', 'M9'), [10, 0], false, '！此批次码数量为0！'],
  [plainFeeding, steel(5, 'M9'), [10, 0], false, '未找到对应物料，请确认批次码！'],
  [recipeFeeding, steel(0, 'M9'), [10, 0], false, '未找到物料，请确认批次码！'],
  [recipeFeeding, steel(0), undefined, false, '！此批次码数量为0！'],
] as const)('a scanned batch %#', (edition, batch, plan, isFixed, expected) => {
  const lines = plan && [{ productCode: 'M1', needQuantity: plan[0], feedingQuantity: plan[1] }]
  const proposal = proposeFeeding([batch], { lines, isFixed, waiting: [], placesOf }, edition.batchRules)
  expect(proposal).toEqual(typeof expected === 'string' ? expected : { batch, left: batch.quantity, ...expected })
})

test('of several materials the first one of the task is fed, and what is collected counts', () => {
  const found = [steel(20, 'M2'), steel(30)]
  const lines = ['M1', 'M2'].map(productCode => ({ productCode, needQuantity: 100, feedingQuantity: 60 }))
  const waiting = [
    { productCode: 'M1', productBatchNo: 'B1', feedingQuantity: 25 },
    { productCode: 'M1', productBatchNo: 'B2', feedingQuantity: 12 },
  ]
  const propose = (collected: typeof waiting) =>
    proposeFeeding(found, { lines, isFixed: true, waiting: collected, placesOf }, recipeFeeding.batchRules)
  expect(propose([])).toEqual({ batch: found[1], quantity: 30, left: 30, isCut: false })
  expect(propose(waiting)).toEqual({ batch: found[1], quantity: 3, left: 5, auxiliaryLeft: 0, isCut: true })
})

test('as much as is proposed can be fed, however finely the plan is reckoned', () => {
  const line = { productCode: 'M1', needQuantity: '33.336667', feedingQuantity: 0 }
  const { rest } = feedingOf([steel(90)], { lines: [line], waiting: [], isFixed: true, placesOf })
  const own = (feedingQuantity: number) => [{ unit: '千克', feedingQuantity }]
  expect([rest, isOverfed(line, own(rest), placesOf), isOverfed(line, own(33.35), placesOf)]).toEqual([33.34, false, true])
  // Nor does what it got so keep others from being fed.
  expect(isOverfed({ ...line, feedingQuantity: rest }, [], placesOf)).toBe(false)
})

test('a material on several lines goes to one that still needs it', () => {
  const lines = [100, 60, 0].map(feedingQuantity => ({ productCode: 'M1', needQuantity: 100, feedingQuantity }))
  const waiting = [40, 30].map(feedingQuantity => ({ productCode: 'M1', productBatchNo: 'B2', feedingQuantity }))
  const to = { lines, waiting, isFixed: true, placesOf }
  expect(feedingOf([steel(90)], { ...to, waiting: [] })).toMatchObject({ line: lines[1], rest: 40 })
  expect(feedingOf([steel(90)], to)).toMatchObject({ line: lines[2], rest: 70 })
  expect([...collectedBy(to).values()]).toEqual([[], [waiting[0]], [waiting[1]]])
})

test.each([
  [plainFeeding, 2.345, 1, '投料数量最多2位小数！'],
  [recipeFeeding, '2.30', 1, undefined],
  [materialFeeding, 2, '1.5', '辅单位数量请输入整数！'],
  [lineSideFeeding, 2.345, 1, '投料数量最多2位小数！'],
  // All there is can go in, however it was counted.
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
  const feeding = feedingOf([batch], { waiting: [], isFixed: true, placesOf })
  expect(firstFailure(edition.entryRules, { ...feeding, quantity, auxiliaryQuantity, isCollected: false })).toBe(fault)
})

type Collected = [] | [quantity: number, pieces: number]
test.each<[pieces: number | undefined, coefficient: number | undefined, Collected, part: unknown, expected: number]>([
  [6, 0.05, [], '100', 6],
  [6, 0.05, [], '70', 4],
  [6, undefined, [], 50, 3],
  [undefined, 0.05, [], 100, 5],
  // All parts together have as many as the whole, whatever each is rounded to.
  [5, 0.05, [70, 4], 30, 1],
  [undefined, 0.05, [70, 4], 30, 1],
  [5, 0.05, [60, 4], 39, 1],
  [5, 0.05, [70, 6], 30, 0],
])('a part of a batch has its part of the auxiliary quantity: %#', (pieces, coefficient, collected, part, expected) => {
  const batch = batchOf({ batchCount: 100, subUnit: '件', auxiliaryStockQuantity: pieces, coefficient })
  const [feedingQuantity, subFeedingQuantity] = collected
  const waiting = collected.length ? [{ feedingQuantity, subFeedingQuantity }] : []
  expect(auxiliaryIn({ batch, ...leftOf(batch, waiting, placesOf) }, part, placesOf)).toBe(expected)
})
