import type { Ids } from '../ids'
import { workshopName } from '../production/requests'
import { round, sumOf } from '../warehouse/quantities'
import type { Receipt, Receipts } from '../warehouse/receipts'
import { inProduction, type WorkOrder } from './orders'
import type { Step } from './steps'

/** What somebody made of a report, and earned with it. */
export interface Share {
  account: string
  name: string
  good: number
  bad: number
  wage: number
}

/** What is reported without an order: work on a product, or on the line of a sales order. */
export interface ReportedProduct {
  workOrderType: string
  itemCode: string
  omProductindex: string
}

export interface WorkReport {
  id: string
  order?: WorkOrder
  product?: ReportedProduct
  step: Pick<Step, 'id' | 'processCode' | 'processName'>
  good: number
  bad: number
  defects: { reason: string; number: number }[]
  piecePrice: number
  wage: number
  /** What somebody worked. */
  hours: number
  createdTime: string
  /** Who has sent it, for himself or for others. */
  sentBy: string
  shares: Share[]
  /** To whom the good pieces are credited, where that is said. */
  credited: { processName: string; name: string; quantity: number }[]
  /** Who has approved it. */
  confirmedBy?: { account: string; name: string }
  /** With which document the warehouse takes in what is finished. */
  receipt?: Receipt
}

type NewReport = Omit<WorkReport, 'id'>

/** What was reported, newest first. */
export function createReports({ newId }: Ids, receipts: Receipts) {
  const reports: WorkReport[] = []
  const add = (report: NewReport) => void reports.unshift({ ...report, id: newId('workReport') })

  const of = (step: { id: string }) => reports.filter(report => report.step.id === step.id)
  const goodOf = (step: Step) => sumOf(of(step), ({ good }) => good)
  const badOf = (step: Step) => sumOf(of(step), ({ bad }) => bad)
  const neighbour = ({ steps }: WorkOrder, step: { id: string }, by: number): Step | undefined =>
    steps[steps.findIndex(({ id }) => id === step.id) + by]
  /** How many pieces have come to a step so far. */
  function arrivedAt(order: WorkOrder, step: Step) {
    const before = step.follows && neighbour(order, step, -1)
    return before ? Math.min(order.wanted, goodOf(before)) : order.wanted
  }
  const openOf = (order: WorkOrder, step: Step) => round(arrivedAt(order, step) - goodOf(step) - badOf(step))

  /** Why a report cannot be taken. */
  function faultOf({ order, step, good, bad, wage, shares }: NewReport) {
    if (good < 0 || bad < 0) return '报工数量不能小于0'
    // Parts have as many places as the whole, so that their sum is off by less than can be paid.
    const differs = (total: number, partOf: (share: Share) => number) => Math.abs(sumOf(shares, partOf) - total) > 0.000001
    if (differs(good, share => share.good) || differs(bad, share => share.bad) || differs(wage, share => share.wage))
      return '各报工人的数量或工资之和与报工不符'
    if (!order) return undefined
    if (order.status !== inProduction) return `工单${order.orderCode}不在生产中，不能报工`
    const isTooMuch = round(good + bad) > openOf(order, neighbour(order, step, 0)!)
    return isTooMuch ? `${step.processName}的报工数量超过待报数量` : undefined
  }

  /** What comes from the last step of an order waits for the warehouse. */
  function handOver(report: WorkReport) {
    const { order, step, good } = report
    if (!order || neighbour(order, step, 1) || !good) return
    report.receipt = receipts.add('PRODUCTION_IN', [[order.materialNo, good]], { partner: workshopName(order.workshopCode) })
    order.receipts.push(report.receipt)
  }

  return {
    reports,
    add,
    of,
    goodOf,
    badOf,
    arrivedAt,
    openOf,
    find: (id: string) => reports.find(report => report.id === id),
    /** Takes all of them, or none and says why. */
    book(sent: NewReport[]) {
      const before = reports.length
      for (const report of sent) {
        const fault = faultOf(report)
        if (fault) {
          reports.splice(0, reports.length - before)
          return fault
        }
        add(report)
      }
      reports.slice(0, reports.length - before).forEach(handOver)
      return undefined
    },
    withdraw(report: WorkReport) {
      reports.splice(reports.indexOf(report), 1)
      for (const list of [receipts.receipts, report.order?.receipts ?? []])
        if (list.includes(report.receipt!)) list.splice(list.indexOf(report.receipt!), 1)
    },
    /** The next step has used its pieces already, or the warehouse has taken them in. */
    isUsed({ order, step, good, receipt }: WorkReport) {
      if (receipt && receipt.status !== 'todo') return true
      const next = order && neighbour(order, step, 1)
      return !!next?.follows && round(goodOf(neighbour(order!, step, 0)!) - good) < round(goodOf(next) + badOf(next))
    },
  }
}

export type Reports = ReturnType<typeof createReports>
