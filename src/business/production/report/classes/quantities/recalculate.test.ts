/*
 * Checks how one typed figure spreads through a report line: to the other quantity, the
 * coefficient, the pallets and the mould shots. The table cases place figures directly on a line,
 * run `recalculate` once and compare exactly what changed. The middle group instead types several
 * figures in a row into the same line, because what counts as typed or calculated is remembered
 * between steps and decides which figure gives way next. Later groups cover the special settings,
 * refused figures and a change of the auxiliary unit.
 */
import { describe, expect, it, test } from 'vitest'
import { newLine } from '../../lines'
import {
  palletsOfTask,
  positiveCoefficient,
  wholePallets,
  type CountedLine,
  type CountingRules,
  type TypedFigure,
} from './countingRules'
import { changeUnit, recalculate } from './recalculate'

/**
 * Decimal places by unit name. A 0 must survive the lookup in `plain`, which is why that uses
 * `??`: 3 × 2.5 gives 7.5 in 件 but 8 in 个. Names not listed get 6 places.
 */
const places: Partial<Record<string, number>> = { kg: 2, 千克: 0, 件: 2, 个: 0 }
/**
 * Neither pallets nor mould shots are tied to a quantity here. Cases switch them on with '1' for
 * the main quantity or '2' for the auxiliary one.
 */
const plain: CountingRules = { repMode: '0', repPallets: '0', isChecked: false, placesOf: unit => places[unit ?? ''] ?? 6 }
/**
 * `figures` is spread last, so a case can override the unit names and `fixedUnit` too.
 */
const line = (figures: Partial<CountedLine>): CountedLine => ({
  ...newLine({ matCode: 'P1' }, [{ unitName: 'kg' }, { unitName: '件' }]),
  fixedUnit: '0',
  ...figures,
})

/** Changed figures of a line. `calculatedFields` is left out, since it only affects later input. */
function changesIn(countedLine: CountedLine, change: () => unknown) {
  // The comparison is strict and per field. A figure rewritten with the same value does not show
  // up, whereas the text '3' turned into the number 3 does.
  const before: Record<string, unknown> = { ...countedLine }
  change()
  return Object.fromEntries(
    Object.entries(countedLine).filter(([name, figure]) => name !== 'calculatedFields' && figure !== before[name]),
  )
}

/**
 * In order: the name, rules laid over `plain`, figures already on the line, the one typed figure,
 * and the full set of expected changes. An unlisted change fails the case.
 */
type Case = [string, Partial<CountingRules>, Partial<CountedLine>, Partial<Record<TypedFigure, number | string>>, object]
/** Test cases: a line, the figure typed into it, and the expected changes. */
const followsFrom = (cases: Case[]) =>
  test.each(cases)('%s', (_, rules, before, input, expected) => {
    // Just the first key is read, so a case can type one figure only.
    const [field] = Object.keys(input) as [TypedFigure]
    // The typed figure is on the line before the snapshot is taken, so it appears among the
    // changes only if `recalculate` rewrites it, for instance by rounding or by turning an empty
    // text into 0.
    const countedLine = line({ ...before, ...input })
    expect(changesIn(countedLine, () => recalculate(countedLine, field, { ...plain, ...rules }))).toEqual(expected)
  })

describe('the coefficient links both quantities', () => {
  const fixed = { fixedUnit: '1' }
  const checked = { isChecked: true }
  // The coefficient is auxiliary units per main unit. Typing 5 against a main quantity of 4 makes
  // it 5 / 4 = 1.25, and `unitWeight` its inverse, 0.8. With a fixed unit the coefficient holds
  // and the main quantity yields: 10 / 3 = 3.33. A typed coefficient is rounded to 6 places before
  // use, so 4 × 2.345679 gives 9.38.
  followsFrom([
    ['from the main one', {}, { coefficient: 2.5 }, { mainQuantity: '3' }, { mainQuantity: 3, secondQuantity: 7.5 }],
    ['to the places of the unit', {}, { secondQuantityName: '个', coefficient: 2.5 }, { mainQuantity: 3 }, { secondQuantity: 8 }],
    ['an emptied one empties the other', {}, { secondQuantity: 9 }, { mainQuantity: '' }, { mainQuantity: 0, secondQuantity: 0 }],
    ['nothing without an auxiliary unit', {}, { secondQuantityName: '', coefficient: 2 }, { mainQuantity: 3 }, {}],
    ['back where it is fixed', {}, { ...fixed, coefficient: 3, mainQuantity: 9 }, { secondQuantity: 10 }, { mainQuantity: 3.33 }],
    ['back where nothing stands there', {}, { coefficient: 2.5 }, { secondQuantity: 10 }, { mainQuantity: 4 }],
    ['else it follows itself', {}, { coefficient: 3, mainQuantity: 4 }, { secondQuantity: 5 }, { coefficient: 1.25 }],
    ['also before an inspection', checked, { coefficient: 3, mainQuantity: 4 }, { secondQuantity: 5 }, { coefficient: 1.25 }],
    [
      'with what a piece weighs',
      {},
      { coefficient: 3, mainQuantity: 4, unitWeight: '' },
      { secondQuantity: 5 },
      { coefficient: 1.25, unitWeight: 0.8 },
    ],
    ['when it is typed', {}, { mainQuantity: 4 }, { coefficient: 2.3456789 }, { coefficient: 2.345679, secondQuantity: 9.38 }],
    ['when only the auxiliary one is there', {}, { secondQuantity: 10 }, { coefficient: 4 }, { mainQuantity: 2.5 }],
    ['an emptied one is what they say', {}, { mainQuantity: 4, secondQuantity: 10 }, { coefficient: '' }, { coefficient: 2.5 }],
  ])
})

