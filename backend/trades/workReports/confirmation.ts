import type { NextStation, PendingConfirmation, StaffReport } from '@/pages/vqlwr/records'
import type { Confirmation } from '@/pages/vqlwr/service'
import { done, refuse } from '../../answers'
import type { Trade } from '../../factory'
import { materialOf } from '../../warehouse/materials'
import { round } from '../../warehouse/quantities'
import type { Order, Station, Step } from '../../workReports/orders'
import { told } from './reports'
import { stationFields, stationReports } from './views'

const numberOf = (value: unknown) => Number(value) || 0

/** What leaders confirm of the reports of their people. */
export const confirmations: Trade = factory => {
  const { orders, stepOf, reports, nameOf } = factory.workReports

  const waitingAt = (step: Step, station: Station): StaffReport[] =>
    reports
      .waitingOn(step)
      .filter(report => report.station.id === station.id)
      .map(({ id, operator, good, bad, remark }) => ({
        id,
        operatorAccount: operator,
        operatorAccountName: nameOf(operator),
        operateNumber: good,
        unqualifiedNumber: bad,
        remark,
        ...stationFields(station),
      }))

  function pendingOn({ orderCode, materialNo }: Order, step: Step): PendingConfirmation | undefined {
    const waiting = reports.waitingOn(step)
    return waiting.length
      ? {
          orderCode,
          processId: step.processId,
          productName: materialOf(materialNo)!.modelName,
          processName: step.name,
          operateCount: new Set(waiting.map(({ operator }) => operator)).size,
          lastmodifytime: waiting.map(({ time }) => time).reduce((one, other) => (one > other ? one : other)),
        }
      : undefined
  }

  const nextOf = ({ steps }: Order, step: Step): Step | undefined => steps[steps.indexOf(step) + 1]

  function assign(order: Order, step: Step, count: number, { stationId }: NextStation) {
    const next = nextOf(order, step)
    const station = next?.stations.find(({ id }) => id === stationId)
    if (!next || !station || !count) return
    const known = next.assigned.find(assigned => assigned.station === station)
    if (known) known.count = round(known.count + count)
    else next.assigned.push({ station, count })
  }

  return {
    'vqlwr/OperateRecords/getTodoList': () =>
      orders
        .flatMap(order => order.steps.flatMap(step => pendingOn(order, step) ?? []))
        .sort((one, other) => other.lastmodifytime!.localeCompare(one.lastmodifytime!)),

    'vqlwr/OperateRecords/confirmInfo': ({ workOrderProcessId }: { workOrderProcessId: string }) => {
      const found = stepOf(workOrderProcessId)
      if (!found) return refuse(400, '工序不存在')
      return stationReports(factory, found.step, station => waitingAt(found.step, station))
    },

    'vqlwr/OperateRecords/getStationByProcessCodesForConfirm': (asked: { processCode: string; workOrderId: string }) => {
      const order = orders.find(({ id }) => id === asked.workOrderId)
      const step = order?.steps.find(({ code }) => code === asked.processCode)
      if (!order || !step) return refuse(400, '工序不存在')
      const next = nextOf(order, step)
      if (!next) return done('这是最后一道工序')
      const stationList = next.stations.map((station): NextStation => ({
        id: factory.keyOf('nextStation', next.id, station.id),
        ...stationFields(station),
        stationPrice: next.price,
        workOrderProcessId: next.id,
        operateRecords: null,
      }))
      return { stationList }
    },

    'vqlwr/OperateRecords/confirm': (sent: Confirmation) => {
      const found = stepOf(String(sent.id))
      if (!found || found.order.orderCode !== sent.orderCode) return refuse(400, '工单或工序不存在')
      const { order, step } = found
      const work = sent.operateRecords.map(record => ({
        id: record.id ? String(record.id) : null,
        station: step.stations.find(({ id }) => id === record.stationId)!,
        operator: record.operatorAccount,
        good: numberOf(record.operateNumberConfirm),
        bad: numberOf(record.operateUnqualifiedNumber),
        remark: record.remark ?? '',
      }))
      if (work.some(({ station }) => !station)) return refuse(400, '工位不存在')
      const good = numberOf(sent.confirmNumber)
      const pictures = sent.operateRecordPics.map(({ filePath }) => filePath)
      const fault = reports.confirm(order, step, good, numberOf(sent.unqualifiedNumber), work, pictures)
      if (!fault && sent.assignForm) assign(order, step, good, sent.assignForm)
      return told(fault, '确认成功')
    },
  }
}
