/*
 * Lets leaders see which steps have reports waiting, look at them by station, and confirm them. A
 * confirmation finds the step, matches the sent records to its stations, and passes them to the
 * shared reports; only if that yields no fault are the good pieces assigned to a station of the
 * next step. The position in `order.steps` decides which step is next.
 */
import type { NextStation, PendingConfirmation, StaffReport } from '@/pages/standard/workReports/records'
import type { Confirmation } from '@/pages/standard/workReports/service'
import { succeed, refuse } from '../../answers'
import type { Trade } from '../../factory'
import { materialOf } from '../../warehouse/materials'
import { round } from '../../warehouse/quantities'
import type { Order, Station, Step } from '../../workReports/orders'
import { resultReply } from './reports'
import { stationFields, stationReports } from './views'

const numberOf = (value: unknown) => Number(value) || 0

/** Confirmation of reports by the leaders. */
export const confirmations: Trade = factory => {
  const { orders, stepOf, reports, nameOf } = factory.workReports

  // The pending reports of a step cover all its stations, so they are narrowed to one here.
  const pendingReportsAt = (step: Step, station: Station): StaffReport[] =>
    reports
      .pendingReportsOf(step)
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

  // Yields undefined for a step with nothing pending, which the to-do list turns into an empty
  // array so that flatMap drops it.
  function pendingConfirmation({ orderCode, materialNo }: Order, step: Step): PendingConfirmation | undefined {
    const pendingReports = reports.pendingReportsOf(step)
    // Operators are counted once each: three reports by two people give 2. The latest time is
    // found by comparing text, and `reduce` has no start value, so it depends on this check for an
    // empty list.
    return pendingReports.length
      ? {
          orderCode,
          processId: step.processId,
          productName: materialOf(materialNo)!.modelName,
          processName: step.name,
          operateCount: new Set(pendingReports.map(({ operator }) => operator)).size,
          lastmodifytime: pendingReports.map(({ time }) => time).reduce((one, other) => (one > other ? one : other)),
        }
      : undefined
  }

  // Past the last step the index finds nothing and the result is undefined. The step must belong
  // to the order, as an index of -1 would lead to the first step.
  const nextStepOf = ({ steps }: Order, step: Step): Step | undefined => steps[steps.indexOf(step) + 1]

  function assign(order: Order, step: Step, count: number, { stationId }: NextStation) {
    const nextStep = nextStepOf(order, step)
    const station = nextStep?.stations.find(({ id }) => id === stationId)
    // With no next step, an unknown station or a count of zero, nothing is assigned and no error
    // is raised; the confirmation itself is already booked by then.
    if (!nextStep || !station || !count) return
    // A station has one assignment per step, so later confirmations add to it: 5 pieces and then 3
    // make 8.
    const assignment = nextStep.assignments.find(assigned => assigned.station === station)
    if (assignment) assignment.count = round(assignment.count + count)
    else nextStep.assignments.push({ station, count })
  }

  return {
    'vqlwr/OperateRecords/getTodoList': () =>
      orders
        .flatMap(order => order.steps.flatMap(step => pendingConfirmation(order, step) ?? []))
        .sort((one, other) => other.lastmodifytime!.localeCompare(one.lastmodifytime!)),

    'vqlwr/OperateRecords/confirmInfo': ({ workOrderProcessId }: { workOrderProcessId: string }) => {
      const orderStep = stepOf(workOrderProcessId)
      if (!orderStep) return refuse(400, '工序不存在')
      return stationReports(factory, orderStep.step, station => pendingReportsAt(orderStep.step, station))
    },

    'vqlwr/OperateRecords/getStationByProcessCodesForConfirm': (query: { processCode: string; workOrderId: string }) => {
      const order = orders.find(({ id }) => id === query.workOrderId)
      const step = order?.steps.find(({ code }) => code === query.processCode)
      if (!order || !step) return refuse(400, '工序不存在')
      const nextStep = nextStepOf(order, step)
      // The last step is a normal case, answered with a message in place of a station list, so
      // callers have to expect both forms.
      if (!nextStep) return succeed('这是最后一道工序')
      // Price and process id belong to the next step, not to the one being confirmed.
      const stationList = nextStep.stations.map((station): NextStation => ({
        id: factory.keyOf('nextStation', nextStep.id, station.id),
        ...stationFields(station),
        stationPrice: nextStep.price,
        workOrderProcessId: nextStep.id,
        operateRecords: null,
      }))
      return { stationList }
    },

    'vqlwr/OperateRecords/confirm': (body: Confirmation) => {
      const orderStep = stepOf(String(body.id))
      // The order code must agree with the step, so that a mismatched form cannot book work on
      // another order.
      if (!orderStep || orderStep.order.orderCode !== body.orderCode) return refuse(400, '工单或工序不存在')
      const { order, step } = orderStep
      // A record without an id gets null, and other ids become text. The `!` on the station holds
      // only after the check below, which has to stay ahead of the confirmation.
      const work = body.operateRecords.map(record => ({
        id: record.id ? String(record.id) : null,
        station: step.stations.find(({ id }) => id === record.stationId)!,
        operator: record.operatorAccount,
        good: numberOf(record.operateNumberConfirm),
        bad: numberOf(record.operateUnqualifiedNumber),
        remark: record.remark ?? '',
      }))
      if (work.some(({ station }) => !station)) return refuse(400, '工位不存在')
      const good = numberOf(body.confirmNumber)
      const pictures = body.operateRecordPics.map(({ filePath }) => filePath)
      // The totals are passed as sent, next to the single records; they are not added up here. An
      // empty result means success.
      const fault = reports.confirm(order, step, good, numberOf(body.unqualifiedNumber), work, pictures)
      // Runs after the confirmation, so a refused one leaves the next step unchanged. The whole
      // good quantity goes to the one chosen station.
      if (!fault && body.assignForm) assign(order, step, good, body.assignForm)
      return resultReply(fault, '确认成功')
    },
  }
}
