/*
 * Checks how an order line is built, recounted, priced, validated and kept in step with the head
 * of its order, across four editions that name and link their figures differently. Most functions
 * under test take a line that already contains the typed value and return the changes, which the
 * tests merge back before the next step. What was calculated and what was typed has to survive
 * these steps, because it decides which figure gives way later. Tests with useLineForm change one
 * line object in place, as an open panel would.
 */
import { describe, expect, test } from 'vitest'
import { mergeForm } from '@/kit/mergeForm'
import { CalculatedFields } from '@/utils/linkedFigures'
import type { LineOrder, SalesEdition } from '../edition'
import { arvelinSales as arvelin } from '../editions/arvelin'
import { classicSales as quondel } from '../editions/classic'
import { lumbriskSales as lumbrisk } from '../editions/lumbrisk'
import { vantrelSales as vantrel } from '../editions/vantrel'
import { lineFigures } from '../orders/orderFormData'
import type { Product, SalesOrderLine } from '../records'
import { changeQuantity } from './counting/changeQuantity'
import type { CountedField } from './counting/countedFields'
import { containersText } from './containers'
import { passToLines } from './followHead'
import { linesOf, newLine } from './newLine'
import { changePrice, changeShotPrice, takeCustomerName, turnGift } from './prices'
import { lineFault } from './rules'
import { useLineForm } from './useLineForm'

/**
 * With two decimals a rounded price times a quantity can miss an agreed amount, as 3 × 33.33 =
 * 99.99 does for 100. Several tests depend on that difference.
 */
const toTheCent = { price: 2, money: 2 }
const line = (fields: Partial<SalesOrderLine>): SalesOrderLine => ({ omProductmodel: 'P', omProductname: '产品', ...fields })

/**
 * The planned date and the contract date differ, so a test can tell which of them ended up in
 * which field of a line.
 */
const order: LineOrder = {
  custCode: 'K',
  omFaccode: 'F',
  omSettlcurrency: 'CNY',
  omOrdertaxrate: '13',
  omExpectedtime: '2026-05-01',
  omContracttime: '2026-05-03',
}
/**
 * Its prices differ on purpose, so a result shows its source: 10 is the bid price, 8 the unit
 * price, 9 the price under the name "A 型". "B 型" has a price of 0. One piece weighs 2.5 KG, and
 * the property values contain the text "null", which must not reach a line.
 */
const bracket: Product = {
  itemCode: 'P-1',
  itemName: '支架',
  unitCode: 'PCS',
  unitName: '件',
  unitMeasure: 0,
  fzUnitCode: 'KG',
  fzUnitMeasure: 1,
  fzCoefficient: '2.500000',
  bidPrice: '10.0000',
  omUnitprice: 8,
  aliasName: 'A 型,B 型',
  productPriceInfoList: [
    { aliasName: 'A 型', itemNum: 'HD-1', custProPrice: 9 },
    { aliasName: 'B 型', itemNum: 'HD-2', custProPrice: 0 },
  ],
  packageSize: 12,
  omPropertyValues: '灰null镀锌',
  productPropertyList: [{ projectName: '颜色', projectValue: '灰' }],
}

describe('a new line', () => {
  // 9.04 is the unit price 8 plus 13 % tax, and the date is the contract date of the order, not
  // its planned one.
  const inUnits = { salesUnit: 'PCS', meteringCoefficient: 1, salesTaxUnitPrice: 9.04, omProductExpectedTime: '2026-05-03' }
  // The editions start differently: two with a quantity of 1 and a weight of 2.5, two with no
  // quantity yet. Their list price differs too. In quondel it is 9, the price under the first
  // customer name, so 10.17 with tax. In arvelin it is the bid price 10, so 11.3 with tax.
  test.each<[string, SalesEdition, object]>([
    [
      'vantrel',
      vantrel,
      { ...inUnits, salesUnitQuantity: 1, omQuantity: 1, fzQuantity: 2.5, omTaxSaleAmount: 9.04, omTaxProAmount: 10.17 },
    ],
    ['lumbrisk', lumbrisk, { ...inUnits, salesUnitQuantity: '', omQuantity: '', fzQuantity: '', omTaxSaleAmount: 0 }],
    ['quondel', quondel, { omQuantity: null, fzQuantity: '', omPrice: 9, omTaxPrice: 10.17, omPropertyValues: '灰,镀锌' }],
    [
      'arvelin',
      arvelin,
      {
        omQuantity: 1,
        fzQuantity: 2.5,
        omPrice: 10,
        omTaxPrice: 11.3,
        omTaxUnitPrice: 9.04,
        omTaxSaleAmount: 9.04,
        omTaxProAmount: 11.3,
        omProAmount: 10,
        omGiftTag: 'false',
        omPackageSize: 12,
        omCustProductNameList: [{ value: 'A 型' }, { value: 'B 型' }],
      },
    ],
  ])('of %s has its fields, prices and amounts at once', (_, edition, fields) => {
    // The fields of the edition are spread last and add to the common ones. Fields that are not
    // listed may have any value.
    expect(newLine(bracket, order, edition, toTheCent)).toMatchObject({
      omProductmodel: 'P-1',
      omTaxrate: 13,
      omUnitprice: 8,
      omCustProductName: 'A 型',
      omExpectedtime: '2026-05-01',
      availableQuantity: 0,
      ...fields,
    })
  })

  // The price list is null here and no price is given, so the line must fall back to a price of 0
  // and an empty customer name. The last argument of lineFault is false, which lets a line without
  // a price pass.
  test('of a product without any price can still be completed', () => {
    const plain = { itemCode: 'P-2', itemName: '垫片', unitName: '件', productPriceInfoList: null }
    for (const edition of [vantrel, quondel]) {
      const newOrderLine = { ...newLine(plain, order, edition, toTheCent), omQuantity: 1 }
      expect(newOrderLine).toMatchObject({ omPrice: 0, omCustProductName: '', fzQuantity: '' })
      expect(lineFault([newOrderLine], edition, false)).toBeUndefined()
    }
  })
})

