import type { Ids } from '../ids'
import { timeText } from '../records'
import { round, sumOf } from '../warehouse/quantities'
import { inProduction, type Order, type Station, type Step } from './orders'

export interface Repair {
  operateType: number
  operateCount: number
  operateComment: string
}

/** What somebody made at a station. */
export interface Report {
  id: string
  order: Order
  step: Step
  station: Station
  operator: string
  /** Who has reported it, for himself or for a colleague. */
  sentBy: string
  good: number
  bad: number
  remark: string
  time: string
  /** What the leader made of it. */
  confirmed?: { id: string; good: number; bad: number; repairs: Repair[] }
}

export type NewReport = Omit<Report, 'id' | 'time' | 'confirmed'>

/** What a leader confirms of a report; one without an id he has added himself. */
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

/** What was reported on all orders. */
export function createReports({ newId }: Ids) {
  const reports: Report[] = []
  const add = (report: NewReport, time = timeText()) => {
    const added: Report = { ...report, id: newId('operateRecord'), time }
    reports.push(added)
    return added
  }
  const settle = (report: Report, good: number, bad: number) =>
    void (report.confirmed = { id: newId('operateConfirm'), good, bad, repairs: [] })

  const of = (step: Step) => reports.filter(report => report.step === step)
  const waitingOn = (step: Step) => of(step).filter(({ confirmed }) => !confirmed)
  const goodOf = ({ confirmed }: Step) => sumOf(confirmed, ({ good }) => good)
  const badOf = ({ confirmed }: Step) => sumOf(confirmed, ({ bad }) => bad)
  const openOf = (order: Order, step: Step) => round(order.wanted - goodOf(step) - badOf(step))
  /** Nobody has reported on the step before. */
  const isHeldBack = ({ inTurn, steps }: Order, step: Step) => {
    const before = steps[steps.indexOf(step) - 1]
    return inTurn && !!before && !of(before).length
  }

  /** Why a quantity cannot be taken. */
  function quantityFault(order: Order, step: Step, good: number, bad: number) {
    if (order.status !== inProduction) return `工单${order.orderCode}不在生产中，不能报工`
    if (!(good >= 0) || !(bad >= 0)) return '报工数量不能小于0'
    if (!good && !bad) return '报工数量需大于0'
    return round(good + bad) > openOf(order, step) ? `${step.name}的数量超过可报工数量${openOf(order, step)}` : undefined
  }

  /** The good pieces pass through all stations of a step, so each has as many; where there are only bad ones, it does not count. */
  function differenceOf(good: number, bad: number, work: ConfirmedWork[]) {
    const goods = [...new Set(work.map(({ station }) => station))].map(station =>
      sumOf(
        work.filter(entry => entry.station === station),
        entry => entry.good,
      ),
    )
    if (Math.max(...goods) !== good || goods.some(sum => sum && sum !== good)) return '班组长报工数量和员工报工数量不一致'
    return sumOf(work, entry => entry.bad) === bad ? undefined : '班组长不合格数量和员工不合格总数不一致'
  }

  return {
    all: reports,
    add,
    settle,
    of,
    waitingOn,
    goodOf,
    badOf,
    openOf,
    isHeldBack,
    /** What is not bad any more because it was repaired on the line. */
    badLeft: ({ confirmed }: Report) => round((confirmed?.bad ?? 0) - countOf(confirmed?.repairs.filter(isPaid) ?? [])),
    wageOf: ({ step, confirmed }: Report) =>
      confirmed ? round(step.price * (confirmed.good + countOf(confirmed.repairs.filter(isPaid)))) : 0,

    /** Takes a report, or says why not. */
    send(report: NewReport) {
      const { order, step, station, operator, sentBy, good, bad } = report
      const waiting = waitingOn(step).filter(other => other.station.id === station.id)
      if (waiting.some(other => other.sentBy === sentBy)) return '已有报工待班组长确认，不能重复报工'
      if (waiting.some(other => other.operator === operator)) return '该人员在此工位已有报工待确认'
      if (isHeldBack(order, step)) return '前工序尚未报工'
      const fault = quantityFault(order, step, good, bad)
      if (!fault) add(report)
      return fault
    },
    withdraw(id: string, user: string) {
      const report = reports.find(known => known.id === id)
      if (!report || report.confirmed) return '没有待确认的报工，不能撤回'
      if (report.sentBy !== user) return '只能撤回自己提交的报工'
      reports.splice(reports.indexOf(report), 1)
      return undefined
    },
    /** All of it, or nothing and why. */
    confirm(order: Order, step: Step, good: number, bad: number, work: ConfirmedWork[], pictures: string[]) {
      if (!work.length) return '请添加员工'
      if (work.some(entry => !(entry.good >= 0) || !(entry.bad >= 0))) return '员工报工数量不能小于0'
      const fault = quantityFault(order, step, good, bad) ?? differenceOf(good, bad, work)
      if (fault) return fault
      const waiting = waitingOn(step)
      const found = work.map(({ id }) => waiting.find(report => report.id === id))
      if (work.some(({ id }, at) => id && !found[at])) return '报工记录已变更，请刷新后重试'
      work.forEach((entry, at) => {
        const { station, operator, remark } = entry
        const added = () => add({ order, step, station, operator, sentBy: operator, good: entry.good, bad: entry.bad, remark })
        const report = found[at] ?? added()
        report.remark = remark
        settle(report, entry.good, entry.bad)
      })
      step.confirmed.push({ good, bad, pictures })
      return undefined
    },
    repair({ confirmed }: Report, repair: Repair) {
      if (!(repair.operateCount > 0)) return '处理数量需大于0'
      const left = round(confirmed!.bad - countOf(confirmed!.repairs))
      if (repair.operateCount > left) return '处理数量不能大于不合格数量'
      confirmed!.repairs.push(repair)
      return undefined
    },
  }
}

export type Reports = ReturnType<typeof createReports>
