import { addNum, decimal, reserveDecimal, storedNumber, sumOf } from '@/utils/decimal'
import type { Quantity, StaffReport, StationReports } from '../records'

/** Quantities that a group leader confirms for a step. */
export interface LeaderInput {
  good: Quantity
  bad: Quantity
}

/** Reported quantities of a station, and whether those of the leader match them. */
export interface StationCheck {
  good: number
  /** Good and bad pieces together. */
  total: number
  /** Undefined if only bad pieces were reported here, and good ones at other stations. */
  agreesInGood?: boolean
  agreesInBad: boolean
}

export interface ConfirmationCheck {
  /** Quantities of the leader, limited to what is open. */
  good: number
  bad: number
  /** Message for the leader if a quantity was invalid or has been corrected. */
  fault?: string
  /** Reported bad pieces of all stations. */
  allBad: number
  /** Checks of the stations with reports, by station code. */
  stations: Record<string, StationCheck>
}

export const peopleAt = ({ operateRecords }: StationReports): StaffReport[] => operateRecords ?? []

function totalsOf(...stations: StationReports[]) {
  const people = stations.flatMap(peopleAt)
  return {
    good: sumOf(people, ({ operateNumber }) => operateNumber),
    bad: sumOf(people, ({ unqualifiedNumber }) => unqualifiedNumber),
  }
}
const isOnlyScrap = ({ good, bad }: ReturnType<typeof totalsOf>) => !good && bad > 0

/** Limits the quantities to what is open. Without an open quantity there is no limit. */
function limitToOpen(good: number, bad: number, open?: Quantity) {
  const limit = Math.max(storedNumber(open) ?? Infinity, 0)
  const limitedBad = bad > limit ? 0 : bad
  return { good: addNum(good, limitedBad) > limit ? decimal(limit).minus(limitedBad).toNumber() : good, bad: limitedBad }
}

/**
 * Compares the quantities of the leader with the reports. Good pieces pass through all stations, so they have to match at each
 * one; bad pieces have to match in total. `typedField`: the quantity that the leader has just entered.
 */
export function confirmationCheck(
  leaderInput: LeaderInput,
  stations: StationReports[],
  open?: Quantity,
  typedField?: keyof LeaderInput,
): ConfirmationCheck {
  const totals = totalsOf(...stations)
  const input = { good: decimal(leaderInput.good).toNumber(), bad: decimal(leaderInput.bad).toNumber() }
  if (typedField) input[typedField] = reserveDecimal(input[typedField], 2)
  const { good, bad } = limitToOpen(Math.max(input.good, 0), Math.max(input.bad, 0), open)

  function faultOf() {
    if (typedField === 'good' && input.good <= 0 && !isOnlyScrap(totals)) return '报工数量不能小于等于0'
    if (input.bad < 0) return '不合格数量不能小于0'
    const isCorrected = good !== input.good || bad !== input.bad
    return isCorrected ? `合计不能超过可报工数量${storedNumber(open)}，数量已更正，请核对` : undefined
  }
  const checkOf = (station: StationReports): StationCheck => {
    const stationTotals = totalsOf(station)
    const isCompared = !isOnlyScrap(stationTotals) || isOnlyScrap(totals)
    return {
      good: stationTotals.good,
      total: addNum(stationTotals.good, stationTotals.bad),
      agreesInGood: isCompared ? stationTotals.good === good : undefined,
      agreesInBad: totals.bad === bad,
    }
  }
  const reportedStations = stations.filter(station => peopleAt(station).length)
  return {
    good,
    bad,
    fault: faultOf(),
    allBad: totals.bad,
    stations: Object.fromEntries(reportedStations.map(station => [station.stationCode, checkOf(station)])),
  }
}

/** Proposes the quantities to confirm: the good pieces that have passed through all stations, and all bad ones. */
export function proposedInput(stations: StationReports[], open?: Quantity): LeaderInput {
  const goodQuantities = stations.map(station => totalsOf(station).good).filter(Boolean)
  const totals = totalsOf(...stations)
  const good = goodQuantities.length
    ? Math.min(...goodQuantities)
    : isOnlyScrap(totals)
      ? 0
      : Math.max(storedNumber(open) ?? 0, 0)
  return limitToOpen(good, totals.bad, open)
}
