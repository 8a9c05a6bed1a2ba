/*
 * Checks how a work order report is computed and validated, from typed quantities to the fields
 * that are sent. Small builders turn a step and a few numbers into a form, which then goes through
 * the rules, the body and the split among workers. Most expected values are written out by hand,
 * because the rounding to six decimals and the place where a remainder ends up are what matters.
 * The fixtures are shared by the tests, so a changed coefficient, price or open quantity shifts
 * the results of many tables.
 */
import { expect, test } from 'vitest'
import { sumOf } from '@/utils/decimal'
import { firstFailure } from '@/utils/rules'
import type { Quantity, ReportUnit, WorkOrderProcess } from '../records'
import { isBlocked } from '../detail/steps'
import type { WmSystemSetting } from '../settings'
import { buildWorkOrderReport } from './body'
import { newReport, type ReportForm } from './form'
import { countReasons, draftOfReasons, mergeReasons } from './reasons'
import { reportRules } from './rules'
import { shareEvenly, sharedWork, sharingRules, type SharingWorker } from './sharing'
import { shareOut } from './shares'
import { countedIn, toMainUnit } from './units'
import { wageMode, wageOf } from './wages'

const piece: ReportUnit = { unitName: '件', unitCode: 'PCS', unitType: '1', coefficient: 1 }
/**
 * The coefficient counts units per main unit: three boxes make one piece, so 10 boxes are 3.333333
 * pieces.
 */
const box: ReportUnit = { unitName: '盒', unitCode: 'BOX', unitType: '0', coefficient: 3 }
/**
 * The numeric type and the text coefficient are deliberate variety: units are compared as strings
 * and coefficients are parsed, so both spellings have to work.
 */
const gram: ReportUnit = { unitName: '克', unitCode: 'G', unitType: 0, coefficient: '1000' }

/**
 * The cast allows a step with few fields. The 10 open pieces are the limit that the rules are
 * tested against.
 */
const process = { orderCode: 'GD1', processId: 7, processCode: 'P1', processName: '冲压', toDoNumber: 10 } as WorkOrderProcess
/**
 * Both quantities are typed in `unit`, which is also the selected unit. To test a unit that was
 * switched after typing, spread the result and replace `unit`: the quantities then keep the old
 * one.
 */
function formWith(good: Quantity, bad: Quantity, options: Partial<ReportForm> & { of?: WorkOrderProcess } = {}): ReportForm {
  const { of = process, unit = piece, ...otherFields } = options
  return { ...newReport(of), unit, good: { value: good, unit }, bad: { value: bad, unit }, ...otherFields }
}
/**
 * Reasons are named by position, so the second number belongs to 原因1.
 */
const defects = (unit: ReportUnit, ...numbers: Quantity[]) =>
  numbers.map((value, at) => ({ reason: `原因${at}`, count: { value, unit } }))

test('a quantity stays exact in the unit in which it was typed, whichever units it is converted to', () => {
  const typedQuantity = { value: 10, unit: box }
  expect(toMainUnit(typedQuantity)).toBe(3.333333)
  expect(countedIn(typedQuantity, piece)).toBe(3.333333)
  // The conversion starts from the typed 10 boxes, 10 / 3 × 1000. Starting from the rounded
  // 3.333333 pieces would give 3333.333.
  expect(countedIn(typedQuantity, gram)).toBe(3333.333333)
  expect(countedIn(typedQuantity, box)).toBe(10)
  // An empty entry stays empty and does not become 0, since the rules distinguish a missing
  // quantity from a zero.
  expect(countedIn({ value: '' }, box)).toBe('')
  // Without a usable coefficient the divisor is 1, so the number passes through unchanged.
  expect(toMainUnit({ value: 5, unit: { ...box, coefficient: null } })).toBe(5)
})

/**
 * `as const` keeps the mode a literal type, not just a string. Seven pieces at 0.015 earn 0.105,
 * and 8 hours at 20 earn 160.
 */
const wageData = { mode: 'piece', prices: { piece: '0.015', time: 20 }, hours: 8 } as const
test.each([
  [
    'the main unit',
    formWith('7', '', { defects: defects(piece, 0) }),
    { repNum: 7, unqualifiedNum: 0, supRepNum: '0', pieceWage: 0.105 },
  ],
  [
    'an auxiliary unit',
    formWith(10, 2, { unit: box, defects: defects(box, 0, 2) }),
    {
      repNum: 3.333333,
      supRepNum: '10',
      unqualifiedNum: 0.666667,
      supUnqualifiedNum: '2',
      badRecordList: [{ badCauses: '原因1', unqualifiedNum: 0.666667, supUnqualifiedNum: '2' }],
      coefficient: 3,
      multiplayerReqUnit: '盒',
    },
  ],
])('a report in %s', (_, form, expected) => {
  const formBefore = JSON.stringify(form)
  const body = buildWorkOrderReport(form, wageData)
  // Fields that are not listed are ignored, but arrays must have equal length. The single entry of
  // `badRecordList` therefore also proves that the reason with the number 0 is left out.
  expect(body).toMatchObject({ repType: '2', orderProcessId: 7, orderStationId: '', piecePrice: 0.015, ...expected })
  // The form is not changed, so that it can be sent again.
  expect(JSON.stringify(form)).toBe(formBefore)
})