// The key of a stored line becomes its row_id, and a missing remark becomes an empty string.
// Without an edition the gift tag is turned into a boolean, whereas arvelin keeps the strings
// "true" and "false".
test('stored lines keep their key, and have the gift tag in the format of the edition', () => {
  const stored = [line({ omProductinfoid: '7', omGiftTag: 'true', remark: undefined }), line({ omGiftTag: 'false' })]
  expect(linesOf(stored)).toMatchObject([{ row_id: '7', omGiftTag: true, remark: '' }, { omGiftTag: false }])
  expect(linesOf(stored, arvelin)).toMatchObject([{ omGiftTag: 'true' }, { omGiftTag: 'false' }])
  expect(linesOf(null)).toEqual([])
})

describe('quantities follow from one another', () => {
  // A tax rate of 0 makes prices with and without tax equal, which keeps the expected amounts easy
  // to check.
  const priced = { omTaxrate: 0, omPrice: 10, omTaxPrice: 10 }
  const auxiliary = { fzUnitCode: 'KG', fzUnitMeasure: 1, unitMeasure: 0 }
  // One box holds 12 pieces of 2.5 KG each and costs 100, while the list price is 10 per piece. So
  // 2 boxes cost 200 but are worth 240 by the list.
  const boxes = { ...priced, ...auxiliary, coefficient: 2.5, meteringCoefficient: '12.000000', salesTaxUnitPrice: 100 }
  // Goods sold by the piece keep their weight per piece in fzCoefficient, those sold in boxes in
  // coefficient.
  const pieces = { ...priced, ...auxiliary, fzCoefficient: 2.5, omTaxUnitPrice: 10 }
  const packed = { ...pieces, omPackageSize: 10 }

  // Each row names the field that was typed, the line with that entry in it, and the figures that
  // must follow. 75 KG are 75 / 2.5 = 30 pieces or 30 / 12 = 2.5 boxes, so they cost 250. Where
  // fzFixedUnit is 0, a typed weight stays and the weight per piece follows: 26 KG for 10 pieces
  // give 2.6. With 10 in a package, 3 packages and 5 loose pieces are 35 pieces, and the loose
  // ones count as a fourth package. 26 KG are 10.4 pieces, of which 10 whole ones remain.
  test.each<[string, SalesEdition, CountedField, Partial<SalesOrderLine>, object]>([
    [
      'boxes',
      vantrel,
      'salesUnitQuantity',
      { ...boxes, salesUnitQuantity: '2' },
      { omQuantity: 24, fzQuantity: 60, omTaxSaleAmount: 200, omTaxProAmount: 240 },
    ],
    ['no boxes', lumbrisk, 'salesUnitQuantity', { ...boxes, salesUnitQuantity: '' }, { omQuantity: '', fzQuantity: '' }],
    [
      'kilograms of what is sold in boxes',
      lumbrisk,
      'fzQuantity',
      { ...boxes, fzQuantity: 75 },
      { omQuantity: 30, salesUnitQuantity: 2.5, omTaxSaleAmount: 250 },
    ],
    [
      'kilograms without a coefficient',
      lumbrisk,
      'fzQuantity',
      { ...boxes, coefficient: 0, fzQuantity: 75 },
      { omQuantity: 0, omTaxSaleAmount: 0 },
    ],
    [
      'boxes with another number in them, beside a weight',
      lumbrisk,
      'fzQuantity',
      { ...boxes, fzFixedUnit: '0', salesUnitQuantity: 2, omQuantity: 16, fzQuantity: 48 },
      { omQuantity: 24, coefficient: 2, omTaxSaleAmount: 200 },
    ],
    [
      'boxes beside the only weight that is known of them',
      lumbrisk,
      'salesUnitQuantity',
      { ...boxes, fzFixedUnit: '0', coefficient: null, salesUnitQuantity: 1, fzQuantity: 30 },
      { omQuantity: 12, fzQuantity: 30, coefficient: 2.5 },
    ],
    [
      'packages of boxes',
      lumbrisk,
      'omPackagesize',
      { ...boxes, salesUnitQuantity: 2.5, omPackagesize: 1 },
      { omPackageNum: 2, omRemainder: 0.5 },
    ],
    [
      'no packages of boxes',
      lumbrisk,
      'omPackagesize',
      { ...boxes, salesUnitQuantity: 25, omPackagesize: '' },
      { omPackageNum: 0, omPackagesize: 0, omRemainder: 25 },
    ],

    [
      'pieces that are paid by weight',
      quondel,
      'omQuantity',
      { ...pieces, isDefault: 1, omQuantity: 4, unitCost: 3 },
      { fzQuantity: 10, omTaxSaleAmount: 100, totalCost: 30 },
    ],
    ['kilograms', quondel, 'fzQuantity', { ...pieces, fzQuantity: 25 }, { omQuantity: 10, omTaxSaleAmount: 100 }],
    ['0 kilograms', quondel, 'fzQuantity', { ...pieces, fzQuantity: 0, fzCoefficient: 0 }, { fzQuantity: 1, omQuantity: 0 }],
    [
      'kilograms that were weighed',
      quondel,
      'fzQuantity',
      { ...pieces, fzFixedUnit: '0', omQuantity: 10, fzQuantity: 26 },
      { fzCoefficient: 2.6, omTaxSaleAmount: 100 },
    ],
    [
      'pieces of an unknown weight, beside one that was emptied',
      quondel,
      'fzQuantity',
      {
        ...pieces,
        fzFixedUnit: '0',
        omQuantity: 12,
        fzQuantity: '',
        fzCoefficient: 25,
        calculatedFields: new CalculatedFields([['coefficient', undefined]]),
      },
      { fzQuantity: '', fzCoefficient: null },
    ],
    [
      'pieces beside a weight that was typed',
      quondel,
      'omQuantity',
      {
        ...pieces,
        fzFixedUnit: 0,
        omQuantity: 13,
        fzQuantity: 26,
        calculatedFields: new CalculatedFields([['coefficient', 2.5]]),
      },
      { fzCoefficient: 2, omTaxSaleAmount: 130 },
    ],

    ['pieces', arvelin, 'omQuantity', { ...packed, omQuantity: 25 }, { omPackageNum: 2, omRemainder: 5, omAllPackageNum: 3 }],
    [
      'packages',
      arvelin,
      'omPackageNum',
      { ...packed, omPackageNum: 3, omRemainder: 5 },
      { omQuantity: 35, fzQuantity: 87.5, omAllPackageNum: 4, omTaxSaleAmount: 350 },
    ],
    [
      'loose pieces beside 0 packages',
      arvelin,
      'omRemainder',
      { ...packed, omPackageNum: 0, omRemainder: 5 },
      { omQuantity: 5, omTaxSaleAmount: 50 },
    ],
    ['whole pieces by weight', arvelin, 'fzQuantity', { ...packed, fzQuantity: 26 }, { omQuantity: 10, omPackageNum: 1 }],
  ])('from %s (%#)', (_, edition, countedField, fields, result) => {
    // The result holds changes and not a full line, so the expected figures are those that
    // changeQuantity itself returns.
    expect(changeQuantity(line(fields), countedField, edition.counting, toTheCent)).toMatchObject(result)
  })

  // The order of entries decides what may be recalculated. After 300 KG the 120 pieces are merely
  // calculated, so a corrected weight of 30 KG turns them into 12. Once pieces and weight were
  // both typed, neither replaces the other: 31 KG stay beside 12 pieces. Emptying a weight gives
  // it up, and it is calculated again as 12 × 2.5 = 30.
  test.each<[string, entered: Partial<SalesOrderLine>[], pieces: number, weight: number]>([
    ['the pieces of a corrected weight', [{ fzQuantity: 300 }, { fzQuantity: 30 }], 12, 30],
    ['the pieces of one that was emptied first', [{ fzQuantity: 300 }, { fzQuantity: '' }, { fzQuantity: 30 }], 12, 30],
    ['the weight in place of an emptied one', [{ omQuantity: 12 }, { fzQuantity: 300 }, { fzQuantity: '' }], 12, 30],
    ['nothing once both were typed', [{ omQuantity: 120 }, { fzQuantity: 31 }, { omQuantity: 12 }], 12, 31],
    ['nothing where it was weighed first', [{ fzQuantity: 26.1 }, { omQuantity: 10 }], 10, 26.1],
  ])('for goods that are counted and weighed, what is recalculated is %s', (_, entries, omQuantity, fzQuantity) => {
    // One sales unit of the bracket holds one piece, so both editions must reach the same numbers,
    // and the quantity sold equals the number of pieces.
    for (const edition of [quondel, lumbrisk]) {
      const sold = newLine({ ...bracket, fzFixedUnit: '0' }, order, edition, toTheCent)
      for (const typed of entries) {
        Object.assign(sold, typed)
        // The changes go back into the same object, because the next entry depends on what this
        // one left behind, including which figures were calculated.
        Object.assign(sold, changeQuantity(sold, Object.keys(typed)[0] as CountedField, edition.counting, toTheCent))
      }
      expect(sold).toMatchObject({ omQuantity, fzQuantity, [edition.counting.countedField]: omQuantity })
    }
  })

  // The stored 25 KG for 10 pieces give way to 30 × 2.5 = 75 when the pieces are corrected, and
  // the user is told so. A weight typed in this session stays at 26. With isDefault 1 the weight
  // is paid, so 75 KG cost 750. With isDefault 0 the 30 pieces are paid, so they cost 300, and no
  // message is expected.
  test.each<[string, entered: Partial<SalesOrderLine>[], weight: number, message?: string, paid?: number]>([
    ['corrected', [{ omQuantity: 30 }], 75, '数量为30，辅单位数量已调整为75，请核对'],
    ['emptied first', [{ omQuantity: '' }, { omQuantity: 30 }], 75, '数量为30，辅单位数量已调整为75，请核对'],
    ['corrected twice', [{ omQuantity: 20 }, { isDefault: '1' }, { omQuantity: 30 }], 75],
    ['weighed', [{ fzQuantity: 26 }, { omQuantity: 30 }], 26],
    ['corrected where pieces are paid', [{ isDefault: '0' }, { omQuantity: 30 }], 75, undefined, 30],
  ])('the weight of a stored line of coils, %s', (_, entries, weight, message, paid = weight) => {
    const stored = { ...pieces, fzFixedUnit: '0', isDefault: '1', omQuantity: 10, fzQuantity: '25.000000', omTaxSaleAmount: 250 }
    const coils = line(stored)
    // Here fill applies a change at once, so the line can be checked right after each call.
    const work = useLineForm(coils, { edition: quondel, order, places: toTheCent, fill: change => change() })
    // The field has to be changed on the line before count is called with its name. The answers
    // are collected in order, but the check below looks at the last one alone.
    const answers = entries.map(change => {
      Object.assign(coils, change)
      return work.count(Object.keys(change)[0] as CountedField)
    })
    expect(coils).toMatchObject({ omQuantity: 30, fzQuantity: weight, omTaxSaleAmount: paid * 10 })
    expect(answers.pop()).toBe(message)
  })

  // 300 KG are 120 pieces, so 30 pallets of 4. When a pallet turns out to hold 40, the pallets
  // give way, as they were derived from the weight: 120 / 40 = 3.
  test('an entered weight stays when the content of a pallet is corrected, also in a reopened panel', () => {
    const pallets = line({ ...boxes, omProductinfoid: '7', salesUnitQuantity: 1, meteringCoefficient: 4, fzQuantity: 300 })
    // Each call makes a new form for the same line. What was entered must therefore be remembered
    // by the line, since the form that counted the weight is gone by the time the factor changes.
    const open = () => useLineForm(pallets, { edition: vantrel, order, places: toTheCent, fill: change => change() })
    open().count('fzQuantity')
    expect(pallets).toMatchObject({ salesUnitQuantity: 30, omQuantity: 120 })
    pallets.meteringCoefficient = 40
    open().unit!.changeFactor()
    expect(pallets).toMatchObject({ salesUnitQuantity: 3, omQuantity: 120, fzQuantity: 300 })
  })

  // This is the reverse of the pallets above: the boxes themselves were typed, so a new factor
  // changes the pieces, 10 × 12 = 120. A weighed 303 KG stays as it is. An emptied weight is
  // calculated anew from the final factor, 120 × 2.5 = 300, and not from the earlier factor of 4.
  test.each<[string, fzFixedUnit: string, entered: Partial<SalesOrderLine>[], weight: number]>([
    ['and weighed before anybody knows what one has in it', '0', [{ fzQuantity: 303 }, { meteringCoefficient: 12 }], 303],
    [
      'also once their weight was emptied',
      '1',
      [{ meteringCoefficient: 4 }, { fzQuantity: '' }, { meteringCoefficient: 12 }],
      300,
    ],
  ])('boxes that were counted stay, %s', (_, fzFixedUnit, entries, fzQuantity) => {
    const sold = line({ ...boxes, fzFixedUnit, omProductinfoid: '7', meteringCoefficient: '' })
    const work = useLineForm(sold, { edition: vantrel, order, places: toTheCent, fill: change => change() })
    // The 10 boxes come first in both cases, while the factor is still empty. A new factor is
    // announced through the unit, any other entry through count.
    for (const typed of [{ salesUnitQuantity: 10 }, ...entries]) {
      Object.assign(sold, typed)
      if ('meteringCoefficient' in typed) work.unit!.changeFactor()
      else work.count(Object.keys(typed)[0] as CountedField)
    }
    expect(sold).toMatchObject({ salesUnitQuantity: 10, omQuantity: 120, fzQuantity })
  })

  // Both users start from 10 pieces of 25 KG, and the colleague then saves 24 pieces of 60 KG.
  // After the merge, 12 pieces are entered to reveal what the draft remembers. A typed 26 KG
  // stays, while an untouched weight is recalculated as 12 × 2.5 = 30.
  test('an entered weight is kept when a colleague changes the line, unless it equals the stored one', () => {
    const coils = line({ ...pieces, omProductinfoid: '7', fzFixedUnit: '0' })
    const afterEntry = (sold: SalesOrderLine, typed: Partial<SalesOrderLine>) => {
      const now = { ...sold, ...typed }
      return { ...now, ...changeQuantity(now, Object.keys(typed)[0] as CountedField, quondel.counting, toTheCent) }
    }
    for (const [entry, weight] of [
      [26, 26],
      // The stored weight was entered again, which is no change, so the colleague's figures are taken over.
      [25, 30],
    ]) {
      // Gives the stored line before and after the colleague's change, each built through a
      // regular entry so that its weight matches its pieces.
      const [before, now] = [10, 24].map(omQuantity => ({ lines: linesOf([afterEntry(coils, { omQuantity })]) }))
      const draft = { lines: [afterEntry(before.lines[0], { fzQuantity: entry })] }
      // The merge works on the draft in place. Passing lineFigures lets it handle the figures of a
      // line that belong together.
      mergeForm(draft, before, now, undefined, [lineFigures])
      expect(afterEntry(draft.lines[0], { omQuantity: 12 })).toMatchObject({ fzQuantity: weight })
    }
  })

  // 3 × 33.33 would be 99.99, so calculating the amount again would lose the agreed 100. A new
  // package size changes only how the 3 pieces are packed, and here all of them are loose.
  test('an agreed amount stays, however the goods are packed', () => {
    const agreedFigures = line({ ...packed, omQuantity: 3, omTaxUnitPrice: 33.33, omTaxSaleAmount: 100 })
    expect({ ...agreedFigures, ...changeQuantity(agreedFigures, 'omPackageSize', arvelin.counting, toTheCent) }).toMatchObject({
      omRemainder: 3,
      omTaxSaleAmount: 100,
    })
  })

  // The old 2 packages and 5 loose pieces must be cleared, or they would contradict the 100
  // pieces. The quantity itself must not be derived from those packages. Both the package size and
  // the quantity can trigger this, so both are tried.
  test('a line without a package size has no packages, even if it had some before', () => {
    const unpacked = line({ ...packed, omPackageSize: '', omPackageNum: 2, omRemainder: 5, omAllPackageNum: 3, omQuantity: 100 })
    for (const countedField of ['omPackageSize', 'omQuantity'] as const)
      expect({ ...unpacked, ...changeQuantity(unpacked, countedField, arvelin.counting, toTheCent) }).toMatchObject({
        omPackageNum: 0,
        omRemainder: 0,
        omQuantity: 100,
        omAllPackageNum: 0,
      })
  })

  // Each level is rounded up and counted from the level before: 25 pieces need 3 boxes of 10, and
  // 3 boxes need 2 pallets of 2. A container without a capacity takes everything, so one is
  // enough.
  test('goods go into containers, and these into larger ones', () => {
    const boxed = { omContainerName: '箱', omContainerCapacity: '10.000000' }
    expect(containersText(25, [boxed, { omContainerName: '托', omContainerCapacity: 2 }])).toBe('3箱,2托')
    expect(containersText(20, [boxed, { omContainerName: '车' }])).toBe('2箱,1车')
    expect(containersText(20, null)).toBe('')
  })
})

