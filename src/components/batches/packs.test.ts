/*
 * Checks how a change of either the quantity or the number of packs of a batch sets the other one.
 * Each row gives the way of counting, the batch with the typed value, the name of the typed field
 * and the fields expected afterwards.
 */
import { expect, test } from 'vitest'
import { changeNum, type Counting, type PackedBatch } from './packs'

type ChosenBatch = PackedBatch & { stockOutUnitNum?: number | string }

/**
 * Quantities are in kilograms but `grammage` is in grams: 3.1 kg are 3100 / 250 = 12.4 packs.
 */
const weighed: Counting = { isWeighed: true, unitMeasure: 3 }
/**
 * Here `grammage` is the number of pieces in a box, and with 0 places 2.5 pieces become 3, which
 * are 0.3 boxes.
 */
const inBoxes: Counting = { isWeighed: false, unitMeasure: 0 }

// With 12.3 kg available, 50 packs of 250 g would be 12.5 kg. As 49 packs hold only 12.25 kg, the
// 50th is needed and the result is 12.3. A 51st pack is not needed, so its 12.75 stays.
test.each<[string, Counting, batch: ChosenBatch, field: 'quantity' | 'stockOutUnitNum', expected: ChosenBatch]>([
  ['kilograms in packs of 250 grams', weighed, { quantity: '3', grammage: 250 }, 'quantity', { stockOutUnitNum: 12 }],
  ['a part of a pack', weighed, { quantity: '3.1', grammage: 250 }, 'quantity', { stockOutUnitNum: 12.4 }],
  ['pieces in boxes', inBoxes, { quantity: '24', grammage: 10 }, 'quantity', { stockOutUnitNum: 2.4 }],
  ['boxes in pieces', inBoxes, { stockOutUnitNum: '2.4', grammage: 10 }, 'stockOutUnitNum', { quantity: 24 }],
  ['no half pieces', inBoxes, { quantity: '2.5', grammage: 10 }, 'quantity', { quantity: 3, stockOutUnitNum: 0.3 }],
  [
    'all there is, in more places than the unit has',
    weighed,
    { quantity: '9.6694', availableQuantity: 9.6694 },
    'quantity',
    { quantity: 9.6694 },
  ],
  ['never more than there is', inBoxes, { quantity: '9.5', availableQuantity: 9.6 }, 'quantity', { quantity: 9.6 }],
  [
    'nor by its packs',
    inBoxes,
    { stockOutUnitNum: '0.95', grammage: 10, availableQuantity: 9.6 },
    'stockOutUnitNum',
    { quantity: 9.6 },
  ],
  ['no known places', { isWeighed: false }, { quantity: '2.5', grammage: 10 }, 'quantity', { quantity: 2.5 }],
  ['packs in kilograms, exactly', weighed, { stockOutUnitNum: '3', grammage: 100 }, 'stockOutUnitNum', { quantity: 0.3 }],
  ['no weight of a pack', weighed, { quantity: '3', stockOutUnitNum: '7' }, 'quantity', { stockOutUnitNum: '7' }],
  ['emptied', weighed, { quantity: '', stockOutUnitNum: 4, grammage: 250 }, 'quantity', { stockOutUnitNum: '' }],
  [
    'all packs, the last one not full',
    weighed,
    { stockOutUnitNum: '50', grammage: 250, availableQuantity: 12.3 },
    'stockOutUnitNum',
    { quantity: 12.3 },
  ],
  [
    'more packs than there are',
    weighed,
    { stockOutUnitNum: '51', grammage: 250, availableQuantity: 12.3 },
    'stockOutUnitNum',
    { quantity: 12.75 },
  ],
])('%s', (_, counting, batch, field, expected) => {
  // The batch is changed in place, and only the fields named in `expected` are compared.
  changeNum(batch, field, 'stockOutUnitNum', counting)
  expect(batch).toMatchObject(expected)
})