test('a report that is paid by the hour has no price of a piece', () => {
  const report = { repType: '1', piecePrice: 0, pieceWage: 160, repNum: 0 }
  expect(buildWorkOrderReport(formWith('', ''), { ...wageData, mode: 'time' })).toMatchObject(report)
})

const byPiece = { wagePieceControl: '1', wageTimeControl: '0' }
const bothKinds = { wagePieceControl: '1', wageTimeControl: '1' }
const start = '2024-03-05 08:00:00'
test.each<[string | undefined, WmSystemSetting, ReportForm]>([
  ['良品数+不良数大于报工数!', byPiece, formWith(7, 4)],
  // Exactly the open quantity: 30 boxes are 10 pieces.
  [undefined, byPiece, formWith(28, 2, { unit: box })],
  ['良品数+不良数大于报工数!', byPiece, formWith(29, 2, { unit: box })],
  [undefined, bothKinds, formWith(7, 4, { selectedMode: 'time' })],
  ['良品数须大于0！', byPiece, formWith('', '')],
  [undefined, byPiece, formWith(0, 0)],
  ['不良项数量之和不等于不良品数！', byPiece, formWith(1, '', { defects: defects(piece, 1) })],
  ['不良项数量之和不等于不良品数！', bothKinds, formWith(1, 5, { defects: defects(piece, 1.5, 2.5), selectedMode: 'time' })],
  [
    '不良项数量之和不等于不良品数！',
    { wagePieceControl: '0', wageTimeControl: '1' },
    formWith(10, 3, { defects: defects(piece, 5) }),
  ],
  [undefined, byPiece, formWith(1, 4, { defects: defects(piece, 1.5, 2.5) })],
  [undefined, byPiece, formWith(1, 10, { unit: box, defects: defects(box, 5, 5) })],
  // Quantities are required even if the tenant pays no wages.
  ['良品数须大于0！', {}, formWith('', '')],
  ['请选择时间!', bothKinds, formWith(1, 0, { end: '' })],
  ['开始时间不得小于结束时间!', bothKinds, formWith(1, 0, { start, end: '2024-03-05 07:59:00' })],
  [undefined, byPiece, formWith(1, 0, { start, end: '2024-03-05 07:59:00' })],
  // If `toDoNumber` is 0, `availableNumber` is the limit.
  [undefined, byPiece, formWith(5, 0, { of: { ...process, toDoNumber: 0, availableNumber: '5.000000' } })],
])('%s', (fault, settings, form) => {
  // The rules run in order and only the first message is returned, so a row must satisfy the rules
  // before the one that it targets.
  expect(firstFailure(reportRules, { form, settings, mode: wageMode(settings, form.selectedMode) })).toBe(fault)
})

// Two wage modes are involved. The one passed in takes prices into account and makes quantities
// optional, while the limit is decided from settings and selection alone. It therefore still
// applies when missing piece prices have led to hourly pay.
test('if only hours have a price, the open quantity is the limit until the user selects hourly pay', () => {
  const hourly = { piece: null, time: 22.5 }
  const of = { ...process, toDoNumber: 120 }
  const fault = (form: ReportForm, settings: WmSystemSetting = bothKinds) =>
    firstFailure(reportRules, { form, settings, mode: wageMode(settings, form.selectedMode, hourly) })
  expect(fault(formWith(1200, 30, { of }))).toBe('良品数+不良数大于报工数!')
  // 90 and 30 equal the 120 open pieces exactly. Only a larger sum fails.
  expect(fault(formWith(90, 30, { of }))).toBeUndefined()
  expect(fault(formWith(1200, 30, { of, selectedMode: 'time' }))).toBeUndefined()
  expect(fault(formWith(1200, 30, { of }), { wagePieceControl: '0', wageTimeControl: '1' })).toBeUndefined()
  // More than planned was reported already, and this report contains only hours.
  expect(fault(formWith('', '', { of: { ...process, toDoNumber: -5 } }))).toBeUndefined()
})

