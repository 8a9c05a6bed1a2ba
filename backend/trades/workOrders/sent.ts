/*
 * Converts a report as a form sends it into the fields that are kept, leaving `id`, `step` and
 * `credited` to the caller. Quantities and wages become plain numbers, hours follow from the start
 * and end times, and the work is split into one share per worker. The totals are taken as sent,
 * not added up from the shares.
 */
import dayjs from 'dayjs'
import type { MultiplayerWorker, WorkOrderReport } from '@/business/workOrders/records'
import type { Person } from '../../people'
import { timeText } from '../../records'
import type { Share, WorkReport } from '../../workOrders/reports'

/** What all forms send of a report. */
export type SentReport = Pick<
  WorkOrderReport,
  'repNum' | 'unqualifiedNum' | 'pieceWage' | 'piecePrice' | 'repWorkAccount' | 'repWorkName' | 'repStartTime' | 'repEndTime'
> &
  Partial<Pick<WorkOrderReport, 'badRecordList'>> & { multiplayerRepWorkDTOS?: MultiplayerWorker[] }

/**
 * Missing, empty or non-numeric input becomes 0, so later sums never meet NaN; "3.5" gives 3.5.
 */
const numberOf = (value: unknown) => Number(value) || 0
/** To one decimal place. */
export const hoursBetween = (start: string, end: string) =>
  Math.max(0, Number((dayjs(end).diff(dayjs(start), 'minute') / 60).toFixed(1)) || 0)

function sharesOf(sent: SentReport): Share[] {
  // A list with at least one worker replaces the single share below, and the wage of each comes
  // from `salary`.
  if (sent.multiplayerRepWorkDTOS?.length)
    return sent.multiplayerRepWorkDTOS.map(worker => ({
      account: worker.multiplayerRepWorkAccount,
      name: worker.multiplayerRepWorkName,
      good: numberOf(worker.repNum),
      bad: numberOf(worker.unqualifiedNum),
      wage: numberOf(worker.salary),
    }))
  // Without such a list, one worker gets the whole quantity and wage.
  const { repWorkAccount: account, repWorkName: name, repNum, unqualifiedNum, pieceWage } = sent
  return [{ account, name, good: numberOf(repNum), bad: numberOf(unqualifiedNum), wage: numberOf(pieceWage) }]
}

/** What is kept of a report, beside what it is about. */
export const reportedWork = (sent: SentReport, user: Person): Omit<WorkReport, 'id' | 'step' | 'credited'> => ({
  good: numberOf(sent.repNum),
  bad: numberOf(sent.unqualifiedNum),
  defects: (sent.badRecordList ?? []).map(({ badCauses, unqualifiedNum }) => ({
    reason: badCauses,
    number: numberOf(unqualifiedNum),
  })),
  piecePrice: numberOf(sent.piecePrice),
  wage: numberOf(sent.pieceWage),
  hours: hoursBetween(sent.repStartTime, sent.repEndTime),
  createdTime: timeText(),
  sentBy: user.account,
  shares: sharesOf(sent),
})
