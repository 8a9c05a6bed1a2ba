import { trendLines } from '@/components/charts/axisCharts'
import { isKnown } from '@/components/charts/figure'
import { formatNum } from '@/utils/decimal'
import type { OutputReport, YieldPoint } from './records'

type Amount = [quantity: unknown, unit?: string | null]

/** Quantity in the main unit, followed by "/" and the one in the auxiliary unit, if there is one. */
export const amountText = (...amounts: (Amount | false)[]) =>
  amounts
    .filter(amount => !!amount)
    .map(([quantity, unit]) => (isKnown(quantity) ? formatNum(quantity) : '--') + (unit ?? ''))
    .join('/')

/** Reported quantities by quality class, and their total. */
export const reportLines = ({ matDataInfoList, ...total }: OutputReport) => [
  ...(matDataInfoList ?? []).map(({ itemType, mainQuantity, mainQuantityName, secondQuantity, secondQuantityName }) => ({
    label: itemType ?? '',
    value: amountText([mainQuantity, mainQuantityName], !!secondQuantityName && [secondQuantity, secondQuantityName]),
  })),
  { label: '总计', value: amountText([total.mainQuantityTotal], !!total.secondQuantityNameTotal && [total.secondQuantityTotal]) },
]

/** Rates of a process: good products, material yield and recovery. */
const yieldRates = [
  { name: '正品合格率', field: 'goodRate', color: '#2ED4BF' },
  { name: '成材率', field: 'cclRate', color: '#2597FC' },
  { name: '收得率', field: 'sdlRate', color: '#56BADA' },
] as const

/** Turns "2024-3月" and "2024-03" into "2024-3". */
const plainMonth = (text = '') => text.replace('月', '').replace('-0', '-')

/**
 * Rates of one month. They are unknown if the trend leaves out the month, but 0 if the trend is empty, since the process has made
 * nothing then.
 */
export function ratesIn(month: string, trend?: YieldPoint[]) {
  const monthRates = trend?.find(({ keyMark }) => plainMonth(keyMark) === plainMonth(month))?.data
  const missing = trend?.length === 0 ? 0 : ''
  return yieldRates.map(({ name, field, color }) => ({ name, color, rate: monthRates?.[field] ?? missing }))
}

/** Short name of a month, such as "24-3" for "2024-3月". */
const monthName = ({ keyMark = '' }: YieldPoint) => {
  const [year, month = ''] = keyMark.split('-')
  return `${year.slice(2, 4)}-${month.replace('月', '')}`
}

export const trendChart = (points: YieldPoint[]) =>
  trendLines({
    categories: points.map(monthName),
    series: yieldRates.map(({ field, ...series }) => ({ ...series, data: points.map(({ data }) => data?.[field]) })),
  })