describe('what was typed stays, and what was worked out', () => {
  type Typed = Partial<Record<TypedFigure, number | string>>
  // Types one figure into an existing line and returns that same line. Unlike `followsFrom`, it
  // keeps `calculatedFields` from step to step, which these tests depend on.
  const type = (input: Typed, into: CountedLine, rules = plain) => {
    const [field] = Object.keys(input) as [TypedFigure]
    // The figure has to be on the line first, since `recalculate` reads it from there.
    Object.assign(into, input)
    recalculate(into, field, rules)
    return into
  }
  /** 40 pieces weigh a kilogram. */
  const pieces = () => line({ secondQuantityName: '个', coefficient: '40.000000' })
  // Typed in this order they give 500 × 3 + 120 = 1620 pieces, which is 40.5 in the main unit at
  // 40 pieces each.
  const pallets: Typed[] = [{ palletsPerNum: 500 }, { palletsNum: 3 }, { surplusPalletsNum: 120 }]

  // In the corrected weight case, 400 gives 16000 pieces on 32 pallets. The 120 left over raise
  // that to 16120, and as the 400 was typed, the coefficient moves to 40.3. Typing 40 then gives
  // 1612 pieces and 3 full pallets.
  test.each<[string, Typed[], Typed]>([
    ['the pieces on the last pallet', pallets, { secondQuantity: 1620, mainQuantity: 40.5 }],
    ['fewer pallets', [...pallets, { palletsNum: 2 }], { secondQuantity: 1120, mainQuantity: 28 }],
    ['a corrected slip', [{ secondQuantity: 160 }, { secondQuantity: '1600' }], { mainQuantity: 40 }],
    ['another coefficient', [{ secondQuantity: 160 }, { coefficient: 50 }], { mainQuantity: 3.2, secondQuantity: 160 }],
    [
      'a corrected weight after the last pallet was counted',
      [{ palletsPerNum: 500 }, { mainQuantity: 400 }, { surplusPalletsNum: 120 }, { mainQuantity: 40 }],
      { secondQuantity: 1612, palletsNum: 3 },
    ],
    [
      'nothing once it was weighed',
      [{ secondQuantity: 160 }, { mainQuantity: 4 }, { secondQuantity: 150 }],
      { mainQuantity: 4, coefficient: 37.5 },
    ],
  ])('follows %s', (_, steps, expected) => {
    const countedLine = pieces()
    // With '2' the pallets hold pieces, so they determine the auxiliary quantity.
    for (const input of steps) type(input, countedLine, { ...plain, repPallets: '2' })
    expect(countedLine).toMatchObject(expected)
  })

  // Here the main quantity is typed first and the pallets hold it, so their size or number adapts
  // instead. With 7 pallets and 9 left over, (100 − 9) / 7 gives 13 per pallet. In the last case
  // 300 pieces pull the coefficient down to 3, but clearing the main quantity brings back 40,
  // hence 4000.
  test.each<[string, Typed[], Typed]>([
    ['other pallets', [{ palletsPerNum: 5 }, { palletsPerNum: 50 }], { mainQuantity: 100, palletsNum: 2 }],
    ['their corrected number', [{ palletsNum: 50 }, { palletsNum: 5 }], { mainQuantity: 100, palletsPerNum: 20 }],
    ['their number alone', [{ palletsNum: 5 }, { mainQuantity: '' }, { palletsNum: 8 }], { mainQuantity: 160 }],
    ['what lies on the last one', [{ palletsNum: 7 }, { surplusPalletsNum: 9 }], { mainQuantity: 100, palletsPerNum: 13 }],
    ['a corrected weight', [{ secondQuantity: 1500 }, { mainQuantity: 40 }], { secondQuantity: 1500, coefficient: 37.5 }],
    ['an emptied slip', [{ secondQuantity: 300 }, { mainQuantity: '' }, { mainQuantity: 100 }], { secondQuantity: 4000 }],
  ])('follows %s', (_, steps, expected) => {
    const countedLine = pieces()
    for (const input of [{ mainQuantity: 100 }, ...steps]) type(input, countedLine, { ...plain, repPallets: '1' })
    expect(countedLine).toMatchObject(expected)
  })

  it('follows a corrected mould', () => {
    // The typed 100 must survive both weights. Only the shots follow, ending at 100 / 5 = 20.
    const countedLine = line({ mainQuantity: 100 })
    for (const modeWeight of [3, 5]) type({ modeWeight }, countedLine, { ...plain, repMode: '1' })
    expect(countedLine).toMatchObject({ mainQuantity: 100, modeNum: 20 })
  })

  it('goes with an emptied main quantity', () => {
    // Both modes are needed: with a mould, `follow` treats a cleared main quantity like the linked
    // case but a filled one through the shots.
    for (const repMode of ['0', '1']) {
      const countedLine = line({ secondQuantityName: '个', modeWeight: 3 })
      // The line starts without a coefficient, so 1990 / 50 is merely worked out. It must vanish
      // with the cleared quantity, or the final 9 would bring back pieces nobody typed.
      for (const input of [{ mainQuantity: 50 }, { secondQuantity: 1990 }, { mainQuantity: '' }, { mainQuantity: 9 }])
        type(input, countedLine, { ...plain, repMode })
      expect(countedLine).toMatchObject({ mainQuantity: 9, secondQuantity: 0 })
    }
  })

  it('is the same whether or not there was a slip before', () => {
    let seed = 1
    // A small generator with a fixed seed, so every run draws the same values. The products stay
    // well below the limit of exact integers. Adding or moving a `pick` changes all draws after
    // it.
    const pick = <Value>(values: readonly Value[]) => values[(seed = (seed * 48271) % 2147483647) % values.length]
    const fields = ['mainQuantity', 'secondQuantity', 'palletsPerNum', 'palletsNum', 'surplusPalletsNum'] as const
    const figure = () => pick([3, 7, 12, 50, 1500])
    for (let way = 0; way < 3000; way++) {
      const rules = { ...plain, placesOf: () => 6, repPallets: pick(['0', '1', '2']) }
      const countedLine = line({ coefficient: pick(['', 40]), fixedUnit: pick(['0', '1']) })
      // Between 0 and 3 earlier steps, so fresh lines are covered as well as lines with typed and
      // calculated figures.
      const before = Array.from({ length: way % 4 }, (): Typed => ({ [pick(fields)]: figure() }))
      for (const input of before) type(input, countedLine, rules)

      const [field, slip, right] = [pick(fields), figure(), figure()]
      // Works on a copy, since `type` changes the line it is given and both sequences have to
      // start from the same figures.
      const after = (...figures: number[]) => {
        const corrected = { ...countedLine }
        for (const input of figures) type({ [field]: input }, corrected, rules)
        // Only the figures have to agree; the record of what was calculated is left out of the
        // comparison.
        return { ...corrected, calculatedFields: undefined }
      }
      // The message carries the earlier steps, the field and both figures, which helps to find the
      // failing sequence among the 3000.
      expect(after(slip, right), JSON.stringify([before, field, slip, right])).toEqual(after(right))
    }
  })

  it('stays in another unit, until something is counted there', () => {
    const countedLine = type({ secondQuantity: 160 }, pieces())
    // The 4 worked out from 160 pieces must hold in the new unit, so a coefficient of 0.25 gives
    // 1. Once 3 is typed there, the main quantity yields again: 3 / 0.25 = 12.
    changeUnit(countedLine, { unitName: '件', coefficient: 0.5 }, plain)
    expect(type({ coefficient: 0.25 }, countedLine)).toMatchObject({ mainQuantity: 4, secondQuantity: 1 })
    expect(type({ secondQuantity: 3 }, countedLine)).toMatchObject({ mainQuantity: 12, coefficient: 0.25 })
  })
})

