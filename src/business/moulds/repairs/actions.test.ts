/*
 * Checks which buttons `actionsFor` gives to requesters and repairers in the states of an order,
 * with the user "7" and the button texts joined by ",".
 */
import { expect, test } from 'vitest'
import { actionsFor, repairerActions, requesterActions } from './actions'

// Ids come as numbers and as strings.
test.each([
  ['1', '编辑', '编辑'],
  ['2', '撤回', ''],
  ['3', '撤回', ''],
  ['4', '', ''],
  ['5', '验收', ''],
  ['6', '', ''],
  ['7', '', ''],
])('in state %s the requester has the actions "%s", and others "%s"', (repairStatus, own, others) => {
  // The numeric 7 has to match the user id "7". "编辑" has no user condition, so in state "1" others
  // get it too.
  const actions = (applyRepairUser?: number) => actionsFor(requesterActions, { id: 1, repairStatus, applyRepairUser }, '7').join()
  expect([actions(7), actions(8), actions()]).toEqual([own, others, others])
})

test.each([
  ['1', '', '', ''],
  ['2', '维修,接取', '维修', ''],
  ['3', '维修', '维修', ''],
  ['4', '维修', '维修', ''],
  ['5', '', '', ''],
])(
  'in state %s a repairer has the actions "%s" on an unclaimed repair, "%s" on their own one, and "%s" on any other',
  (repairStatus, unclaimed, own, others) => {
    const actions = (repairBy: number | string | null) =>
      actionsFor(repairerActions, { id: 1, repairStatus, repairBy }, '7').join()
    // Both null and an empty string count as unclaimed, so "接取" shows for either in state "2".
    expect([actions(null), actions(''), actions(7), actions(8)]).toEqual([unclaimed, unclaimed, own, others])
  },
)
