/*
 * Runs `recalculate` on single rows and compares the figures that changed with hand-worked ones.
 * `follows` builds one group of tests for each combination of the quantity that moulds determine
 * and the one that pallets determine, where "0" is none, "1" the main one and "2" the auxiliary
 * one. Each case there types one figure into a fresh row. The last table instead types several
 * figures one after another into the same row, because the result also depends on which figures
 * were typed earlier and which were calculated.
 */
import { describe, expect, test } from 'vitest'
import type { CountedRow, CountingRules, TypedFigure } from './countingRules'
import { recalculate } from './recalculate'

/**
 * Name, row before the input, typed figure, expected figures and, if needed, rules that differ
 * from those of the group. The expected figures include the typed one, in its rounded form.
 */
type Case = [string, CountedRow, Partial<Record<TypedFigure, number | string>>, CountedRow, Partial<CountingRules>?]

/** Test cases: a row, the figure typed into it, and the expected changes. */
function follows(repMode: string, repPallets: string, cases: Case[]) {
  describe(`moulds count ${repMode}, pallets ${repPallets}`, () => {
    test.each(cases)('%s', (_, before, input, expected, rules) => {
      // Only the first key is read, so a case must type exactly one figure.
      const [field] = Object.keys(input) as [TypedFigure]
      // The two decimal places are defaults. A case replaces them by naming the field, even with
      // an explicit `undefined`, which the spread copies as well.
      const row: CountedRow = { mainUnitMeasure: 2, unitMeasure: 2, ...before, ...input }
      // Copied after the typed figure is in the row, so its rounding counts as a change too: a
      // typed '3' that becomes 3 shows up.
      const initial: Record<string, unknown> = { ...row }
      recalculate(row, field, { repMode, repPallets, canCalculateCoefficient: false, ...rules })
      // A figure that is calculated again with the same result does not appear here, so a case
      // does not list it.
      const changes = Object.entries(row).filter(([name, figure]) => figure !== initial[name])
      // The input comes first, so the typed figure is present even if rounding left it alone.
      // `toEqual` ignores undefined properties, which keeps `calculatedFields` out of the
      // comparison.
      expect({ ...input, ...Object.fromEntries(changes), calculatedFields: undefined }).toEqual(expected)
    })
  })
}
const checked = { canCalculateCoefficient: true }
/**
 * With `fixedUnit` "1" the coefficient holds in both directions: 3 gives 6, and an auxiliary 5
 * gives 2.5.
 */
const fixed = { fixedUnit: '1', coefficient: 2 }
/**
 * With "0" an auxiliary 5 leaves a main quantity of 4 alone. Only `checked` lets the two determine
 * the coefficient: 5 / 4 = 1.25.
 */
const loose = { fixedUnit: '0', coefficient: 2 }

// Neither pallets nor moulds, so only the coefficient links the quantities. Each result is rounded
// to its own unit, and the typed figure is rounded first: 4.6 becomes 5, and 5 × 0.3 = 1.5 becomes
// 2. A unit without a number of places gets six.
follows('0', '0', [
  ['the coefficient', fixed, { mainQuantity: '3' }, { mainQuantity: 3, secondQuantity: 6 }],
  ['the other way round', fixed, { secondQuantity: 5 }, { secondQuantity: 5, mainQuantity: 2.5 }],
  ['not where it is measured', { ...loose, mainQuantity: 4 }, { secondQuantity: 5 }, { secondQuantity: 5 }],
  [
    'what it measures before an inspection',
    { ...loose, mainQuantity: 4 },
    { secondQuantity: 5 },
    { secondQuantity: 5, coefficient: 1.25 },
    checked,
  ],
  ['a typed coefficient', { mainQuantity: 3 }, { coefficient: 2.3456789 }, { coefficient: 2.345679, secondQuantity: 7.04 }],
  ['one without a quantity', { secondQuantity: 4 }, { coefficient: 3 }, { coefficient: 3 }],
  [
    'whole numbers',
    { ...fixed, coefficient: 0.3, mainUnitMeasure: 0, unitMeasure: '0' },
    { mainQuantity: 4.6 },
    { mainQuantity: 5, secondQuantity: 2 },
  ],
  [
    'all places of a unit that does not say',
    { coefficient: 0.333333, mainUnitMeasure: undefined, unitMeasure: '' },
    { mainQuantity: 0.1234567 },
    { mainQuantity: 0.123457, secondQuantity: 0.041152 },
  ],
  [
    'nothing out of nothing',
    { secondQuantity: 8, mainQuantity: 4 },
    { mainQuantity: '' },
    { mainQuantity: '', secondQuantity: 0 },
  ],
])

