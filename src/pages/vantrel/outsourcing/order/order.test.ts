/*
 * Checks the functions of `./order` by themselves, without the form or the service. Quantities and
 * amounts are tested on single values, and the rest on whole orders that `newOrder` builds from
 * the two `tasks`. `completeOrder` fills such an order until `orderFaults` finds nothing, so that
 * a test can break one detail and know where the fault comes from. The signed-in user has to be in
 * storage before an order is built, since `newOrder` reads it.
 */
import { beforeEach, expect, test } from 'vitest'
import { storage } from '@/kit/storage'
import type { OrderLine, OutsourcingOrder, OutsourcingTask } from '../records'
import { amountOf, isOpen, newOrder, orderBody, orderFaults, orderFormData, outsourcingLine } from './order'

// Gives `newOrder` its preparer: the expected `preparedByUserId` 'u1' comes from here, and without
// an id a complete order would be reported for lacking '制单人'.
beforeEach(() => storage.set('userInfo', { id: 'u1', userName: '冯志远', userAccount: 'fengzy' }))

test.each<[open: unknown, unitMeasure: unknown, sets: string]>([
  [12.5, 2, '12.50'],
  ['12.500000', '2', '12.50'],
  [12.5, undefined, '12.500000'],
  [undefined, null, '0.000000'],
  // Pieces are whole numbers, and never more than the open quantity.
  [120, 0, '120'],
  [12.5, 0, '12'],
])('for %s open with %s decimal places, %s sets are proposed', (canOutsourceNum, unitMeasure, sets) => {
  // Compared as text, because `toFixed` keeps the trailing zeros: 12.5 with 2 places gives
  // '12.50', and with no places given, 6 apply. With 0 places 12.5 is cut to '12', since rounding
  // to 13 would exceed what is open.
  expect(outsourcingLine({ id: 7, canOutsourceNum, unitMeasure } as OutsourcingTask).outsourceNum).toBe(sets)
})

test.each<[price: unknown, sets: unknown, amount: number]>([
  [1.5, '3', 4.5],
  ['', '3', 0],
  [null, '', 0],
  // Floating-point arithmetic would give 1.
  [1.005, 1, 1.01],
])('at a price of %s, %s sets cost %s', (outsourceUnitPrice, outsourceNum, amount) => {
  // An empty or null price or quantity counts as 0, so a line that is still incomplete costs 0
  // instead of NaN.
  expect(amountOf({ outsourceUnitPrice, outsourceNum } as OrderLine)).toBe(amount)
})

const tasks: OutsourcingTask[] = [
  { id: 7, operationNo: 'P10', operationName: '喷涂', canOutsourceNum: 5, unitMeasure: 0, outsourceSupplierCode: 'V1' },
  { id: 8, operationNo: 'P20', operationName: '热处理', outsourceSupplierCode: 'V2' },
]

test('several tasks become one order to the supplier of the first, with all their fields', () => {
  // `routeCode` is not declared in `OutsourcingTask`. It stands for the further fields of the
  // service, which have to survive both `newOrder` and `orderBody`.
  const firstTask = { ...tasks[0], routeCode: 'R1' }
  expect(orderBody(newOrder([firstTask, tasks[1]]))).toMatchObject({
    processType: '0',
    businessType: '',
    outsourceSupplierNo: 'V1',
    preparedByUserId: 'u1',
    preparedByUserName: '冯志远/fengzy',
    sendDetailList: [],
    productDetailList: [
      { id: '', workTaskId: 7, productBrand: 'P10-喷涂', outsourceNum: '5', outsourceAmount: 0, routeCode: 'R1' },
      { id: '', workTaskId: 8, productBrand: 'P20-热处理' },
    ],
  })
})

/**
 * What `newOrder` leaves empty in a line and `orderFaults` insists on.
 */
const requiredFields = { outsourceDeliveryDate: '2026-12-31', outsourceMaterialCode: 'M1' }
/**
 * An order without faults, unless the arguments add some: `line` changes the first line (task 7),
 * `head` the order itself.
 */
const completeOrder = (line: Partial<OrderLine> = {}, head: Partial<OutsourcingOrder> = {}): OutsourcingOrder => {
  const order = newOrder(tasks)
  const [first, second] = order.productDetailList
  // The second task has no open quantity, so '0.000000' is proposed for it, which is not greater
  // than 0. With 3 sets it is valid, and faults can only come from the first line.
  return {
    ...order,
    ...head,
    productDetailList: [
      { ...first, ...requiredFields, ...line },
      { ...second, ...requiredFields, outsourceNum: 3 },
    ],
  }
}
const missingText = '【委外套数】【委外交期】【工序产出】不能为空,请检査并填写完整!'

test.each<[line: Partial<OrderLine>, head: Partial<OutsourcingOrder>, headFault?: string, linesFault?: string]>([
  [{}, {}],
  [{ outsourceMaterialCode: '' }, { receiptDate: '', outsourceSupplierNo: '' }, '单据日期,委外供应商 不可为空！', missingText],
  [{ outsourceNum: '' }, { preparedByUserId: undefined }, '制单人 不可为空！', missingText],
  [{ outsourceNum: '0' }, {}, undefined, '委外套数必须大于0'],
  [{ outsourceNum: '-1' }, {}, undefined, '委外套数必须大于0'],
  [{ outsourceNum: '5.1' }, {}, undefined, '委外套数不能超过可委外数量'],
  // Without a limit, any quantity is valid.
  [{ outsourceNum: 9000, canOutsourceNum: null }, {}],
])('a line with %o in an order with %o', (line, head, headFault, linesFault) => {
  const faults = orderFaults(completeOrder(line, head))
  // `linesFault && 7` is undefined where no fault is expected, so the row then also demands that
  // no line is named. Otherwise the faulty line has to be that of task 7.
  expect([faults.head, faults.lines, faults.line?.workTaskId]).toEqual([headFault, linesFault, linesFault && 7])
})

test('a line with an empty field is reported before lines with other faults', () => {
  // Task 7 breaks the second rule and task 8 the first. Task 8 is reported although it comes
  // later, because a rule is tried on all lines before the next rule is.
  const order = completeOrder({ outsourceNum: '0' })
  Object.assign(order.productDetailList[1], { outsourceDeliveryDate: '' })
  const { lines, line } = orderFaults(order)
  expect([lines, line?.workTaskId]).toEqual([missingText, 8])
})

test('a stored order keeps all fields of the service, and is read-only once the supplier has it', () => {
  const storedOrder = { ...completeOrder(), id: 3, remark: null, mesNo: 'X' } as unknown as OutsourcingOrder
  expect(orderBody(orderFormData(storedOrder))).toMatchObject({ id: 3, remark: '', mesNo: 'X' })
  // The status may come as text or as a number, so 1 and '1' both have to count as open, as does a
  // missing status.
  expect([undefined, null, '1', 1, '3', 999].map(receiptStatus => isOpen({ ...storedOrder, receiptStatus }))).toEqual([
    true,
    true,
    true,
    true,
    false,
    false,
  ])
})
