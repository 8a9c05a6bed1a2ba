/*
 * Checks the rules for quantities of material without a screen or a service. `rowOf` builds a row
 * from a material of which 10 are needed, and each test overrides the fields that matter to it.
 * The tests follow a quantity from its proposal through typing or a number of sets to the final
 * check and the request. `takeQuantity` and `takeSets` change the rows they get, so the tests read
 * the quantity from the row afterwards.
 */
import { expect, test } from 'vitest'
import { isWanted, materialRow, materialRows, pickRequest, requestFault, takeQuantity, takeSets } from './materials'
import type { RouteMaterial } from './service'

const task = { id: '1', productionOrderCode: 'T#10', productCode: 'P1', routeCode: 'R1', processCode: 'P10', orderCode: 'T' }
/**
 * Two decimals for the main unit and none for the auxiliary one. One main unit is 0.05 auxiliary
 * units, and a product takes 0.1.
 */
const kilograms = { meteringUnitMeasure: 2, unitMeasure: '0', coefficient: '0.05', unitUsage: '0.1' }
const rowOf = (fields: Partial<RouteMaterial> = {}, quantity?: number | string) => {
  const entry = materialRow({ matCode: 'M1', matName: '钢板', demandQty: 10, commitQty: 0, ...kilograms, ...fields })
  // Only undefined keeps the proposed quantity. An empty string is passed on, as it stands for a
  // cleared field.
  return quantity === undefined ? entry : { ...entry, quantity }
}
const request = (entry: ReturnType<typeof rowOf>, mayExceed = false) =>
  pickRequest(task, [entry], { isChecked: false, mayExceed })
const tooMuch = '申请领料数量不能超过需求数量减已提交领料数量，请重新填写'

// In the first case 10.5 - 0.3 = 10.2 is open, and 10.2 * 0.05 = 0.51 is rounded to 1 auxiliary
// unit. The second would give 0.19999999999999998 without decimal arithmetic, and a unit without
// stated decimals is sent with six. In the last, more was requested than needed, so 0 is proposed
// instead of -2.
test.each<[Partial<RouteMaterial>, proposed: number, sent: string, auxiliary: number]>([
  [{ demandQty: '10.500000', commitQty: '0.300000' }, 10.2, '10.20', 1],
  [{ demandQty: 0.3, commitQty: 0.1, meteringUnitMeasure: null }, 0.2, '0.200000', 0],
  [{ demandQty: 7, commitQty: null, meteringUnitMeasure: '0', unitMeasure: null }, 7, '7', 0.35],
  [{ demandQty: 10, commitQty: 12 }, 0, '0.00', 0],
])('of %o %d is proposed', (fields, proposed, sent, auxiliary) => {
  const entry = rowOf(fields)
  expect(entry.quantity).toBe(proposed)
  expect(request(entry).detailList[0]).toMatchObject({ applyPickQty: sent, auxiliaryUnitQty: auxiliary })
})

// Rounding comes before the checks: 9.999 becomes 10 and passes, while 0.001 becomes 0 and is
// refused. An empty field is no fault while typing; `requestFault` reports it on submission.
test.each([
  ['', '', undefined],
  ['9.999', 10, undefined],
  ['0.001', '', 'M1申请领料数量需大于0，请重新填写'],
  ['10.01', '', `M1${tooMuch}`],
])('of 10 that are needed, typing "%s" requests "%s"', (typed, taken, fault) => {
  const entry = rowOf({}, typed)
  expect(takeQuantity(entry, false)).toBe(fault)
  expect(entry.quantity).toBe(taken)
})

test('users who may exceed the plan can request more, and the request says so', () => {
  const entry = rowOf({}, '10.01')
  expect(takeQuantity(entry, true)).toBeUndefined()
  expect(requestFault([entry], true)).toBeUndefined()
  // 10.01 of 10 makes a "quotaPick". The same user gets a "billPick" for the proposed 10, since
  // the permission alone does not change the type.
  const pickTypes = [entry, rowOf()].map(each => request(each, true).pickType)
  expect(pickTypes).toEqual(['quotaPick', 'billPick'])
})

test.each([
  ['2.500000', '0.5'],
  ['2.170000', '0.434'],
])('anyone can request the last of %s boxes, which is rounded up to a whole one', (demandQty, unitUsage) => {
  const boxes = { demandQty, meteringUnitMeasure: 0, unitUsage }
  // The first three rows reach 3 in different ways: as proposal, by typing, and by 5 sets, which
  // take 2.5 or 2.17 boxes. Four boxes are more than the proposal and are refused.
  const [proposed, typed, matched, more] = [rowOf(boxes), rowOf(boxes, '3'), rowOf(boxes), rowOf(boxes, '4')]
  expect(takeQuantity(typed, false)).toBeUndefined()
  expect(takeSets([matched], 5, false)).toEqual([])
  for (const entry of [proposed, typed, matched]) {
    expect(entry.quantity).toBe(3)
    expect(requestFault([entry], false)).toBeUndefined()
  }
  // Three boxes exceed the exact need in both cases, but only a user who may exceed the plan sends
  // that as a "quotaPick".
  expect([false, true].map(mayExceed => request(proposed, mayExceed).pickType)).toEqual(['billPick', 'quotaPick'])
  expect(takeQuantity(more, false)).toBe(`M1${tooMuch}`)
})