// The main quantity lies on the pallets. It is split when it is typed (35 on pallets of 10 is 3
// and 5) and counted when the pallets are typed (4 × 10 + 5 = 45). A new pallet size recounts the
// quantity if the row has a number of pallets, and otherwise splits the quantity that is there.
follows('0', '1', [
  [
    'full pallets and a rest',
    { palletsPerNum: 10 },
    { mainQuantity: 35 },
    { mainQuantity: 35, palletsNum: 3, surplusPalletsNum: 5 },
  ],
  ['no rest', { palletsPerNum: 10 }, { mainQuantity: 20 }, { mainQuantity: 20, palletsNum: 2, surplusPalletsNum: 0 }],
  ['pallets of an unknown size', { palletsNum: 3 }, { mainQuantity: 20 }, { mainQuantity: 20 }],
  [
    'what their number says',
    { ...loose, palletsPerNum: 10, surplusPalletsNum: 5 },
    { palletsNum: 4 },
    { palletsNum: 4, mainQuantity: 45, secondQuantity: 90 },
  ],
  [
    'none of them',
    { palletsPerNum: 10, surplusPalletsNum: 5, mainQuantity: 45, secondQuantity: 9 },
    { palletsNum: '' },
    { palletsNum: '', surplusPalletsNum: 0, mainQuantity: 0, secondQuantity: 0 },
  ],
  [
    'none that is full',
    { palletsPerNum: 10, surplusPalletsNum: 5, mainQuantity: 45 },
    { palletsNum: 0 },
    { palletsNum: 0, mainQuantity: 5 },
  ],
  ['their size', { mainQuantity: 25 }, { palletsPerNum: 10 }, { palletsPerNum: 10, palletsNum: 2, surplusPalletsNum: 5 }],
  ['another size', { palletsNum: 3, surplusPalletsNum: 5 }, { palletsPerNum: 10 }, { palletsPerNum: 10, mainQuantity: 35 }],
  ['an emptied size', { palletsNum: 3, mainQuantity: 35 }, { palletsPerNum: '' }, { palletsPerNum: '' }],
  ['the rest alone', { palletsPerNum: 10, palletsNum: '' }, { surplusPalletsNum: 7 }, { surplusPalletsNum: 7, mainQuantity: 7 }],
  [
    'a rest with the places of its unit',
    { palletsPerNum: 10, palletsNum: 2, unitMeasure: 0 },
    { surplusPalletsNum: '4.254' },
    { surplusPalletsNum: 4.25, mainQuantity: 24.25 },
  ],
  [
    'the auxiliary quantity',
    { ...fixed, palletsPerNum: 10 },
    { secondQuantity: 50 },
    { secondQuantity: 50, mainQuantity: 25, palletsNum: 2, surplusPalletsNum: 5 },
  ],
])

// The auxiliary quantity lies on the pallets, so a main quantity of 7 first becomes 14 and is then
// split into 1 and 4. The rest is rounded like the auxiliary unit: with no places 4.25 becomes 4,
// and the quantity 24.
follows('0', '2', [
  [
    'the auxiliary quantity on them',
    { ...loose, palletsPerNum: 10 },
    { mainQuantity: 7 },
    { mainQuantity: 7, secondQuantity: 14, palletsNum: 1, surplusPalletsNum: 4 },
  ],
  ['typed', { ...loose, palletsPerNum: 10 }, { secondQuantity: 25 }, { secondQuantity: 25, palletsNum: 2, surplusPalletsNum: 5 }],
  [
    'the main one where it is fixed',
    { ...fixed, palletsPerNum: 10 },
    { palletsNum: 3 },
    { palletsNum: 3, secondQuantity: 30, mainQuantity: 15 },
  ],
  [
    'what they measure before an inspection',
    { ...loose, palletsPerNum: 10, mainQuantity: 10, secondQuantity: 25 },
    { palletsNum: 4 },
    { palletsNum: 4, secondQuantity: 40, coefficient: 4 },
    checked,
  ],
  [
    'a rest in whole boxes',
    { palletsPerNum: 10, palletsNum: 2, unitMeasure: '0' },
    { surplusPalletsNum: 4.25 },
    { surplusPalletsNum: 4, secondQuantity: 24 },
  ],
  [
    'another coefficient',
    { mainQuantity: 6, palletsPerNum: 10 },
    { coefficient: 2 },
    { coefficient: 2, secondQuantity: 12, palletsNum: 1, surplusPalletsNum: 2 },
  ],
])

// Shots are rounded up: 10.01 at a weight of 10 needs 2. From 10 pieces with 4 cavities come 3
// shots, and these give 3 × 2.5 = 7.5, so the main quantity covers whole shots.
follows('1', '0', [
  ['started shots', { modeWeight: 10 }, { mainQuantity: 10.01 }, { mainQuantity: 10.01, modeNum: 2 }],
  ['pieces', { modeWeight: 2.5, modeCavity: 4 }, { secondQuantity: 10 }, { secondQuantity: 10, modeNum: 3, mainQuantity: 7.5 }],
  ['nothing', { modeWeight: 2, secondQuantity: 9 }, { mainQuantity: '' }, { mainQuantity: '', modeNum: 0 }],
  // Without the cavities, the number of shots is unknown.
  ['unknown cavities', { modeWeight: 3, modeCavity: 0, mainQuantity: 7 }, { secondQuantity: 9 }, { secondQuantity: 9 }],
  ['another weight', { modeNum: 3, mainQuantity: 9 }, { modeWeight: 1.25 }, { modeWeight: 1.25, mainQuantity: 3.75 }],
  ['a weight that comes last', { mainQuantity: 10 }, { modeWeight: 3 }, { modeWeight: 3, modeNum: 4 }],
])

