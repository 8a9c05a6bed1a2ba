/*
 * Moves a purchase order through its shapes: a stored order becomes form state, a selected
 * material becomes a form line, and the form state becomes the body that is sent. Head and line
 * rules are plain predicates that return true for a fault, so a caller can check them before it
 * builds a body. Totals are summed from the lines while the body is built, so the form need not
 * keep them up to date.
 */
import { currentUser } from '@/api/userInfo'
import type { Quantity } from '@/business/purchasing/records'
import { normalPurchase } from '@/business/purchasing/usePurchaseTypes'
import type { ApprovalChoice } from '@/components/approval/flow'
import { formatDate } from '@/utils/dates'
import { decimal, numMulti, storedNumber, sumOf } from '@/utils/decimal'
import { round } from '@/utils/round'
import { failures, type PlacedRule, type Rule } from '@/utils/rules'
import { randomLenNum } from '@/utils/tool'
import type { Currency } from '../service'
import type { OrderedMaterial, OrderFormLine, OrderHead, StoredOrder } from './records'

/** Purchase order in the form. */
export interface OrderFormState {
  head: OrderHead
  /**
   * A line is recognised by its row_id, because a new one has no id yet.
   */
  lines: OrderFormLine[]
}

export function newHead(): OrderHead {
  // The current user is the first buyer. If the user data lacks an id, the buyer stays empty and
  // headRules reports it.
  const { userId = '', userName = '' } = currentUser()
  return {
    vendorCode: '',
    vendorName: '',
    segment3: normalPurchase.code,
    purchaseTypeName: '',
    orderDate: formatDate(),
    planArrivalDate: '',
    purchugGroupCode: '',
    purchugGroupName: '',
    purchaser: userId,
    purchaserName: userName,
    taxRate: 0,
    contactUser: '',
    contact: '',
    remark: '',
  }
}

/** Converts the percentages of a stored head or line, such as "13%", into numbers. */
export function withRates<Stored extends { taxRate: Quantity; discountRate?: Quantity }>(stored: Stored): Stored {
  // A rate that comes out undefined is dropped before the spread. It would otherwise overwrite the
  // stored value, or give a head a discountRate key that it never had.
  const rates = { taxRate: storedNumber(stored.taxRate), discountRate: storedNumber(stored.discountRate) }
  return { ...stored, ...Object.fromEntries(Object.entries(rates).filter(([, rate]) => rate !== undefined)) }
}

/** Converts a new or a stored order for the form. */
export const toFormState = ({ purchaseOrderDetailInfoVOS: lines, ...head }: StoredOrder): OrderFormState => ({
  head: withRates(head),
  lines: (lines ?? []).map(line => ({
    ...withRates(line),
    vendorMaterialSpec: line.vendorMaterialSpec ?? '',
    row_id: randomLenNum(8, true),
  })),
})

/** Converts a selected material into a line. `price`: price per main unit. */
export function newLine(material: OrderedMaterial, head: OrderHead, price: Quantity, currency: Currency): OrderFormLine {
  const { unitCode, unitName, auxiliaryInfo, stockQuantity, availableQuantity } = material
  const { moneyDecimal, unitDecimal } = currency
  // The material is spread first so that the fields below win. With a coefficient of 1 the
  // purchase unit equals the main unit, so the price per main unit can serve as purchasePrice, and
  // at a discountRate of 100 the discounted price is the same. Both quantities start empty, which
  // lineRules rejects until they are filled in.
  return {
    ...material,
    // Only stored lines have an id: that of the material must not be mistaken for one.
    id: undefined,
    row_id: randomLenNum(8, true),
    convertOrderUnitCode: unitCode,
    convertOrderUnitName: unitName,
    convertCoefficient: 1,
    cusCoefficientFlag: 0,
    convertOrderQuantity: '',
    orderQuantity: '',
    auxiliaryOrderQuantity: material.auxiliaryQuantity,
    auxiliaryFixedUnit: auxiliaryInfo?.[0]?.fixedUnit ?? null,
    purchasePrice: price,
    discountRate: 100,
    discountPrice: price,
    purchaseAmount: round(numMulti(price, material.convertOrderQuantity), moneyDecimal),
    taxRate: head.taxRate || 0,
    planArrivalDate: material.planArrivalDate || head.planArrivalDate,
    purchugGroupCode: head.purchugGroupCode,
    purchugGroupName: head.purchugGroupName,
    initStockQuantity: stockQuantity,
    initAvailableQuantity: availableQuantity,
    moneyDecimal,
    unitDecimal,
    remark: '',
  }
}

/**
 * Head fields whose fault can be asked for separately, so that it can be shown at that field.
 */
export type HeadPlace = 'vendorCode' | 'segment3' | 'purchugGroupCode' | 'purchaser'
export const headRules: PlacedRule<OrderHead, HeadPlace>[] = [
  ['vendorCode', ({ vendorCode }) => !vendorCode, '请选择 供应商'],
  ['segment3', ({ segment3 }) => !segment3, '请选择 采购类型'],
  ['purchugGroupCode', ({ purchugGroupCode }) => !purchugGroupCode, '请选择 采购组'],
  ['purchaser', ({ purchaser }) => !purchaser, '请选择 采购员'],
]

/**
 * Zero, negative and empty values all count as missing, because none of them is greater than 0.
 */
const isMissing = (value: unknown) => !decimal(value).gt(0)
/**
 * The order of the rules is the order of the messages for a line.
 */
const lineRules: Rule<OrderFormLine>[] = [
  [({ convertOrderQuantity }) => isMissing(convertOrderQuantity), '采购数量不能为零'],
  [({ convertCoefficient }) => isMissing(convertCoefficient), '转换系数不能为空'],
  [({ orderQuantity }) => isMissing(orderQuantity), '采购数量(主)不能为零'],
  [({ planArrivalDate }) => !planArrivalDate, '计划到货日期不能为空'],
]
/** Returns all faults, each with its line. */
export const lineFaults = (lines: OrderFormLine[]) =>
  lines.flatMap((line, index) => failures(lineRules, line).map(text => ({ line, text: `行[${index + 1}]${text}` })))

/**
 * Works on the current lines at each call, so a removed line no longer counts.
 */
export const orderTotals = (lines: OrderFormLine[]) => ({
  convertOrderQuantity: sumOf(lines, line => line.convertOrderQuantity),
  orderQuantity: sumOf(lines, line => line.orderQuantity),
  auxiliaryOrderQuantity: sumOf(lines, line => line.auxiliaryOrderQuantity),
  purchaseAmount: sumOf(lines, line => line.purchaseAmount),
})

/** "newing" saves a draft, "checking" submits the order for approval, "purchaseing" places it without one. */
// unconfirmed: the value for an order that needs no approval
export type OrderKind = 'newing' | 'checking' | 'purchaseing'

/**
 * The order of the spreads matters: the totals replace any of the same name that a stored head
 * brings along. Only an order with an id gets a status. Without an approval neither its fields nor
 * requiredApproval appear; with one, requiredApproval is the string 'true'. The local row_id is
 * set to undefined, which JSON leaves out.
 */
export const orderBody = ({ head, lines }: OrderFormState, orderType: OrderKind, approval?: ApprovalChoice) => ({
  ...head,
  ...(head.id && { status: orderType }),
  ...orderTotals(lines),
  ...approval,
  ...(approval && { requiredApproval: 'true' }),
  purchaseOrderDetailInfoVOS: lines.map(line => ({ ...line, row_id: undefined })),
  orderType,
})

/**
 * Derived from orderBody, so the insert and update calls follow each change of the body.
 */
export type OrderBody = ReturnType<typeof orderBody>
