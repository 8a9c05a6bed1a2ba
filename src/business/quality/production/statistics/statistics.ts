import { rateText, type Figure } from '@/components/charts/figure'
import { decimal, numMulti, reserveDecimal } from '@/utils/decimal'
import { hasValue } from '@/utils/judgeValue'
import type { CheckItem, Sample } from '../../records'

type Amount = number | string | null

/** Measured value, with the index of its sample in the item. */
export interface Measure {
  index: number
  measureValue: number
}

/** Statistics that the service has calculated for an item. */
export interface ItemStatistics {
  maxValue?: Amount
  minValue?: Amount
  averageValue?: Amount
  /** Difference between the mean and the target value. */
  offsetValue?: Amount
  /** Share of good values, from 0 to 1. */
  qualificationRate?: Amount
  spcCpk?: Amount
  // unconfirmed: the fields below, from which the charts are drawn
  analyzeList?: { index?: Amount; measureValue?: Amount }[] | null
  spcLsl?: Amount
  spcUsl?: Amount
  /** Histogram: the number of values by class. */
  groupList?: { groupValue?: Amount; groupNum?: Amount }[] | null
}

/** Data of the item that the statistics page shows. */
export type BasicInfo = Pick<
  CheckItem,
  'checkDetail' | 'checkNatureStr' | 'standardValueSymbol' | 'standardValue' | 'sampleParams' | 'unitCode' | 'unitName'
> & {
  /** Distances of the upper and the lower limit from the target value, comma-separated. */
  standardValueSybol?: string
}

/** Distances of the limits from the target value. Undefined if a limit is missing, or on another side than the symbol says. */
function tolerances({ standardValueSymbol, standardValue, standardValueStart, standardValueEnd }: CheckItem) {
  const limits = [standardValueEnd, standardValueStart]
  if (!hasValue(standardValue) || !limits.every(hasValue)) return undefined
  const distances = limits.map((limit, at) => {
    const distance = decimal(limit).minus(decimal(standardValue))
    return standardValueSymbol![at] === '-' ? distance.times(-1) : distance
  })
  return distances.every(tolerance => tolerance.gte(0))
    ? distances.map(tolerance => tolerance.abs().toFixed()).join(',')
    : undefined
}

const signs = ['++', '+-', '--']
const hasSigns = ({ standardValueSymbol }: BasicInfo) => signs.includes(standardValueSymbol ?? '')

export const basicInfoOf = (item: CheckItem): BasicInfo => ({
  checkDetail: item.checkDetail,
  checkNatureStr: item.checkNatureStr,
  standardValueSymbol: item.standardValueSymbol,
  standardValue: item.standardValue,
  standardValueSybol: item.standardValueSybol || (hasSigns(item) ? tolerances(item) : undefined),
  sampleParams: item.sampleParams,
  unitCode: item.unitCode ?? '',
  unitName: item.unitName ?? '',
})

/** Limits as two lines of text, such as "10+0.2" and "10-0.1mm". */
export function limitsOf(info: BasicInfo) {
  const pair = info.standardValueSybol?.split(',') ?? []
  const text =
    hasSigns(info) && pair.length === 2
      ? pair.map((tolerance, at) => `${info.standardValue ?? ''}${info.standardValueSymbol![at]}${tolerance}`).join('\n')
      : (info.checkNatureStr ?? '')
  return text + (info.unitName ?? '')
}

/** Measured values, without empty samples. */
export const measuresOf = (samples: readonly Sample[]): Measure[] =>
  samples
    .map(({ checkoutValue }, index) => ({ index, measureValue: hasValue(checkoutValue) ? Number(checkoutValue) : NaN }))
    .filter(({ measureValue }) => !Number.isNaN(measureValue))

const roundedText = (value?: Amount) => String(reserveDecimal(value, 4))

export const figuresOf = (statistics: ItemStatistics): Figure[][] => [
  [
    { caption: '最大值：', value: roundedText(statistics.maxValue) },
    { caption: '最小值：', value: roundedText(statistics.minValue) },
    { caption: '平均值：', value: roundedText(statistics.averageValue) },
  ],
  [
    { caption: '均值偏移：', value: roundedText(statistics.offsetValue) },
    { caption: '合格率：', value: rateText(numMulti(statistics.qualificationRate, 100)) },
    { caption: 'Cpk：', value: roundedText(statistics.spcCpk) },
  ],
]
