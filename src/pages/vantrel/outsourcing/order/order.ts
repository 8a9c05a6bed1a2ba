/*
 * Turns tasks into an order, a stored order into form data, and form data into the body that is
 * sent. An order starts in `newOrder` or `orderFormData`, is edited in the form, checked by
 * `orderFaults` and converted by `orderBody`. `row_id` exists only between these ends: it is added
 * to the lines at the start and taken out of the body. Amounts are not kept up to date in the form
 * but calculated when the body is built.
 */
import { currentUser } from '@/api/userInfo'
import { formatDate } from '@/utils/dates'
import { cutDecimal, decimal, reserveDecimal, storedNumber } from '@/utils/decimal'
import { failures, firstFaultyByRule, type Rule } from '@/utils/rules'
import { definedFields } from '@/utils/sparse'
import { isNull } from '@/utils/tool'
import type { OrderLine, OutsourcingOrder, OutsourcingTask } from '../records'

/** Decimal places of a quantity, 6 by default. */
export const placesOf = ({ unitMeasure }: Pick<OutsourcingTask, 'unitMeasure'>) => storedNumber(unitMeasure) ?? 6

/** Order line of a task. All that is open is proposed. */
export function outsourcingLine({ id: workTaskId, ...task }: OutsourcingTask): OrderLine {
  // The order of the fields matters: the empty texts come before `...task`, so values that the
  // task brings along replace them, while the fields after it win over the task. The quantity is
  // cut, not rounded, to stay within the limit: 12.5 open with 0 places proposes '12'.
  return {
    outsourceDeliveryDate: '',
    outsourceMaterialCode: '',
    outsourceMaterialName: '',
    ...task,
    id: '',
    row_id: String(workTaskId),
    workTaskId,
    productBrand: `${task.operationNo ?? ''}-${task.operationName ?? ''}`,
    outsourceNum: cutDecimal(task.canOutsourceNum, placesOf(task)).toFixed(placesOf(task)),
  }
}

/**
 * Multiplies in decimals and rounds once, at the end: 1.005 × 1 gives 1.01, where binary floating
 * point would give 1.
 */
export const amountOf = ({ outsourceUnitPrice, outsourceNum }: OrderLine) =>
  reserveDecimal(decimal(outsourceUnitPrice).times(decimal(outsourceNum)), 2)

/**
 * Base of both new and stored orders. Both replace `productDetailList`, so this shared array never
 * ends up in a form.
 */
const emptyOrder: OutsourcingOrder = {
  outsourceWorkNo: '',
  processType: '0',
  receiptDate: '',
  businessType: '',
  outsourceSupplierNo: '',
  outsourceSupplier: '',
  preparedByUserId: '',
  preparedByUserName: '',
  remark: '',
  productDetailList: [],
}

/** New order for some tasks, to the supplier of the first. */
export function newOrder(tasks: OutsourcingTask[]): OutsourcingOrder {
  // `tasks` may be empty, as when the form starts before a stored order is loaded; the supplier is
  // then ''. A user without an id leaves the preparer empty, which `orderFaults` reports.
  const { id = '', userName = '', userAccount = '' } = currentUser()
  return {
    ...emptyOrder,
    receiptDate: formatDate(),
    outsourceSupplierNo: tasks[0]?.outsourceSupplierCode ?? '',
    outsourceSupplier: tasks[0]?.outsourceSupplierName ?? '',
    preparedByUserId: id,
    preparedByUserName: `${userName}/${userAccount}`,
    productDetailList: tasks.map(outsourcingLine),
  }
}

/** Form data of a stored order, with all fields of the service. */
export function orderFormData(storedOrder: OutsourcingOrder): OutsourcingOrder {
  // Rebuilds `row_id`, which `orderBody` had removed before the order was stored; the form needs
  // it to point to a faulty line.
  const lines = (storedOrder.productDetailList ?? []).map((line): OrderLine => ({
    ...line,
    id: '',
    row_id: String(line.workTaskId),
  }))
  // Fields that are null or undefined are dropped first, so the defaults show through: a stored
  // `remark` of null becomes ''. The lines come last, since the stored order still contains its
  // original list.
  return { ...emptyOrder, ...definedFields(storedOrder), productDetailList: lines }
}

/** Whether an order can still be edited. It is read-only once the supplier has it. */
export const isOpen = ({ receiptStatus }: OutsourcingOrder) => isNull(receiptStatus) || String(receiptStatus) === '1'

/**
 * Builds new objects, so the form keeps its `row_id` values while the body goes out. A key with
 * the value undefined is left out of JSON. The amount is calculated again here, whatever the line
 * contained, so it matches the price and quantity being sent.
 */
export const orderBody = (order: OutsourcingOrder) => ({
  ...order,
  productDetailList: order.productDetailList.map(line => ({ ...line, row_id: undefined, outsourceAmount: amountOf(line) })),
  sendDetailList: [],
})

/**
 * A condition is true if the field is missing. The sequence here is that of the names in the
 * message, such as '单据日期,委外供应商 不可为空！'.
 */
const requiredFields: Rule<OutsourcingOrder>[] = [
  [({ receiptDate }) => !receiptDate, '单据日期'],
  [({ outsourceSupplierNo }) => !outsourceSupplierNo, '委外供应商'],
  [({ preparedByUserId }) => !preparedByUserId, '制单人'],
]
/**
 * The check for empty fields has to come first: an empty quantity counts as 0, so the second rule
 * would otherwise call it too small. In the last rule a missing limit allows any quantity, while
 * 5.1 sets with 5 open are refused.
 */
const lineRules: Rule<OrderLine>[] = [
  [
    line => [line.outsourceNum, line.outsourceDeliveryDate, line.outsourceMaterialCode].some(isNull),
    '【委外套数】【委外交期】【工序产出】不能为空,请检査并填写完整!',
  ],
  [({ outsourceNum }) => !decimal(outsourceNum).gt(0), '委外套数必须大于0'],
  [
    ({ outsourceNum, canOutsourceNum }) => !isNull(canOutsourceNum) && decimal(outsourceNum).gt(decimal(canOutsourceNum)),
    '委外套数不能超过可委外数量',
  ],
]

/** Faults in the head, and the first fault in the lines. */
export function orderFaults(order: OutsourcingOrder): { head?: string; lines?: string; line?: OrderLine } {
  const missingFields = failures(requiredFields, order)
  // Goes rule by rule, not line by line, so a missing field in the last line is reported before an
  // excessive quantity in the first.
  const firstFault = firstFaultyByRule(lineRules, order.productDetailList)
  return {
    head: missingFields.length ? `${missingFields.join(',')} 不可为空！` : undefined,
    lines: firstFault?.fault,
    line: firstFault?.entry,
  }
}
