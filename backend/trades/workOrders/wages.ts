/*
 * Answers wage queries from the shared list of reports. Each query starts with sharesIn, which
 * narrows the reports to a period and splits them by worker, then filters by account and either
 * lists the shares or sums them. Nothing is stored, so the figures follow the reports at the time
 * of the query.
 */
import type { PeriodQuery } from '@/business/workOrders/service'
import type { PageRequest } from '@/kit/pagedList'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { round, sumOf } from '../../warehouse/quantities'

/** Reported pieces and wages of each worker, and the reports that they have approved. */
export const wages: Trade = ({
  workOrders: {
    reports: { reports },
  },
}) => {
  /** Reports of a period, once for each worker who has a share in them. */
  function sharesIn(period: PeriodQuery) {
    // Callers name the period in one of two ways; the presence of the key `startTime` decides, not
    // its value.
    const [first, last] =
      'startTime' in period ? [period.startTime, period.endTime] : [period.createStartTime, period.createEndTime]
    // Days are compared as text with both ends included, so the bounds must be plain dates in the
    // same format. The share is spread after the report, so `good`, `bad` and `wage` are those of
    // the worker and replace the totals of the report.
    return reports
      .filter(({ createdTime }) => createdTime.slice(0, 10) >= first && createdTime.slice(0, 10) <= last)
      .flatMap(report => report.shares.map(share => ({ ...report, ...share })))
  }
  const totals = (shares: ReturnType<typeof sharesIn>) => ({
    good: sumOf(shares, ({ good }) => good),
    wage: sumOf(shares, ({ wage }) => wage),
  })

  return {
    'kzrWmWorkOrderOperateRecord/queryReportRecordPage': (
      { recodeStatus, ...query }: PeriodQuery & PageRequest & { recodeStatus?: number[] },
      { user: { account } },
    ) => {
      // The presence of recodeStatus picks the view, whatever it contains. With it, the user sees
      // confirmed shares that they worked on or approved; without it, their own shares, confirmed
      // or not.
      const matchingShares = sharesIn(query).filter(share =>
        recodeStatus
          ? share.confirmedBy && [share.account, share.confirmedBy.account].includes(account)
          : share.account === account,
      )
      const rows = matchingShares.map(share => ({
        processName: share.step.processName,
        orderCode: share.order?.orderCode ?? '',
        recordStatus: share.confirmedBy ? 2 : 1,
        pieceWage: share.wage,
        totalNum: round(share.good + share.bad),
        repNum: share.good,
        unqualifiedNum: share.bad,
        piecePrice: share.piecePrice,
        badCauses: share.defects.map(({ reason, number }) => `${reason}:${number}`).join(' '),
        createdTime: share.createdTime,
        repWorkName: share.name,
        repConfirmName: share.confirmedBy?.name ?? '',
      }))
      return pageOf(rows, query)
    },
    'kzrWmWorkOrderOperateRecord/queryReportRecordTotal': (query: PeriodQuery, { user: { account } }) => {
      const { good, wage } = totals(sharesIn(query).filter(share => share.account === account))
      return { repNumTotal: good, repWageTotal: wage }
    },
    'kzrWmWorkOrderOperateRecord/queryRepRecordAccountWagePage': ({
      repAccountList,
      ...query
    }: PeriodQuery & PageRequest & { repAccountList: string[] }) => {
      // An empty list of accounts means all workers.
      const shares = sharesIn(query).filter(({ account }) => !repAccountList.length || repAccountList.includes(account))
      // The set keeps one entry per account in order of first appearance. Each account comes from
      // a share, so workerShares below has a first element to take the name from.
      const rows = [...new Set(shares.map(({ account }) => account))].map(account => {
        const workerShares = shares.filter(share => share.account === account)
        const { good, wage } = totals(workerShares)
        return { repWorkName: workerShares[0].name, repNum: good, pieceWage: wage }
      })
      // Pages count workers, not reports: 7 workers at a page size of 3 make 3 pages.
      return { ...pageOf(rows, query), totalPages: Math.ceil(rows.length / query.pageSize) }
    },
  }
}
