/*
 * Turns a filled-in report form into the flat body of one report request. Good pieces, bad pieces
 * and the count of each defect go out twice: converted to the main unit, and in the selected unit
 * if that is an auxiliary one. The wage is worked out from the good pieces in the main unit and
 * the hours, so bad pieces add nothing to it.
 */
import { decimal } from '@/utils/decimal'
import type { Quantity, WageInfo, WorkOrderReport } from '../records'
import { idOf, type ReportForm } from './form'
import { countedIn, isMain, toMainUnit, type CountedQuantity } from './units'
import { wageOf, type WageMode } from './wages'

interface WageData {
  mode: WageMode
  prices: WageInfo
  hours: Quantity
}

/**
 * An empty mode has no entry here and is sent as a `repType` of null.
 */
const repTypes = { piece: '2', time: '1' } as const

/** Returns the request body of a form. The form itself is not changed, so that it can be sent again. */
export function buildWorkOrderReport(form: ReportForm, { mode, prices, hours }: WageData): WorkOrderReport {
  const { process, station, reporter, unit, good, bad } = form
  /** A quantity in the selected unit, or "0" if that is the main unit. */
  const auxiliaryQuantity = (quantity: CountedQuantity) => (isMain(unit) ? '0' : String(countedIn(quantity, unit) || 0))
  // With boxes of 100, 0.05 good boxes become a `repNum` of 5 and a `supRepNum` of "0.05". Defects
  // whose count is not above zero are left out.
  return {
    repType: mode ? repTypes[mode] : null,
    orderProcessId: idOf(process),
    orderCode: process.orderCode,
    processCode: process.processCode,
    processName: process.processName,
    orderStationId: station?.stationId ?? '',
    stationCode: station?.stationCode ?? '',
    stationName: station?.stationName ?? '',
    piecePrice: mode === 'time' ? 0 : decimal(prices.piece).toNumber(),
    pieceWage: wageOf(mode, prices, toMainUnit(good), hours),
    repNum: toMainUnit(good),
    unqualifiedNum: toMainUnit(bad),
    repStartTime: form.start,
    repEndTime: form.end,
    repWorkName: reporter.realName,
    repWorkAccount: reporter.account,
    badRecordList: form.defects
      .filter(({ count }) => decimal(count.value).gt(0))
      .map(({ reason, count }) => ({
        badCauses: reason,
        unqualifiedNum: toMainUnit(count),
        supUnqualifiedNum: auxiliaryQuantity(count),
      })),
    coefficient: unit?.coefficient,
    multiplayerReqUnit: unit?.unitName,
    supRepNum: auxiliaryQuantity(good),
    supUnqualifiedNum: auxiliaryQuantity(bad),
  }
}
