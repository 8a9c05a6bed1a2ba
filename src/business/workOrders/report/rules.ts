import { getTimeObject } from '@/utils/dates'
import { decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isOn, type WmSystemSetting } from '../settings'
import { openQuantity, type ReportForm } from './form'
import { isCounted, toMainUnit } from './units'
import { wageMode, type WageMode } from './wages'

/** A form with what the tenant is paid for. */
export interface CheckedReport {
  form: ReportForm
  settings: WmSystemSetting
  mode: WageMode
}

/** Whether pieces are counted at all. Where nobody is paid for his reports, they are. */
export const countsPieces = ({ wagePieceControl, wageTimeControl }: WmSystemSetting) =>
  isOn(wagePieceControl) || !isOn(wageTimeControl)

/** Whoever is paid by the hour need not count. */
const counts = ({ mode }: CheckedReport) => mode !== 'time'
/** What he counts all the same keeps to what is open, unless he has chosen the hours himself or they alone are paid. */
const isLimited = ({ form, settings }: CheckedReport) =>
  wageMode(settings, form.tapped) !== 'time' && toMainUnit(form.good, form.bad) > 0

const defectSum = ({ defects }: ReportForm) => toMainUnit(...defects.map(({ count }) => count))
export const defectsDiffer = (form: ReportForm) =>
  defectSum(form) > 0 && (!isCounted(form.bad) || defectSum(form) !== toMainUnit(form.bad))

export function isTooMuch({ good, bad, process }: ReportForm) {
  const open = openQuantity(process)
  return open !== '' && decimal(toMainUnit(good, bad)).gt(decimal(open))
}

export const endsTooEarly = ({ start, end }: Pick<ReportForm, 'start' | 'end'>) =>
  !!start && !!end && getTimeObject(end) < getTimeObject(start)
export const tooEarly = '开始时间不得小于结束时间!'

/** Why a report is not sent, in the order in which the user is told. */
export const reportRules: Rule<CheckedReport>[] = [
  [report => (counts(report) || isLimited(report)) && isTooMuch(report.form), '良品数+不良数大于报工数!'],
  [report => counts(report) && (!isCounted(report.form.good) || decimal(report.form.good.value).lt(0)), '良品数须大于0！'],
  [report => counts(report) && decimal(report.form.bad.value).lt(0), '不良品数须大于0！'],
  [({ form }) => defectsDiffer(form), '不良项数量之和不等于不良品数！'],
  [({ form, settings }) => isOn(settings.wageTimeControl) && (!form.start || !form.end), '请选择时间!'],
  [({ form, settings }) => isOn(settings.wageTimeControl) && endsTooEarly(form), tooEarly],
]
