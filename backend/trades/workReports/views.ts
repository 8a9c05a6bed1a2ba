/*
 * Turns stored orders, steps and reports into the rows that the pages read. The functions build on
 * each other: `stationOrder` picks the steps done at a station and calls `reportRow` for them,
 * with its head fields from `orderView`. Quantities are not stored in the rows but asked from
 * `reports` on each call, so a row is a snapshot that is outdated after the next report or
 * confirmation.
 */
import type { ReportRow, StaffReport, StationOrder, StationReports } from '@/pages/standard/workReports/records'
import type { Factory } from '../../factory'
import { prodLines } from '../../production/machines'
import { sumOf } from '../../warehouse/quantities'
import { materialOf } from '../../warehouse/materials'
import type { WorkReports } from '../../workReports'
import type { Order, Station, Step } from '../../workReports/orders'
import type { Report } from '../../workReports/reports'

/** Status of a row: 1 no report, 2 pending, 3 confirmed. */
const statusOf = (last?: Report) => (last ? (last.confirmation ? 3 : 2) : 1)

/**
 * The material of the order must be known; otherwise reading its name throws.
 */
export const orderView = ({ id, orderCode, status, materialNo, quantity }: Order) => {
  const { modelName, modelSpec } = materialOf(materialNo)!
  return {
    id,
    orderCode,
    productCode: materialNo,
    productName: modelName,
    productSpec: modelSpec,
    produceNumber: quantity,
    status,
  }
}

/**
 * The id is renamed to `stationId` so that these fields can be spread into an object that has an
 * `id` of its own, as the rows of workers do.
 */
export const stationFields = ({ id, stationCode, stationName }: Station) => ({ stationId: id, stationCode, stationName })

/** Row to report a step at a station, with the last report that the user has sent, also for a colleague. */
export function reportRow({ reports }: WorkReports, user: string, order: Order, step: Step, station: Station): ReportRow {
  // Selected by sender, not by worker: a report sent for a colleague shows up in the row of the
  // sender, who is the one able to withdraw it.
  const ownReports = reports.reportsOf(step).filter(report => report.sentBy === user && report.station.id === station.id)
  const last = ownReports.at(-1)
  const status = statusOf(last)
  // Some figures have a different scope. The confirmed sums cover this user at this station, while
  // `availableConfirmNum` belongs to the whole step and is shared by its stations. With 90 ordered
  // and 20.1 good and 3 bad pieces confirmed, it is 66.9 for everyone. `seq` relies on `indexOf`,
  // so `step` has to be the object held by the order; a copy would get 0. The remark is filled
  // only while the report is pending.
  return {
    fid: last?.id ?? null,
    seq: order.steps.indexOf(step) + 1,
    processName: step.name,
    processId: step.id,
    ...stationFields(station),
    workOrderSn: order.orderCode,
    status,
    operateTimes: ownReports.length,
    operateNumberConfirmSum: sumOf(ownReports, ({ confirmation }) => confirmation?.good),
    lastOperateNumber: last?.good ?? null,
    operateMaxNumber: order.quantity,
    unqualifiedNumber: last?.bad ?? null,
    operateUnqualifiedConfirmNumber: sumOf(ownReports, ({ confirmation }) => confirmation?.bad),
    availableConfirmNum: reports.openOf(order, step),
    remark: status === 2 ? last!.remark : '',
  }
}

/** An order with its steps at a station. Undefined if none of its steps is done there. */
export function stationOrder(work: WorkReports, user: string, order: Order, stationCode: string): StationOrder | undefined {
  // Steps without this station give an empty array, which `flatMap` removes.
  const stationSteps = order.steps.flatMap(step => {
    const station = step.stations.find(entry => entry.stationCode === stationCode)
    return station ? { step, station } : []
  })
  // The caller turns undefined into an empty list, so that orders without work at the station
  // vanish from its answer.
  if (!stationSteps.length) return undefined
  const { id, orderCode, productCode, productName, productSpec, produceNumber } = orderView(order)
  // `seqControlFlag` is '0' only if all steps here are blocked; one step that can be reported
  // makes it '1'. `assignList` names the assignments of these steps to any station, not just to
  // this one. The line of the order must exist in `prodLines`, or reading its description throws.
  return {
    id,
    orderCode,
    productCode,
    productName,
    productSpec,
    planProduceNumber: produceNumber,
    omName: prodLines.find(({ plCode }) => plCode === order.lineCode)!.plDesc,
    seqControlFlag: stationSteps.every(({ step }) => work.reports.isBlocked(order, step)) ? '0' : '1',
    assignList: stationSteps.flatMap(({ step }) =>
      step.assignments.map(({ station, count }) => ({ processName: step.name, count, stationName: station.stationName })),
    ),
    list: stationSteps.map(({ step, station }) => reportRow(work, user, order, step, station)),
  }
}

/**
 * The figures cover the step across its stations and workers, unlike those of `reportRow`. Mind
 * the ids: here `processId` is the field of that name on the step, while `reportRow` puts
 * `step.id` under the same name.
 */
export const processView = ({ reports }: WorkReports, order: Order, step: Step) => ({
  id: step.id,
  code: step.code,
  name: step.name,
  processId: step.processId,
  confirmNumber: reports.goodOf(step),
  availableConfirmNum: reports.openOf(order, step),
  unqualifiedNumber: reports.badOf(step),
  operateTimes: reports.reportsOf(step).length,
  workOrderProcessStations: step.stations,
})

/** Stations of a step with the reports of their workers. */
export const stationReports = ({ keyOf }: Factory, step: Step, staffAt: (station: Station) => StaffReport[]): StationReports[] =>
  step.stations.map(station => ({
    id: keyOf('stationRecord', step.id, station.id),
    ...stationFields(station),
    operateRecords: staffAt(station),
  }))
