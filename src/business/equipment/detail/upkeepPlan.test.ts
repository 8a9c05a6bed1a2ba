/*
 * Checks `upkeepPlan` with missing, empty, single and several plans.
 */
import { expect, test } from 'vitest'
import { upkeepPlan } from './upkeepPlan'

test('the only plan of a device is used, and the user selects one of several', () => {
  // Id 0 proves that a plan counts even if its id is falsy.
  const [monthly, yearly] = [{ id: 0 }, { id: 8 }]
  expect([undefined, null, [], [monthly], [monthly, yearly]].map(upkeepPlan)).toEqual([
    undefined,
    undefined,
    undefined,
    monthly,
    'ask',
  ])
})
