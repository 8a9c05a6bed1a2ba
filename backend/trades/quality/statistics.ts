import { envelope } from '../../answers'
import type { Handler } from '../../factory'
import type { Person } from '../../people'
import type { Item } from '../../quality/items'
import { no, said } from './said'

interface Sent {
  id: string
  spcSl?: number | null
  spcLsl?: number | null
  spcUsl?: number | null
  analyzeList: { index: number; measureValue: number }[]
}

const places = (value: number) => Number(value.toFixed(6))

/** How many values lie in each of some ranges of one width, which reach from limit to limit and as far as there are values. */
function groupsOf(values: number[], limits: number[]) {
  const lowest = Math.min(...values, ...limits)
  const width = (Math.max(...values, ...limits) - lowest) / 5 || 1
  const groupOf = (value: number) => Math.min(4, Math.floor(places((value - lowest) / width)))
  return Array.from({ length: 5 }, (_, at) => ({
    groupValue: places(lowest + (at + 0.5) * width),
    groupNum: values.filter(value => groupOf(value) === at).length,
  }))
}

function analyse({ spcSl, spcLsl, spcUsl, analyzeList }: Sent) {
  const values = analyzeList.map(({ measureValue }) => measureValue)
  const lower = spcLsl ?? -Infinity
  const upper = spcUsl ?? Infinity
  const mean = values.reduce((sum, value) => sum + value, 0) / values.length
  const deviation = Math.sqrt(values.reduce((sum, value) => sum + (value - mean) ** 2, 0) / (values.length - 1))
  const cpk = Math.min(upper - mean, mean - lower) / (3 * deviation)
  return {
    maxValue: Math.max(...values),
    minValue: Math.min(...values),
    averageValue: places(mean),
    offsetValue: places(mean - (spcSl ?? mean)),
    qualificationRate: values.filter(value => value >= lower && value <= upper).length / values.length,
    spcCpk: places(deviation) && Number.isFinite(cpk) ? places(cpk) : null,
    spcLsl,
    spcUsl,
    analyzeList,
    groupList: groupsOf(values, [lower, upper].filter(Number.isFinite)),
  }
}

/** How well a process keeps to the limits of an item, worked out of the values that were sent last. */
export function itemStatistics(find: (user: Person, id: string) => { item: Item } | undefined): Record<string, Handler> {
  const found = new Map<string, ReturnType<typeof analyse>>()
  return {
    'taskItemResult/pushCpk': (sent: Sent, { user }) => {
      if (!find(user, sent.id)) return no('检验项不存在')
      if (sent.analyzeList.length < 2) return no('数据不足')
      const statistics = analyse(sent)
      found.set(sent.id, statistics)
      return statistics.spcCpk == null ? said('数据无波动，无法计算Cpk', 700) : undefined
    },
    'taskItemResult/queryCpkById': ({ id }: { id: string }, { user }) =>
      envelope({ code: 200, message: '', data: (find(user, id) && found.get(id)) ?? null }),
  }
}
