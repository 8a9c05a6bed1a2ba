import { decimal, sumOf } from '@/utils/decimal'
import { firstFaulty, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { isSet, placesOf, secondOf } from '../../common/formulas'
import { mouldSide, type CountedRow } from '../quantities/countingRules'
import type { TaskReport } from './body'
import type { ReportGroup } from './lines'
import { lacksShift } from './sharedFields'
import { totalOf } from './totals'

const isPositive = (figure: unknown) => decimal(figure).gt(0)

/** A product with a reported quantity. */
interface ReportedProduct {
  group: ReportGroup
  hasMould: boolean
}
/** Whether the quantity is too small for a whole auxiliary unit, such as a few pieces of a box. 0 is correct then. */
const isPartOfUnit = ({ mainQuantity, secondQuantity, coefficient, unitMeasure }: CountedRow) =>
  !isNull(secondQuantity) && isSet(coefficient) && !isSet(secondOf(mainQuantity, coefficient, placesOf(unitMeasure)))
const lacksAuxiliary = ({ group }: ReportedProduct) =>
  !!group.material.unitName &&
  !isPositive(totalOf([group], 'secondQuantity')) &&
  group.lines.some(line => isPositive(line.mainQuantity) && !isPartOfUnit(line))
const lacksCoefficient = ({ group: { material, lines }, hasMould }: ReportedProduct) =>
  !hasMould &&
  !!material.unitName &&
  material.fixedUnit === '0' &&
  lines.some(({ mainQuantity, coefficient }) => isPositive(mainQuantity) && !isPositive(coefficient))
const lacksWeight = ({ group: { lines }, hasMould }: ReportedProduct) =>
  hasMould && !lines.some(({ modeWeight }) => isPositive(modeWeight))
const nameOf = ({ group: { material } }: ReportedProduct) => material.matName ?? material.matCode

const productRules: Rule<ReportedProduct>[] = [
  [lacksAuxiliary, '请输入正确的辅单位数量'],
  [lacksCoefficient, product => `${nameOf(product)}：系数需大于0`],
  [lacksWeight, product => `${nameOf(product)}：请填写模重`],
]

/** First product with a missing figure, and the message about it. */
function faultyProduct<Own>({ groups, basis }: TaskReport<Own>) {
  const hasMould = !!mouldSide(basis.switches)
  const products = groups.filter(group => isPositive(totalOf([group], 'mainQuantity'))).map(group => ({ group, hasMould }))
  return firstFaulty(productRules, products)
}

/** Whether a quantity is negative, or only counted in the auxiliary unit. */
const isMiscounted = ({ mainQuantity, secondQuantity }: CountedRow) =>
  [mainQuantity, secondQuantity].some(figure => decimal(figure).lt(0)) ||
  (isPositive(secondQuantity) && !isPositive(mainQuantity))
const miscountedGroup = <Own>({ groups }: TaskReport<Own>) => groups.find(({ lines }) => lines.some(isMiscounted))
const missingQuantity = '请填写报工数量'
const isTooMuch = <Own>({ groups, basis }: TaskReport<Own>) =>
  decimal(totalOf(groups, 'mainQuantity')).gt(sumOf(basis.materials, ({ totalNum }) => totalNum))

/** Product that a message is about, if any. */
export function productOf<Own>(fault: string, report: TaskReport<Own>): ReportGroup | undefined {
  if (fault === missingQuantity) return miscountedGroup(report)
  const faulty = faultyProduct(report)
  return faulty?.fault === fault ? faulty.entry.group : undefined
}

/** Rules for reports. Each edition has its own order. */
export const reportRules = {
  feeding: [({ isFed }) => !isFed, '当前任务尚未投料，不允许报工！'],
  quantity: [report => miscountedGroup(report) || !isPositive(totalOf(report.groups, 'mainQuantity')), missingQuantity],
  products: [faultyProduct, report => faultyProduct(report)!.fault],
  openQuantity: [report => report.basis.switches.overProduction === '0' && isTooMuch(report), '报工数量不能大于待报工数量'],
  date: [({ head }) => !head.date, '请选择报工日期！'],
  shift: [({ head, basis }) => lacksShift(head, basis.choices), '请选择班次！'],
  reporter: [({ head }) => !head.reporters.length, '请选择报工人'],
} satisfies Record<string, Rule<TaskReport<unknown>>>
