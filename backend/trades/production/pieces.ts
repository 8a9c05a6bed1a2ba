import { done, refuse } from '../../answers'
import type { Trade } from '../../factory'
import { canSignIn } from '../../people'
import { pageOf, timeText } from '../../records'
import { reportingEditions } from './dispatching'
import { taskView, unknownTask } from './tasks'

/** How many pieces somebody has made, as it is reported. */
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
interface Asked {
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

/** What people have made by the piece. Whoever can sign in supervises those who cannot. */
export const pieceReports: Trade = ({ links, newId, people, production: { tasks } }) => {
  links.push({ module: 'me', name: '生产管理', links: [['计件报工', 'byPieceReport/index', ...reportingEditions]] })

  const record = (report: PieceReport, updateTime = timeText(), accountStatus = '0') => ({
    ...report,
    id: newId('priceRecord'),
    updateTime,
    accountStatus,
  })
  const begun = (account: string, code: string, repNum: number, hoursAgo: number, accountStatus?: string) => {
    const worker = { repWorkAccount: account, repWorkName: people.find(person => person.account === account)!.realName }
    const report = { ...taskView(tasks.byCode(code)!), ...worker, repNum, stationName: stations[0].stationName }
    return record(report, timeText(hoursAgo), accountStatus)
  }
  let records = [
    begun('hanxue', 'SC2601#10', 36, 1),
    begun('dengwei', 'SC2601#10', 42, 2),
    begun('hanxue', 'SC2601#30', 18, 26, '1'),
  ]

  return {
    'me/kzrMeWorkOrderProduction/stationList': () => stations,
    'me/kzrMeWorkOrderProduction/queryPriceRepPage': ({ repWorkAccount, productionOrderCode, ...page }: Asked) => {
      const found = records.filter(
        known =>
          (known.repWorkAccount === repWorkAccount || !canSignIn({ account: known.repWorkAccount })) &&
          (!productionOrderCode || known.productionOrderCode === productionOrderCode),
      )
      return pageOf(found, page)
    },
    'me/kzrMeWorkOrderProduction/insertRep': (reports: PieceReport[]) => {
      if (!reports.every(({ productionOrderCode }) => tasks.byCode(productionOrderCode))) return unknownTask
      records.unshift(...reports.map(report => record(report)))
      return done('报工成功')
    },
    'me/kzrMeWorkOrderProduction/auditRepRecord': ({ id }: { id: string }) => {
      const found = records.find(known => known.id === id)
      if (!found) return unknownReport
      if (found.accountStatus === '1') return refuse(400, '该报工已审核')
      found.accountStatus = '1'
      return done('审核成功')
    },
    'me/kzrMeWorkOrderProduction/delRepRecord': ({ id }: { id: string }) => {
      const left = records.filter(known => known.id !== id)
      if (left.length === records.length) return unknownReport
      records = left
      return done('删除成功')
    },
  }
}
