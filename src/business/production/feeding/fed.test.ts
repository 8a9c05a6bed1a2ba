/*
 * Checks on hand-written task details how the way of feeding is chosen and named, which batches
 * count as fed, and how a request with a lost answer is settled. For the latter, the ids of the
 * feedings before the request are collected first, and the sent batches are then matched with what
 * the later detail has in addition.
 */
import { expect, test } from 'vitest'
import type { FedBatch } from '@/api/production'
import type { FeedingDetail } from '../records'
import { findFedBatches, feedingIds } from './booked'
import { fedBatches, feedingName, isFedAtAll, isFedIfNeeded, offeredModes } from './fed'

const batch = { id: '1', productBatchNo: 'B1' }
/**
 * One way is offered and feeding is required ('0'), so neither isFedAtAll nor isFedIfNeeded is
 * true by default and both depend on the batches alone.
 */
const system = { processInputMaterial: '1', noFeeding: '0' } as const
const planned = (detailList: object[]) => [{ productCode: 'M1', detailList }]

test.each<[string, FeedingDetail, string, isFed: boolean]>([
  ['records, with the batches of its plan', { orderFlag: '1', detailList: [batch] }, '仅记录', true],
  ['records, with batches of their own', { orderFlag: '1', recordDetailList: [batch], detailList: [] }, '仅记录', true],
  ['has not recorded any', { orderFlag: '1', detailList: [] }, '仅记录', false],
  ['follows its process', { inputType: 'processInputMaterial', detailList: planned([batch]) }, '工序投料', true],
  ['has got nothing', { inputMaterialControl: '1', inputMaterialType: '1', bomDetailList: planned([]) }, '工单BOM', false],
])('a task that %s', (_, detail, name, isFed) => {
  expect(feedingName(detail)).toBe(name)
  expect([isFedAtAll(system, detail), isFedIfNeeded(system, detail)]).toEqual([isFed, isFed])
  expect(fedBatches(detail)).toEqual(isFed ? [batch] : [])
})

/**
 * Code '1' belongs to bomInputMaterial, which is offered below. With '3', the prescribed way is
 * not among the offered ones, and offeredModes falls back to these.
 */
const fixed = { inputMaterialControl: '1', inputMaterialType: '1' }
test.each<[string, FeedingDetail, string[]]>([
  ['is fed as its process offers', { inputType: '', inputMaterialType: '1' }, ['仅记录', '工单BOM']],
  ['is fed as its order has fixed', fixed, ['工单BOM']],
  ['cannot be fed so', { ...fixed, inputMaterialType: '3' }, ['仅记录', '工单BOM']],
  ['was fed, and goes on in its way', { ...fixed, inputType: 'processInputMaterial' }, ['工序投料']],
])('a task that %s', (_, detail, expected) => {
  const offered = offeredModes({ recordInputMaterial: '1', bomInputMaterial: '1' }, detail)
  expect(offered.map(({ name }) => name)).toEqual(expected)
})

const feedingOf = (id: string, productBatchNo: string, feedingQuantity: number | string) => ({
  id,
  productBatchNo,
  feedingQuantity,
})
// A match needs the same batch number and an equal decimal value: '10.000000' stands for 10, but
// the 100 of id 3 does not.
test.each([
  ['both', [feedingOf('1', 'B1', 5), feedingOf('2', 'B1', '10.000000'), feedingOf('3', 'B2', 7)], ['B1', 'B2']],
  ['one', [feedingOf('1', 'B1', 5), feedingOf('2', 'B1', 10)], ['B1']],
  // Feedings and returns by others do not count.
  ['none, but others', [feedingOf('1', 'B1', 5), feedingOf('2', 'B9', 17), feedingOf('3', 'B1', 100)], []],
  ['both, and something else has gone back', [feedingOf('2', 'B1', 10), feedingOf('3', 'B2', 7)], ['B1', 'B2']],
])('after a lost answer, the batches that were fed are recognized: %s', (_, detailList, expected) => {
  // The line has an id of its own and so counts as a feeding too. It is also in the detail before
  // the request, which keeps '9' out of the new ones.
  const detail = (batches: FedBatch[]): FeedingDetail => ({ detailList: [{ id: '9', productCode: 'M1', detailList: batches }] })
  const sentBatches = [feedingOf('', 'B1', 10), feedingOf('', 'B2', 7)].map(entry => ({ ...entry, productCode: 'M1' }))
  const recognized = findFedBatches(sentBatches, feedingIds(detail([feedingOf('1', 'B1', 5)])), detail(detailList))
  expect(recognized.map(({ productBatchNo }) => productBatchNo)).toEqual(expected)
})

test('a fed batch is also recognized if the service adds it to others of the same document', () => {
  const pickTaskNo = 'LL1'
  const detail = (feedingQuantity: number, ...parts: number[]): FeedingDetail => ({
    detailList: [
      {
        productCode: 'M1',
        detailList: [{ ...feedingOf('1', 'B1', feedingQuantity), pickTaskNo }],
        noDtailList: parts.map((part, at) => ({ id: `${at + 1}`, pickTaskNo, feedingQuantity: part })),
      },
    ],
  })
  const sentBatches = [{ ...feedingOf('', 'B1', 10), productCode: 'M1' }]
  // The batch grows from 5 to 15, which equals no sent quantity. Its parts are compared instead:
  // id 1 was there before, and the new id 2 has the 10 that were sent.
  expect(findFedBatches(sentBatches, feedingIds(detail(5, 5)), detail(15, 5, 10))).toEqual(sentBatches)
})