// The number 0 and the text '0' give opposite results, so the flag must not be converted before it
// is checked. `%j` keeps the two apart in the test names.
test.each([
  [null, false],
  ['', false],
  [0, false],
  ['1', false],
  ['0', true],
  [2, true],
])('a step with the flag %j waits for the previous step: %s', (seqControlFlag, waits) => {
  expect(isBlocked({ ...process, seqControlFlag })).toBe(waits)
})

test('the kind of wage depends on the settings of the tenant, and on the selection of the user', () => {
  expect(wageMode(bothKinds)).toBe('piece')
  expect(wageMode(bothKinds, 'time')).toBe('time')
  // With nothing selected, the kind that has a price wins. The next line shows that an explicit
  // selection outweighs the prices.
  expect(wageMode(bothKinds, '', { piece: null, time: 30 })).toBe('time')
  expect(wageMode(bothKinds, 'piece', { time: 30 })).toBe('piece')
  expect(wageMode(byPiece, '', { time: 30 })).toBe('piece')
  // A selection counts only if the tenant has that kind of wage switched on.
  expect(wageMode({ wagePieceControl: '0', wageTimeControl: '1' }, 'piece')).toBe('time')
  expect(wageMode({})).toBe('')
  // A missing price gives a wage of 0, not NaN.
  expect(wageOf('piece', {}, 5, 8)).toBe(0)
})

test('typed reasons are added to the listed ones if they are valid and do not occur twice', () => {
  const listed = [{ reason: '划痕', number: 2 }]
  const mergeTyped = (...typed: [string, number][]) =>
    mergeReasons(
      listed,
      typed.map(([reason, number]) => ({ reason, number })),
    )
  // Entries without a name or with the number 0 are dropped silently and do not block the valid
  // one.
  expect(mergeTyped(['毛刺A1', 1], ['', 3], ['缺角', 0]).reasons).toEqual([...listed, { reason: '毛刺A1', number: 1 }])
  // One refused reason leaves `reasons` undefined, so nothing is merged partially.
  expect(mergeTyped(['A-1', 2])).toMatchObject({ reasons: undefined, refusedReasons: ['A-1'] })
  expect(mergeTyped(['划痕', 1])).toMatchObject({ reasons: undefined, repeatedReasons: ['划痕'] })
  // Both occurrences are reported when typed reasons repeat each other.
  expect(mergeTyped(['缺角', 1], ['缺角', 1])).toMatchObject({ reasons: undefined, repeatedReasons: ['缺角', '缺角'] })
})

test('an unchanged number keeps the unit in which it was typed', () => {
  const form = formWith(0, 10, { unit: piece, defects: defects(box, 10, 1) })
  const { numbers } = draftOfReasons(form)
  // The draft shows 10 boxes and 1 box in pieces, the selected unit.
  expect(numbers).toEqual({ 原因0: 3.333333, 原因1: 0.333333 })
  const enteredCounts = [
    { reason: '原因0', number: 3.333333 },
    { reason: '原因1', number: '2' },
    { reason: '毛刺', number: 0 },
  ]
  // The first number equals the draft, so its original 10 boxes are kept; converting 3.333333
  // pieces back would give 9.999999. The changed one is now counted in pieces, and the reason with
  // 0 disappears.
  expect(countReasons(enteredCounts, form)).toEqual([form.defects[0], { reason: '原因1', count: { value: '2', unit: piece } }])
})

// Parts are cut down first, then the remainder is handed out from the front. For weights 0, 3, 1
// the raw parts 0, 7.5 and 2.5 become 0, 7 and 2, and the missing 1 goes to the second part
// because the first has no weight. A total of 0.1 without decimal places stays whole: the first
// part takes it all.
test.each([
  [10, [1, 1, 1], 0, [4, 3, 3]],
  [10, [1, 1, 1], 2, [3.34, 3.33, 3.33]],
  [0.1, [1, 1], 0, [0.1, 0]],
  [10, [0, 3, 1], 0, [0, 8, 2]],
  [5, [0, 0], 0, [3, 2]],
  ['', [1, 1], 0, [0, 0]],
])('%s is split by the weights %j', (total, weights, places, parts) => {
  expect(shareOut(total, weights, places)).toEqual(parts)
})

/** Workers who share a report, with their numbers of good pieces. */
const sharingWorkers = (unit: ReportUnit, ...shares: Quantity[]) =>
  shares.map((value, at): SharingWorker => ({
    realName: `工人${at}`,
    account: `w${at}`,
    wageCoefficient: 1,
    good: { value, unit },
    bad: { value: 0 },
  }))
