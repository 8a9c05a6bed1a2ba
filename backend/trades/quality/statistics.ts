/*
 * Calculates statistics from measured values and keeps the latest set for each item id, so that
 * one request sends the values and a later one fetches the figures. The map belongs to one call of
 * itemStatistics and is not saved with the items. Both handlers look up the item for the user
 * first, so figures are given only for items that findItem returns.
 */
import { envelope } from '../../answers'
import type { Handler } from '../../factory'
import type { Person } from '../../people'
import type { Item } from '../../quality/items'
import { refusal, messageReply } from './replies'

interface AnalysisBody {
  id: string
  spcSl?: number | null
  spcLsl?: number | null
  spcUsl?: number | null
  analyzeList: { index: number; measureValue: number }[]
}

const roundValue = (value: number) => Number(value.toFixed(6))

/** Histogram of the values: five groups of equal width that cover all values and limits. */
function groupsOf(values: number[], limits: number[]) {
  const lowest = Math.min(...values, ...limits)
  // If all values and limits are equal, the width would be 0, and 1 avoids the division by zero.
  const width = (Math.max(...values, ...limits) - lowest) / 5 || 1
  // With a range from 0 to 10 the width is 2: 3.9 falls into group 1, and 10 would give 5 but is
  // kept in group 4. Rounding first lifts a quotient like 2.9999999 to 3.
  const groupOf = (value: number) => Math.min(4, Math.floor(roundValue((value - lowest) / width)))
  return Array.from({ length: 5 }, (_, at) => ({
    groupValue: roundValue(lowest + (at + 0.5) * width),
    groupNum: values.filter(value => groupOf(value) === at).length,
  }))
}

function analyse({ spcSl, spcLsl, spcUsl, analyzeList }: AnalysisBody) {
  const values = analyzeList.map(({ measureValue }) => measureValue)
  // A missing limit counts as infinite, so Cpk then depends on the other limit alone.
  const lower = spcLsl ?? -Infinity
  const upper = spcUsl ?? Infinity
  const mean = values.reduce((sum, value) => sum + value, 0) / values.length
  // Dividing by n - 1 needs at least two values, which pushCpk ensures. For 9, 10 and 11 with
  // limits 7 and 13 the deviation is 1 and Cpk is 3 / 3 = 1.
  const deviation = Math.sqrt(values.reduce((sum, value) => sum + (value - mean) ** 2, 0) / (values.length - 1))
  const cpk = Math.min(upper - mean, mean - lower) / (3 * deviation)
  return {
    maxValue: Math.max(...values),
    minValue: Math.min(...values),
    averageValue: roundValue(mean),
    offsetValue: roundValue(mean - (spcSl ?? mean)),
    qualificationRate: values.filter(value => value >= lower && value <= upper).length / values.length,
    spcCpk: roundValue(deviation) && Number.isFinite(cpk) ? roundValue(cpk) : null,
    spcLsl,
    spcUsl,
    analyzeList,
    groupList: groupsOf(values, [lower, upper].filter(Number.isFinite)),
  }
}

/** Process capability (Cpk) of an item, calculated from the values that were sent last. */
export function itemStatistics(findItem: (user: Person, id: string) => { item: Item } | undefined): Record<string, Handler> {
  const statisticsById = new Map<string, ReturnType<typeof analyse>>()
  return {
    'taskItemResult/pushCpk': (body: AnalysisBody, { user }) => {
      if (!findItem(user, body.id)) return refusal('检验项不存在')
      if (body.analyzeList.length < 2) return refusal('数据不足')
      const statistics = analyse(body)
      // Stored before Cpk is tested, so the other figures can be queried even if Cpk is null.
      statisticsById.set(body.id, statistics)
      return statistics.spcCpk == null ? messageReply('数据无波动，无法计算Cpk', 700) : undefined
    },
    'taskItemResult/queryCpkById': ({ id }: { id: string }, { user }) =>
      envelope({ code: 200, message: '', data: (findItem(user, id) && statisticsById.get(id)) ?? null }),
  }
}
