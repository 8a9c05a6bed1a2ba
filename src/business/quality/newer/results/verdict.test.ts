/*
 * Checks the life of an inspection result: building the form data from a record, typing and
 * correcting quantities, finding faults and doubts, and creating the request body. Nearly all
 * cases start from one record with a batch of 100, turned into a form by `fresh` and then overlaid
 * with the values under test. Expected objects are mostly partial, so a field that a case leaves
 * out is not checked.
 */
import { expect, it } from 'vitest'
import { batchOf } from '../kinds'
import type { InspectionResult } from '../records'
import { doubtOf, setQuantity, correctQuantity, verdictFault } from './rules'
import { freshResult, resultBody, verdictOf, type Verdict } from './verdict'
import { plainResults, resultsWithConsumption } from './formSettings'

const plain = plainResults.page
const { page: consuming, sheet } = resultsWithConsumption
const record: InspectionResult = { id: '1', batchNum: '100.000' }
/**
 * Changes go into the record before the usual result is applied, which overwrites inspResult, the
 * split, nonConform and sampleSize. Cases that need other values for these spread them over the
 * finished verdict instead.
 */
const fresh = (settings = plain, changes: object = {}) => verdictOf(freshResult({ ...record, ...changes }, settings), settings)
const defect = (defectLevel: string, defectNum?: number | string) => ({
  defectName: '划伤',
  defectCode: 'Q1',
  defectLevel,
  defectNum,
})

// A row without a message expects none. In the row that empties peNum, typing first sets reNum to
// 100, and the correction then derives peNum as 100 - 100 = 0. An NG result set through the
// changes leaves the split at 100 and 0, because the result does not turn again.
it.each<
  [
    field: Parameters<typeof setQuantity>[1],
    typed: string,
    changes: Partial<Verdict>,
    expected: Partial<Verdict>,
    message?: string,
  ]
>([
  ['peNum', '30', {}, { peNum: '30', reNum: 70 }],
  ['reNum', '0.5', {}, { peNum: 99.5 }],
  ['peNum', '', {}, { peNum: 0, reNum: 100 }],
  // A quantity never becomes negative.
  ['peNum', '120', {}, { peNum: '120', reNum: 0 }],
  ['peNum', '30', { batchNum: '' }, { peNum: '30', reNum: 0 }],
  ['sampleConsumptionNum', '0.1', {}, { peNum: 99.9, reNum: 0, sampleConsumptionNum: 0.1 }],
  ['sampleConsumptionNum', '2.5', { inspResult: 'NG', peNum: 0, reNum: 100 }, { peNum: 0, reNum: 97.5 }],
  ['sampleConsumptionNum', '130', {}, { peNum: 0, sampleConsumptionNum: 100 }],
  [
    'sampleConsumptionNum',
    '1.23456',
    {},
    { peNum: 98.765, sampleConsumptionNum: 1.235 },
    '样品消耗数：请输入大于等于0的数字，且最多只保留3位小数',
  ],
  ['sampleSize', '150', {}, { sampleSize: 100 }, '样本数不能大于批次数量'],
  ['nonConform', '0', {}, { inspResult: 'OK' }],
  ['nonConform', '3', {}, { inspResult: 'NG', peNum: 0, reNum: 100, nonConform: '3' }],
  // The user has entered the accepted and rejected quantities.
  ['nonConform', '3', { peNum: 90, reNum: '10' }, { inspResult: 'NG', peNum: 90, reNum: '10' }],
  ['nonConform', '3', { inspResult: 'NG' }, { peNum: 100, reNum: 0 }],
  // Compared as strings, "10" would be less than "9".
  ['nonConform', '10', { sampleSize: '9' }, { inspResult: 'NG', nonConform: '9' }, '样本不合格数不能大于样本数'],
])('%s "%s" with %j', (field, typed, changes, expected, message) => {
  const verdict = { ...fresh(consuming), ...changes }
  // Same order as in the form: typing updates the dependent fields, then leaving the field
  // corrects the value.
  setQuantity(verdict, field, typed)
  expect(correctQuantity(verdict, field)).toBe(message)
  expect(verdict).toMatchObject(expected)
})

it('returns the first fault of the form', () => {
  // An entry without a third element expects no fault. With 120 and -20 both quantities are wrong,
  // and the accepted one is reported because its rules come first.
  const cases: [settings: typeof plain, changed: Partial<Verdict>, fault?: string][] = [
    [plain, {}],
    [plain, { inspResult: '' }, '检验结果不能为空'],
    [plain, { inspResult: 'NG' }, '处理结果不能为空'],
    [plain, { inspResult: 'NG', handleResult: 'CL3' }],
    [plain, { sampleSize: '0' }, '样本数需大于0'],
    [plain, { sampleSize: '101' }, '样本数不能大于批次数量'],
    [plain, { sampleSize: '5', nonConform: '10' }, '不合格数量不能大于样本数量'],
    [plain, { peNum: '120', reNum: 0 }, '允收数不能大于100'],
    [consuming, { sampleConsumptionNum: '5', reNum: '96', peNum: 0 }, '拒收数不能大于95'],
    [plain, { peNum: 120, reNum: -20 }, '允收数不能大于100'],
    [plain, { peNum: 80, reNum: -20 }, '拒收数不能小于0'],
    [consuming, { sampleConsumptionNum: '' }, '请输入 样品消耗数'],
    // Only this form limits the number of defects to the number of samples. Without samples, there can be no defects.
    [consuming, { sevNum: 1 }, '缺陷等级数量不能大于样本数量'],
    [consuming, { sampleSize: '2', minNum: '3' }, '缺陷等级数量不能大于样本数量'],
    [plain, { sevNum: 1 }],
  ]
  for (const [settings, changes, fault] of cases)
    expect(verdictFault({ ...fresh(settings), ...changes }, settings), JSON.stringify(changes)).toBe(fault)

  // This form counts defects by level and has no list, which is the condition for checking the
  // level fields for whole numbers. With 9 samples, 1.5 defects stay below the limit.
  expect(verdictFault({ ...fresh(sheet), sampleSize: 9, genNum: '1.5' }, sheet)).toBe('缺陷等级：请输入不小于0的整数')
  for (const [count, fault] of [[''], ['0'], ['12'], ['2.000000'], ['1.5', '缺陷数量：请输入不小于0的整数']] as const) {
    // The list goes in through the record, so that its lines are prepared as in the form. The
    // sample size has to be added afterwards, since a fresh result empties it; 20 leaves room for
    // 12 defects.
    const verdict = fresh(consuming, { inspDefect: [defect('SEV', count)] })
    expect(verdictFault({ ...verdict, sampleSize: 20 }, consuming), count).toBe(fault)
  }
})