describe('prices', () => {
  // The numbers multiply to 36 × 2 × 25 = 1800 shots in a unit, so 0.1 per shot makes 180.
  const shots = { productCategory: 'ZHYH', content: '36/2', numShots: '25', meteringCoefficient: 1 }
  const sold = line({ ...shots, omTaxrate: 0, omPrice: 200, omTaxPrice: 200, salesUnitQuantity: 2, eachIssuePrice: '0.1' })

  // 180 against a list price of 200 is a discount rate of 0.9, and 2 units cost 360. In the other
  // direction, a unit price of 360 gives 360 / 1800 = 0.2 per shot. Without a content the shots
  // are unknown, so the price per shot is emptied and the other prices are left alone.
  test('per shot set the unit price, and follow it', () => {
    const typed = changeShotPrice(sold, lumbrisk, toTheCent)
    expect(typed).toMatchObject({ salesTaxUnitPrice: 180, salesUnitprice: 180, omDiscountrate: 0.9, omTaxSaleAmount: 360 })
    expect(changePrice({ ...sold, ...typed }, 'price', 360, lumbrisk, toTheCent)).toMatchObject({ eachIssuePrice: 0.2 })
    expect(changeShotPrice({ ...sold, content: '' }, lumbrisk, toTheCent)).toEqual({ eachIssuePrice: '' })
  })

  // A new discount must not bring a price back while the line is a gift. Without the earlier paid
  // line as a last argument, ending the gift changes nothing but the tag.
  test('are 0 for a gift with any discount', () => {
    const paid = { ...sold, salesUnitprice: 5, omSaleAmount: 10 }
    const gift = { ...paid, ...turnGift(true, paid, lumbrisk, toTheCent) }
    expect(gift).toMatchObject({ omGiftTag: true, salesUnitprice: 0, salesTaxUnitPrice: 0, omSaleAmount: 0, omTaxAmount: 0 })
    expect({ ...gift, ...changePrice(gift, 'discount', 0.5, lumbrisk, toTheCent) }).toMatchObject({ salesUnitprice: 0 })
    expect(turnGift(false, gift, arvelin, toTheCent)).toEqual({ omGiftTag: 'false' })
  })

  // With nothing changed the agreed 100 returns, although 3 × 33.33 is 99.99. Any change listed
  // here makes the amount follow the price again: 6 × 33.33 = 199.98, 33.33 with 10 % tax is 36.66
  // and thus 109.98 for 3, and a list price of 50 at 0.9 is 45 and thus 135.
  test.each<[string, meanwhile: Partial<SalesOrderLine>, taxPrice: number, taxAmount: number]>([
    ['nothing', {}, 33.33, 100],
    ['its quantity', { omQuantity: 6 }, 33.33, 199.98],
    ['its tax rate', { omTaxrate: 10 }, 36.66, 109.98],
    ['the name by which the customer knows it', { omPrice: 50, omDiscountrate: 0.9 }, 45, 135],
  ])('are restored when a line is no longer a gift, though meanwhile has changed: %s', (_, meanwhile, taxPrice, taxAmount) => {
    const agreedFigures = { omUnitprice: 33.33, omTaxUnitPrice: 33.33, omSaleAmount: 100, omTaxSaleAmount: 100 }
    const paid = line({ omTaxrate: 0, omPrice: 40, omQuantity: 3, ...agreedFigures })
    // The changes are spread after turnGift because they happen while the line is a gift and its
    // own prices are 0.
    const gift = { ...paid, ...turnGift(true, paid, arvelin, toTheCent), ...meanwhile }
    expect({ ...gift, ...turnGift(false, gift, arvelin, toTheCent, paid) }).toMatchObject({
      omGiftTag: 'false',
      omTaxUnitPrice: taxPrice,
      omTaxSaleAmount: taxAmount,
    })
  })

  // The old pallet price of 400 must not return, because the content changed during the gift. 100
  // per piece times 40 pieces gives 4000.
  test('follow the new content of a pallet that is no longer a gift', async () => {
    // The price and the discount are recorded as calculated, so they may be replaced. A price
    // typed by the user would have to be kept.
    const open = new CalculatedFields(Object.entries({ salesUnitprice: 400, omDiscountrate: 1 }))
    const pallets = line({ omProductinfoid: '7', omPrice: 100, omUnitprice: 100, salesUnitprice: 400, calculatedFields: open })
    const work = useLineForm(pallets, { edition: vantrel, order, places: toTheCent, fill: change => change() })
    work.turnGift(true)
    pallets.meteringCoefficient = 40
    work.unit!.changeFactor()
    work.turnGift(false)
    // The price may arrive after turnGift has returned, so the test polls for it instead of
    // reading it once.
    await expect.poll(() => pallets.salesUnitprice).toBe(4000)
  })

  // 3600 for a pallet of 40 pieces is 3600 / 40 = 90 per piece. While the content is unknown the
  // pallet price cannot be divided, and the piece gets its usual price of 100.
  test.each([
    ['as soon as it is known what one holds', 40, 90],
    ['not before that', undefined, 100],
  ])('that were agreed for a pallet say what a piece costs %s', async (_, holds, price) => {
    const pieces = newLine({ ...bracket, omUnitprice: 100 }, order, vantrel, toTheCent)
    const pallets = line({ ...pieces, omProductinfoid: '7', salesUnit: 'PAL', meteringCoefficient: '' })
    const work = useLineForm(pallets, { edition: vantrel, order, places: toTheCent, fill: change => change() })
    // The agreed price is typed while the factor is still empty, so at this moment it cannot be
    // compared with the list price of a piece.
    pallets.salesUnitprice = 3600
    work.changePrice('price', 'salesUnitprice')
    // Otherwise another customer name would multiply the list price by that factor.
    expect(pallets.omDiscountrate).toBe(1)
    if (holds) {
      pallets.meteringCoefficient = holds
      work.unit!.changeFactor()
    }
    // Going back to single pieces is what forces the pallet price to be converted.
    work.unit!.choose({ unitCode: 'PCS', unitName: '件', unitMeasure: 0 })
    await expect.poll(() => pallets.salesUnitprice).toBe(price)
  })

  // The name "B 型" has a price of 0, so the bid price 10 applies: 11.3 with tax, 5.65 at half
  // price, and 11.3 for 2 pieces. An unknown name leaves no material number and a list price of 0.
  // In arvelin the list price does not depend on the name, so nothing else may change, which
  // toEqual checks strictly.
  test('of the list depend on the name that the customer has for a product', () => {
    const newOrderLine = newLine(bracket, order, quondel, toTheCent)
    const namedLine = { ...newOrderLine, omQuantity: 2, omDiscountrate: 0.5 }
    expect(takeCustomerName(namedLine, 'B 型', quondel, toTheCent)).toMatchObject({
      omCustmaterialno: 'HD-2',
      omPrice: 10,
      omTaxPrice: 11.3,
      omTaxUnitPrice: 5.65,
      omTaxSaleAmount: 11.3,
      omTaxProAmount: 22.6,
    })
    expect(takeCustomerName(namedLine, '?', quondel, toTheCent)).toMatchObject({ omCustmaterialno: '', omPrice: 0 })
    expect(takeCustomerName(namedLine, 'B 型', arvelin, toTheCent)).toEqual({ omCustProductName: 'B 型' })
  })
})

