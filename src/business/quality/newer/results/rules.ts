import { decimal, reserveDecimal, storedText } from '@/utils/decimal'
import { faultAt, type PlacedRule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { isWhole } from '../../totals/rules'
import { available, fillUp, judgeBatch, levelSums, type Verdict } from './verdict'
import type { ResultWay } from './way'

/** Where the form says what is wrong. */
export type Place = Quantity | 'inspResult' | 'handleResult' | 'levels' | 'defects'
type Quantity = 'peNum' | 'reNum' | 'sampleConsumptionNum' | 'sampleSize' | 'nonConform'

const isMore = (value: unknown, most: unknown) => !isNull(value) && !isNull(most) && decimal(value).gt(decimal(most))
const isBroken = (count: unknown) => !isNull(count) && !isWhole(storedText(count))

export const defectRules: [fails: (line: { defectNum?: number | string }) => boolean, message: string][] = [
  [({ defectNum }) => isBroken(defectNum), '缺陷数量：请输入不小于0的整数'],
]

const rulesOf = ({ mostDefects }: ResultWay): PlacedRule<Verdict, Place>[] => [
  ['inspResult', ({ inspResult }) => !inspResult, '检验结果不能为空'],
  ['handleResult', ({ inspResult, handleResult }) => inspResult === 'NG' && !handleResult, '处理结果不能为空'],
  [
    'levels',
    ({ inspDefect, sevNum, genNum, minNum }) => !inspDefect && [sevNum, genNum, minNum].some(isBroken),
    '缺陷等级：请输入不小于0的整数',
  ],
  ['sampleSize', ({ sampleSize }) => !isNull(sampleSize) && decimal(sampleSize).lte(0), '样本数需大于0'],
  ['sampleSize', ({ sampleSize, batchNum }) => isMore(sampleSize, batchNum), '样本数不能大于批次数量'],
  ...defectRules.map(([fails, message]): PlacedRule<Verdict, Place> => [
    'defects',
    ({ inspDefect }) => inspDefect?.some(fails),
    message,
  ]),
  [
    'levels',
    verdict => mostDefects && Object.values(levelSums(verdict)).some(sum => isMore(sum, Number(mostDefects(verdict)))),
    '缺陷等级数量不能大于样本数量',
  ],
  ['nonConform', ({ nonConform, sampleSize }) => isMore(nonConform, sampleSize), '不合格数量不能大于样本数量'],
  ['sampleConsumptionNum', ({ sampleConsumptionNum }) => sampleConsumptionNum === '', '请输入 样品消耗数'],
  ['sampleConsumptionNum', verdict => isMore(0, verdict.sampleConsumptionNum), '样品消耗数必须大于等于0'],
  ...[['peNum', '允收数'] as const, ['reNum', '拒收数'] as const].flatMap(([field, label]): PlacedRule<Verdict, Place>[] => [
    [field, verdict => isMore(0, verdict[field]), `${label}不能小于0`],
    [field, verdict => isMore(verdict[field], available(verdict)), verdict => `${label}不能大于${available(verdict)}`],
  ]),
]

/** What is wrong first, at one place or in the whole form. */
export const verdictFault = (verdict: Verdict, way: ResultWay, at?: Place) => faultAt(rulesOf(way), verdict, at)

/** What he is asked where the split says the opposite of the result: one of them was changed, and the other overlooked. */
export function doubtOf({ inspResult, peNum, reNum }: Verdict): string | undefined {
  const [accepts, rejects] = [peNum, reNum].map(Number)
  if (inspResult === 'NG' && accepts && !rejects) return '结果为NG，但拒收数为0，是否提交？'
  return inspResult === 'OK' && rejects && !accepts ? '结果为OK，但允收数为0，是否提交？' : undefined
}

/** Takes over a quantity as it is typed, and whatever follows from it. */
export function enter(verdict: Verdict, field: Quantity, value: number | string) {
  verdict[field] = value
  if (field === 'peNum') fillUp(verdict, 'reNum')
  if (field === 'reNum') fillUp(verdict, 'peNum')
  if (field === 'sampleConsumptionNum') fillUp(verdict, verdict.inspResult === 'NG' ? 'reNum' : 'peNum')
  if (field === 'nonConform' && Number(value) && verdict.inspResult !== 'NG') judgeBatch(verdict, 'NG')
}

const finest = 3

/** Mends a quantity that was typed to its end. Gives what the user has to know of that. */
export function mend(verdict: Verdict, field: Quantity): string | undefined {
  const { batchNum, sampleSize, [field]: typed } = verdict
  if (field === 'sampleSize' && isMore(typed, batchNum)) {
    verdict.sampleSize = batchNum
    return '样本数不能大于批次数量'
  }
  if (field === 'nonConform' && isMore(typed, sampleSize)) {
    verdict.nonConform = sampleSize
    return '样本不合格数不能大于样本数'
  }
  if (field === 'sampleConsumptionNum' && !isNull(typed)) {
    const rounded = reserveDecimal(typed, finest)
    enter(verdict, field, isMore(rounded, batchNum) ? batchNum : rounded)
    if (rounded !== Number(typed)) return '样品消耗数：请输入大于等于0的数字，且最多只保留3位小数'
  }
  // Nothing is accepted, or nothing rejected.
  if ((field === 'peNum' || field === 'reNum') && isNull(typed)) fillUp(verdict, field)
  return undefined
}
