import { decimal, sumOf } from '@/utils/decimal'
import { faultAt, type PlacedRule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { defectLevels } from '../kinds'
import type { Totals } from './totals'

/** Place in the form at which a fault is shown. */
export type Place = 'sampleNum' | 'sampleNonconformityNum' | 'levels' | 'checkoutResult' | 'defects'

/** Whether a value is written as a whole number, without leading zeros or decimal places. */
export const isWhole = (value: unknown) => /^(0|[1-9]\d*)$/.test(String(value))
const needsWholeNumbers = ({ unitMeasure }: Totals) => unitMeasure === undefined
const exceedsBatch = (amount: unknown, { batchNum }: Totals) => !isNull(batchNum) && decimal(amount).gt(decimal(batchNum))
const levelsOf = (totals: Totals) => defectLevels.map(({ field }) => totals[field])

export const defectRules: [fails: (line: { defectNum?: number | string }) => boolean, message: string][] = [
  [({ defectNum }) => isNull(defectNum), '请填写缺陷数量'],
  [({ defectNum }) => decimal(defectNum).lt(1), '缺陷数量需大于等于1'],
]

const checks: PlacedRule<Totals, Place>[] = [
  ['sampleNum', ({ sampleNum }) => isNull(sampleNum), '不能为空'],
  ['sampleNum', form => needsWholeNumbers(form) && !(isWhole(form.sampleNum) && Number(form.sampleNum)), '请输入大于0的整数'],
  ['sampleNonconformityNum', form => isNull(form.sampleNonconformityNum), '不能为空'],
  ['sampleNonconformityNum', form => needsWholeNumbers(form) && !isWhole(form.sampleNonconformityNum), '请输入不小于0的整数'],
  ['levels', form => levelsOf(form).some(count => !isNull(count) && !isWhole(count)), '请输入不小于0的整数'],
  ['checkoutResult', ({ checkoutResult }) => !checkoutResult, '检验结果不能为空'],
  ['sampleNum', ({ sampleNum }) => decimal(sampleNum).lte(0), '抽检数量需大于0'],
  ['sampleNum', form => exceedsBatch(form.sampleNum, form), '抽检数量不能大于批次数量'],
  ['sampleNonconformityNum', form => exceedsBatch(form.sampleNonconformityNum, form), '不合格数量不能大于批次数量'],
  [
    'levels',
    form => decimal(sumOf(levelsOf(form), count => count)).gt(decimal(form.sampleNonconformityNum)),
    '严重、一般、轻微总和不能超过不合格数',
  ],
  ...defectRules.map(([fails, message]): (typeof checks)[number] => ['defects', ({ defects }) => defects.some(fails), message]),
]

/** Whether the result is still OK although the number of bad samples has grown since it was stored. */
export const isStillGood = (storedTotals: Totals, currentTotals: Totals) =>
  [storedTotals, currentTotals].every(({ checkoutResult }) => checkoutResult === '1') &&
  decimal(currentTotals.sampleNonconformityNum).gt(decimal(storedTotals.sampleNonconformityNum))

/** First fault at one place, or in the whole form. */
export const totalsFault = (totals: Totals, at?: Place) => faultAt(checks, totals, at)
