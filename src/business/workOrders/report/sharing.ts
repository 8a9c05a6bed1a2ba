import { decimal, decimalsOf } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import type { MultiplayerWorker, Quantity, ReportingUser, ReportOfSeveral, ReportUnit, WorkOrderReport } from '../records'
import type { ReportForm, Side } from './form'
import { shareOut } from './shares'
import { isMain, totalIn, type CountedQuantity } from './units'
import type { WageMode } from './wages'

/** A worker who shares a report, with their own quantities. */
export interface SharingWorker extends ReportingUser, Record<Side, CountedQuantity> {
  wageCoefficient: Quantity
}

/** Decimal places that a share can always have, even if the tenant allows fewer for quantities. */
export const minPlaces = 2

/**
 * Splits a quantity evenly. If the tenant has no decimals, shares in the main unit are whole numbers. A box can still be divided.
 */
export function shareEvenly(workers: SharingWorker[], side: Side, { value, unit }: CountedQuantity, places: number) {
  const equalWeights = workers.map(() => 1)
  const parts = shareOut(value, equalWeights, Math.max(places, decimalsOf(value), isMain(unit) ? 0 : minPlaces))
  workers.forEach((worker, at) => (worker[side] = { value: parts[at], unit }))
}

/** Whether the shares do not add up to the quantity of the report, compared in the selected unit, in which the user sees them. */
const hasMismatch = (workers: SharingWorker[], side: Side, { unit, ...form }: Pick<ReportForm, Side | 'unit'>) =>
  workers.length > 0 && totalIn(unit, ...workers.map(worker => worker[side])) !== totalIn(unit, form[side])

/** Rules for submitting a report of several workers. */
export const sharingRules: Rule<{ workers: SharingWorker[]; form: Pick<ReportForm, Side | 'unit'> }>[] = [
  [({ workers, form }) => hasMismatch(workers, 'good', form), '各报工人良品数之和不等于良品数！'],
  [({ workers, form }) => hasMismatch(workers, 'bad', form), '各报工人不良数之和不等于不良品数！'],
  [({ workers }) => workers.some(({ wageCoefficient }) => decimal(wageCoefficient).lte(0)), '系数须大于0！'],
]

type SharedWork = Omit<ReportOfSeveral, keyof WorkOrderReport>

/** Returns the fields of a report for its workers. Their quantities and wages add up to those of the report. */
export function sharedWork(workers: SharingWorker[], report: WorkOrderReport, mode: WageMode, unit?: ReportUnit): SharedWork {
  if (!workers.length) return { multiplayerFlag: '0', allocationType: '', multiplayerRepWorkDTOS: [] }
  const partsOf = (total: Quantity, side: Side, countedIn?: ReportUnit) => {
    const shares = workers.map(worker => totalIn(countedIn, worker[side]))
    return shareOut(total, shares, 6)
  }
  const goods = partsOf(report.repNum, 'good')
  const bads = partsOf(report.unqualifiedNum, 'bad')
  // The same shares in the selected unit.
  const unitShares = isMain(unit)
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
    workTime: unitShares.goods[at],
    supRepNum: unitShares.goods[at],
    supUnqualifiedNum: unitShares.bads[at],
    repNum: goods[at],
    unqualifiedNum: bads[at],
    coefficient: unit?.coefficient,
    multiplayerRepUnit: unit?.unitName,
    multiplayerRepUnitCode: unit?.unitCode,
    salary: salaries[at],
  }))
  return { multiplayerFlag: '1', allocationType: '2', multiplayerRepWorkDTOS }
}