describe('pallets', () => {
  const main = { repPallets: '1' }
  const second = { repPallets: '2' }
  // Consistent at the start: 12 × 5 + 3 = 63.
  const full = { palletsPerNum: 12, palletsNum: 5, surplusPalletsNum: 3, mainQuantity: 63 }
  // A typed quantity is split into full pallets and a rest, 50 into 4 × 12 and 2, while typed
  // pallets make the quantity, 12 × 6 + 3 = 75. A size worked out from 50 on 4 pallets is rounded
  // up to 13, leaving no rest. A new size of 10 changes the quantity to 53, unless a counter gave
  // it; then the 63 stay and the number becomes 6.
  followsFrom([
    ['take the main quantity', main, full, { mainQuantity: 50 }, { palletsNum: 4, surplusPalletsNum: 2 }],
    ['are none yet', main, full, { mainQuantity: 5 }, { palletsNum: 0, surplusPalletsNum: 5 }],
    [
      'keep their size when it is emptied',
      main,
      full,
      { mainQuantity: '' },
      { mainQuantity: 0, palletsNum: 0, surplusPalletsNum: 0, secondQuantity: 0 },
    ],
    [
      'take the auxiliary one',
      second,
      { palletsPerNum: 10, coefficient: 5 },
      { mainQuantity: 7 },
      { secondQuantity: 35, palletsNum: 3, surplusPalletsNum: 5 },
    ],
    ['say how much there is', main, { ...full, coefficient: 2 }, { palletsNum: 6 }, { mainQuantity: 75, secondQuantity: 150 }],
    ['of another size too', main, full, { palletsPerNum: 10 }, { mainQuantity: 53 }],
    [
      'with what lies on the last one',
      main,
      { ...full, coefficient: 2 },
      { surplusPalletsNum: 0 },
      { mainQuantity: 60, secondQuantity: 120 },
    ],
    [
      'say the auxiliary quantity',
      second,
      { palletsPerNum: 10, coefficient: 5 },
      { palletsNum: 2 },
      { secondQuantity: 20, mainQuantity: 4 },
    ],
    [
      'and so the coefficient',
      second,
      { palletsPerNum: 10, coefficient: 5, mainQuantity: 8 },
      { palletsNum: 2 },
      { secondQuantity: 20, coefficient: 2.5 },
    ],
    ['get their number', main, { mainQuantity: 41 }, { palletsPerNum: 12 }, { palletsNum: 3, surplusPalletsNum: 5 }],
    ['get their size', main, { mainQuantity: 50 }, { palletsNum: 4 }, { palletsPerNum: 13, surplusPalletsNum: 0 }],
    ['stay when their size is emptied', main, full, { palletsPerNum: '' }, {}],
    ['leave what a counter has said', { ...main, hasReportModule: '1' }, full, { palletsPerNum: 10 }, { palletsNum: 6 }],
    ['wait for the inspection', { ...main, isChecked: true }, full, { mainQuantity: 50 }, {}],
  ])
})

