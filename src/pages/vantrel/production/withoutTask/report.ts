/*
 * Holds the form data of a report without a task, the rules it must pass and the conversion into a
 * request body. applyQuantity changes the report in place whenever a quantity is entered or new
 * units arrive, while reportBody only reads it. Both need the units of the product, which are
 * loaded separately and may still be empty when a quantity is typed.
 */
import type { SharedReportFields } from '@/business/production/workshop/report/sharedFields'
import type { Quantity } from '@/business/production/records'
import { workersToText, numberOf } from '@/business/production/common/workers'
import { placesOf, secondOf } from '@/business/production/common/formulas'
import { decimal, reserveDecimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { Product, ProductUnits, Route } from './service'

export interface Workshop {
  workshopCode: string
  workshopDesc?: string
}
export interface Process {
  processCode: string
  processName: string
}

/** Form data of a report without a task. */
export interface UnplannedReport {
  product: Product
  quantity: Quantity
  /**
   * Calculated from quantity if the unit is fixed, otherwise entered by the user.
   */
  secondQuantity: Quantity
  workshop?: Workshop
  /**
   * Preset with the default route of the product, if it has one.
   */
  route?: Route
  head: SharedReportFields
  /** The processes that were completed, in their order. */
  processes: Process[]
}

/**
 * The order decides which message the user sees first. The test for a missing quantity stands
 * before the comparison with 0, so an empty field asks for a quantity instead of a larger one.
 * lacksShift is passed in, because it depends on the loaded lists and not on the report alone.
 */
export const rules: Rule<UnplannedReport & { lacksShift: boolean }>[] = [
  [({ processes }) => !processes.length, '请设置当前报工工序'],
  [({ quantity }) => isNull(quantity), '请输入报工数量'],
  [({ quantity }) => decimal(quantity).lte(0), '报工数量需大于0'],
  [({ workshop }) => !workshop, '请选择生产车间'],
  [({ route }) => !route, '请选择工艺路线'],
  [({ head }) => !head.reporters.length, '请选择报工人'],
  [({ head }) => !head.date, '请选择报工日期'],
  [({ lacksShift }) => lacksShift, '请选择班次'],
]

/** Whether the auxiliary quantity follows from the main one. */
export const hasFixedUnit = ({ auxiliaryCode, fixedUnit }: ProductUnits) => !!auxiliaryCode && String(fixedUnit) === '1'

/**
 * A missing coefficient counts as 1, which makes both quantities equal apart from rounding.
 */
const coefficientOf = ({ coefficient }: ProductUnits) => (isNull(coefficient) ? 1 : coefficient)

/** Rounds an entered quantity to its unit, and calculates the auxiliary quantity. */
export function applyQuantity(report: UnplannedReport, units: ProductUnits) {
  // The main quantity is rounded before the auxiliary one is derived, so the two match as sent.
  // With a fixed unit and coefficient 1, 3 gives 3, and clearing the main quantity clears the
  // other as well. Without a fixed unit the auxiliary quantity stays as typed.
  report.quantity = reserveDecimal(report.quantity, placesOf(units.meteringUnitMeasure)) || ''
  if (hasFixedUnit(units))
    report.secondQuantity = report.quantity && secondOf(report.quantity, coefficientOf(units), placesOf(units.unitMeasure))
}

/** Request body of a report without a task. */
export function reportBody(report: UnplannedReport, units: ProductUnits) {
  const { product, quantity, secondQuantity, workshop, route, head, processes } = report
  // Without a task there is no plan, so the reported number is also sent as the planned one.
  const productionNumber = decimal(quantity).toNumber()
  // Planned start and end are both the beginning of the report date.
  const midnight = `${head.date} 00:00:00`
  // Without an auxiliary unit the second quantity is undefined, the coefficient is 1 and the
  // places are 6, whatever the units contain.
  const hasAuxiliary = !!units.auxiliaryCode
  // Processes are numbered from 0 in the order of the list: P60 chosen before P10 gets processSeq
  // 0, and P10 gets 1.
  return {
    productCode: product.itemCode,
    productName: product.itemName ?? '',
    productSpec: product.itemSpec ?? '',
    productType: product.itemType ?? '',
    workShopCode: workshop?.workshopCode,
    workShopName: workshop?.workshopDesc,
    productionNumber,
    planNumber: productionNumber,
    secondQuantity: hasAuxiliary && !isNull(secondQuantity) ? decimal(secondQuantity).toNumber() : undefined,
    productLineCode: route?.routeCode,
    productLineName: route?.routeName,
    productLineId: route?.primaryCode,
    repGroupcode: head.group?.groupCode ?? '',
    repGroupName: head.group?.groupName ?? '',
    shiftName: head.shift,
    user: head.reporters.map(numberOf),
    ...workersToText(head.reporters),
    date: head.date,
    planStartTimeHMS: midnight,
    planEndTimeHMS: midnight,
    unitCode: units.unitCode ?? '',
    unitName: units.unitName ?? '',
    meteringUnitMeasure: placesOf(units.meteringUnitMeasure),
    auxiliaryCode: units.auxiliaryCode ?? '',
    auxiliaryName: units.auxiliaryName ?? '',
    subUnitMeasure: hasAuxiliary ? placesOf(units.unitMeasure) : 6,
    coefficient: hasAuxiliary ? coefficientOf(units) : 1,
    fixedUnit: units.fixedUnit ?? '',
    productVersion: '1.0',
    workOrderProcessDomains: processes.map((process, processSeq) => ({ ...process, processSeq })),
  }
}