it.each([
  ['NG', 100, 0, '结果为NG，但拒收数为0，是否提交？'],
  ['OK', '0', '100', '结果为OK，但允收数为0，是否提交？'],
  ['NG', 98.5, 1.5, undefined],
  // The whole batch was consumed, or its quantity is unknown.
  ['NG', 0, '', undefined],
])('%s with %j accepted and %j rejected is doubtful: %s', (inspResult, peNum, reNum, doubt) => {
  expect(doubtOf({ ...fresh(), inspResult, peNum, reNum })).toBe(doubt)
})

it('sends the whole record, with the values that were shown last', () => {
  // The stored sevNum of 4 gives way to the sum of the list, 2 + 3 = 5. The consumption of 7
  // survives because the plain form does not ask for it and therefore does not send its own.
  const stored = { ...record, materCode: 'M1', sevNum: 4, sampleConsumptionNum: 7 }
  // An unknown level counts towards the last one, and an empty number adds 0, so minNum stays 0.
  const defects = [defect('SEV', '2'), defect('SEV', 3), defect('GEN', '1'), defect('other', '')]
  const verdict = verdictOf(freshResult({ ...stored, inspDefect: defects }, plain), plain)
  Object.assign(verdict, { peNum: '99.5', reNum: 0.5, handleResult: 'CL4', handleResultDesc: '退货' })
  // The JSON round trip drops keys that are undefined, such as the row_id of each line.
  expect(JSON.parse(JSON.stringify(resultBody(stored, verdict)))).toMatchObject({
    id: '1',
    materCode: 'M1',
    batchNum: 100,
    peNum: 99.5,
    sampleConsumptionNum: 7,
    sevNum: 5,
    genNum: 1,
    minNum: 0,
    // The handling is not shown if the result is OK.
    handleResult: '',
    handleResultDesc: '',
    inspDefect: defects,
  })
  // Counted by level, without a list of defects.
  expect(resultBody(stored, verdictOf(stored, plain))).toMatchObject({ sevNum: 4, inspDefect: [] })
})

it('a period without a batch quantity takes that of its patrol, and no empty quantity is sent', () => {
  const sentQuantities = (batchNum?: number | string | null, patrol?: object, inspResult = 'OK') => {
    const period = { id: '2', inspResult, batchNum }
    // The batch quantity is settled before the form data is built, because the split is derived
    // from it.
    const periodRecord = { ...period, batchNum: batchOf(period, patrol) }
    const { batchNum: all, peNum, reNum } = resultBody(periodRecord, verdictOf(periodRecord, plain))
    return [all, peNum, reNum]
  }
  const patrol = { batchNum: '40.000' }
  for (const missingQuantity of [undefined, null, '', '0.000'])
    expect(sentQuantities(missingQuantity, patrol)).toEqual([40, 40, 0])
  // Without a stored split, the result decides which side gets the whole batch.
  expect(sentQuantities(undefined, patrol, 'NG')).toEqual([40, 0, 40])
  expect(sentQuantities('12.5', patrol)).toEqual([12.5, 12.5, 0])
  // An inspection may also have no batch quantity.
  for (const missingQuantity of [undefined, null, '']) expect(sentQuantities(missingQuantity)[0]).toBeUndefined()
})

it('a missing result is not filled in', () => {
  // With no result, the whole batch is put on the accepted side, but inspResult itself stays
  // empty.
  const period = { id: '2', batchNum: 10, inspResult: '' }
  expect(verdictOf(period, sheet)).toMatchObject({ inspResult: '', sampleConsumptionNum: '', peNum: 10, reNum: 0 })
  expect(verdictOf({ ...period, inspResult: 'NG' }, sheet)).toMatchObject({ peNum: 0, reNum: 10 })
  // Two stored zeros count as not yet divided, so the accepted quantity becomes 10 - 0.5 = 9.5.
  // One quantity other than 0, with neither empty, is enough to keep the stored split, as the last
  // case shows.
  const periodWithoutSplit = { ...period, inspResult: 'OK', peNum: '0.000', reNum: 0, sampleConsumptionNum: '0.5' }
  expect(verdictOf(periodWithoutSplit, sheet)).toMatchObject({ peNum: 9.5, reNum: 0 })
  expect(verdictOf({ ...periodWithoutSplit, peNum: 9, reNum: 0.5 }, sheet)).toMatchObject({ peNum: 9, reNum: 0.5 })
})
