import { decimal, sumOf } from '@/utils/decimal'
import { firstFaulty, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { isSet, placesOf, secondOf } from '../../common/formulas'
import { mouldSide, type CountedRow } from '../quantities/counted'
import type { TaskReport } from './body'
import type { ReportGroup } from './lines'
import { lacksShift } from './told'
import { totalOf } from './totals'

const isMade = (figure: unknown) => decimal(figure).gt(0)

/** What a product has to keep to of which something was made. */
interface Made {
  group: ReportGroup
  hasMould: boolean
}
/** Too little for an auxiliary unit, such as a few pieces of a box: 0 is right then. */
const isPartOfUnit = ({ mainQuantity, secondQuantity, coefficient, unitMeasure }: CountedRow) =>
  !isNull(secondQuantity) && isSet(coefficient) && !isSet(secondOf(mainQuantity, coefficient, placesOf(unitMeasure)))
const lacksAuxiliary = ({ group }: Made) =>
  !!group.material.unitName &&
  !isMade(totalOf([group], 'secondQuantity')) &&
  group.lines.some(line => isMade(line.mainQuantity) && !isPartOfUnit(line))
const lacksCoefficient = ({ group: { material, lines }, hasMould }: Made) =>
  !hasMould &&
  !!material.unitName &&
  material.fixedUnit === '0' &&
  lines.some(({ mainQuantity, coefficient }) => isMade(mainQuantity) && !isMade(coefficient))
const lacksWeight = ({ group: { lines }, hasMould }: Made) => hasMould && !lines.some(({ modeWeight }) => isMade(modeWeight))
const nameOf = ({ group: { material } }: Made) => material.matName ?? material.matCode

const madeRules: Rule<Made>[] = [
  [lacksAuxiliary, '请输入正确的辅单位数量'],
  [lacksCoefficient, made => `${nameOf(made)}：系数需大于0`],
  [lacksWeight, made => `${nameOf(made)}：请填写模重`],
]

/** The product that is not told as it has to be, and why. */
function faultyProduct<Own>({ groups, basis }: TaskReport<Own>) {
  const hasMould = !!mouldSide(basis.switches)
  const made = groups.filter(group => isMade(totalOf([group], 'mainQuantity'))).map(group => ({ group, hasMould }))
  return firstFaulty(madeRules, made)
}

/** Less than nothing, or counted in the auxiliary unit alone. */
const isMiscounted = ({ mainQuantity, secondQuantity }: CountedRow) =>
  [mainQuantity, secondQuantity].some(figure => decimal(figure).lt(0)) || (isMade(secondQuantity) && !isMade(mainQuantity))
const miscounted = <Own>({ groups }: TaskReport<Own>) => groups.find(({ lines }) => lines.some(isMiscounted))
const missingQuantity = '请填写报工数量'
const isTooMuch = <Own>({ groups, basis }: TaskReport<Own>) =>
  decimal(totalOf(groups, 'mainQuantity')).gt(sumOf(basis.materials, ({ totalNum }) => totalNum))

/** The product of which a message speaks, if it is about one. */
export function productOf<Own>(fault: string, report: TaskReport<Own>): ReportGroup | undefined {
  if (fault === missingQuantity) return miscounted(report)
  const faulty = faultyProduct(report)
  return faulty?.fault === fault ? faulty.entry.group : undefined
}

/** What a report has to keep to. Each edition has an order of its own. */
export const reportRules = {
  fed: [({ isFed }) => !isFed, '当前任务尚未投料，不允许报工！'],
  quantity: [report => miscounted(report) || !isMade(totalOf(report.groups, 'mainQuantity')), missingQuantity],
  products: [faultyProduct, report => faultyProduct(report)!.fault],
  rest: [report => report.basis.switches.overProduction === '0' && isTooMuch(report), '报工数量不能大于待报工数量'],
  date: [({ head }) => !head.date, '请选择报工日期！'],
  shift: [({ head, basis }) => lacksShift(head, basis.choices), '请选择班次！'],
  reporter: [({ head }) => !head.reporters.length, '请选择报工人'],
} satisfies Record<string, Rule<TaskReport<unknown>>>
