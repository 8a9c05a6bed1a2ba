/*
 * Reports on finished work from confirmed reports alone. Queries pass through confirmedBy, narrow
 * the result to a period or day, group it, and reduce each group to pieces or salary. That first
 * step is what allows the helpers to read `confirmation!`. Only operateUnqualified changes state,
 * by handing a repair to the shared reports.
 */
import type { ConfirmedReport, DayWork, Repair } from '@/pages/standard/workReports/records'
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { sumOf } from '../../warehouse/quantities'
import { materialOf } from '../../warehouse/materials'
import type { Report } from '../../workReports/reports'
import { resultReply } from './reports'

interface Period {
  startDate: string
  endDate: string
}

/**
 * The first ten characters are the date, provided the time is text that starts with year, month
 * and day; such dates also compare and sort correctly as text.
 */
const dayOf = ({ time }: Report) => time.slice(0, 10)

/**
 * Groups keep the order in which their keys first appear, and none is empty, so callers may read
 * `work[0]`. The daily view keys on step code and station, which merges work on the same step of
 * different orders.
 */
function groupBy(reports: Report[], keyOf: (report: Report) => string) {
  const groups = new Map<string, Report[]>()
  for (const report of reports) groups.set(keyOf(report), [...(groups.get(keyOf(report)) ?? []), report])
  return [...groups.values()]
}

/** Finished pieces and wages of the workers, and the handling of bad pieces. */
export const workAccounts: Trade = ({ workReports }) => {
  const { reports, nameOf } = workReports
  // The account is that of the operator who did the work, not of the person who confirmed it.
  // Without an account, the reports of all operators are returned. The filter makes a new array,
  // so sorting the result leaves the shared list as it is.
  const confirmedBy = (account?: string) =>
    reports.all.filter(({ operator, confirmation }) => confirmation && (!account || operator === account))
  const isWithin =
    ({ startDate, endDate }: Period) =>
    (report: Report) =>
      dayOf(report) >= startDate && dayOf(report) <= endDate
  // Counts the confirmed pieces, which are kept apart from the quantity that the operator
  // reported.
  const piecesIn = (work: Report[]) => sumOf(work, ({ confirmation }) => confirmation!.good)
  // `wageOf` is passed without its object, so it must not depend on `this`. The total is cut to
  // two decimals and turned back from text into a number.
  const salaryOf = (work: Report[]) => Number(sumOf(work, reports.wageOf).toFixed(2))
  // Days come oldest first, and a day without confirmed work has no entry.
  const byDate = ({ account, ...period }: Period & { account: string }) =>
    groupBy(confirmedBy(account).filter(isWithin(period)), dayOf).sort(([one], [other]) => dayOf(one).localeCompare(dayOf(other)))

  // The first two ids are the pair by which findConfirmed locates the report again. The bad
  // quantity comes from remainingBadOf, whereas the list is filtered by the bad pieces of the
  // confirmation.
  const confirmedReport = (report: Report): ConfirmedReport => ({
    operateConfirmId: report.confirmation!.id,
    workOrderProcessId: report.step.id,
    orderCode: report.order.orderCode,
    productName: materialOf(report.order.materialNo)!.modelName,
    processName: report.step.name,
    needNumber: report.order.quantity,
    confirmNumber: report.confirmation!.good,
    unqualifiedNumber: reports.remainingBadOf(report),
  })
  // Both ids have to match by strict equality, so they must arrive in the type in which they are
  // stored.
  const findConfirmed = ({ operateConfirmId, workOrderProcessId }: Record<string, unknown>) =>
    confirmedBy().find(({ confirmation, step }) => confirmation!.id === operateConfirmId && step.id === workOrderProcessId)

  return {
    /** Reports with bad pieces, including repaired ones. */
    'vqlwr/OperateRecords/getOperateRecordList': (_: object, { user }) =>
      confirmedBy(user.account)
        .filter(({ confirmation }) => confirmation!.bad)
        .sort((one, other) => other.time.localeCompare(one.time))
        .map(confirmedReport),
    'vqlwr/OperateRecords/getOperateUnqualifiedList': (query: Record<string, unknown>) =>
      findConfirmed(query)?.confirmation!.repairs ?? refuse(400, '报工记录不存在'),
    'vqlwr/OperateRecords/operateUnqualified': (body: Repair & Record<string, unknown>) => {
      const report = findConfirmed(body)
      if (!report) return refuse(400, '报工记录不存在')
      const { operateType, operateCount, operateComment } = body
      // Form values may arrive as text, so both numbers are converted, and a missing comment is
      // kept as empty text.
      const repair = {
        operateType: Number(operateType),
        operateCount: Number(operateCount),
        operateComment: operateComment ?? '',
      }
      return resultReply(reports.repair(report, repair), '处理成功')
    },

    'vqlwr/OperateRecords/summary/groupByUser': (period: Period) =>
      groupBy(confirmedBy().filter(isWithin(period)), ({ operator }) => operator).map(work => ({
        operatorName: nameOf(work[0].operator),
        numCounting: piecesIn(work),
        salary: salaryOf(work),
      })),
    'vqlwr/OperateRecords/summary/countingByDate': (query: Period & { account: string }) =>
      byDate(query).map(work => ({ date: dayOf(work[0]), numCounting: piecesIn(work) })),
    'vqlwr/OperateRecords/summary/salaryByDate': (query: Period & { account: string }) =>
      byDate(query).map(work => ({ date: dayOf(work[0]), salary: salaryOf(work) })),
    'vqlwr/OperateRecords/summary/self': ({ date }: { date: string }, { user }) =>
      groupBy(
        confirmedBy(user.account).filter(report => dayOf(report) === date),
        ({ step, station }) => `${step.code} ${station.id}`,
      ).map((work): DayWork => ({
        processName: work[0].step.name,
        stationName: work[0].station.stationName,
        operateNumberConfirm: piecesIn(work),
      })),
  }
}
