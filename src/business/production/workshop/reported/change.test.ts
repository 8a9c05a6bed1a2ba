/*
 * Checks how a stored record becomes a form, how its figures follow typed ones, and what is sent
 * back. Cases build a draft with `draftOf`, edit it, and pass it to `recalculate`, `changedRecord`
 * or the form rules. To detect a change, a second draft of the same record stays untouched for
 * comparison.
 */
import { describe, expect, test } from 'vitest'
import { isAlike } from '@/kit/mergeForm'
import { firstFailure } from '@/utils/rules'
import type { CountedRow, TypedFigure } from '../quantities/countingRules'
import { recalculate } from '../quantities/recalculate'
import { changedRecord, draftOf, saysAlready, quantityRules, sharedFieldRules, type RecordDraft } from './change'
import type { SharedFieldLists } from '../report/sharedFields'
import type { ReportRecord } from './records'
import type { ProductUnits } from './service'

/**
 * 10 × 0.11 gives the stored 1.1, while the 0.1 of `carton` would give 1, so results show which
 * coefficient was used.
 */
const record: ReportRecord = {
  id: '7',
  mainQuantity: '10.000000',
  mainQuantityName: '件',
  secondQuantity: 1.1,
  secondQuantityName: '箱',
  coefficient: 0.11,
  repWorkAccount: 'hanxue,dengwei',
  repWorkName: '韩雪,邓伟',
  reportTime: '2026-12-24',
  shiftName: '早班',
  children: [],
  batchPropertyList: [],
}
const carton = { meteringName: '件', unitName: '箱', meteringUnitMeasure: 0, unitMeasure: 2, coefficient: 0.1 }
const pallet = { ...carton, unitName: '托', coefficient: 9 }

describe('the units of a product say how its figures belong together', () => {
  // `pallet` comes first in the first case, so taking the first unit without comparing both names
  // would fail. A fixed unit imposes its 0.1, and without a matching unit the record's own values
  // remain.
  test.each([
    ['one that is fixed', [pallet, { ...carton, fixedUnit: '1' }], { coefficient: 0.1, mainUnitMeasure: 0, unitMeasure: 2 }],
    ['one that was measured for the record', [{ ...carton, fixedUnit: '0' }], { coefficient: 0.11, fixedUnit: '0' }],
    ['none of them', [pallet], { coefficient: 0.11, mainUnitMeasure: undefined }],
  ])('%s', (_, units, row) => expect(draftOf(record, units).row).toMatchObject(row))
})

// All cases start from 24 and 6.3, which is 0.2625 per piece. So 30 gives 7.875, rounded to 7.88,
// and a slip to 240 returns to 6.3. A typed 7 stays, although 25 would give 6.56.
test.each<[string, ProductUnits['coefficient'], CountedRow[], number]>([
  ['once the count was emptied', undefined, [{ mainQuantity: '' }, { mainQuantity: 30 }], 7.88],
  ['as before after a slip', 0.25, [{ mainQuantity: 240 }, { mainQuantity: 24 }], 6.3],
  ['as was typed', undefined, [{ secondQuantity: 7 }, { mainQuantity: 25 }], 7],
  ['as was typed after it was emptied', 0.25, [{ secondQuantity: '' }, { secondQuantity: 7 }, { mainQuantity: 25 }], 7],
])('with or without its own coefficient, a record has the right auxiliary quantity %s', (_, coefficient, steps, expected) => {
  // If the record has no coefficient, the unit's is tried: 24 × 0.25 is 6, not 6.3, so 6.3 / 24 is
  // used instead.
  for (const coefficientOfRecord of [undefined, 0.2625]) {
    const weighed = { ...record, mainQuantity: '24.000000', secondQuantity: 6.3, coefficient: coefficientOfRecord }
    const [before, draft] = [0, 1].map(() => draftOf(weighed, [{ ...carton, fixedUnit: '0', coefficient }]))
    for (const typed of steps) {
      const [field] = Object.keys(typed) as [TypedFigure]
      Object.assign(draft.row, typed)
      recalculate(draft.row, field, { repMode: '0', repPallets: '0', canCalculateCoefficient: true })
    }
    expect(draft.row.secondQuantity).toBe(expected)
    // Typing the original value again is no change.
    expect(isAlike(draft, before)).toBe(expected === 6.3)
  }
})

// 24 × 0.25 is not the stored 6.3, so the coefficient is computed as 0.2625. But 5 × 0.1 is 0.5,
// which rounds to the stored 1 box, so 0.1 is kept.
test.each<[string, Partial<ReportRecord>, number, number]>([
  ['was weighed', { mainQuantity: 24, secondQuantity: 6.3, coefficient: 0.25 }, 240, 6.3],
  ['is counted in whole boxes', { mainQuantity: 5, secondQuantity: 1, coefficient: undefined }, 50, 1],
])('a record that %s says the same once a slip was put right', (_, figures, slip, expected) => {
  const unit = { ...carton, fixedUnit: '0', coefficient: 0.1, unitMeasure: expected === 1 ? 0 : 2 }
  const { row } = draftOf({ ...record, ...figures }, [unit])
  for (const mainQuantity of [slip, figures.mainQuantity]) {
    row.mainQuantity = mainQuantity
    recalculate(row, 'mainQuantity', { repMode: '0', repPallets: '0', canCalculateCoefficient: true })
    // A coefficient computed from 1 box for 5 pieces would be 0.2 and give 10 here.
    if (mainQuantity === 50) expect(row.secondQuantity).toBe(5)
  }
  expect(row.secondQuantity).toBe(expected)
})

