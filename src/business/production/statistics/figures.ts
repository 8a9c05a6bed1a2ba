import { trendLines } from '@/components/charts/axisCharts'
import { isKnown } from '@/components/charts/figure'
import { formatNum } from '@/utils/decimal'
import type { OutputReport, YieldPoint } from './records'

type Amount = [quantity: unknown, unit?: string | null]

/** A quantity as it is counted in its main unit, and behind a "/" in its auxiliary one, if it has one. */
export const amountText = (...amounts: (Amount | false)[]) =>
  amounts
    .filter(amount => !!amount)
    .map(([quantity, unit]) => (isKnown(quantity) ? formatNum(quantity) : '--') + (unit ?? ''))
    .join('/')

/** What was reported of each class of quality, and in total. */
export const reportLines = ({ matDataInfoList, ...total }: OutputReport) => [
  ...(matDataInfoList ?? []).map(({ itemType, mainQuantity, mainQuantityName, secondQuantity, secondQuantityName }) => ({
    label: itemType ?? '',
    value: amountText([mainQuantity, mainQuantityName], !!secondQuantityName && [secondQuantity, secondQuantityName]),
  })),
  { label: '总计', value: amountText([total.mainQuantityTotal], !!total.secondQuantityNameTotal && [total.secondQuantityTotal]) },
]

/** How well a process does: what passed, what became of the material, and what was got out of it. */
const yieldRates = [
  { name: '正品合格率', field: 'goodRate', color: '#2ED4BF' },
  { name: '成材率', field: 'cclRate', color: '#2597FC' },
  { name: '收得率', field: 'sdlRate', color: '#56BADA' },
] as const

/** "2024-3" of "2024-3月" and of "2024-03". */
const plainMonth = (text = '') => text.replace('月', '').replace('-0', '-')

/** The rates of one month. Where the trend leaves it out they are not known, but a process without any trend has made nothing. */
export function ratesIn(month: string, trend?: YieldPoint[]) {
  const own = trend?.find(({ keyMark }) => plainMonth(keyMark) === plainMonth(month))?.data
  const missing = trend?.length === 0 ? 0 : ''
  return yieldRates.map(({ name, field, color }) => ({ name, color, rate: own?.[field] ?? missing }))
}

/** "24-3" of "2024-3月". */
const monthName = ({ keyMark = '' }: YieldPoint) => {
  const [year, month = ''] = keyMark.split('-')
  return `${year.slice(2, 4)}-${month.replace('月', '')}`
}

export const trendChart = (points: YieldPoint[]) =>
  trendLines({
    categories: points.map(monthName),
    series: yieldRates.map(({ field, ...series }) => ({ ...series, data: points.map(({ data }) => data?.[field]) })),
  })