describe('moulds', () => {
  const main = { repMode: '1' }
  const second = { repMode: '2' }
  const counter = { hasReportModule: '1', repPallets: '1' }
  const mould = { modeWeight: 3, modeCavity: 4 }
  // Shots are rounded up: 10 / 3 gives 4, and with a weight from the task each has then weighed 10
  // / 4 = 2.5. Pieces are divided by `modeCavity` first, so 9 pieces take 3 shots. A counter going
  // from 100 to 150 with `modeNum` 2 gives 100, provided both readings are there.
  followsFrom([
    ['count started shots', main, mould, { mainQuantity: 10 }, { modeNum: 4 }],
    // The shots are computed from the weight of the task, not from the changed one of the line.
    [
      'tell what a shot has weighed',
      { ...main, modeWeight: 3 },
      { ...mould, modeWeight: 1 },
      { mainQuantity: 10 },
      { modeNum: 4, modeWeight: 2.5 },
    ],
    ['make the main quantity of the pieces', main, mould, { secondQuantity: 9 }, { modeNum: 3, mainQuantity: 9, coefficient: 1 }],
    [
      'make the auxiliary one of the pieces',
      second,
      { ...mould, modeWeight: 1.25 },
      { mainQuantity: 9 },
      { modeNum: 3, secondQuantity: 3.75, coefficient: 0.416667 },
    ],
    [
      'leave it where the cavities are unknown',
      main,
      { modeWeight: 3, mainQuantity: 7 },
      { secondQuantity: 14 },
      { coefficient: 2 },
    ],
    ['say how much was made', main, mould, { modeNum: 5 }, { mainQuantity: 15 }],
    [
      'and pallets',
      { ...second, repPallets: '1' },
      { ...mould, palletsPerNum: 10, surplusPalletsNum: 5 },
      { palletsNum: 2 },
      { mainQuantity: 25, modeNum: 7, secondQuantity: 21, coefficient: 0.84 },
    ],
    ['wait for the inspection', { ...main, isChecked: true }, mould, { mainQuantity: 10 }, {}],
    [
      'are read off a counter',
      counter,
      { startModule: '100', modeNum: 2, coefficient: 3, palletsPerNum: 30 },
      { endModule: '150' },
      { mainQuantity: 100, secondQuantity: 300, palletsNum: 3, surplusPalletsNum: 10 },
    ],
    ['when both figures are known', counter, { modeNum: 2, mainQuantity: 8 }, { endModule: 150 }, {}],
    ['and no quantity changes them', { ...counter, ...main }, { ...mould, modeNum: 2 }, { mainQuantity: 12 }, {}],
  ])
})

