import { expect, test } from 'vitest'
import { isWanted, materialRow, materialRows, pickRequest, requestFault, takeQuantity, takeSets } from './materials'
import type { RouteMaterial } from './service'

const task = { id: '1', productionOrderCode: 'T#10', productCode: 'P1', routeCode: 'R1', processCode: 'P10', orderCode: 'T' }
const kilograms = { meteringUnitMeasure: 2, unitMeasure: '0', coefficient: '0.05', unitUsage: '0.1' }
const row = (found: Partial<RouteMaterial> = {}, quantity?: number | string) => {
  const made = materialRow({ matCode: 'M1', matName: '钢板', demandQty: 10, commitQty: 0, ...kilograms, ...found })
  return quantity === undefined ? made : { ...made, quantity }
}
const request = (made: ReturnType<typeof row>, mayExceed = false) => pickRequest(task, [made], { isChecked: false, mayExceed })
const tooMuch = '申请领料数量不能超过需求数量减已提交领料数量，请重新填写'

test.each<[Partial<RouteMaterial>, proposed: number, sent: string, auxiliary: number]>([
  [{ demandQty: '10.500000', commitQty: '0.300000' }, 10.2, '10.20', 1],
  [{ demandQty: 0.3, commitQty: 0.1, meteringUnitMeasure: null }, 0.2, '0.200000', 0],
  [{ demandQty: 7, commitQty: null, meteringUnitMeasure: '0', unitMeasure: null }, 7, '7', 0.35],
  [{ demandQty: 10, commitQty: 12 }, 0, '0.00', 0],
])('of %o %d is proposed', (found, proposed, sent, auxiliary) => {
  const made = row(found)
  expect(made.quantity).toBe(proposed)
  expect(request(made).detailList[0]).toMatchObject({ applyPickQty: sent, auxiliaryUnitQty: auxiliary })
})

test.each([
  ['', '', undefined],
  ['9.999', 10, undefined],
  ['0.001', '', 'M1申请领料数量需大于0，请重新填写'],
  ['10.01', '', `M1${tooMuch}`],
])('of 10 that are needed, typing "%s" asks for "%s"', (typed, taken, fault) => {
  const made = row({}, typed)
  expect(takeQuantity(made, false)).toBe(fault)
  expect(made.quantity).toBe(taken)
})

test('who may exceed the plan asks for more, and the request says so', () => {
  const made = row({}, '10.01')
  expect(takeQuantity(made, true)).toBeUndefined()
  expect(requestFault([made], true)).toBeUndefined()
  const pickTypes = [made, row()].map(each => request(each, true).pickType)
  expect(pickTypes).toEqual(['quotaPick', 'billPick'])
})

test.each([
  ['2.500000', '0.5'],
  ['2.170000', '0.434'],
])('anyone asks for the last of %s boxes, of which only a whole one can be had', (demandQty, unitUsage) => {
  const boxes = { demandQty, meteringUnitMeasure: 0, unitUsage }
  const [proposed, typed, matched, more] = [row(boxes), row(boxes, '3'), row(boxes), row(boxes, '4')]
  expect(takeQuantity(typed, false)).toBeUndefined()
  expect(takeSets([matched], 5, false)).toEqual([])
  for (const made of [proposed, typed, matched]) {
    expect(made.quantity).toBe(3)
    expect(requestFault([made], false)).toBeUndefined()
  }
  expect([false, true].map(mayExceed => request(proposed, mayExceed).pickType)).toEqual(['billPick', 'quotaPick'])
  expect(takeQuantity(more, false)).toBe(`M1${tooMuch}`)
})

test('of the last started box a whole one is asked for, and what a service is off by keeps no other material back', () => {
  const boxes = (commitQty: number) => row({ demandQty: '4.170000', commitQty, meteringUnitMeasure: 0 })
  expect([0, 4, 5].map(commitQty => boxes(commitQty).quantity)).toEqual([5, 1, 0])
  expect(requestFault([boxes(4)], false)).toBeUndefined()
  const exact = row({ demandQty: '4.000008', commitQty: 4, meteringUnitMeasure: 0 })
  expect([boxes(4), boxes(5), exact].map(isWanted)).toEqual([true, false, false])
})

