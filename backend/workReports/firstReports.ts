/*
 * Gives one finished order a full history and four running orders a few confirmed or pending
 * reports. Reports go straight to `add`, because `send` would refuse those for a finished order.
 * Open quantities come from the confirmations of a step, not from its reports, so both must be
 * written together.
 */
import type { Person } from '../people'
import { timeText } from '../records'
import { finished, type Order, type Step } from './orders'
import type { Reports } from './reports'

/** Adds reports, most of which the leader has confirmed. */
export function addFirstReports({ add, settle, openOf }: Reports, orders: Order[], people: Person[]) {
  function report(order: Order, step: Step, at: number, operator: string, good: number, bad: number, hoursAgo: number) {
    const remark = bad ? ['工废', '料废', '漆面划伤'][at % 3] : ''
    const station = step.stations[at % step.stations.length]
    return add({ order, step, station, operator, sentBy: operator, good, bad, remark }, timeText(hoursAgo))
  }
  // `settle` marks only the worker's report. Without the entry in `confirmations`, `openOf` would
  // still count the pieces as open.
  function reportConfirmed(...reportData: Parameters<typeof report>) {
    const [, step, , , good, bad] = reportData
    settle(report(...reportData), good, bad)
    step.confirmations.push({ good, bad, pictures: [] })
  }

  // Everybody has reports of today and of earlier days.
  const finishedOrder = orders.find(({ status }) => status === finished)!
  for (const step of finishedOrder.steps) {
    people.forEach(({ account }, at) => {
      // Even days have defects, odd ones none: the person at 3 gets 41 good and 2 bad pieces for
      // day 6, but 38 and 0 for day 3.
      for (const days of [12, 6, 3, 1, 0])
        reportConfirmed(finishedOrder, step, at, account, 20 + 5 * (at % 6) + days, days % 2 ? 0 : 2 + (at % 3), days * 24)
    })
    // Must follow the loop: it books whatever the others left open, so that the step adds up to
    // the order quantity.
    reportConfirmed(finishedOrder, step, 0, 'hanxue', openOf(finishedOrder, step), 0, 20 * 24)
  }

  const [cabinets, panels, supports, bearings] = orders
  reportConfirmed(cabinets, cabinets.steps[0], 0, 'dengwei', 20, 0, 26)
  cabinets.steps[1].assignments.push({ station: cabinets.steps[1].stations[1], count: 20 })
  report(cabinets, cabinets.steps[1], 1, 'hanxue', 8, 1, 2)
  // Both pending reports are for the same station, so their good pieces add up to 12 when the
  // leader confirms them.
  report(cabinets, cabinets.steps[1], 1, 'dengwei', 4, 0, 1)
  // The first step of this order is complete.
  reportConfirmed(panels, panels.steps[0], 1, 'xujing', 238, 2, 30)
  report(panels, panels.steps[2], 0, 'yangfan', 0, 3, 3)
  report(supports, supports.steps[0], 0, 'xujing', 25, 0, 4)
  reportConfirmed(bearings, bearings.steps[0], 0, 'yangfan', 120.5, 4, 50)
}
