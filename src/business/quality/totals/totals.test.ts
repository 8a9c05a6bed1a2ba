/*
 * Checks the rules and conversions of the totals form without a page. Form data is built from a
 * small task by the same function that the form uses, then changed for a case and passed to the
 * fault check, the sums or the request body. Quantities occur as numbers and as strings, since
 * typed and stored values differ in type, and both have to give the same outcome.
 */
import { expect, test } from 'vitest'
import type { CountedDefect } from '../records'
import { isStillGood, totalsFault } from './rules'
import { levelSums, submitBody, totalsOf, type Totals } from './totals'

const defect = (defectLevel: string, defectNum?: number | string): CountedDefect => ({
  defectCode: 'QX001',
  defectName: '表面划伤',
  defectLevel,
  defectNum,
})
/**
 * Valid as it stands, with 3 bad pieces among 5 samples from a batch of 10, so a fault in a case
 * comes from the change made there.
 */
const task = { id: '1', batchNum: '10', sampleNum: 5, sampleNonconformityNum: 3, checkoutResult: '2' }
/**
 * Defects enter through the task, so that they are converted like stored ones. Other changes are
 * laid over the finished form data and keep their type, as typed input would.
 */
const totals = (changes: Partial<Totals> & { defectList?: CountedDefect[] }) => ({
  ...totalsOf({ ...task, taskSimpleResultVOList: changes.defectList }, undefined, false),
  ...changes,
})

test('returns the first fault of the form', () => {
  const cases: [changed: Parameters<typeof totals>[0], fault: string | undefined][] = [
    [{}, undefined],
    [{ sampleNum: '' }, '不能为空'],
    [{ sampleNum: '05' }, '请输入大于0的整数'],
    [{ sampleNum: 0 }, '请输入大于0的整数'],
    [{ sampleNum: 3.5 }, '请输入大于0的整数'],
    [{ sampleNum: 3.5, unitMeasure: 2 }, undefined],
    [{ sampleNum: 0, unitMeasure: 2 }, '抽检数量需大于0'],
    // Compared as strings, "9" would be greater than "10".
    [{ sampleNum: '9' }, undefined],
    [{ sampleNum: '12' }, '抽检数量不能大于批次数量'],
    [{ sampleNum: '12', batchNum: undefined }, undefined],
    [{ sampleNonconformityNum: '' }, '不能为空'],
    [{ sampleNonconformityNum: '', unitMeasure: 2 }, '不能为空'],
    [{ sampleNonconformityNum: 0 }, undefined],
    [{ sampleNonconformityNum: '00' }, '请输入不小于0的整数'],
    [{ sampleNonconformityNum: 11 }, '不合格数量不能大于批次数量'],
    [{ checkoutResult: '' }, '检验结果不能为空'],
    [{ slightResultNum: 0.5 }, '请输入不小于0的整数'],
    [{ seriousResultNum: '2', generalResultNum: '1', slightResultNum: '' }, undefined],
    [{ seriousResultNum: '2', generalResultNum: '1', slightResultNum: '1' }, '严重、一般、轻微总和不能超过不合格数'],
    // There can be more defects than bad pieces, since a piece may have several.
    [{ defectList: [defect('1', 9)] }, undefined],
    [{ defectList: [defect('1', 0.5), defect('2')] }, '请填写缺陷数量'],
    [{ defectList: [defect('1', 1), defect('2', 0)] }, '缺陷数量需大于等于1'],
  ]
  // The changes are printed with a failing case. JSON drops keys that are undefined, so the case
  // without a batch quantity shows the sample quantity alone.
  for (const [changes, fault] of cases) expect(totalsFault(totals(changes)), JSON.stringify(changes)).toBe(fault)
})

test('an OK result is doubtful if the number of bad samples has grown since', () => {
  const good = (sampleNonconformityNum: number | string) => totals({ checkoutResult: '1', sampleNonconformityNum })
  // An empty earlier quantity counts as less than 3, while 3 and "3" are equal despite their
  // types. Both the stored and the new result must be OK for the question to arise.
  expect(isStillGood(good(''), good('3'))).toBe(true)
  expect(isStillGood(good(3), good('3'))).toBe(false)
  for (const checkoutResult of ['', '2']) {
    expect(isStillGood({ ...good(0), checkoutResult }, good(3))).toBe(false)
    expect(isStillGood(good(0), { ...good(3), checkoutResult })).toBe(false)
  }
})

test('a quantity that the service writes with decimal places is still a whole number', () => {
  const storedTask = { ...task, batchNum: '10.000000', sampleNum: '5.000000', sampleNonconformityNum: null }
  const formData = totalsOf(storedTask, undefined, true)
  expect(formData).toMatchObject({ batchNum: 10, sampleNum: 5, sampleNonconformityNum: '', seriousResultNum: 0 })
  // Limited to one field, because the bad quantity is empty here and would be reported as a fault
  // itself.
  expect(totalsFault(formData, 'sampleNum')).toBeUndefined()
})

test('adds up the defects of each level', () => {
  // The string "2" and the number 3 give 5 and not "23", and the empty quantity of level 3 adds
  // nothing.
  const { defects } = totals({ defectList: [defect('2', '2'), defect('2', 3), defect('1', 1), defect('3', '')] })
  expect(levelSums(defects)).toEqual({ seriousResultNum: 1, generalResultNum: 5, slightResultNum: 0 })
})

test('a result is only saved as the template if the form has the switch, and never for a time slot', () => {
  const taskWithTemplate = { ...task, isSyncTemplate: '1' }
  const templateChoice = () => true
  const sentFlag = (...args: Parameters<typeof totalsOf>) => submitBody(totalsOf(...args), '1').isSyncTemplate
  // The stored flag is "1" in all three cases. It is sent just when the edition offers the choice
  // and the result belongs to the task itself.
  expect(sentFlag(taskWithTemplate, undefined, true)).toBe('')
  expect(sentFlag(taskWithTemplate, undefined, true, { templateChoice })).toBe('1')
  expect(sentFlag(taskWithTemplate, { taskSubId: '2' }, true, { templateChoice })).toBe('')
})
