import { decimal, storedNumber } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { Quantity, ReportRow } from '../records'
import type { SentReport } from '../service'

/** Input of the user for a row. */
export interface ReportEntry {
  good: Quantity
  bad: Quantity
  /** Why pieces are bad. */
  remark: string
}

/** Whether a report waits for confirmation by the group leader. Meanwhile it can only be withdrawn. */
export const isPending = ({ status }: ReportRow) => Number(status) === 2
const openQuantity = ({ availableConfirmNum }: ReportRow) => decimal(availableConfirmNum)
export const isDone = (row: ReportRow) => openQuantity(row).lte(0)
export const canReport = (row: ReportRow) => !isDone(row) && !isPending(row)

/** Identifies a row of an order, also after a reload. */
export const rowKey = ({ processId, stationId }: ReportRow) => `${processId}/${stationId ?? ''}`

const quantityOf = (value: Quantity | undefined) => storedNumber(value) || ''

/** Initial values of the form. The last quantity is proposed, since it is often the next one. */
export const initialEntry = (row: ReportRow): ReportEntry => ({
  good: quantityOf(row.lastOperateNumber),
  bad: isPending(row) ? quantityOf(row.unqualifiedNumber) : '',
  remark: row.remark ?? '',
})

const tooMuchText = '不可大于最大工单数量'
const isTooMuch = ({ good, bad }: ReportEntry, row: ReportRow) => decimal(good).plus(decimal(bad)).gt(openQuantity(row))

/** Corrects the quantities after one was typed. `fault`: message for the user if they were invalid. */
export function correctEntry(field: 'good' | 'bad', entry: ReportEntry, row: ReportRow): { entry: ReportEntry; fault?: string } {
  const value = entry[field]
  const other = field === 'good' ? entry.bad : entry.good
  if (decimal(other).gt(0))
    return isTooMuch(entry, row) ? { entry: { ...entry, good: '', bad: '' }, fault: tooMuchText } : { entry }
  if (decimal(value).gt(openQuantity(row)))
    return { entry: { ...entry, [field]: openQuantity(row).toNumber() }, fault: tooMuchText }
  // 0 is valid for bad pieces only.
  if (field === 'good' && !isNull(value) && decimal(value).lte(0))
    return { entry: { ...entry, good: '' }, fault: '报工数量需大于0' }
  return { entry }
}

const emoji =
  /[\u00A9\u00AE\u3030\u303D\u2122-\u2B55]|\uD83C[\uDC00-\uDFFF]|\uD83D[\uDC00-\uDFFF]|\uD83E[\uDC00-\uDFFF]|[\u203C-\u3299]\uFE0F|[\d*#]\uFE0F?\u20E3/
export const hasEmoji = (text: string) => emoji.test(text)

/** Rules for a report that is sent. They also apply to proposed values, which the user has not typed. */
export const reportRules: Rule<{ row: ReportRow; entry: ReportEntry }>[] = [
  [({ entry }) => hasEmoji(entry.remark), '请正确填写不良原因'],
  [({ entry: { good, bad } }) => [good, bad].every(value => decimal(value).eq(0)), '请填写可报数量或不合格数量'],
  [({ entry }) => decimal(entry.good).lt(0), '报工数量需大于0'],
  [({ entry }) => decimal(entry.bad).lt(0), '不合格数量需大于等于0'],
  [({ entry, row }) => isTooMuch(entry, row), tooMuchText],
]

/** Number of the current report on the row, starting with 1. */
export const reportNumber = (row: ReportRow) => Number(row.operateTimes ?? 0) + (isPending(row) ? 0 : 1)

/** Not rounded, since the field has done that. A proposed open quantity may have more decimal places. */
const numberOf = (value: Quantity) => storedNumber(value) ?? null

export const reportBody = (row: ReportRow, { good, bad, remark }: ReportEntry, scanCodeFlag: '1' | '2'): SentReport => {
  const { processName, status, fid, processId, operateTimes, seq, availableConfirmNum } = row
  return {
    processName,
    status,
    fid,
    processId,
    operateTimes,
    seq,
    availableConfirmNum,
    operateShowTimes: reportNumber(row),
    stationName: row.stationName ?? '',
    stationId: row.stationId ?? '',
    operateNumberConfirmSum: row.operateNumberConfirmSum ?? 0,
    operateNumber: numberOf(good),
    operateMaxNumber: row.operateMaxNumber ?? 0,
    unqualifiedNumber: numberOf(bad),
    operateUnqualifiedConfirmNumber: row.operateUnqualifiedConfirmNumber ?? 0,
    remark,
    scanCodeFlag,
  }
}
