import { decimal, sumOf } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import type { MultiplayerWorker, Quantity, ReportingUser, ReportOfSeveral, ReportUnit, WorkOrderReport } from '../records'
import { placesOf, shareOut } from './shares'
import type { WageMode } from './wages'

/** One of several who have made something together, and how much of it is his, in the unit of the report. */
export interface SharingWorker extends ReportingUser {
  wageCoefficient: Quantity
  good: Quantity
  bad: Quantity
}

/** What they share, in the unit of the report. */
interface Shared {
  good: Quantity
  bad: Quantity
}

/** Everybody gets as much as the others. */
export function shareEvenly(workers: SharingWorker[], side: keyof Shared, total: Quantity, places: number) {
  const even = workers.map(() => 1)
  const parts = shareOut(total, even, Math.max(places, placesOf(total)))
  workers.forEach((worker, at) => (worker[side] = parts[at]))
}

const differs = (workers: SharingWorker[], side: keyof Shared, total: Quantity) =>
  !decimal(sumOf(workers, worker => worker[side])).eq(decimal(total))

/** Why a report of several people is not sent. */
export const sharingRules: Rule<{ workers: SharingWorker[]; shared: Shared }>[] = [
  [({ workers, shared }) => workers.length && differs(workers, 'good', shared.good), '各报工人良品数之和不等于良品数！'],
  [({ workers, shared }) => workers.length && differs(workers, 'bad', shared.bad), '各报工人不良数之和不等于不良品数！'],
  [({ workers }) => workers.some(({ wageCoefficient }) => decimal(wageCoefficient).lte(0)), '系数须大于0！'],
]

type SharedWork = Omit<ReportOfSeveral, keyof WorkOrderReport>

/** What goes along for them. What they made and what they earn adds up to what the report says. */
export function sharedWork(workers: SharingWorker[], report: WorkOrderReport, mode: WageMode, unit?: ReportUnit): SharedWork {
  if (!workers.length) return { multiplayerFlag: '0', allocationType: '', multiplayerRepWorkDTOS: [] }
  const mainOf = (total: Quantity, side: keyof Shared) =>
    shareOut(
      total,
      workers.map(worker => worker[side]),
      6,
    )
  const goods = mainOf(report.repNum, 'good')
  const bads = mainOf(report.unqualifiedNum, 'bad')
  const salaries = shareOut(
    report.pieceWage,
    workers.map(({ good, wageCoefficient }) =>
      mode === 'time' ? wageCoefficient : decimal(good).times(decimal(wageCoefficient)).toNumber(),
    ),
    Math.max(4, placesOf(report.pieceWage)),
  )
  const multiplayerRepWorkDTOS = workers.map(({ realName, account, wageCoefficient, good, bad }, at): MultiplayerWorker => ({
    index: at + 1,
    multiplayerRepWorkAccount: account,
    multiplayerRepWorkName: realName,
    wageCoefficient,
    // An emptied share is none.
    workTime: good || 0,
    supRepNum: good || 0,
    supUnqualifiedNum: bad || 0,
    repNum: goods[at],
    unqualifiedNum: bads[at],
    coefficient: unit?.coefficient,
    multiplayerRepUnit: unit?.unitName,
    multiplayerRepUnitCode: unit?.unitCode,
    salary: salaries[at],
  }))
  return { multiplayerFlag: '1', allocationType: '2', multiplayerRepWorkDTOS }
}
