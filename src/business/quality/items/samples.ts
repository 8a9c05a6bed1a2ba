import { currentUser } from '@/api/userInfo'
import { figureText, type Figure } from '@/components/charts/figure'
import { cutDecimal, decimal } from '@/utils/decimal'
import { isGiven, judgeValue, limitsReachBelowZero } from '@/utils/judgeValue'
import { resultName } from '../kinds'
import type { CheckItem, Sample } from '../records'

export const isByEye = ({ checkNature }: CheckItem) => String(checkNature) === '1'

/** "24.98 ~ 25.02 mm" */
export function limitsText({ standardValueStart: lower, standardValueEnd: upper, unitName }: CheckItem) {
  const range = isGiven(lower) && isGiven(upper) ? `${lower} ~ ${upper}` : isGiven(lower) ? `≥ ${lower}` : `≤ ${upper}`
  return isGiven(lower) || isGiven(upper) ? `${range} ${unitName ?? ''}`.trim() : ''
}

export const reachesBelowZero = ({ standardValueStart, standardValueEnd }: CheckItem) =>
  limitsReachBelowZero(standardValueStart, standardValueEnd)

/** Where there are no limits, any value is good. */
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

const has = (result: string) => (sample: Sample) => String(sample.checkoutResult) === result
export const isBad = has('2')
/** Nobody has said what is wrong with it. */
export const isUnnamed = (sample: Sample) => isBad(sample) && !sample.qualityDefectId

/** The figures of an item as its samples stand now. */
export function countsOf(samples: Sample[]) {
  const sampleSucceedNum = samples.filter(has('1')).length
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

/** Zeros at its end, as the service may write it, make a value no more exact. */
export function hasTooManyPlaces({ checkoutValue }: Sample, { unitMeasure }: CheckItem) {
  const places = Number(unitMeasure)
  return places > 0 && !decimal(checkoutValue).eq(cutDecimal(checkoutValue, places))
}
export const placesFault = ({ unitMeasure }: CheckItem) => `检验值不能大于${unitMeasure}位小数`

/** Why samples cannot be saved, and which one has to be mended. `noWay`: there is nothing to go on to. */
export function saveFault(
  item: CheckItem,
  samples: Sample[],
  needsDefect: boolean,
  noWay?: string,
): { fault: string; sample?: Sample } | undefined {
  const unnamed = needsDefect && samples.find(isUnnamed)
  if (unnamed) return { fault: '不良缺陷不能为空', sample: unnamed }
  if (noWay) return { fault: noWay }
  const tooExact = samples.find(sample => hasTooManyPlaces(sample, item))
  return tooExact && { fault: placesFault(item), sample: tooExact }
}

/** A good sample has no defect, also where it was bad before. */
export const sentSamples = (samples: Sample[]) =>
  samples.map(sample =>
    isBad(sample) || !sample.qualityDefectId ? sample : { ...sample, qualityDefectId: '', qualityDefectIdStr: '' },
  )
