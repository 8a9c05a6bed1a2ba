/*
 * Checks how quantity, pack size and number of packs of a stock-in line follow each other.
 * `changeNum` runs after the quantity or size was typed, `changeUnitNum` after the boxes were.
 * Typed values stay strings and calculated ones are numbers, so the expected types also show which
 * of the two a line ended up with.
 */
import { expect, test } from 'vitest'
import { emptyPlace } from '@/components/places'
import { changeNum, changeUnitNum } from './stockInRows'

const row = (values: object) => ({ ...emptyPlace(), materialNo: 'M1', ...values })

test('the number of packs is calculated from the quantity, and is 0 without a pack size', () => {
  const packs = (applyQuantity: string, grammage: string, isWeighed: boolean) => {
    const line = row({ applyQuantity, grammage, unitNum: 7 })
    changeNum(line, 'applyQuantity', isWeighed)
    return line
  }
  // The pack weight is in grams, so 5 gives 5000 / 250 = 20 packs.
  expect(packs('5', '250', true)).toMatchObject({ unitNum: 20 })
  expect(packs('10', '3', false)).toMatchObject({ unitNum: 3 })
  expect(packs('10', '', false)).toMatchObject({ unitNum: 0 })
  expect(packs('10', '0', true)).toMatchObject({ unitNum: 0 })
})

// A typed quantity stays if it differs from the boxed one by less than a box. For 10, 4 boxes of 3
// make 12 and keep it, but 5 make 15 and replace it. For 30, 9 boxes make 27, a whole box less, so
// 27 is used.
test.each([
  ['nothing entered yet', '', '5', '3', 15],
  ['with the last box, which is not full', '10', '4', '3', '10'],
  ['without it', '10', '3', '3', '10'],
  ['another number of boxes', '10', '5', '3', 15],
  ['one box less, all full', '30', '9', '3', 27],
  ['half a box', '10', '2.5', '3', 7.5],
  ['boxes of unknown size', '10', '5', '', '10'],
  ['emptied', '10', '', '3', '10'],
])('the quantity after a number of boxes was typed: %s', (_, applyQuantity, unitNum, grammage, expected) => {
  const line = row({ applyQuantity, unitNum, grammage })
  changeUnitNum(line)
  expect(line).toMatchObject({ applyQuantity: expected })
})

const fields = { 入库数量: 'applyQuantity', 每箱数: 'grammage', 箱数: 'unitNum' } as const
// In the fifth case, 10 boxes of 100 replace the typed 95 by 1000. Once the size is corrected to
// 10, the boxes hold 100, which is within one box of 95, so "95" returns.
test.each([
  ['每箱数 100, 箱数 5, 每箱数 10', 50, '5'],
  ['箱数 5, 每箱数 100, 每箱数, 每箱数 10', 50, '5'],
  ['每箱数 10, 箱数 2.5, 箱数 3', 30, '3'],
  ['入库数量 10, 每箱数 3, 箱数 5, 箱数 4', '10', '4'],
  ['入库数量 95, 每箱数 100, 箱数 10, 每箱数 10', '95', '10'],
  ['入库数量 9, 每箱数 10, 箱数 4, 每箱数 2, 每箱数 10', 40, '4'],
  ['入库数量 500, 每箱数 100, 每箱数 10', '500', 50],
  ['每箱数 100, 箱数 5, 入库数量 300, 每箱数 10', '300', 30],
])('typed values are kept, and a corrected typing error leaves no trace: %s', (steps, applyQuantity, unitNum) => {
  // One line object serves all steps, because the typed quantity is remembered per object.
  const line = row({ applyQuantity: '', grammage: '', unitNum: '' })
  // A step without a value empties its field.
  for (const [label, value = ''] of steps.split(', ').map(step => step.split(' '))) {
    const field = fields[label as keyof typeof fields]
    // The value is set before the calculation, as the input field would do.
    Object.assign(line, { [field]: value })
    if (field === 'unitNum') changeUnitNum(line)
    else changeNum(line, field, false)
  }
  expect(line).toMatchObject({ applyQuantity, unitNum })
})
