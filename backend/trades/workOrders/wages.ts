import type { PeriodAsked } from '@/business/workOrders/service'
import type { PageAsked } from '@/kit/pagedList'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { round, sumOf } from '../../warehouse/quantities'

/** What everybody has made and earned, and what he has approved. */
export const wages: Trade = ({
  workOrders: {
    reports: { reports },
  },
}) => {
  /** The reports of some days, once for each who has a share in them. */
  function sharesIn(period: PeriodAsked) {
    const [first, last] =
      'startTime' in period ? [period.startTime, period.endTime] : [period.createStartTime, period.createEndTime]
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
      { recodeStatus, ...asked }: PeriodAsked & PageAsked & { recodeStatus?: number[] },
      { user: { account } },
    ) => {
      const found = sharesIn(asked).filter(share =>
        recodeStatus
          ? share.confirmedBy && [share.account, share.confirmedBy.account].includes(account)
          : share.account === account,
      )
      const rows = found.map(share => ({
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
      return pageOf(rows, asked)
    },
    'kzrWmWorkOrderOperateRecord/queryReportRecordTotal': (asked: PeriodAsked, { user: { account } }) => {
      const { good, wage } = totals(sharesIn(asked).filter(share => share.account === account))
      return { repNumTotal: good, repWageTotal: wage }
    },
    'kzrWmWorkOrderOperateRecord/queryRepRecordAccountWagePage': ({
      repAccountList,
      ...asked
    }: PeriodAsked & PageAsked & { repAccountList: string[] }) => {
      const shares = sharesIn(asked).filter(({ account }) => !repAccountList.length || repAccountList.includes(account))
      const rows = [...new Set(shares.map(({ account }) => account))].map(account => {
        const own = shares.filter(share => share.account === account)
        const { good, wage } = totals(own)
        return { repWorkName: own[0].name, repNum: good, pieceWage: wage }
      })
      return { ...pageOf(rows, asked), totalPages: Math.ceil(rows.length / asked.pageSize) }
    },
  }
}
