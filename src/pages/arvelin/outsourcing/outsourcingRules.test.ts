/*
 * Checks the rules that decide how an order is counted and how issued quantity, loss rate and
 * expected quantity are derived and limited. The counting rule depends on the tenant, which the
 * tests supply through the stored userInfo, while the other rules work on the figures passed to
 * them.
 */
import { afterEach, expect, test } from 'vitest'
import { storage } from '@/kit/storage'
import {
  computeLossRate,
  computeQuantity,
  countingOf,
  issuableQuantity,
  lossAfter,
  placesOf,
  areFilledIn,
  validLossRateMinAndMax,
  type Counting,
} from './outsourcingRules'
import type { OrderTraits } from './records'

// A leftover tenant would change what countingOf returns in a later test.
afterEach(() => storage.remove('userInfo'))

test.each<[subIndustryItem: string, order: OrderTraits, counting: Counting]>([
  ['B', { byPacket: 1, processType: '2' }, 'packets'],
  ['B', { byPacket: 0, processType: '2' }, 'loss'],
  ['B', { byPacket: null, processType: '0' }, 'plain'],
  ['A', { byPacket: 1, processType: '2' }, 'plain'],
])('a tenant of sub-industry %s counts %o by %s', (subIndustryItem, order, counting) => {
  storage.set('userInfo', { tenantVO: { subIndustryItem } })
  expect(countingOf(order)).toBe(counting)
})

// A loss of 150 percent would give 100 × (100 − 150) / 100 = −50, which is raised to 0. An empty
// issued quantity counts as 0 and returns a rate of 0 before anything is divided by it.
test.each([
  [computeQuantity(5, 100), 95],
  [computeQuantity('10', '200'), 180],
  [computeQuantity(0, 1234567), 999999.999999],
  [computeQuantity(150, 100), 0],
  [computeLossRate(95, 100), 5],
  [computeLossRate(120, 100), 0],
  [computeLossRate(2, 3), 33.333333],
  [computeLossRate(5, ''), 0],
  [validLossRateMinAndMax('100.5'), 100],
  [validLossRateMinAndMax(''), 0],
])('loss rates and quantities stay within their bounds: %s', (actual, expected) => expect(actual).toBe(expected))

test('each of issued quantity, loss rate and expected quantity follows from the others', () => {
  const loss = { issued: 100, lossRatio: 10, expected: '' }
  expect(lossAfter.issued(loss)).toEqual({ issued: 100, lossRatio: 10, expected: 90 })
  expect(lossAfter.expected({ ...loss, expected: '80' })).toEqual({ issued: 100, lossRatio: 20, expected: 80 })
  expect(lossAfter.lossRatio({ ...loss, lossRatio: '' })).toEqual({ issued: 100, lossRatio: 0, expected: 100 })
  // Without an issued quantity the old 93 no longer follows from anything, so it is emptied.
  expect(lossAfter.lossRatio({ issued: '', lossRatio: '7', expected: 93 })).toEqual({ issued: '', lossRatio: 7, expected: '' })
  // The missing rate comes from the two quantities: (100 − 60) / 100 is 40 percent.
  expect(lossAfter.issued({ issued: 100, lossRatio: '', expected: 60 })).toEqual({ issued: 100, lossRatio: 40, expected: 60 })
  // A loss rate of 0 counts as filled in.
  expect(lossAfter.issued({ issued: 100, lossRatio: 0, expected: 60 })).toMatchObject({ lossRatio: 0, expected: 100 })
})

// Digits are cut, not rounded, so 1.9999999 does not become 2, and 0.0000001 is cut to 0 and
// therefore left empty.
test.each([
  ['1.1234567', '1.123456'],
  ['1.9999999', '1.999999'],
  ['123456789', '99999999.999999'],
  ['0.0000001', ''],
  ['-3', ''],
  ['', ''],
  ['12.5', '12.5'],
])('%s is issued as "%s"', (typedQuantity, expected) => expect(issuableQuantity(typedQuantity)).toBe(expected))

test('figures keep their number of decimal places, and get six if they have none', () => {
  expect([12.25, '40.5', 12, '', undefined].map(placesOf)).toEqual([2, 1, 6, 6, 6])
  // The text '0' is truthy, so only its conversion to a number rejects it.
  expect([{ a: 1, b: '2' }, { a: 1, b: '0' }, { a: '' }].map(areFilledIn)).toEqual([true, false, false])
})
