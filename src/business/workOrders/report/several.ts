import { decimal, decimalsOf } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import type { MultiplayerWorker, Quantity, ReportingUser, ReportOfSeveral, ReportUnit, WorkOrderReport } from '../records'
import type { ReportForm, Side } from './form'
import { shareOut } from './shares'
import { isMain, totalIn, type Counted } from './units'
import type { WageMode } from './wages'

/** One of several who have made something together, and how much of it is his. */
export interface SharingWorker extends ReportingUser, Record<Side, Counted> {
  wageCoefficient: Quantity
}

/** A share has as many decimal places at least, whatever the tenant allows for quantities. */
export const leastPlaces = 2

/** Everybody gets as much as the others: of pieces whole ones, where the tenant counts so, but a part of a box. */
export function shareEvenly(workers: SharingWorker[], side: Side, { value, unit }: Counted, places: number) {
  const even = workers.map(() => 1)
  const parts = shareOut(value, even, Math.max(places, decimalsOf(value), isMain(unit) ? 0 : leastPlaces))
  workers.forEach((worker, at) => (worker[side] = { value: parts[at], unit }))
}

/** In the unit of the report, where the user sees them side by side. */
const differs = (workers: SharingWorker[], side: Side, { unit, ...form }: Pick<ReportForm, Side | 'unit'>) =>
  workers.length > 0 && totalIn(unit, ...workers.map(worker => worker[side])) !== totalIn(unit, form[side])

/** Why a report of several people is not sent. */
export const sharingRules: Rule<{ workers: SharingWorker[]; form: Pick<ReportForm, Side | 'unit'> }>[] = [
  [({ workers, form }) => differs(workers, 'good', form), '各报工人良品数之和不等于良品数！'],
  [({ workers, form }) => differs(workers, 'bad', form), '各报工人不良数之和不等于不良品数！'],
  [({ workers }) => workers.some(({ wageCoefficient }) => decimal(wageCoefficient).lte(0)), '系数须大于0！'],
]

type SharedWork = Omit<ReportOfSeveral, keyof WorkOrderReport>

/** What goes along for them. What they made and what they earn adds up to what the report says. */
export function sharedWork(workers: SharingWorker[], report: WorkOrderReport, mode: WageMode, unit?: ReportUnit): SharedWork {
  if (!workers.length) return { multiplayerFlag: '0', allocationType: '', multiplayerRepWorkDTOS: [] }
  const partsOf = (total: Quantity, side: Side, countedIn?: ReportUnit) => {
    const shares = workers.map(worker => totalIn(countedIn, worker[side]))
    return shareOut(total, shares, 6)
  }
  const goods = partsOf(report.repNum, 'good')
  const bads = partsOf(report.unqualifiedNum, 'bad')
  // The same as it was counted.
  const counted = isMain(unit)
    ? { goods, bads }
    : { goods: partsOf(report.supRepNum, 'good', unit), bads: partsOf(report.supUnqualifiedNum, 'bad', unit) }
  const salaries = shareOut(
    report.pieceWage,
    workers.map(({ wageCoefficient }, at) =>
      mode === 'time' ? wageCoefficient : decimal(goods[at]).times(decimal(wageCoefficient)).toNumber(),
    ),
    Math.max(4, decimalsOf(report.pieceWage)),
  )
  const multiplayerRepWorkDTOS = workers.map(({ realName, account, wageCoefficient }, at): MultiplayerWorker => ({
    index: at + 1,
    multiplayerRepWorkAccount: account,
    multiplayerRepWorkName: realName,
    wageCoefficient,
    workTime: counted.goods[at],
    supRepNum: counted.goods[at],
    supUnqualifiedNum: counted.bads[at],
    repNum: goods[at],
    unqualifiedNum: bads[at],
    coefficient: unit?.coefficient,
    multiplayerRepUnit: unit?.unitName,
    multiplayerRepUnitCode: unit?.unitCode,
    salary: salaries[at],
  }))
  return { multiplayerFlag: '1', allocationType: '2', multiplayerRepWorkDTOS }
}
