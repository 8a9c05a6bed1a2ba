import { getTimeObject } from '@/utils/dates'
import { decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isOn, type WmSystemSetting } from '../settings'
import { openQuantity, type ReportForm } from './form'
import { isCounted, toMainUnit } from './units'
import { wageMode, type WageMode } from './wages'

/** A form with the settings and the kind of wage on which its rules depend. */
export interface CheckedReport {
  form: ReportForm
  settings: WmSystemSetting
  mode: WageMode
}

/** Whether pieces are reported. They are not if work is only paid by the hour. */
export const countsPieces = ({ wagePieceControl, wageTimeControl }: WmSystemSetting) =>
  isOn(wagePieceControl) || !isOn(wageTimeControl)

/** Whether quantities are required. They are optional for work that is paid by the hour. */
const needsQuantities = ({ mode }: CheckedReport) => mode !== 'time'
/**
 * Whether the open quantity limits optional quantities too: not if the user has selected hourly pay, or if it is the only kind of
 * wage.
 */
const isLimited = ({ form, settings }: CheckedReport) =>
  wageMode(settings, form.selectedMode) !== 'time' && toMainUnit(form.good, form.bad) > 0

const defectSum = ({ defects }: ReportForm) => toMainUnit(...defects.map(({ count }) => count))
export const hasDefectMismatch = (form: ReportForm) =>
  defectSum(form) > 0 && (!isCounted(form.bad) || defectSum(form) !== toMainUnit(form.bad))

export function exceedsOpenQuantity({ good, bad, process }: ReportForm) {
  const openCount = openQuantity(process)
  return openCount !== '' && decimal(toMainUnit(good, bad)).gt(decimal(openCount))
}

export const endsTooEarly = ({ start, end }: Pick<ReportForm, 'start' | 'end'>) =>
  !!start && !!end && getTimeObject(end) < getTimeObject(start)
export const tooEarlyMessage = '开始时间不得小于结束时间!'

/** Rules for submitting a report. The user sees the message of the first one that fails. */
export const reportRules: Rule<CheckedReport>[] = [
  [report => (needsQuantities(report) || isLimited(report)) && exceedsOpenQuantity(report.form), '良品数+不良数大于报工数!'],
  [
    report => needsQuantities(report) && (!isCounted(report.form.good) || decimal(report.form.good.value).lt(0)),
    '良品数须大于0！',
  ],
  [report => needsQuantities(report) && decimal(report.form.bad.value).lt(0), '不良品数须大于0！'],
  [({ form }) => hasDefectMismatch(form), '不良项数量之和不等于不良品数！'],
  [({ form, settings }) => isOn(settings.wageTimeControl) && (!form.start || !form.end), '请选择时间!'],
  [({ form, settings }) => isOn(settings.wageTimeControl) && endsTooEarly(form), tooEarlyMessage],
]
