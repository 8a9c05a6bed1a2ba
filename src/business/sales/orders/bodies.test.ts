/*
 * Checks the request bodies that `createBody` and `saveBody` build from the data of an order form.
 * `inState` gives an order with three lines and one file in the state under test, and the edition
 * decides how files, approval and unit prices are sent. Several checks look at the body after
 * `jsonOf`, since undefined fields disappear in JSON while null stays, and null tells the service
 * to keep its lines.
 */
import { expect, test } from 'vitest'
import { classicSales } from '../editions/classic'
import { lumbriskSales } from '../editions/lumbrisk'
import { vantrelSales } from '../editions/vantrel'
import { linesOf } from '../lines/newLine'
import type { SalesOrderLine } from '../records'
import { createBody, saveBody, type OrderFormData } from './bodies'
import { newHead } from './head/newHead'

/**
 * Numbers and numeric strings are mixed on purpose of the totals: 24 + "0.1" + 0.2 must give 24.3,
 * and 113 + 0.2 + "0.1" must give 113.3. Line b is sold directly, so its product is left out of
 * `omProductList`.
 */
const inState = (omState: string): OrderFormData => ({
  head: { ...newHead(), id: 'order-1', omState },
  lines: [
    { row_id: 'a', omProductmodel: 'M-1', omProductname: '支架', omQuantity: 24, omSaleAmount: 100, omTaxSaleAmount: 113 },
    { row_id: 'b', omProductmodel: 'M-2', omProductname: '电机', omQuantity: '0.1', omTaxSaleAmount: 0.2, isDirectSelling: 'Y' },
    { row_id: 'c', omProductmodel: 'M-3', omProductname: '轴承', omQuantity: 0.2, omTaxSaleAmount: '0.1' },
  ],
  files: [{ fileName: '图纸.pdf', omEnclosuretext: '1.pdf' }],
})
const approval = { processId: 'flow', processName: '审批', submitRemark: '急单', ccUserList: ['hanxue'] }
/** The request body as JSON, without undefined fields. */
const jsonOf = (body: object) => JSON.parse(JSON.stringify(body)) as Record<string, unknown>

// Columns: state, number of lines sent, products that need a bill of materials. Only state 2 lists
// products.
test.each([
  ['0', 3, null],
  ['1', null, null],
  ['2', 3, ['M-1', 'M-3']],
  ['4', null, null],
])('a stored order in state %s is sent with its lines only if the service accepts them', (state, lines, products) => {
  const body = jsonOf(saveBody(inState(state), classicSales, 'updateorder'))
  expect(body).toMatchObject({
    id: 'order-1',
    omState: state,
    operationCode: 'updateorder',
    quantity: 24.3,
    omProductList: products,
  })
  expect((body.omProductInfoList as unknown[] | null)?.length ?? null).toBe(lines)
  expect(body.omTaxSaleAmount).toBe(113.3)
})

test.each<[string, Partial<SalesOrderLine>, boolean]>([
  ['nothing', {}, false],
  // Fields that the page loads itself or formats differently.
  [
    'what the page knows',
    { availableQuantity: 5, omCustProductNameList: [{ value: 'A' }], remark: '', omQuantity: '24.000000' },
    false,
  ],
  ['the quantity', { omQuantity: 20 }, true],
  ['a price that leaves its amount', { omTaxUnitPrice: 4.7084 }, true],
  ['the mark of a gift', { omGiftTag: true }, true],
])('a rejected order is sent with its lines only if the user has changed them: %s', (_, change, areSent) => {
  // State 3 is the rejected one, where `saveBody` compares the lines with the stored ones. The
  // form's lines go through `linesOf` first because `saveBody` does the same with the stored
  // lines; otherwise filled-in defaults would count as changes.
  const order = inState('3')
  const [first, ...others] = linesOf(order.lines)
  const changedOrder = { ...order, lines: [{ ...first, ...change }, ...others] }
  const { omProductInfoList } = saveBody(changedOrder, classicSales, 'confirm', undefined, order.lines)
  expect(!!omProductInfoList).toBe(areSent)
})

test('a new order is sent in the state for saving or submitting, and with an approval as a draft', () => {
  const body = jsonOf(createBody(inState(''), classicSales, '2'))
  expect(body).toMatchObject({
    omState: '2',
    enclosureCrFormList: [{ omEnclosuretext: '1.pdf' }],
    productinfoCrFormList: [{ index: 0 }, { index: 1 }, { index: 2 }],
  })
  expect(body).not.toHaveProperty('requiredApproval')
  expect(JSON.stringify(body)).not.toContain('row_id')
  expect(jsonOf(createBody(inState(''), classicSales, '0', approval))).toMatchObject({ omState: '0', requiredApproval: 'true' })
})

test.each([
  ['classic', classicSales, [], { processId: 'flow', ccUserList: ['hanxue'] }],
  ['vantrel', vantrelSales, ['enclosureCrFormList'], { processId: 'flow', ccUserList: ['hanxue'] }],
  ['lumbrisk', lumbriskSales, ['enclosureCrFormList'], approval],
])('files and approval template are sent in the format of the edition: %s', (_, edition, files, choice) => {
  const body = jsonOf(saveBody(inState('0'), edition, 'confirm', approval))
  const names = ['enclosureCrFormList', 'processId', 'processName', 'submitRemark', 'ccUserList']
  // Filtering `names` on both sides keeps the same order and also proves that the remaining fields
  // are absent.
  expect(names.filter(name => name in body)).toEqual([...files, ...names.filter(name => name in choice)])
  expect(body).toMatchObject(choice)
})

test('in editions with sales units, the price per main unit is calculated from the amount', () => {
  const lines = (edition: typeof vantrelSales) => saveBody(inState('0'), edition, 'confirm').omProductInfoList!
  // 100 / 24 and 113 / 24, rounded to ten decimals.
  expect(lines(vantrelSales)[0]).toMatchObject({ omUnitprice: 4.1666666667, omTaxUnitPrice: 4.7083333333 })
  expect(lines(classicSales)[0]).not.toHaveProperty('omUnitprice')
  // A line without a quantity must get the price 0 instead of the result of a division by zero.
  const [line] = saveBody(
    { ...inState('0'), lines: [{ omProductmodel: 'M', omProductname: '', omSaleAmount: 5 }] },
    vantrelSales,
    'confirm',
  ).omProductInfoList!
  expect(line).toMatchObject({ omUnitprice: 0 })
})
