import type { ProgressStep, StaffReport } from '@/pages/vqlwr/records'
import type { StationLabel } from '@/pages/vqlwr/service'
import { refuse } from '../../answers'
import type { Factory, Trade } from '../../factory'
import { materials } from '../../warehouse/materials'
import { sumOf } from '../../warehouse/quantities'
import { inProduction, type Station, type Step } from '../../workReports/orders'
import { orderView, processView, stationFields, stationOrder, stationReports } from './views'

/** Orders, their steps and how far they are. */
export const reportedOrders: Trade = factory => {
  const work: Factory['workReports'] = factory.workReports
  const { orders, find, reports, nameOf } = work
  const running = () => orders.filter(({ status }) => status === inProduction)

  /** What each of the people at a station has done, as their leader has confirmed it. */
  function doneAt(step: Step, station: Station): StaffReport[] {
    const confirmed = reports.of(step).filter(report => report.confirmed && report.station.id === station.id)
    return [...new Set(confirmed.map(({ operator }) => operator))].map(operator => {
      const own = confirmed.filter(report => report.operator === operator)
      return {
        id: own[0].id,
        operatorAccount: operator,
        operatorAccountName: nameOf(operator),
        operateNumber: sumOf(own, report => report.confirmed!.good),
        unqualifiedNumber: sumOf(own, report => report.confirmed!.bad),
        remark: own.at(-1)!.remark,
        ...stationFields(station),
      }
    })
  }

  return {
    'vqlwr/WorkOrders/infoBySn': ({ sn }: { sn: string }) => {
      const order = find(sn)
      return order && orderView(order)
    },
    'vqlwr/WorkOrders/infoBySnFuzzy': ({ sn = '' }: { sn?: string }) =>
      orders.filter(({ orderCode }) => orderCode.includes(sn)).map(orderView),
    'vqlwr/WorkOrders/processing': () => running().map(orderView),
    'vqlwr/WorkOrders/{orderCode}/processBySn': ({ orderCode }: { orderCode: string }) => {
      const order = find(orderCode)
      return order?.steps.map(step => processView(work, order, step)) ?? []
    },
    'vqlwr/WorkOrders/{id}/summary': ({ id }: { id: string }) => {
      const order = orders.find(known => known.id === id)
      if (!order) return refuse(400, '工单不存在')
      return order.steps.map((step): ProgressStep => {
        const stations = stationReports(factory, step, station => doneAt(step, station))
        return {
          ...processView(work, order, step),
          stationRecords: stations.filter(({ operateRecords }) => operateRecords!.length),
        }
      })
    },
    'vqlwr/WorkOrders/getWorkInfoListByStation': ({ resCode, plCode }: StationLabel, { user }) =>
      running()
        .filter(({ lineCode }) => lineCode === plCode)
        .flatMap(order => stationOrder(work, user.account, order, resCode) ?? []),
    'vqlwr/WorkOrders/getItemInfo': ({ itemNameCode = '' }: { itemNameCode?: string }) => {
      const found = materials.filter(({ materialNo, modelName }) => `${materialNo} ${modelName}`.includes(itemNameCode.trim()))
      const list = found.map(({ materialNo, modelName, modelSpec }) => ({
        itemCode: materialNo,
        itemName: modelName,
        itemSpec: modelSpec,
      }))
      return { list, total: list.length }
    },
  }
}