describe('editions', () => {
  const task = { palletsPerNum: 30, palletsNum: 0 }
  // Started pallets count, so 100 at 30 each needs 4 and no rest is written. An auxiliary quantity
  // fills an empty main one only when the unit is fixed.
  followsFrom([
    ['count started pallets', palletsOfTask, task, { mainQuantity: 100 }, { palletsNum: 4 }],
    [
      'keep their size',
      palletsOfTask,
      { ...task, palletsNum: 4 },
      { mainQuantity: '' },
      { mainQuantity: 0, secondQuantity: 0, palletsNum: 0 },
    ],
    [
      'with a fixed unit',
      palletsOfTask,
      { ...task, fixedUnit: '1', coefficient: 2 },
      { secondQuantity: 10 },
      { mainQuantity: 5, palletsNum: 1 },
    ],
    ['estimate nothing', palletsOfTask, { coefficient: 2 }, { secondQuantity: 10 }, {}],
  ])

  // A refused figure becomes 0, except the coefficient, which is worked out again as 10 / 4 = 2.5.
  // Under `wholePallets` a coefficient of 0 raises no message but leads to the same 2.5.
  it.each<[TypedFigure, number | string, CountingRules['faultOf'], string | undefined, object]>([
    ['coefficient', 0, positiveCoefficient, '系数需大于0', { coefficient: 2.5 }],
    ['coefficient', 0, wholePallets, undefined, { coefficient: 2.5 }],
    ['coefficient', -1, wholePallets, '系数需大于0', { coefficient: 2.5 }],
    ['palletsNum', 2.5, wholePallets, '请输入整数', { palletsNum: 0 }],
    ['palletsNum', '', wholePallets, '请输入整数', { palletsNum: 0 }],
    ['surplusPalletsNum', 0, wholePallets, undefined, {}],
    ['palletsNum', 2.5, positiveCoefficient, undefined, { palletsPerNum: 2, surplusPalletsNum: 0 }],
  ])('refuse invalid figures: %s %s', (field, figure, faultOf, fault, expected) => {
    const countedLine = line({ mainQuantity: 4, secondQuantity: 10, [field]: figure })
    // The message is checked inside the callback, so one call to `recalculate` yields both the
    // message and the changes.
    const changes = changesIn(countedLine, () =>
      expect(recalculate(countedLine, field, { ...plain, repPallets: '1', faultOf })).toBe(fault),
    )
    expect(changes).toEqual(expected)
  })
})

describe('another auxiliary unit', () => {
  const pieces = { unitName: '个', coefficient: '2.5', fixedUnit: '1' }
  // An undefined coefficient selects that of the unit: 3 × 2.5 is 7.5, rounded to 8 in 个. Passing
  // 1 keeps both coefficient and quantity at their old values, so neither is listed. Where the
  // mould determines a quantity, just `fixedUnit` is taken over.
  it.each([
    ['has its own places', {}, undefined, { secondQuantityName: '个', fixedUnit: '1', coefficient: '2.5', secondQuantity: 8 }],
    ['may leave the coefficient', {}, 1, { secondQuantityName: '个', fixedUnit: '1' }],
    ['is that of the mould', { repMode: '1' }, undefined, { fixedUnit: '1' }],
  ])('%s', (_, rules, coefficient, expected) => {
    const countedLine = line({ mainQuantity: 3, coefficient: 1, secondQuantity: 3 })
    const changes = changesIn(countedLine, () => changeUnit(countedLine, pieces, { ...plain, ...rules }, coefficient))
    expect(changes).toEqual(expected)
  })
})