describe('what is wrong', () => {
  const validLine = newLine(bracket, order, vantrel, toTheCent)
  // A new line of quondel starts without a quantity, so one has to be added before it counts as
  // complete.
  const completeLine = { ...newLine(bracket, order, quondel, toTheCent), omQuantity: 1 }
  const withoutPrice = { salesTaxUnitPrice: 0 }

  // The last column is the expected message, or undefined if the line is accepted. Some rows break
  // two rules at once to show which is reported: a quantity of 0 comes before a factor of 0 and
  // before an empty price. A gift may have a price of 0.
  test.each<[string, SalesEdition, Partial<SalesOrderLine>, string | undefined]>([
    ['nothing', vantrel, {}, undefined],
    ['an empty field', vantrel, { omBomtype: '' }, '请将产品信息填写完整！'],
    ['no quantity', vantrel, { salesUnitQuantity: 0, meteringCoefficient: 0 }, '支架: 销售数量需大于0'],
    ['no factor', vantrel, { meteringCoefficient: '' }, '支架: 转换系数不可为0，请确认！'],
    ['no price', vantrel, withoutPrice, '支架: 单价(含税)须为大于0的数字，请确认！'],
    ['a gift without a price', vantrel, { ...withoutPrice, omGiftTag: true }, undefined],
    ['a line that was checked before', lumbrisk, { salesUnitQuantity: 0 }, undefined],
    ['an empty quantity', quondel, { ...completeLine, omQuantity: null }, '请将产品信息填写完整！'],
    ['a quantity of 0', quondel, { ...completeLine, omQuantity: '0.00' }, '支架: 数量需大于0'],
    ['a quantity of 0', arvelin, { ...completeLine, omQuantity: 0, omPrice: '' }, '支架: 数量需大于0'],
  ])('with an order: %s (%#)', (_, edition, fields, text) => {
    const faulty = { ...validLine, ...fields }
    // A correct line comes first, so the fault must point to the second one. Without an expected
    // text the whole expression is undefined, which means that no fault was found.
    expect(lineFault([edition === vantrel ? validLine : completeLine, faulty], edition, true)).toEqual(
      text && { line: faulty, text },
    )
  })

  test('with a line is reported in the order of the rules', () => {
    const empty = { salesUnitQuantity: '', meteringCoefficient: '', omExpectedtime: '', ...withoutPrice }
    // A rule is a pair of a check, which is true when the line breaks it, and its message. Unlike
    // lineFault, this collects the messages of all broken rules, in the order in which the edition
    // lists them.
    const messagesOf = (edition: SalesEdition, fields: Partial<SalesOrderLine>, needsPrice = true) =>
      edition.counting
        .entryRules(edition, needsPrice)
        .filter(([fails]) => fails({ ...validLine, ...fields }))
        .map(([, text]) => text)
    expect(messagesOf(lumbrisk, empty)).toEqual([
      '请填写销售数量',
      '销售数量需大于0',
      '转换系数不可为空或0，请确认！',
      '单价(含税)须为大于0的数字，请确认！',
      '请选择计划交期',
      '请选择单价类别',
    ])
    // Without the need for a price, a price of 0 is no fault. The price category has to be filled
    // in, as its rule still applies.
    expect(messagesOf(lumbrisk, { ...withoutPrice, priceType: '1' }, false)).toEqual([])
    // With isDefault 1 the weight is the quantity that is paid. It is empty, so the quantity
    // counts as missing although there are 2 pieces.
    expect(messagesOf(quondel, { omQuantity: 2, isDefault: '1', fzQuantity: '' })).toEqual(['请填写数量', '数量需大于0'])
  })
})