test('the quantity made by the shots of a mould follows its corrected weight', () => {
  // 25 × 3 is the stored 75; the same 25 shots at 3.2 give 80.
  const mouldedRecord = { ...record, mainQuantity: 75, secondQuantity: 100, modeNum: 25, modeCavity: 4, modeWeight: '3.000000' }
  const row = { ...draftOf(mouldedRecord, []).row, modeWeight: 3.2 }
  recalculate(row, 'modeWeight', { repMode: '1', repPallets: '0', canCalculateCoefficient: true })
  expect(row).toMatchObject({ mainQuantity: 80, modeNum: 25 })
})

/** What is sent for a record with the fields `more`, after its form was changed. */
function sentAfter(more: Partial<ReportRecord>, change: (draft: RecordDraft) => void) {
  const storedRecord = { ...record, ...more }
  // Two separate drafts, because `change` edits one in place and a shared object would show no
  // difference.
  const [before, draft] = [
    draftOf(storedRecord, [{ ...carton, fixedUnit: '1' }]),
    draftOf(storedRecord, [{ ...carton, fixedUnit: '1' }]),
  ]
  change(draft)
  const changed = { record: storedRecord, before, draft }
  return { request: changedRecord(changed), isThere: (now: ReportRecord) => saysAlready(now, changed) }
}

test('a record is sent back with its changes, but without the fields of the list', () => {
  const { request, isThere } = sentAfter({}, ({ sharedFields }) => {
    sharedFields.reporters.reverse()
    sharedFields.device = { itemCode: 'SB-1', itemName: '车床' }
  })
  expect(request).toMatchObject({ id: '7', repWorkAccount: 'dengwei,hanxue', repWorkName: '邓伟,韩雪', deviceCode: 'SB-1' })
  expect(request.repWorkAccountList).toEqual(['dengwei', 'hanxue'])
  // These are the same in both drafts, so `changesOf` omits them. `changedRecord` adds them
  // itself, which replaces the stored 0.11.
  expect(request).toMatchObject({ fixedUnit: '1', coefficient: 0.1, unitMeasure: 2, meteringUnitMeasure: 0 })
  expect(Object.keys(request)).not.toContain('children')
  expect(Object.keys(request)).not.toContain('batchPropertyList')
  // The stored record fails on the order of its reporters; the `deviceCode` it lacks is ignored.
  expect([record, request].map(isThere)).toEqual([false, true])
})

test('all other fields of a record stay as they came, even if its form does not have them or shows another name', () => {
  const storedFields = {
    deviceName: '车床',
    repGroupCode: 'G1',
    pushWarehouse: '成品仓',
    repWorkName: '韩雪、邓伟',
    mainUnitMeasure: 3,
  }
  // The row is set without `recalculate`, so the auxiliary quantity stays 1.1.
  const { request } = sentAfter(storedFields, ({ row }) => (row.mainQuantity = 12))
  expect(request).toMatchObject({
    ...storedFields,
    mainQuantity: 12,
    secondQuantity: 1.1,
    shiftName: '早班',
    reportTime: '2026-12-24',
  })
  // The form holds these as empty text before and after, so they do not count as changes.
  for (const name of ['deviceCode', 'repGroupName', 'pushWarehouseCode', 'remark']) expect(request).not.toHaveProperty(name)
})

// Rows with two faults pin the order of the rules, since only the first message counts. A negative
// auxiliary quantity passes if the record has no auxiliary unit, and a main quantity of 0 passes
// too.
test.each<[string | undefined, Partial<ReportRecord>]>([
  ['请输入正确的报工数量', { mainQuantity: -1, repWorkAccount: '' }],
  ['请输入正确的报工数量', { mainQuantity: '' }],
  ['请输入正确的辅数量', { secondQuantity: -1 }],
  ['请选择报工人', { repWorkAccount: '', reportTime: '' }],
  ['请选择报工日期', { reportTime: '', shiftName: '' }],
  ['请选择班次', { shiftName: '' }],
  [undefined, { secondQuantity: -1, secondQuantityName: '' }],
  [undefined, { mainQuantity: 0 }],
])('%s', (fault, fields) => {
  const editedRecord = { ...record, ...fields }
  const choices = { shifts: { data: [{ shiftName: '早班' }] } } as SharedFieldLists
  const form = { record: editedRecord, draft: draftOf(editedRecord, []), choices }
  expect(firstFailure([...quantityRules, ...sharedFieldRules], form)).toBe(fault)
})
