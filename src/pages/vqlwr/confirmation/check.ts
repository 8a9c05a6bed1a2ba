import { addNum, decimal, reserveDecimal, storedNumber, sumOf } from '@/utils/decimal'
import type { Quantity, StaffReport, StationReports } from '../records'

/** What a group leader confirms of a step. */
export interface Leader {
  good: Quantity
  bad: Quantity
}

/** What the people of a station have made, and whether the leader's quantities agree with it. */
export interface StationCheck {
  good: number
  /** All that they made, good and bad. */
  total: number
  /** Nothing: they made only bad pieces, and others the good ones. */
  agreesInGood?: boolean
  agreesInBad: boolean
}

export interface ConfirmationCheck {
  /** The leader's quantities as they can be taken. */
  good: number
  bad: number
  /** What he is told where they are not those that he gave. */
  fault?: string
  /** The bad pieces of all people. */
  allBad: number
  /** The stations with people, by their codes. */
  stations: Record<string, StationCheck>
}

export const peopleAt = ({ operateRecords }: StationReports): StaffReport[] => operateRecords ?? []

function madeAt(...stations: StationReports[]) {
  const people = stations.flatMap(peopleAt)
  return {
    good: sumOf(people, ({ operateNumber }) => operateNumber),
    bad: sumOf(people, ({ unqualifiedNumber }) => unqualifiedNumber),
  }
}
const isOnlyScrap = ({ good, bad }: ReturnType<typeof madeAt>) => !good && bad > 0

/** No more than is open, if the service says how much that is. */
function withinOpen(good: number, bad: number, open?: Quantity) {
  const limit = Math.max(storedNumber(open) ?? Infinity, 0)
  const kept = bad > limit ? 0 : bad
  return { good: addNum(good, kept) > limit ? decimal(limit).minus(kept).toNumber() : good, bad: kept }
}

/**
 * Holds what the leader confirms against what his people have reported. Good pieces pass through all stations, so they are compared
 * with those of each; bad ones with those of all together. `typed`: which of the two he has just entered.
 */
export function confirmationCheck(
  leader: Leader,
  stations: StationReports[],
  open?: Quantity,
  typed?: keyof Leader,
): ConfirmationCheck {
  const all = madeAt(...stations)
  const given = { good: decimal(leader.good).toNumber(), bad: decimal(leader.bad).toNumber() }
  if (typed) given[typed] = reserveDecimal(given[typed], 2)
  const { good, bad } = withinOpen(Math.max(given.good, 0), Math.max(given.bad, 0), open)

  function faultOf() {
    if (typed === 'good' && given.good <= 0 && !isOnlyScrap(all)) return '报工数量不能小于等于0'
    if (given.bad < 0) return '不合格数量不能小于0'
    const isMended = good !== given.good || bad !== given.bad
    return isMended ? `合计不能超过可报工数量${storedNumber(open)}，数量已更正，请核对` : undefined
  }
  const checkOf = (station: StationReports): StationCheck => {
    const made = madeAt(station)
    const isCompared = !isOnlyScrap(made) || isOnlyScrap(all)
    return {
      good: made.good,
      total: addNum(made.good, made.bad),
      agreesInGood: isCompared ? made.good === good : undefined,
      agreesInBad: all.bad === bad,
    }
  }
  const withPeople = stations.filter(station => peopleAt(station).length)
  return {
    good,
    bad,
    fault: faultOf(),
    allBad: all.bad,
    stations: Object.fromEntries(withPeople.map(station => [station.stationCode, checkOf(station)])),
  }
}

/** What the leader most likely confirms: what has passed through all stations. */
export function leaderStart(stations: StationReports[], open?: Quantity): Leader {
  const goods = stations.map(station => madeAt(station).good).filter(Boolean)
  const all = madeAt(...stations)
  const good = goods.length ? Math.min(...goods) : isOnlyScrap(all) ? 0 : Math.max(storedNumber(open) ?? 0, 0)
  return withinOpen(good, all.bad, open)
}
