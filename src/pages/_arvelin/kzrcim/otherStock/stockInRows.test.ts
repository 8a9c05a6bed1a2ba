/*
 * Checks how the packs of a stock-in line follow from its quantity, and its quantity from the
 * boxes. Each case starts with a fresh line, so no earlier typed quantity is remembered for it.
 */
import { expect, test } from 'vitest'
import { emptyPlace } from '@/components/places'
import { changeNum, changeUnitNum } from './stockInRows'

const row = (entered: object) => ({ ...emptyPlace(), materialNo: 'M1', ...entered })

test('packs follow from the quantity; without a size there are none', () => {
  const packs = (applyQuantity: string, grammage: string, isWeighed: boolean) => {
    const line = row({ applyQuantity, grammage, unitNum: 7 })
    changeNum(line, isWeighed)
    return line
  }
  expect(packs('5', '250', true)).toMatchObject({ unitNum: 20 })
  expect(packs('10', '3', false)).toMatchObject({ unitNum: 3 })
  expect(packs('10', '', false)).toMatchObject({ unitNum: 0 })
  expect(packs('10', '0', true)).toMatchObject({ unitNum: 0 })
})

// A typed quantity stays, as the string it was, if whole boxes differ from it by less than one
// box: 4 × 3 = 12 is 2 away from 10. With 9 × 3 = 27 the distance to 30 is a full box, so 27
// replaces it.
test.each([
  ['nothing entered yet', '', '5', '3', 15],
  ['with the last box, which is not full', '10', '4', '3', '10'],
  ['without it', '10', '3', '3', '10'],
  ['another number of boxes', '10', '5', '3', 15],
  ['one box less, all full', '30', '9', '3', 27],
  ['half a box', '10', '2.5', '3', 7.5],
  ['boxes of unknown size', '10', '5', '', '10'],
  ['emptied', '10', '', '3', '10'],
])('boxes are counted: %s', (_, applyQuantity, unitNum, grammage, after) => {
  const line = row({ applyQuantity, unitNum, grammage })
  changeUnitNum(line)
  expect(line).toMatchObject({ applyQuantity: after })
})
