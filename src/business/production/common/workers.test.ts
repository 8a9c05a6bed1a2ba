/*
 * Runs a reply keyed by workshop through grouping and then removal of duplicates.
 */
import { expect, test } from 'vitest'
import type { Worker } from '../records'
import { uniqueWorkers, workerGroups } from './workers'

test('a worker of several workshops is listed once, and by number if the name is missing', () => {
  const unnamed = { employeeNo: 7 as unknown as string, name: null as unknown as string }
  const named: Worker = { employeeNo: '8', name: '韩雪' }
  const groups = workerGroups({ 'C1#装配#一': [unnamed, named], C2: [named], C3: null })
  // Only the first "#" separates code from name, and null workers still give a group.
  expect(groups.map(({ code, name }) => [code, name])).toEqual([
    ['C1', '装配#一'],
    ['C2', ''],
    ['C3', ''],
  ])
  // The number stays numeric; only the name made from it is a string.
  expect(uniqueWorkers(groups.flatMap(({ workers }) => workers))).toEqual([{ employeeNo: 7, name: '7' }, named])
})
