import { rateText, type Figure } from '@/components/charts/figure'
import { decimal, numMulti, reserveDecimal } from '@/utils/decimal'
import { isGiven } from '@/utils/judgeValue'
import type { CheckItem, Sample } from '../../records'

type Amount = number | string | null

/** A measured value, and the place of its sample among all of the item. */
export interface Measure {
  index: number
  measureValue: number
}

/** What the service makes of the values of an item. */
export interface ItemStatistics {
  maxValue?: Amount
  minValue?: Amount
  averageValue?: Amount
  /** By how much the mean misses the value that is aimed at. */
  offsetValue?: Amount
  /** 1: all. */
  qualificationRate?: Amount
  spcCpk?: Amount
  // unconfirmed: all that the charts are drawn from
  analyzeList?: { index?: Amount; measureValue?: Amount }[] | null
  spcLsl?: Amount
  spcUsl?: Amount
  /** How many values lie around which one. */
  groupList?: { groupValue?: Amount; groupNum?: Amount }[] | null
}

/** What the page says of the item itself. */
export type BasicInfo = Pick<
  CheckItem,
  'checkDetail' | 'checkNatureStr' | 'standardValueSymbol' | 'standardValue' | 'sampleParams' | 'unitCode' | 'unitName'
> & {
  /** How far the upper and the lower limit are from the value that is aimed at, with a comma between them. */
  standardValueSybol?: string
}

/** Nothing where a limit is missing, or lies on another side than the item's symbol says. */
function tolerances({ standardValueSymbol, standardValue, standardValueStart, standardValueEnd }: CheckItem) {
  const limits = [standardValueEnd, standardValueStart]
  if (!isGiven(standardValue) || !limits.every(isGiven)) return undefined
  const found = limits.map((limit, at) => {
    const distance = decimal(limit).minus(decimal(standardValue))
    return standardValueSymbol![at] === '-' ? distance.times(-1) : distance
  })
  return found.every(tolerance => tolerance.gte(0)) ? found.map(tolerance => tolerance.abs().toFixed()).join(',') : undefined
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

/** "10+0.2" above "10-0.1mm" */
export function limitsOf(info: BasicInfo) {
  const pair = info.standardValueSybol?.split(',') ?? []
  const text =
    hasSigns(info) && pair.length === 2
      ? pair.map((tolerance, at) => `${info.standardValue ?? ''}${info.standardValueSymbol![at]}${tolerance}`).join('\n')
      : (info.checkNatureStr ?? '')
  return text + (info.unitName ?? '')
}

/** The samples that have a value. */
export const measuresOf = (samples: readonly Sample[]): Measure[] =>
  samples
    .map(({ checkoutValue }, index) => ({ index, measureValue: isGiven(checkoutValue) ? Number(checkoutValue) : NaN }))
    .filter(({ measureValue }) => !Number.isNaN(measureValue))

const exact = (value?: Amount) => String(reserveDecimal(value, 4))

export const figuresOf = (found: ItemStatistics): Figure[][] => [
  [
    { caption: '最大值：', value: exact(found.maxValue) },
    { caption: '最小值：', value: exact(found.minValue) },
    { caption: '平均值：', value: exact(found.averageValue) },
  ],
  [
    { caption: '均值偏移：', value: exact(found.offsetValue) },
    { caption: '合格率：', value: rateText(numMulti(found.qualificationRate, 100)) },
    { caption: 'Cpk：', value: exact(found.spcCpk) },
  ],
]
