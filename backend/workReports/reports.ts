import type { Ids } from '../ids'
import { timeText } from '../records'
import { round, sumOf } from '../warehouse/quantities'
import { inProduction, type Order, type Station, type Step } from './orders'

export interface Repair {
  operateType: number
  operateCount: number
  operateComment: string
}

/** Report of one worker at a station. */
export interface Report {
  id: string
  order: Order
  step: Step
  station: Station
  operator: string
  /** Account of the sender, who may report for a colleague. */
  sentBy: string
  good: number
  bad: number
  remark: string
  time: string
  /** Confirmation by the leader. */
  confirmation?: { id: string; good: number; bad: number; repairs: Repair[] }
}

export type NewReport = Omit<Report, 'id' | 'time' | 'confirmation'>

/** Quantities that a leader confirms for one worker. Without `id` if the leader added the entry. */
export interface ConfirmedWork {
  id?: string | null
  station: Station
  operator: string
  good: number
  bad: number
  remark: string
}

const isPaid = ({ operateType }: Repair) => operateType === 1
const countOf = (repairs: Repair[]) => sumOf(repairs, ({ operateCount }) => operateCount)

/** Reports on all orders. */
export function createReports({ newId }: Ids) {
  const reports: Report[] = []
  const add = (report: NewReport, time = timeText()) => {
    const newReport: Report = { ...report, id: newId('operateRecord'), time }
    reports.push(newReport)
    return newReport
  }
  const settle = (report: Report, good: number, bad: number) =>
    void (report.confirmation = { id: newId('operateConfirm'), good, bad, repairs: [] })

  const reportsOf = (step: Step) => reports.filter(report => report.step === step)
  const pendingReportsOf = (step: Step) => reportsOf(step).filter(({ confirmation }) => !confirmation)
  const goodOf = ({ confirmations }: Step) => sumOf(confirmations, ({ good }) => good)
  const badOf = ({ confirmations }: Step) => sumOf(confirmations, ({ bad }) => bad)
  const openOf = (order: Order, step: Step) => round(order.quantity - goodOf(step) - badOf(step))
  /** Whether a step must wait for a report on the previous one. */
  const isBlocked = ({ isSequential, steps }: Order, step: Step) => {
    const previousStep = steps[steps.indexOf(step) - 1]
    return isSequential && !!previousStep && !reportsOf(previousStep).length
  }

  /** Error message for an invalid quantity. Undefined if the quantity is valid. */
  function quantityFault(order: Order, step: Step, good: number, bad: number) {
    if (order.status !== inProduction) return `工单${order.orderCode}不在生产中，不能报工`
    if (!(good >= 0) || !(bad >= 0)) return '报工数量不能小于0'
    if (!good && !bad) return '报工数量需大于0'
    return round(good + bad) > openOf(order, step) ? `${step.name}的数量超过可报工数量${openOf(order, step)}` : undefined
  }

  /**
   * Error message if the quantities of the workers do not match those of the leader. Good pieces pass through every station of a
   * step, so each station must report all of them; a station with only bad pieces does not count.
   */
  function differenceOf(good: number, bad: number, work: ConfirmedWork[]) {
    const goodPerStation = [...new Set(work.map(({ station }) => station))].map(station =>
      sumOf(
        work.filter(entry => entry.station === station),
        entry => entry.good,
      ),
    )
    if (Math.max(...goodPerStation) !== good || goodPerStation.some(sum => sum && sum !== good))
      return '班组长报工数量和员工报工数量不一致'
    return sumOf(work, entry => entry.bad) === bad ? undefined : '班组长不合格数量和员工不合格总数不一致'
  }

  return {
    all: reports,
    add,
    settle,
    reportsOf,
    pendingReportsOf,
    goodOf,
    badOf,
    openOf,
    isBlocked,
    /** Bad pieces that remain after repairs on the line. */
    remainingBadOf: ({ confirmation }: Report) =>
      round((confirmation?.bad ?? 0) - countOf(confirmation?.repairs.filter(isPaid) ?? [])),
    wageOf: ({ step, confirmation }: Report) =>
      confirmation ? round(step.price * (confirmation.good + countOf(confirmation.repairs.filter(isPaid)))) : 0,

    /** Adds a report. Returns an error message if the report is refused. */
    send(report: NewReport) {
      const { order, step, station, operator, sentBy, good, bad } = report
      const pendingReports = pendingReportsOf(step).filter(other => other.station.id === station.id)
      if (pendingReports.some(other => other.sentBy === sentBy)) return '已有报工待班组长确认，不能重复报工'
      if (pendingReports.some(other => other.operator === operator)) return '该人员在此工位已有报工待确认'
      if (isBlocked(order, step)) return '前工序尚未报工'
      const fault = quantityFault(order, step, good, bad)
      if (!fault) add(report)
      return fault
    },
    withdraw(id: string, user: string) {
      const report = reports.find(entry => entry.id === id)
      if (!report || report.confirmation) return '没有待确认的报工，不能撤回'
      if (report.sentBy !== user) return '只能撤回自己提交的报工'
      reports.splice(reports.indexOf(report), 1)
      return undefined
    },
    /** Confirms the work on a step. If an entry is invalid, changes nothing and returns an error message. */
    confirm(order: Order, step: Step, good: number, bad: number, work: ConfirmedWork[], pictures: string[]) {
      if (!work.length) return '请添加员工'
      if (work.some(entry => !(entry.good >= 0) || !(entry.bad >= 0))) return '员工报工数量不能小于0'
      const fault = quantityFault(order, step, good, bad) ?? differenceOf(good, bad, work)
      if (fault) return fault
      const pendingReports = pendingReportsOf(step)
      const matchingReports = work.map(({ id }) => pendingReports.find(report => report.id === id))
      if (work.some(({ id }, at) => id && !matchingReports[at])) return '报工记录已变更，请刷新后重试'
      work.forEach((entry, at) => {
        const { station, operator, remark } = entry
        const addReport = () =>
          add({ order, step, station, operator, sentBy: operator, good: entry.good, bad: entry.bad, remark })
        const report = matchingReports[at] ?? addReport()
        report.remark = remark
        settle(report, entry.good, entry.bad)
      })
      step.confirmations.push({ good, bad, pictures })
      return undefined
    },
    repair({ confirmation }: Report, repair: Repair) {
      if (!(repair.operateCount > 0)) return '处理数量需大于0'
      const remaining = round(confirmation!.bad - countOf(confirmation!.repairs))
      if (repair.operateCount > remaining) return '处理数量不能大于不合格数量'
      confirmation!.repairs.push(repair)
      return undefined
    },
  }
}

export type Reports = ReturnType<typeof createReports>
