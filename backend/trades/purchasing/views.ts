/*
 * Turns the orders and arrivals of the purchasing records into the flat objects that the replies
 * contain. createViews takes the records and returns converters for lines, heads and whole
 * documents; the line converters add the fields of the material from itemFields. Quantities are
 * kept in the base unit and divided by a unit factor only here, if the edition counts in order
 * units. Open and stored quantities are asked for at each conversion, so a reply shows the state
 * at that moment. Nothing here changes a record.
 */
import { materialOf } from '../../warehouse/materials'
import { factories } from '../../warehouse/places'
import { round } from '../../warehouse/quantities'
import { vendorOf } from '../../warehouse/suppliers'
import type { Purchases } from '../../purchasing'
import { arrivalStatuses, coefficientOf, needsInspection, type Arrival, type ArrivalLine } from '../../purchasing/arrivals'
import { orderStatuses, purchaseTypes, type Order, type OrderLine } from '../../purchasing/orders'

/**
 * Each place below a factory becomes a storage. Its code and name appear twice because replies use
 * both pairs of field names.
 */
export const storages = factories.flatMap(({ below }) =>
  below.map(({ code, name }) => ({ storageCode: code, storageName: name, sgCode: code, sgName: name })),
)
/**
 * An unknown or empty code gives an empty name instead of an error.
 */
const storageName = (code: string) => storages.find(({ storageCode }) => storageCode === code)?.storageName ?? ''
const typeName = (code: string) => (purchaseTypes as Record<string, string>)[code] ?? ''
const outcomes: Record<string, string> = { 1: '合格', 2: '不合格' }

/**
 * Only the start of the number is compared: M-1 followed by anything has batches and so does
 * M-2002, but M-2001 does not.
 */
export const hasBatches = (materialNo: string) => /^M-(1|2002)/.test(materialNo)

/**
 * Expects the number of a known material, since there is no fallback for a missing one.
 */
export function itemFields(materialNo: string) {
  const { modelName, modelSpec, unitName, unitMeasure, auxiliaryUnitName, auxiliaryUnitMeasure, coefficient } =
    materialOf(materialNo)!
  return {
    itemCode: materialNo,
    itemName: modelName,
    itemSpec: modelSpec,
    unitCode: unitName,
    unitName,
    unitMeasure,
    auxiliaryUnitCode: auxiliaryUnitName,
    auxiliaryUnitName,
    auxiliaryUnitMeasure,
    coefficient,
    batchControl: hasBatches(materialNo) ? 1 : 0,
  }
}

/** A material as an item for arrivals without an order. */
export function boughtItem(materialNo: string) {
  // The auxiliary unit's code, measure and coefficient are taken out of the flat fields because
  // they go into the auxiliaryInfo list below.
  const { auxiliaryUnitCode, auxiliaryUnitMeasure, coefficient, ...fields } = itemFields(materialNo)
  const { fixedUnit } = materialOf(materialNo)!
  const [{ storageCode: sgCode, storageName: sgName }] = storages
  return {
    ...fields,
    id: `item-${materialNo}`,
    moneyDecimal: 2,
    sgCode,
    sgName,
    auxiliaryInfo: [{ unitCode: auxiliaryUnitCode, unitMeasure: auxiliaryUnitMeasure, coefficient, fixedUnit }],
  }
}

/**
 * The default names apply if the order has no head or the head lacks the field. An empty string in
 * the head is kept.
 */
function buyerOf({ head }: Order) {
  const { purchaserName = '陈立群', purchugGroupName = '原材料采购组' } = (head ?? {}) as Partial<Record<string, string>>
  return { purchaserName, purchugGroupName }
}

/**
 * Creates the functions that convert orders and arrivals into replies. `inOrderUnits`: whether the edition counts arrivals in the
 * unit of the order.
 */
