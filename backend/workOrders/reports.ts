import type { Ids } from '../ids'
import { workshopName } from '../production/requests'
import { round, sumOf } from '../warehouse/quantities'
import type { Receipt, Receipts } from '../warehouse/receipts'
import { inProduction, type WorkOrder } from './orders'
import type { Step } from './steps'

/** Share of one worker in a report. */
export interface Share {
  account: string
  name: string
  good: number
  bad: number
  wage: number
}

/** Subject of a report without an order: a product, or the line of a sales order. */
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
  /** Working hours of each worker. */
  hours: number
  createdTime: string
  /** Account of the sender, who may report for others. */
  sentBy: string
  shares: Share[]
  /** Workers to whom the good pieces are credited, if specified. */
  creditedWorkers: { processName: string; name: string; quantity: number }[]
  /** Person who approved the report. */
  confirmedBy?: { account: string; name: string }
  /** Stock-in document of the finished goods. */
  receipt?: Receipt
}

type NewReport = Omit<WorkReport, 'id'>

/** Work reports, newest first. */
export function createReports({ newId }: Ids, receipts: Receipts) {
  const reports: WorkReport[] = []
  const add = (report: NewReport) => void reports.unshift({ ...report, id: newId('workReport') })

  const reportsOf = (step: { id: string }) => reports.filter(report => report.step.id === step.id)
  const goodOf = (step: Step) => sumOf(reportsOf(step), ({ good }) => good)
  const badOf = (step: Step) => sumOf(reportsOf(step), ({ bad }) => bad)
  const neighbour = ({ steps }: WorkOrder, step: { id: string }, offset: number): Step | undefined =>
    steps[steps.findIndex(({ id }) => id === step.id) + offset]
  /** Number of pieces that have arrived at a step. */
  function arrivedAt(order: WorkOrder, step: Step) {
    const previousStep = step.isSequential && neighbour(order, step, -1)
    return previousStep ? Math.min(order.quantity, goodOf(previousStep)) : order.quantity
  }
  const openOf = (order: WorkOrder, step: Step) => round(arrivedAt(order, step) - goodOf(step) - badOf(step))

  /** Error message for an invalid report. Undefined if the report is valid. */
  function faultOf({ order, step, good, bad, wage, shares }: NewReport) {
    if (good < 0 || bad < 0) return '报工数量不能小于0'
    // The shares are rounded, so their sum may differ slightly from the total.
    const differs = (total: number, partOf: (share: Share) => number) => Math.abs(sumOf(shares, partOf) - total) > 0.000001
    if (differs(good, share => share.good) || differs(bad, share => share.bad) || differs(wage, share => share.wage))
      return '各报工人的数量或工资之和与报工不符'
    if (!order) return undefined
    if (order.status !== inProduction) return `工单${order.orderCode}不在生产中，不能报工`
    const isTooMuch = round(good + bad) > openOf(order, neighbour(order, step, 0)!)
    return isTooMuch ? `${step.processName}的报工数量超过待报数量` : undefined
  }

  /** Creates a stock-in document for good pieces from the last step of an order. */
  function handOver(report: WorkReport) {
    const { order, step, good } = report
    if (!order || neighbour(order, step, 1) || !good) return
    report.receipt = receipts.add('PRODUCTION_IN', [[order.materialNo, good]], { partner: workshopName(order.workshopCode) })
    order.receipts.push(report.receipt)
  }

  return {
    reports,
    add,
    reportsOf,
    goodOf,
    badOf,
    arrivedAt,
    openOf,
    find: (id: string) => reports.find(report => report.id === id),
    /** Adds all reports. If one is invalid, adds none and returns an error message. */
    book(newReports: NewReport[]) {
      const countBefore = reports.length
      for (const report of newReports) {
        const fault = faultOf(report)
        if (fault) {
          reports.splice(0, reports.length - countBefore)
          return fault
        }
        add(report)
      }
      reports.slice(0, reports.length - countBefore).forEach(handOver)
      return undefined
    },
    withdraw(report: WorkReport) {
      reports.splice(reports.indexOf(report), 1)
      for (const list of [receipts.receipts, report.order?.receipts ?? []])
        if (list.includes(report.receipt!)) list.splice(list.indexOf(report.receipt!), 1)
    },
    /** Whether the next step has already used the pieces, or the warehouse has taken them in. */
    isUsed({ order, step, good, receipt }: WorkReport) {
      if (receipt && receipt.status !== 'todo') return true
      const nextStep = order && neighbour(order, step, 1)
      return (
        !!nextStep?.isSequential && round(goodOf(neighbour(order!, step, 0)!) - good) < round(goodOf(nextStep) + badOf(nextStep))
      )
    },
  }
}

export type Reports = ReturnType<typeof createReports>
