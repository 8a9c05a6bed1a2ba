/*
 * Keeps piecework reports in a list that lives as long as the trade, starting with three sample
 * records. Services page through the list, add reports, audit them and delete them. New records go
 * to the front, so the latest come first. A record starts with accountStatus "0" and changes to
 * "1" when it is audited.
 */
import { succeed, refuse } from '../../answers'
import type { Trade } from '../../factory'
import { canSignIn } from '../../people'
import { pageOf, timeText } from '../../records'
import { reportingEditions } from './dispatching'
import { taskView, unknownTask } from './tasks'

/** Piecework report: how many pieces a worker has made. */
interface PieceReport {
  productionOrderCode: string
  productContent?: string
  processName?: string
  orderCode?: string
  repNum: number
  repWorkAccount: string
  repWorkName: string
  stationName: string
}
interface ReportQuery {
  repWorkAccount: string
  productionOrderCode?: string
  pageNo?: number
  pageSize?: number
}

const stations = [
  { stationCode: 'GW-01', stationName: '1 号工位' },
  { stationCode: 'GW-02', stationName: '2 号工位' },
]

const unknownReport = refuse(400, '报工记录不存在')

/** Piecework reports. Users can see their own, and those of workers who cannot sign in. */
export const pieceReports: Trade = ({ links, newId, people, production: { tasks } }) => {
  links.push({ module: 'me', name: '生产管理', links: [['计件报工', 'byPieceReport/index', ...reportingEditions]] })

  // The report is spread first, so an id, time or status that a client sends along is overwritten
  // by the values set here.
  const newRecord = (report: PieceReport, updateTime = timeText(), accountStatus = '0') => ({
    ...report,
    id: newId('priceRecord'),
    updateTime,
    accountStatus,
  })
  const initialRecord = (account: string, code: string, repNum: number, hoursAgo: number, accountStatus?: string) => {
    const worker = { repWorkAccount: account, repWorkName: people.find(person => person.account === account)!.realName }
    // The task view fills in the order, product and process fields, so the sample needs just a
    // worker, a quantity and a station. The task code and the account must exist, as both lookups
    // are asserted.
    const report = { ...taskView(tasks.byCode(code)!), ...worker, repNum, stationName: stations[0].stationName }
    // An omitted accountStatus arrives as undefined, which makes newRecord use its default "0".
    return newRecord(report, timeText(hoursAgo), accountStatus)
  }
  // Declared with let because deletion replaces the array. The services must read this variable on
  // each call and not keep a reference to an earlier array.
  let records = [
    initialRecord('hanxue', 'SC2601#10', 36, 1),
    initialRecord('dengwei', 'SC2601#10', 42, 2),
    initialRecord('hanxue', 'SC2601#30', 18, 26, '1'),
  ]

  return {
    'me/kzrMeWorkOrderProduction/stationList': () => stations,
    'me/kzrMeWorkOrderProduction/queryPriceRepPage': ({ repWorkAccount, productionOrderCode, ...page }: ReportQuery) => {
      const matchingRecords = records.filter(
        record =>
          (record.repWorkAccount === repWorkAccount || !canSignIn({ account: record.repWorkAccount })) &&
          (!productionOrderCode || record.productionOrderCode === productionOrderCode),
      )
      return pageOf(matchingRecords, page)
    },
    'me/kzrMeWorkOrderProduction/insertRep': (reports: PieceReport[]) => {
      // The whole list is checked before a record is added, so one unknown task rejects all
      // reports of the call.
      if (!reports.every(({ productionOrderCode }) => tasks.byCode(productionOrderCode))) return unknownTask
      records.unshift(...reports.map(report => newRecord(report)))
      return succeed('报工成功')
    },
    'me/kzrMeWorkOrderProduction/auditRepRecord': ({ id }: { id: string }) => {
      const matchingRecord = records.find(record => record.id === id)
      if (!matchingRecord) return unknownReport
      // Auditing works once per record. A second attempt is refused and leaves the record as it
      // is.
      if (matchingRecord.accountStatus === '1') return refuse(400, '该报工已审核')
      matchingRecord.accountStatus = '1'
      return succeed('审核成功')
    },
    'me/kzrMeWorkOrderProduction/delRepRecord': ({ id }: { id: string }) => {
      const remainingRecords = records.filter(record => record.id !== id)
      // An equal length means that the filter removed nothing, so the id is unknown.
      if (remainingRecords.length === records.length) return unknownReport
      records = remainingRecords
      return succeed('删除成功')
    },
  }
}