test.each([
  ['pieces', { demandQty: 4, unitUsage: '0.4', meteringUnitMeasure: 0 }, [3, 7], [2, 2]],
  ['pieces, in small parts', { demandQty: 4, unitUsage: '0.4', meteringUnitMeasure: 0 }, [1, 1, 8], [1, 1, 2]],
  ['pieces, after small parts', { demandQty: 25, unitUsage: '0.25', meteringUnitMeasure: 0 }, [5, 5, 90], [2, 2, 21]],
  ['kilograms, after small parts', { demandQty: 30.634, unitUsage: '0.3604' }, [1, 1, 83], [0.37, 0.37, 29.9]],
  ['kilograms', { demandQty: 33.33, unitUsage: '0.3333' }, [20, 20, 20, 20, 20], [6.67, 6.67, 6.67, 6.67, 6.65]],
])('whoever asks for a plan in parts gets all of it: %s', (_, plan, parts, quantities) => {
  let commitQty = 0
  for (const [at, sets] of parts.entries()) {
    const part = row({ ...plan, commitQty })
    expect(takeSets([part], sets, false)).toEqual([])
    expect(part.quantity).toBe(quantities[at])
    commitQty = Math.round((commitQty + quantities[at]) * 100) / 100
  }
  const more = row({ ...plan, commitQty: quantities[0] })
  expect(takeSets([more], 110, false)).toEqual(['钢板'])
})

const pieces = { demandQty: 100, commitQty: 60, unitUsage: '1.000000', meteringUnitMeasure: 0 }
test.each([
  ['pieces', pieces, 45, 45, ''],
  ['as many pieces as were asked for before', pieces, 60, 60, ''],
  ['kilograms', { demandQty: 20, commitQty: 15, unitUsage: 0.02 }, 400, 8, ''],
  // The first request was rounded up.
  ['parts of a piece', { demandQty: 4, commitQty: 2, unitUsage: 0.4, meteringUnitMeasure: 0 }, 7, 3, 2],
])('only who may exceed the plan gets more than is open: %s', (_, found, sets, all, others) => {
  const made = row(found)
  const quantities = [true, false].map(mayExceed => (takeSets([made], sets, mayExceed), made.quantity))
  expect(quantities).toEqual([all, others])
})

test('a material that a task lists twice is two rows, each named by its code', () => {
  const rows = materialRows(['M1', 'M2', 'M1'].map(matCode => ({ matCode, demandQty: 1 })))
  expect(new Set(rows.map(({ id }) => id)).size).toBe(3)
  rows[2].quantity = ''
  expect(requestFault(rows, false)).toBe('M1申请领料数量不可为空或者0!')
})

test('so many products take what each needs, as far as that is open', () => {
  const rows = [
    row(),
    row({ matCode: 'M2', matName: '螺栓', unitUsage: 2 }),
    row({ matCode: 'M3', matName: '轴承', unitUsage: 1.1 }),
  ]
  expect(takeSets(rows, 10, false)).toEqual(['螺栓', '轴承'])
  expect(rows.map(({ quantity }) => quantity)).toEqual([1, '', ''])
  expect(takeSets(rows, 10, true)).toEqual([])
  expect(rows.map(({ quantity }) => quantity)).toEqual([1, 20, 11])
})

test('nothing is asked for without a quantity, nor what others have asked for meanwhile', () => {
  const [empty, zero, late] = [row({}, ''), row({ matCode: 'M2' }, '0.000000'), row({ matCode: 'M3', commitQty: 4 }, 8)]
  expect(requestFault([late, empty, zero], false)).toBe('M1,M2申请领料数量不可为空或者0!')
  expect(requestFault([row(), late], false)).toBe(`M3${tooMuch}`)
})
