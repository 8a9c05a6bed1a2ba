import { decimal, storedNumber } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { Quantity, ReportRow } from '../records'
import type { SentReport } from '../service'

/** What somebody reports on a row. */
export interface Entered {
  good: Quantity
  bad: Quantity
  /** Why pieces are bad. */
  remark: string
}

/** A report that the group leader has not confirmed yet: it can only be taken back. */
export const isPending = ({ status }: ReportRow) => Number(status) === 2
const openOf = ({ availableConfirmNum }: ReportRow) => decimal(availableConfirmNum)
export const isDone = (row: ReportRow) => openOf(row).lte(0)
export const mayReport = (row: ReportRow) => !isDone(row) && !isPending(row)

/** A row of one order, also after it came anew. */
export const rowKey = ({ processId, stationId }: ReportRow) => `${processId}/${stationId ?? ''}`

const quantityOf = (value: Quantity | undefined) => storedNumber(value) || ''

/** What stands there before somebody types: the last quantity is often the next one. */
export const startOf = (row: ReportRow): Entered => ({
  good: quantityOf(row.lastOperateNumber),
  bad: isPending(row) ? quantityOf(row.unqualifiedNumber) : '',
  remark: row.remark ?? '',
})

const tooMuch = '不可大于最大工单数量'
const isTooMuch = ({ good, bad }: Entered, row: ReportRow) => decimal(good).plus(decimal(bad)).gt(openOf(row))

/** What becomes of the quantities once one was typed, and what the user is told of it. */
export function afterTyping(field: 'good' | 'bad', entered: Entered, row: ReportRow): { entered: Entered; fault?: string } {
  const value = entered[field]
  const other = field === 'good' ? entered.bad : entered.good
  if (decimal(other).gt(0))
    return isTooMuch(entered, row) ? { entered: { ...entered, good: '', bad: '' }, fault: tooMuch } : { entered }
  if (decimal(value).gt(openOf(row))) return { entered: { ...entered, [field]: openOf(row).toNumber() }, fault: tooMuch }
  // No bad pieces are a good thing to say.
  if (field === 'good' && !isNull(value) && decimal(value).lte(0))
    return { entered: { ...entered, good: '' }, fault: '报工数量需大于0' }
  return { entered }
}

const emoji =
  /[\u00A9\u00AE\u3030\u303D\u2122-\u2B55]|\uD83C[\uDC00-\uDFFF]|\uD83D[\uDC00-\uDFFF]|\uD83E[\uDC00-\uDFFF]|[\u203C-\u3299]\uFE0F|[\d*#]\uFE0F?\u20E3/
export const hasEmoji = (text: string) => emoji.test(text)

/** What a report has to keep to when it is sent: nobody may have typed what stands there. */
export const reportRules: Rule<{ row: ReportRow; entered: Entered }>[] = [
  [({ entered }) => hasEmoji(entered.remark), '请正确填写不良原因'],
  [({ entered: { good, bad } }) => [good, bad].every(value => decimal(value).eq(0)), '请填写可报数量或不合格数量'],
  [({ entered }) => decimal(entered.good).lt(0), '报工数量需大于0'],
  [({ entered }) => decimal(entered.bad).lt(0), '不合格数量需大于等于0'],
  [({ entered, row }) => isTooMuch(entered, row), tooMuch],
]

/** Which report it is. */
export const timesOf = (row: ReportRow) => Number(row.operateTimes ?? 0) + (isPending(row) ? 0 : 1)

/** As its field shows it: what is typed is rounded there, and what is left of a step may have more places. */
const numberOf = (value: Quantity) => storedNumber(value) ?? null

export const reportBody = (row: ReportRow, { good, bad, remark }: Entered, scanCodeFlag: '1' | '2'): SentReport => {
  const { processName, status, fid, processId, operateTimes, seq, availableConfirmNum } = row
  return {
    processName,
    status,
    fid,
    processId,
    operateTimes,
    seq,
    availableConfirmNum,
    operateShowTimes: timesOf(row),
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
