import { expect, test } from 'vitest'
import { actionsFor, repairerActions, requesterActions } from './actions'

// Ids come as numbers and as texts.
test.each([
  ['1', '编辑', '编辑'],
  ['2', '撤回', ''],
  ['3', '撤回', ''],
  ['4', '', ''],
  ['5', '验收', ''],
  ['6', '', ''],
  ['7', '', ''],
])('at %s the requester can do "%s", others "%s"', (repairStatus, own, others) => {
  const actions = (applyRepairUser?: number) => actionsFor(requesterActions, { id: 1, repairStatus, applyRepairUser }, '7').join()
  expect([actions(7), actions(8), actions()]).toEqual([own, others, others])
})

test.each([
  ['1', '', '', ''],
  ['2', '维修,接取', '维修', ''],
  ['3', '维修', '维修', ''],
  ['4', '维修', '维修', ''],
  ['5', '', '', ''],
])('at %s a repairer can do "%s" while nobody has it, "%s" if it is his, else "%s"', (repairStatus, free, own, others) => {
  const actions = (repairBy: number | string | null) => actionsFor(repairerActions, { id: 1, repairStatus, repairBy }, '7').join()
  expect([actions(null), actions(''), actions(7), actions(8)]).toEqual([free, free, own, others])
})
