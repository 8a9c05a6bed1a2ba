/*
 * Fills the report list with starting data for finished, paused and running orders. The inner
 * `report` prices a step, splits the result among the workers and hands it to `add`, which stores
 * it without the checks and the stock-in document of `book`. So finished and paused orders can get
 * reports here, although `book` refuses them.
 */
import type { Person } from '../people'
import { timeText } from '../records'
import { round } from '../warehouse/quantities'
import { finished, inProduction, paused, type WorkOrder } from './orders'
import type { Reports } from './reports'
import { pricesFor, type Step } from './steps'

const hours = 4

/** Adds the first reports, of users and of their colleagues. */
export function addFirstReports({ add }: Reports, orders: WorkOrder[], people: Person[]) {
  // The order matters, as workers are picked by index below and the last one approves. An account
  // missing from `people` becomes undefined and throws once it is used.
  const workers = ['standard', 'arvelin', 'ostrelk', 'kelvarn', 'arvelin-b', 'hanxue', 'dengwei', 'xujing', 'yangfan'].map(
    account => people.find(person => person.account === account)!,
  )
  const manager = workers.at(-1)!

  /** Adds a report of `all` pieces, `bad` of them defective, in equal shares for the workers `by`. */
  function report(order: WorkOrder, step: Step, all: number, bad: number, daysAgo: number, by: Person[], isApproved = true) {
    // The rates of the first worker, who is also the sender, apply to the whole report.
    const { piece, time } = pricesFor(step, by[0].account)
    const good = all - bad
    // Without a piece rate the hours are paid: a rate of 28.5 gives 28.5 * 4 = 114, whatever the
    // quantity. Otherwise only good pieces earn money.
    const wage = piece === null ? time! * hours : piece * good
    const shareOf = (total: number) => round(total / by.length)
    add({
      order,
      step,
      good,
      bad,
      defects: bad ? [{ reason: '划伤', number: bad }] : [],
      piecePrice: piece ?? 0,
      wage: round(wage),
      hours,
      createdTime: timeText(daysAgo * 24),
      sentBy: by[0].account,
      shares: by.map(({ account, realName }) => ({
        account,
        name: realName,
        good: shareOf(good),
        bad: shareOf(bad),
        wage: shareOf(wage),
      })),
      creditedWorkers: [],
      confirmedBy: isApproved ? { account: manager.account, name: manager.realName } : undefined,
    })
  }

  for (const order of orders.filter(({ status }) => status === finished))
    order.steps.forEach((step, at) => report(order, step, order.quantity, 0, 2, [workers[5 + (at % 3)]], at === 0))
  for (const order of orders.filter(({ status }) => status === paused))
    report(order, order.steps[0], order.quantity / 4, 0, 1, workers.slice(5, 7), false)
  // The first order in production has no reports yet.
  orders
    .filter(({ status }) => status === inProduction)
    .slice(1)
    .forEach((order, at) => {
      for (const step of order.steps) report(order, step, order.quantity / 4, 0, 1, workers.slice(5, 7))
      // The 2 defective pieces are part of the quarter: an order of 40 gets 10 pieces, 8 of them
      // good.
      report(order, order.steps[0], order.quantity / 4, 2, 0, [workers[at % workers.length]], at % 2 === 0)
    })
}
