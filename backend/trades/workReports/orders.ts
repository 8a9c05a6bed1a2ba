/*
 * Answers requests about work orders, their steps and the materials in the warehouse. Handlers
 * pick orders from the shared `workReports` state when a request comes in and pass them to the
 * view functions, which work out the progress from the reports; nothing here changes that state.
 * The summary goes deepest: it adds the confirmed work at the stations of a step, summed up by
 * worker.
 */
import type { ProgressStep, StaffReport } from '@/pages/standard/workReports/records'
import type { StationLabel } from '@/pages/standard/workReports/service'
import { refuse } from '../../answers'
import type { Factory, Trade } from '../../factory'
import { materials } from '../../warehouse/materials'
import { sumOf } from '../../warehouse/quantities'
import { inProduction, type Station, type Step } from '../../workReports/orders'
import { orderView, processView, stationFields, stationOrder, stationReports } from './views'

/** Orders with their steps and their progress. */
export const reportedOrders: Trade = factory => {
  const workReports: Factory['workReports'] = factory.workReports
  const { orders, findOrder, reports, nameOf } = workReports
  // A function, because `filter` returns a snapshot: a list built once at start would miss later
  // changes of status.
  const running = () => orders.filter(({ status }) => status === inProduction)

  /** Confirmed quantities of each worker at a station. */
  function confirmedWorkAt(step: Step, station: Station): StaffReport[] {
    // A report without `confirmation` is still pending and must not count here.
    const confirmedReports = reports.reportsOf(step).filter(report => report.confirmation && report.station.id === station.id)
    // The set keeps insertion order, so workers appear in the order of their first confirmed
    // report at this station.
    return [...new Set(confirmedReports.map(({ operator }) => operator))].map(operator => {
      // Never empty, since the operators come from the same list; `[0]` and `at(-1)!` below depend
      // on that. Two reports of 5 and 3 good pieces become one record with 8, the id of the first
      // and the remark of the last.
      const workerReports = confirmedReports.filter(report => report.operator === operator)
      return {
        id: workerReports[0].id,
        operatorAccount: operator,
        operatorAccountName: nameOf(operator),
        operateNumber: sumOf(workerReports, report => report.confirmation!.good),
        unqualifiedNumber: sumOf(workerReports, report => report.confirmation!.bad),
        remark: workerReports.at(-1)!.remark,
        ...stationFields(station),
      }
    })
  }

  return {
    'vqlwr/WorkOrders/infoBySn': ({ sn }: { sn: string }) => {
      const order = findOrder(sn)
      // An unknown code gives an empty answer, not a refusal as in the summary.
      return order && orderView(order)
    },
    'vqlwr/WorkOrders/infoBySnFuzzy': ({ sn = '' }: { sn?: string }) =>
      orders.filter(({ orderCode }) => orderCode.includes(sn)).map(orderView),
    'vqlwr/WorkOrders/processing': () => running().map(orderView),
    'vqlwr/WorkOrders/{orderCode}/processBySn': ({ orderCode }: { orderCode: string }) => {
      const order = findOrder(orderCode)
      return order?.steps.map(step => processView(workReports, order, step)) ?? []
    },
    'vqlwr/WorkOrders/{id}/summary': ({ id }: { id: string }) => {
      // Searches by `id`, while `processBySn` above takes the order code.
      const order = orders.find(entry => entry.id === id)
      if (!order) return refuse(400, '工单不存在')
      return order.steps.map((step): ProgressStep => {
        const stations = stationReports(factory, step, station => confirmedWorkAt(step, station))
        return {
          ...processView(workReports, order, step),
          stationRecords: stations.filter(({ operateRecords }) => operateRecords!.length),
        }
      })
    },
    'vqlwr/WorkOrders/getWorkInfoListByStation': ({ resCode, plCode }: StationLabel, { user }) =>
      running()
        .filter(({ lineCode }) => lineCode === plCode)
        .flatMap(order => stationOrder(workReports, user.account, order, resCode) ?? []),
    'vqlwr/WorkOrders/getItemInfo': ({ itemNameCode = '' }: { itemNameCode?: string }) => {
      // Joining number and name lets one term match either of them. A term of blanks lists all
      // materials.
      const matchingMaterials = materials.filter(({ materialNo, modelName }) =>
        `${materialNo} ${modelName}`.includes(itemNameCode.trim()),
      )
      const list = matchingMaterials.map(({ materialNo, modelName, modelSpec }) => ({
        itemCode: materialNo,
        itemName: modelName,
        itemSpec: modelSpec,
      }))
      return { list, total: list.length }
    },
  }
}