test('a part of a box is requested as a whole one, and rounding errors of a service do not count as a need', () => {
  const boxes = (commitQty: number) => rowOf({ demandQty: '4.170000', commitQty, meteringUnitMeasure: 0 })
  // Of 4.17 boxes, 0.17 are open after 4 and still take a whole box. After 5 nothing is open.
  expect([0, 4, 5].map(commitQty => boxes(commitQty).quantity)).toEqual([5, 1, 0])
  expect(requestFault([boxes(4)], false)).toBeUndefined()
  // The open 0.000008 is treated as a rounding error. Rounding it up would ask for a whole box.
  const exact = rowOf({ demandQty: '4.000008', commitQty: 4, meteringUnitMeasure: 0 })
  expect([boxes(4), boxes(5), exact].map(isWanted)).toEqual([true, false, false])
})

// The parts of each case add up to the sets of the whole plan, so the last part must take exactly
// what is left. For the last case, 20 * 0.3333 = 6.666 is rounded up to 6.67 four times, which
// leaves 33.33 - 26.68 = 6.65.
test.each([
  ['pieces', { demandQty: 4, unitUsage: '0.4', meteringUnitMeasure: 0 }, [3, 7], [2, 2]],
  ['pieces, in small parts', { demandQty: 4, unitUsage: '0.4', meteringUnitMeasure: 0 }, [1, 1, 8], [1, 1, 2]],
  ['pieces, after small parts', { demandQty: 25, unitUsage: '0.25', meteringUnitMeasure: 0 }, [5, 5, 90], [2, 2, 21]],
  ['kilograms, after small parts', { demandQty: 30.634, unitUsage: '0.3604' }, [1, 1, 83], [0.37, 0.37, 29.9]],
  ['kilograms', { demandQty: 33.33, unitUsage: '0.3333' }, [20, 20, 20, 20, 20], [6.67, 6.67, 6.67, 6.67, 6.65]],
])('a plan that is requested in parts is requested completely: %s', (_, plan, parts, quantities) => {
  let commitQty = 0
  for (const [at, sets] of parts.entries()) {
    const part = rowOf({ ...plan, commitQty })
    expect(takeSets([part], sets, false)).toEqual([])
    expect(part.quantity).toBe(quantities[at])
    // The sum is rounded to two decimals, so that errors of binary addition do not pile up in the
    // requested quantity.
    commitQty = Math.round((commitQty + quantities[at]) * 100) / 100
  }
  const more = rowOf({ ...plan, commitQty: quantities[0] })
  // No plan here covers more than 100 sets, so 110 are refused even though the first part was
  // rounded up.
  expect(takeSets([more], 110, false)).toEqual(['钢板'])
})

const pieces = { demandQty: 100, commitQty: 60, unitUsage: '1.000000', meteringUnitMeasure: 0 }
// In the first case 40 pieces are open, so 45 are refused and the field is cleared. In the last, 7
// sets take 2.8 pieces, rounded up to 3. Only 2 are open, and the quantity is cut to these instead
// of being cleared.
test.each([
  ['pieces', pieces, 45, 45, ''],
  ['as many pieces as were asked for before', pieces, 60, 60, ''],
  ['kilograms', { demandQty: 20, commitQty: 15, unitUsage: 0.02 }, 400, 8, ''],
  // The first request was rounded up.
  ['parts of a piece', { demandQty: 4, commitQty: 2, unitUsage: 0.4, meteringUnitMeasure: 0 }, 7, 3, 2],
])('only users who may exceed the plan get more than is open: %s', (_, fields, sets, all, others) => {
  const entry = rowOf(fields)
  const quantities = [true, false].map(mayExceed => (takeSets([entry], sets, mayExceed), entry.quantity))
  expect(quantities).toEqual([all, others])
})

test('a material that a task lists twice is two rows, each named by its code', () => {
  const rows = materialRows(['M1', 'M2', 'M1'].map(matCode => ({ matCode, demandQty: 1 })))
  // The ids are M1, M2 and M1/1. The message below shows the plain code, not the id with its
  // suffix.
  expect(new Set(rows.map(({ id }) => id)).size).toBe(3)
  rows[2].quantity = ''
  expect(requestFault(rows, false)).toBe('M1申请领料数量不可为空或者0!')
})

test('a number of products takes the material of each, as far as that is open', () => {
  const rows = [
    rowOf(),
    rowOf({ matCode: 'M2', matName: '螺栓', unitUsage: 2 }),
    rowOf({ matCode: 'M3', matName: '轴承', unitUsage: 1.1 }),
  ]
  // Ten products take 1, 20 and 11, and 10 of each material are open. The rows that are refused do
  // not keep the first from being filled.
  expect(takeSets(rows, 10, false)).toEqual(['螺栓', '轴承'])
  expect(rows.map(({ quantity }) => quantity)).toEqual([1, '', ''])
  expect(takeSets(rows, 10, true)).toEqual([])
  expect(rows.map(({ quantity }) => quantity)).toEqual([1, 20, 11])
})

test('nothing is requested without a quantity, or after others have requested it', () => {
  const [empty, zero, late] = [rowOf({}, ''), rowOf({ matCode: 'M2' }, '0.000000'), rowOf({ matCode: 'M3', commitQty: 4 }, 8)]
  // Missing quantities are reported first, and alone. The third row, with 8 where only 6 are open,
  // is named once the others are in order.
  expect(requestFault([late, empty, zero], false)).toBe('M1,M2申请领料数量不可为空或者0!')
  expect(requestFault([rowOf(), late], false)).toBe(`M3${tooMuch}`)
})