export function createViews({ arrivals: { openOf, storedOf, isWhollyInspected }, orders }: Purchases) {
  // Calculates all quantities of an order line from the ordered, returned, open and stored ones.
  // In the example below, with 80 ordered and 5 returned, shipQuantity is 80 + 5 - 5 = 80 in both
  // kinds of edition, while detailArrivalQuantity is 80 with separate returns and 75 without.
  function orderLine(line: OrderLine, inOrderUnits: boolean) {
    const { order, quantity, unit, returnedQuantity, materialNo, overChargeRate } = line
    // Quantities are divided by this factor and the price is multiplied by it, so the amount stays
    // the same. With a coefficient of 100, 300 pieces at 0.35 become 3 units at 35.
    const unitFactor = inOrderUnits ? unit.coefficient : 1
    const openQuantity = openOf(line)
    // Editions with order units list returned goods separately, in others they are still to arrive. Of 80 pieces that were
    // ordered and arrived, 5 were returned: the first have 0 left to arrive, the others 5.
    const separateReturns = inOrderUnits ? returnedQuantity : 0
    const remaining = openQuantity - separateReturns
    const { status, orderNo, vendorCode, segment3, orderDate } = order
    return {
      ...itemFields(materialNo),
      id: line.id,
      orderNo,
      rowIndex: line.rowIndex,
      vendorCode,
      vendorName: vendorOf(vendorCode)!.vendorName,
      status,
      statusStr: orderStatuses[status],
      confirm: line.confirm,
      confirmName: line.confirm === 'Y' ? '已确认' : '待确认',
      urgent: line.urgent,
      segment3,
      orderDate,
      planArrivalDate: line.planArrivalDate,
      overdue: 'N',
      orderQuantity: quantity,
      convertOrderQuantity: round(quantity / unit.coefficient),
      convertOrderUnitCode: unit.code,
      convertOrderUnitName: unit.name,
      convertCoefficient: unit.coefficient,
      detailOrderQuantity: round(quantity / unitFactor),
      detailArrivalQuantity: round((quantity - remaining) / unitFactor),
      returnQuantity: round(separateReturns / unitFactor),
      rejectQuantity: 0,
      syQty: round(remaining / unitFactor),
      shipQuantity: round(quantity + returnedQuantity - openQuantity),
      processQty: round(quantity + returnedQuantity - openQuantity - storedOf(line)),
      entryQuantity: storedOf(line),
      discountPrice: round(line.price * (inOrderUnits ? unit.coefficient : 1)),
      overCharge: overChargeRate ? 'Y' : 'N',
      overChargeRate,
      overChargeQty: round((quantity * overChargeRate) / 100 / unitFactor),
      storageCode: line.storageCode,
      storageName: storageName(line.storageCode),
      detailRemark: line.remark,
      remark: line.remark,
      ...buyerOf(order),
      salesOrderNoList: '',
      mrpBillNo: '',
      vendorMaterialSpec: '',
    }
  }

  // Also serves lines without an order: source is then missing, and the fields taken from it are
  // undefined or empty. The qualified quantity stays 0 until something is inspected, even if goods
  // went into stock directly.
  function arrivalLine(line: ArrivalLine, arrival: Arrival, inOrderUnits: boolean) {
    const { source, inspection, materialNo } = line
    // The coefficient can depend on what was entered in the line, so it is not simply read from
    // the order's unit.
    const coefficient = coefficientOf(source, line.enteredFields)
    const unitFactor = inOrderUnits ? coefficient : 1
    const outcome = inspection?.outcome() ?? ''
    // The material's coefficient is multiplied here, whereas the coefficient of the order unit is
    // a divisor: at 0.01, 100 pieces give 1 auxiliary unit.
    const figures = {
      auxiliaryUnitQuantity: round(line.shippedQuantity * materialOf(materialNo)!.coefficient),
      arrivalAmount: source && round(source.price * line.shippedQuantity),
    }
    // Later entries win, so the order matters. Entered fields replace the calculated price and
    // figures, but ids, quantities and inspection results follow them and cannot be overwritten by
    // what a form sent.
    return {
      ...itemFields(materialNo),
      arrivalPrice: source && round(source.price * unitFactor),
      moneyDecimal: 2,
      ...figures,
      ...line.enteredFields,
      // Suppliers can change the quantity, but send these figures back unchanged.
      ...(arrival.isFromSupplier && figures),
      id: line.id,
      primaryCode: line.id,
      arrivalNo: arrival.arrivalNo,
      orderNo: source?.order.orderNo ?? '',
      orderRowIndex: source?.rowIndex,
      rowIndex: source?.rowIndex,
      ...(source && { convertArrivalUnitCode: source.unit.code, convertArrivalUnitName: source.unit.name }),
      convertCoefficient: coefficient,
      syQty: source ? round(openOf(source, line) / unitFactor) : undefined,
      planDate: source?.planArrivalDate,
      planQty: source ? round(source.quantity / unitFactor) : undefined,
      overChargeRate: source?.overChargeRate,
      overChargeQty: source ? round((source.quantity * source.overChargeRate) / 100 / unitFactor) : undefined,
      shipQuantity: line.shippedQuantity,
      convertShipQuantity: round(line.shippedQuantity / coefficient),
      arrivalQuantity: round(line.arrivedQuantity / unitFactor),
      convertArrivalQuantity: round(line.arrivedQuantity / coefficient),
      storageCode: line.storageCode,
      storageName: storageName(line.storageCode),
      urgent: source?.urgent,
      needInspect: needsInspection(materialNo) ? 'Y' : 'N',
      inspectionNo: inspection?.number ?? '',
      inspectOutcome: outcome,
      inspectOutcomeName: outcomes[outcome] ?? '',
      censorshipQuantity: round(line.inspectedQuantity / unitFactor),
      inspectQualifiedQuantity: line.inspectedQuantity ? round(line.storedQuantity / unitFactor) : 0,
      inspectUnqualifiedQuantity: round(line.rejectedQuantity / unitFactor),
    }
  }

  // Joins the fields entered in the head with those of the arrival itself. The latter come after
  // the spread head, so an entered status or number has no effect.
  const arrivalHead = (arrival: Arrival) => {
    const { id, arrivalNo, arrivalType, status, arrivalConfirm, purchaseType, vendorCode, shipDate } = arrival
    // The names shift by one: the stored purchaserId is sent as purchaser, and the stored
    // purchaser as purchaserName.
    const { purchaserId, purchaser, ...head } = arrival.head as Partial<Record<string, string>>
    return {
      purchaser: purchaserId,
      purchaserName: purchaser,
      ...head,
      id,
      arrivalNo,
      arrivalType,
      status,
      statusStr: arrivalStatuses[status],
      isEdit: status === 'newing',
      wholeCensorship: isWhollyInspected(arrival) ? 1 : 0,
      arrivalConfirm,
      purchaseType,
      segment3: purchaseType,
      purchaseTypeName: typeName(purchaseType),
      vendorCode,
      vendorName: vendorOf(vendorCode)?.vendorName ?? '',
      storageName: storageName(head.storageCode ?? ''),
      shipDate,
      arrivalDate: head.arrivalDate ?? shipDate,
    }
  }

  return {
    orderLine,
    arrivalLine,
    arrivalHead,
    wholeArrival: (arrival: Arrival, inOrderUnits: boolean) => ({
      ...arrivalHead(arrival),
      overCharge: 'Y',
      purchaseArrivalDetailInfoVOS: arrival.lines.map(line => arrivalLine(line, arrival, inOrderUnits)),
    }),
    // The amount is calculated in base units, without a unit factor: 300 pieces at 0.35 add 105.
    // Head fields come first, so the order's own values replace entries of the same name.
    order: (order: Order) => ({
      ...order.head,
      ...buyerOf(order),
      id: order.id,
      orderNo: order.orderNo,
      status: order.status,
      statusStr: orderStatuses[order.status],
      segment3: order.segment3,
      vendorCode: order.vendorCode,
      vendorName: vendorOf(order.vendorCode)!.vendorName,
      orderDate: order.orderDate,
      purchaseAmount: round(order.lines.reduce((sum, { quantity, price }) => sum + quantity * price, 0)),
    }),
    // A function, so that orders added later are included. This works as long as the orders array
    // is changed in place and not replaced.
    lines: () => orders.flatMap(({ lines }) => lines),
  }
}