describe('lines follow the head of their order', () => {
  const head = { ...order, omOrdertaxrate: '0' } as never
  // Holds the resolvers of pending stock requests in the order of the calls, so a test can decide
  // which answer arrives first. The list is shared by this block, and the indexes used below
  // assume that no earlier test has added to it.
  const answers: ((available: number) => void)[] = []
  const service = {
    ...vantrel.service,
    // It reports stock for the first requested product alone and waits until the test supplies the
    // number.
    availableStockWithFactory: async ({ itemCodes: [itemCode] }: { itemCodes: string[] }) => ({
      code: 200,
      msg: '',
      data: [{ itemCode, availableQuantity: await new Promise<number>(resolve => answers.push(resolve)) }],
    }),
  }

  // The new line has 13 % tax and no planned date. A rate of "0" must count as a real rate and
  // bring the price from 9.04 down to 8. The fields are passed on one after another, each awaited
  // before the next.
  test('in their tax rate and their days', async () => {
    const form = { head, lines: [newLine(bracket, { ...order, omExpectedtime: '' }, vantrel, toTheCent)] }
    for (const field of ['omOrdertaxrate', 'omExpectedtime', 'omContracttime'] as const)
      await passToLines(form, field, vantrel, toTheCent)
    expect(form.lines[0]).toMatchObject({
      omTaxrate: 0,
      salesTaxUnitPrice: 8,
      omTaxSaleAmount: 8,
      omExpectedtime: '2026-05-01',
      omProductExpectedTime: '2026-05-03',
    })
  })

  // The last argument holds the former date of the head. A line with that date follows the head,
  // even if its stored value has a time behind it, and so does a line without a date. 2026-06-15
  // was chosen for that line and stays.
  test.each([quondel, lumbrisk])('except lines with a planned date of their own (%#)', async edition => {
    const lines = ['2026-04-04 00:00:00', '2026-06-15', ''].map(omExpectedtime => line({ omExpectedtime }))
    await passToLines({ head, lines }, 'omExpectedtime', edition, toTheCent, { omExpectedtime: '2026-04-04' })
    expect(lines.map(({ omExpectedtime }) => omExpectedtime)).toEqual(['2026-05-01', '2026-06-15', '2026-05-01'])
  })

  // The answer for F-2 arrives first and the one for F-1 last, yet the 2 of the newer factory must
  // remain. Product Q gets no figure in the answer, so its quantity stays undefined.
  test('in the available quantity at the new factory, even if answers arrive in another order', async () => {
    const form = { head: { ...order } as never as { omFaccode: string }, lines: [line({}), line({ omProductmodel: 'Q' })] }
    // Both requests are started before either is answered. Each must reach the service without
    // waiting for anything first, because answers[1] is called directly afterwards.
    const requests = ['F-1', 'F-2'].map(factory => {
      form.head.omFaccode = factory
      return passToLines(form as never, 'omFaccode', { ...vantrel, service }, toTheCent)
    })
    answers[1](2)
    answers[0](1)
    await Promise.all(requests)
    expect(form.lines.map(({ availableQuantity }) => availableQuantity)).toEqual([2, undefined])
  })
})