/**
 * One carton holds ten pieces. It has the same code as `box`, and `countedIn` recognizes auxiliary
 * units by code, so do not convert between these two.
 */
const carton: ReportUnit = { unitName: '箱', unitCode: 'BOX', unitType: '0', coefficient: 0.1 }

test.each<[Quantity, ReportUnit, number, Quantity[]]>([
  [10, piece, 0, [4, 3, 3]],
  [2, piece, 0, [1, 1, 0]],
  [10, piece, 2, [3.34, 3.33, 3.33]],
  // Shares of cartons have decimals even if the tenant counts in whole pieces.
  [2, carton, 0, [0.67, 0.67, 0.66]],
  ['', carton, 0, [0, 0, 0]],
])('%s of %o is split among three workers, with %i decimal places', (value, unit, places, parts) => {
  const workers = sharingWorkers(piece, 0, 0, 0)
  // The workers are changed in place, and each share takes over the unit of the total, replacing
  // the pieces they started with.
  shareEvenly(workers, 'good', { value, unit }, places)
  expect(workers.map(({ good }) => good)).toEqual(parts.map(part => ({ value: part, unit })))
})

/**
 * 1/12 cut to six decimals, so 12 pieces are 0.999996 dozen. The expected shares add up to that,
 * not to 1.
 */
const dozen: ReportUnit = { unitName: '打', unitCode: 'DZ', unitType: '0', coefficient: 0.083333 }
test.each<{ form: ReportForm; price: number; workers: SharingWorker[]; pieces: number[]; counted: number[]; paid: number[] }>([
  // 20 pieces at 0.50.
  {
    form: formWith(2, '', { unit: carton }),
    price: 0.5,
    workers: sharingWorkers(carton, 0.67, '0.67', 0.66),
    pieces: [6.7, 6.7, 6.6],
    counted: [0.67, 0.67, 0.66],
    paid: [3.35, 3.35, 3.3],
  },
  // Split in pieces, then shown in cartons: 10 pieces at 0.35.
  {
    form: { ...formWith(10, ''), unit: carton },
    price: 0.35,
    workers: sharingWorkers(piece, 7, 3),
    pieces: [7, 3],
    counted: [0.7, 0.3],
    paid: [2.45, 1.05],
  },
  // Twelfths are not exact decimals, but the sums are still correct.
  {
    form: { ...formWith(12, ''), unit: dozen },
    price: 1.5,
    workers: sharingWorkers(piece, 1, 11),
    pieces: [1, 11],
    counted: [0.083333, 0.916663],
    paid: [1.5, 16.5],
  },
  {
    form: formWith(4, '', { unit: gram }),
    price: 2500,
    workers: sharingWorkers(gram, 2, 1, 1),
    pieces: [0.002, 0.001, 0.001],
    counted: [2, 1, 1],
    paid: [5, 2.5, 2.5],
  },
])(
  'the quantities and wages of the workers add up to those of the report: $counted',
  ({ form, price, workers, pieces, counted, paid: wages }) => {
    // The shares must pass the rules first, since `sharedWork` scales them as weights and would
    // hide a wrong sum.
    expect(firstFailure(sharingRules, { workers, form })).toBeUndefined()
    const report = buildWorkOrderReport(form, { ...wageData, prices: { piece: price } })
    const sharedFields = sharedWork(workers, report, 'piece', form.unit)
    expect(sharedFields).toMatchObject({ multiplayerFlag: '1', allocationType: '2' })
    const valuesOf = (name: 'repNum' | 'supRepNum' | 'salary') => sharedFields.multiplayerRepWorkDTOS.map(worker => worker[name])
    // `repNum` is in the main unit and `supRepNum` in the selected one. Each is split from its own
    // total, so both add up despite rounding.
    expect([valuesOf('repNum'), valuesOf('supRepNum'), valuesOf('salary')]).toEqual([pieces, counted, wages])
    expect(sumOf(wages, wage => wage)).toBe(report.pieceWage)
  },
)

test('shares that do not add up are not sent', () => {
  const workers = sharingWorkers(piece, 7, 3)
  expect(firstFailure(sharingRules, { workers, form: formWith(12, '') })).toBe('各报工人良品数之和不等于良品数！')
  // The good pieces match here, so the check reaches the bad ones: the workers have 0, the report
  // has 1.
  expect(firstFailure(sharingRules, { workers, form: formWith(10, 1) })).toBe('各报工人不良数之和不等于不良品数！')
  // Without workers there is nothing to compare, and a report by one person passes.
  expect(firstFailure(sharingRules, { workers: [], form: formWith(10, 1) })).toBeUndefined()
})