// Weight and shots now give the auxiliary quantity: 9 / 4 needs 3 shots, and 3 × 1.25 = 3.75. The
// main unit has one place here, which shows that the places of the auxiliary unit are used.
follows('2', '0', [
  [
    'the places of the auxiliary unit',
    { modeWeight: 1.25, modeCavity: 4, mainUnitMeasure: 1 },
    { mainQuantity: 9 },
    { mainQuantity: 9, modeNum: 3, secondQuantity: 3.75 },
  ],
  ['shots of the auxiliary quantity', { modeWeight: 3 }, { secondQuantity: 10 }, { secondQuantity: 10, modeNum: 4 }],
])

// The chain runs over both: 2 × 10 + 2 = 22 pieces, 22 / 4 needs 6 shots, and 6 × 3 = 18. The 22
// stays, although 6 shots make 24 pieces.
follows('1', '2', [
  [
    'from pallets over shots',
    { palletsPerNum: 10, surplusPalletsNum: 2, modeCavity: 4, modeWeight: 3 },
    { palletsNum: 2 },
    { palletsNum: 2, secondQuantity: 22, modeNum: 6, mainQuantity: 18 },
  ],
  [
    'from pieces to both',
    { palletsPerNum: 10, modeCavity: 4, modeWeight: 3 },
    { secondQuantity: 25 },
    { secondQuantity: 25, palletsNum: 2, surplusPalletsNum: 5, modeNum: 7, mainQuantity: 21 },
  ],
])

follows('2', '1', [
  [
    'from the rest over shots',
    { palletsPerNum: 10, palletsNum: 2, modeCavity: 4, modeWeight: 1.25 },
    { surplusPalletsNum: 3 },
    { surplusPalletsNum: 3, mainQuantity: 23, modeNum: 6, secondQuantity: 7.5 },
  ],
])

// Pallets and moulds determine the same quantity. The figure typed last counts, and the others follow.
follows('1', '1', [
  [
    'pallets',
    { palletsPerNum: 10, surplusPalletsNum: 5, modeWeight: 4, modeNum: 1 },
    { palletsNum: 2 },
    { palletsNum: 2, mainQuantity: 25, modeNum: 7 },
  ],
  [
    'pieces',
    { palletsPerNum: 10, modeWeight: 4, modeCavity: 2 },
    { secondQuantity: 6 },
    { secondQuantity: 6, modeNum: 3, mainQuantity: 12, palletsNum: 1, surplusPalletsNum: 2 },
  ],
])

// A main quantity of 100 is typed first in each case. In the first two cases it stays, and the
// second pallet size or weight only replaces the calculated number: 20 pallets become 2, and 34
// shots become 20. With the last pallet, 8 × 500 + 120 = 4120 turns the coefficient into 41.2, so
// a main quantity of 10 then gives 412. In the last case the typed 1500 stays, and the coefficient
// becomes 1500 / 40 = 37.5.
test.each<[string, Partial<CountingRules>, CountedRow[], CountedRow]>([
  ['other pallets', { repPallets: '1' }, [{ palletsPerNum: 5 }, { palletsPerNum: 50 }], { mainQuantity: 100, palletsNum: 2 }],
  ['a corrected mould', { repMode: '1' }, [{ modeWeight: 3 }, { modeWeight: 5 }], { mainQuantity: 100, modeNum: 20 }],
  [
    'the last pallet',
    { ...checked, repPallets: '2' },
    [{ coefficient: 40 }, { palletsPerNum: 500 }, { surplusPalletsNum: 120 }, { mainQuantity: 10 }],
    { mainQuantity: 10, secondQuantity: 412 },
  ],
  ['a corrected weight', checked, [{ secondQuantity: 1500 }, { mainQuantity: 40 }], { secondQuantity: 1500, coefficient: 37.5 }],
])('what was typed stays with %s', (_, rules, steps, expected) => {
  // One row for all steps of a case, since `recalculate` changes it in place. The copy keeps
  // `loose` unchanged for the other cases.
  const row: CountedRow = { ...loose }
  for (const input of [{ mainQuantity: 100 }, ...steps]) {
    const [field] = Object.keys(input) as [TypedFigure]
    // The figure must be in the row before the call, because `recalculate` reads it from there.
    Object.assign(row, input)
    recalculate(row, field, { repMode: '0', repPallets: '0', canCalculateCoefficient: false, ...rules })
  }
  expect(row).toMatchObject(expected)
})
