import { currentUser } from '@/api/userInfo'
import { figureText, type Figure } from '@/components/charts/figure'
import { cutDecimal, decimal } from '@/utils/decimal'
import { hasValue, judgeValue, limitsReachBelowZero } from '@/utils/judgeValue'
import { resultName } from '../kinds'
import type { CheckItem, Sample } from '../records'

export const isByEye = ({ checkNature }: CheckItem) => String(checkNature) === '1'

/** Limits as text, such as "24.98 ~ 25.02 mm". */
export function limitsText({ standardValueStart: lower, standardValueEnd: upper, unitName }: CheckItem) {
  const range = hasValue(lower) && hasValue(upper) ? `${lower} ~ ${upper}` : hasValue(lower) ? `≥ ${lower}` : `≤ ${upper}`
  return hasValue(lower) || hasValue(upper) ? `${range} ${unitName ?? ''}`.trim() : ''
}

export const reachesBelowZero = ({ standardValueStart, standardValueEnd }: CheckItem) =>
  limitsReachBelowZero(standardValueStart, standardValueEnd)

/** Judges a value by the limits of its item. Without limits, any value is OK. */
export function resultOf(value: string, { standardValueStart, standardValueEnd }: CheckItem) {
  if (!value) return '0'
  return judgeValue(value, standardValueStart, standardValueEnd) === 'ng' ? '2' : '1'
}

export function judge(sample: Sample, checkoutResult: string) {
  Object.assign(sample, {
    checkoutResult,
    checkoutResultStr: resultName(checkoutResult) ?? '',
    updateUser: checkoutResult === '0' ? '' : currentUser().userId,
  })
}

const hasResult = (result: string) => (sample: Sample) => String(sample.checkoutResult) === result
export const isBad = hasResult('2')
/** Whether an NG sample has no defect yet. */
export const lacksDefect = (sample: Sample) => isBad(sample) && !sample.qualityDefectId

/** Figures of an item, calculated from its samples. */
export function countsOf(samples: Sample[]) {
  const sampleSucceedNum = samples.filter(hasResult('1')).length
  const sampleFailedNum = samples.filter(isBad).length
  const checkoutResult = sampleFailedNum ? '2' : sampleSucceedNum === samples.length ? '1' : '0'
  return { sampleCount: samples.length, sampleSucceedNum, sampleFailedNum, checkoutResult }
}

export function itemFigures({ sampleCount, sampleSucceedNum, sampleFailedNum, checkoutResult }: CheckItem): Figure[] {
  const result = resultName(checkoutResult)
  return [
    { caption: '抽样数', value: figureText(sampleCount) },
    { caption: 'OK数', value: figureText(sampleSucceedNum) },
    { caption: 'NG数', value: figureText(sampleFailedNum), tone: Number(sampleFailedNum) ? 'bad' : undefined },
    { caption: '检验结果', value: result ?? '--', tone: result ? (result === 'OK' ? 'good' : 'bad') : undefined },
  ]
}

/** Trailing zeros, which the service may add, do not count as decimal places. */
export function hasTooManyPlaces({ checkoutValue }: Sample, { unitMeasure }: CheckItem) {
  const places = Number(unitMeasure)
  return places > 0 && !decimal(checkoutValue).eq(cutDecimal(checkoutValue, places))
}
export const placesFault = ({ unitMeasure }: CheckItem) => `检验值不能大于${unitMeasure}位小数`

/**
 * Reason why samples cannot be saved, with the sample to correct. `noNeighbourText`: message if there is no item to continue
 * with.
 */
export function saveFault(
  item: CheckItem,
  samples: Sample[],
  needsDefect: boolean,
  noNeighbourText?: string,
): { fault: string; sample?: Sample } | undefined {
  const sampleWithoutDefect = needsDefect && samples.find(lacksDefect)
  if (sampleWithoutDefect) return { fault: '不良缺陷不能为空', sample: sampleWithoutDefect }
  if (noNeighbourText) return { fault: noNeighbourText }
  const tooExactSample = samples.find(sample => hasTooManyPlaces(sample, item))
  return tooExactSample && { fault: placesFault(item), sample: tooExactSample }
}

/** Samples as they are sent: the defect is removed from those that are no longer NG. */
export const samplesBody = (samples: Sample[]) =>
  samples.map(sample =>
    isBad(sample) || !sample.qualityDefectId ? sample : { ...sample, qualityDefectId: '', qualityDefectIdStr: '' },
  )
