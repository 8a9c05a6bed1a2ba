/*
 * Corrects and checks the quantities and choices of an inspection result. While the user types, a
 * quantity is stored and the fields depending on it are recalculated at once; when typing ends, it
 * is capped, rounded or filled in. Before sending, the rules run in their listed order, and a
 * result that contradicts its split raises a question instead of a fault. Both quantity functions
 * change the caller's verdict in place.
 */
import { decimal, reserveDecimal, shortenNumbers } from '@/utils/decimal'
import { faultAt, type PlacedRule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { isWhole } from '../../totals/rules'
import { availableQuantity, fillRemainder, judgeBatch, levelSums, type Verdict } from './verdict'
import type { VerdictFormSettings } from './formSettings'

/** Place in the form at which a fault is shown. */
export type Place = Quantity | 'inspResult' | 'handleResult' | 'levels' | 'defects'
type Quantity = 'peNum' | 'reNum' | 'sampleConsumptionNum' | 'sampleSize' | 'nonConform'

/**
 * An empty side gives false, so an unknown limit limits nothing. Decimals keep "10" above "9".
 * With 0 as the first argument, this tests whether the second is negative.
 */
const exceeds = (value: unknown, most: unknown) => !isNull(value) && !isNull(most) && decimal(value).gt(decimal(most))
const isNotWhole = (count: unknown) => !isNull(count) && !isWhole(shortenNumbers(count))

export const defectRules: [fails: (line: { defectNum?: number | string }) => boolean, message: string][] = [
  [({ defectNum }) => isNotWhole(defectNum), '缺陷数量：请输入不小于0的整数'],
]

/**
 * The order decides which fault is reported when several apply. Number() turns an empty defect
 * limit into 0, which `exceeds` would otherwise ignore. The upper limit of peNum and reNum is what
 * consumption leaves: 100 minus 5 allows 95, so 96 fails.
 */
const rulesOf = ({ maxDefects }: VerdictFormSettings): PlacedRule<Verdict, Place>[] => [
  ['inspResult', ({ inspResult }) => !inspResult, '检验结果不能为空'],
  ['handleResult', ({ inspResult, handleResult }) => inspResult === 'NG' && !handleResult, '处理结果不能为空'],
  [
    'levels',
    ({ inspDefect, sevNum, genNum, minNum }) => !inspDefect && [sevNum, genNum, minNum].some(isNotWhole),
    '缺陷等级：请输入不小于0的整数',
  ],
  ['sampleSize', ({ sampleSize }) => !isNull(sampleSize) && decimal(sampleSize).lte(0), '样本数需大于0'],
  ['sampleSize', ({ sampleSize, batchNum }) => exceeds(sampleSize, batchNum), '样本数不能大于批次数量'],
  ...defectRules.map(([fails, message]): PlacedRule<Verdict, Place> => [
    'defects',
    ({ inspDefect }) => inspDefect?.some(fails),
    message,
  ]),
  [
    'levels',
    verdict => maxDefects && Object.values(levelSums(verdict)).some(sum => exceeds(sum, Number(maxDefects(verdict)))),
    '缺陷等级数量不能大于样本数量',
  ],
  ['nonConform', ({ nonConform, sampleSize }) => exceeds(nonConform, sampleSize), '不合格数量不能大于样本数量'],
  ['sampleConsumptionNum', ({ sampleConsumptionNum }) => sampleConsumptionNum === '', '请输入 样品消耗数'],
  ['sampleConsumptionNum', verdict => exceeds(0, verdict.sampleConsumptionNum), '样品消耗数必须大于等于0'],
  ...[['peNum', '允收数'] as const, ['reNum', '拒收数'] as const].flatMap(([field, label]): PlacedRule<Verdict, Place>[] => [
    [field, verdict => exceeds(0, verdict[field]), `${label}不能小于0`],
    [
      field,
      verdict => exceeds(verdict[field], availableQuantity(verdict)),
      verdict => `${label}不能大于${availableQuantity(verdict)}`,
    ],
  ]),
]

/** First fault at one place, or in the whole form. */
export const verdictFault = (verdict: Verdict, settings: VerdictFormSettings, at?: Place) =>
  faultAt(rulesOf(settings), verdict, at)

/** Question for the user if the accepted and rejected quantities contradict the result. */
export function doubtOf({ inspResult, peNum, reNum }: Verdict): string | undefined {
  // As numbers, "0" and an empty string are both 0; as a string, "0" would count as true below.
  const [acceptedNum, rejectedNum] = [peNum, reNum].map(Number)
  if (inspResult === 'NG' && acceptedNum && !rejectedNum) return '结果为NG，但拒收数为0，是否提交？'
  return inspResult === 'OK' && rejectedNum && !acceptedNum ? '结果为OK，但允收数为0，是否提交？' : undefined
}

/** Sets a quantity while the user types, and updates the fields that depend on it. */
export function setQuantity(verdict: Verdict, field: Quantity, value: number | string) {
  // Has to be stored first, because the remainder is calculated from the verdict: 30 of 100
  // accepted leaves 70 rejected.
  verdict[field] = value
  if (field === 'peNum') fillRemainder(verdict, 'reNum')
  if (field === 'reNum') fillRemainder(verdict, 'peNum')
  if (field === 'sampleConsumptionNum') fillRemainder(verdict, verdict.inspResult === 'NG' ? 'reNum' : 'peNum')
  // A count other than 0 turns the result to NG, but going back to 0 does not restore OK.
  if (field === 'nonConform' && Number(value) && verdict.inspResult !== 'NG') judgeBatch(verdict, 'NG')
}

const consumptionPlaces = 3

/** Corrects a quantity after the user has finished typing. Returns the message for the user, if any. */
export function correctQuantity(verdict: Verdict, field: Quantity): string | undefined {
  const { batchNum, sampleSize, [field]: quantity } = verdict
  if (field === 'sampleSize' && exceeds(quantity, batchNum)) {
    verdict.sampleSize = batchNum
    return '样本数不能大于批次数量'
  }
  if (field === 'nonConform' && exceeds(quantity, sampleSize)) {
    verdict.nonConform = sampleSize
    return '样本不合格数不能大于样本数'
  }
  if (field === 'sampleConsumptionNum' && !isNull(quantity)) {
    const rounded = reserveDecimal(quantity, consumptionPlaces)
    // Goes through setQuantity again so that the split follows the corrected value: 1.23456
    // becomes 1.235 and leaves 98.765 of 100.
    setQuantity(verdict, field, exceeds(rounded, batchNum) ? batchNum : rounded)
    // Compares with the rounded value, not the capped one, so 130 in a batch of 100 becomes 100
    // without a message.
    if (rounded !== Number(quantity)) return '样品消耗数：请输入大于等于0的数字，且最多只保留3位小数'
  }
  // An empty quantity is calculated from the other one.
  if ((field === 'peNum' || field === 'reNum') && isNull(quantity)) fillRemainder(verdict, field)
  return undefined
}
