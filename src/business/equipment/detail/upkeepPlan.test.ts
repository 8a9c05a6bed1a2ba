import { expect, test } from 'vitest'
import { upkeepPlan } from './upkeepPlan'

test('a device is kept up by its one plan, and the user says by which of several', () => {
  const [monthly, yearly] = [{ id: 0 }, { id: 8 }]
  expect([undefined, null, [], [monthly], [monthly, yearly]].map(upkeepPlan)).toEqual([
    undefined,
    undefined,
    undefined,
    monthly,
    'ask',
  ])
})
