/*
 * Converts the body of a report form into the fields that the book stores, for reports with and
 * without a work order. Missing or unreadable numbers become 0. Hours are rounded to one decimal,
 * so 100 minutes give 1.7, and an end before the start gives 0.
 */
import dayjs from 'dayjs'
import type { MultiplayerWorker, WorkOrderReport } from '@/business/workOrders/records'
import type { Person } from '../../people'
import { timeText } from '../../records'
import type { Share, WorkReport } from '../../workOrders/reports'

/** Fields that all forms for reports send. */
export type ReportBody = Pick<
  WorkOrderReport,
  'repNum' | 'unqualifiedNum' | 'pieceWage' | 'piecePrice' | 'repWorkAccount' | 'repWorkName' | 'repStartTime' | 'repEndTime'
> &
  Partial<Pick<WorkOrderReport, 'badRecordList'>> & { multiplayerRepWorkDTOS?: MultiplayerWorker[] }

/**
 * The text '12' becomes 12; undefined, an empty text and 'abc' all become 0, so that no NaN gets
 * into sums.
 */
const numberOf = (value: unknown) => Number(value) || 0
/** Hours between two times, with one decimal place. */
export const hoursBetween = (start: string, end: string) =>
  Math.max(0, Number((dayjs(end).diff(dayjs(start), 'minute') / 60).toFixed(1)) || 0)

/**
 * Divides a report among its workers. Whether the shares add up to the report is not checked here.
 */
function sharesOf(body: ReportBody): Share[] {
  if (body.multiplayerRepWorkDTOS?.length)
    return body.multiplayerRepWorkDTOS.map(worker => ({
      account: worker.multiplayerRepWorkAccount,
      name: worker.multiplayerRepWorkName,
      good: numberOf(worker.repNum),
      bad: numberOf(worker.unqualifiedNum),
      wage: numberOf(worker.salary),
    }))
  // Without a list of workers, the one named in the form gets all pieces and the whole wage, so
  // there is always at least one share.
  const { repWorkAccount: account, repWorkName: name, repNum, unqualifiedNum, pieceWage } = body
  return [{ account, name, good: numberOf(repNum), bad: numberOf(unqualifiedNum), wage: numberOf(pieceWage) }]
}

/** Converts a request body into a report, without its step and the credited workers. */
export const reportFields = (body: ReportBody, user: Person): Omit<WorkReport, 'id' | 'step' | 'creditedWorkers'> => ({
  good: numberOf(body.repNum),
  bad: numberOf(body.unqualifiedNum),
  defects: (body.badRecordList ?? []).map(({ badCauses, unqualifiedNum }) => ({
    reason: badCauses,
    number: numberOf(unqualifiedNum),
  })),
  piecePrice: numberOf(body.piecePrice),
  wage: numberOf(body.pieceWage),
  hours: hoursBetween(body.repStartTime, body.repEndTime),
  createdTime: timeText(),
  sentBy: user.account,
  shares: sharesOf(body),
})
