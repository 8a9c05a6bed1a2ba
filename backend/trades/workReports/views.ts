import type { ReportRow, StaffReport, StationOrder, StationReports } from '@/pages/vqlwr/records'
import type { Factory } from '../../factory'
import { prodLines } from '../../production/machines'
import { sumOf } from '../../warehouse/quantities'
import { materialOf } from '../../warehouse/materials'
import type { WorkReports } from '../../workReports'
import type { Order, Station, Step } from '../../workReports/orders'
import type { Report } from '../../workReports/reports'

/** The service says so in other words where a user has no report that waits. */
const statusOf = (last?: Report) => (last ? (last.confirmed ? 3 : 2) : 1)

export const orderView = ({ id, orderCode, status, materialNo, wanted }: Order) => {
  const { modelName, modelSpec } = materialOf(materialNo)!
  return { id, orderCode, productCode: materialNo, productName: modelName, productSpec: modelSpec, produceNumber: wanted, status }
}

export const stationFields = ({ id, stationCode, stationName }: Station) => ({ stationId: id, stationCode, stationName })

/** What a user can report on a step at one station, with the report that he sent last, be it for himself or for a colleague. */
export function reportRow({ reports }: WorkReports, user: string, order: Order, step: Step, station: Station): ReportRow {
  const sent = reports.of(step).filter(report => report.sentBy === user && report.station.id === station.id)
  const last = sent.at(-1)
  const status = statusOf(last)
  return {
    fid: last?.id ?? null,
    seq: order.steps.indexOf(step) + 1,
    processName: step.name,
    processId: step.id,
    ...stationFields(station),
    workOrderSn: order.orderCode,
    status,
    operateTimes: sent.length,
    operateNumberConfirmSum: sumOf(sent, ({ confirmed }) => confirmed?.good),
    lastOperateNumber: last?.good ?? null,
    operateMaxNumber: order.wanted,
    unqualifiedNumber: last?.bad ?? null,
    operateUnqualifiedConfirmNumber: sumOf(sent, ({ confirmed }) => confirmed?.bad),
    availableConfirmNum: reports.openOf(order, step),
    remark: status === 2 ? last!.remark : '',
  }
}

/** An order as it stands at a station, if anything of it is done there. */
export function stationOrder(work: WorkReports, user: string, order: Order, stationCode: string): StationOrder | undefined {
  const at = order.steps.flatMap(step => {
    const station = step.stations.find(known => known.stationCode === stationCode)
    return station ? { step, station } : []
  })
  if (!at.length) return undefined
  const { id, orderCode, productCode, productName, productSpec, produceNumber } = orderView(order)
  return {
    id,
    orderCode,
    productCode,
    productName,
    productSpec,
    planProduceNumber: produceNumber,
    omName: prodLines.find(({ plCode }) => plCode === order.lineCode)!.plDesc,
    seqControlFlag: at.every(({ step }) => work.reports.isHeldBack(order, step)) ? '0' : '1',
    assignList: at.flatMap(({ step }) =>
      step.assigned.map(({ station, count }) => ({ processName: step.name, count, stationName: station.stationName })),
    ),
    list: at.map(({ step, station }) => reportRow(work, user, order, step, station)),
  }
}

export const processView = ({ reports }: WorkReports, order: Order, step: Step) => ({
  id: step.id,
  code: step.code,
  name: step.name,
  processId: step.processId,
  confirmNumber: reports.goodOf(step),
  availableConfirmNum: reports.openOf(order, step),
  unqualifiedNumber: reports.badOf(step),
  operateTimes: reports.of(step).length,
  workOrderProcessStations: step.stations,
})

/** The stations of a step, each with what its people have done. */
export const stationReports = ({ keyOf }: Factory, step: Step, staffAt: (station: Station) => StaffReport[]): StationReports[] =>
  step.stations.map(station => ({
    id: keyOf('stationRecord', step.id, station.id),
    ...stationFields(station),
    operateRecords: staffAt(station),
  }))
