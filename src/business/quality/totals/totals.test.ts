import { expect, test } from 'vitest'
import type { CountedDefect } from '../records'
import { isStillGood, totalsFault } from './rules'
import { levelSums, submittedBody, totalsOf, type Totals } from './totals'

const defect = (defectLevel: string, defectNum?: number | string): CountedDefect => ({
  defectCode: 'QX001',
  defectName: '表面划伤',
  defectLevel,
  defectNum,
})
const task = { id: '1', batchNum: '10', sampleNum: 5, sampleNonconformityNum: 3, checkoutResult: '2' }
const totals = (changed: Partial<Totals> & { found?: CountedDefect[] }) => ({
  ...totalsOf({ ...task, taskSimpleResultVOList: changed.found }, undefined, false),
  ...changed,
})

test('says what is wrong first', () => {
  const cases: [changed: Parameters<typeof totals>[0], fault: string | undefined][] = [
    [{}, undefined],
    [{ sampleNum: '' }, '不能为空'],
    [{ sampleNum: '05' }, '请输入大于0的整数'],
    [{ sampleNum: 0 }, '请输入大于0的整数'],
    [{ sampleNum: 3.5 }, '请输入大于0的整数'],
    [{ sampleNum: 3.5, unitMeasure: 2 }, undefined],
    [{ sampleNum: 0, unitMeasure: 2 }, '抽检数量需大于0'],
    // As texts, 9 would be more than 10.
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
    // More defects than bad pieces: one piece may have several.
    [{ found: [defect('1', 9)] }, undefined],
    [{ found: [defect('1', 0.5), defect('2')] }, '请填写缺陷数量'],
    [{ found: [defect('1', 1), defect('2', 0)] }, '缺陷数量需大于等于1'],
  ]
  for (const [changed, fault] of cases) expect(totalsFault(totals(changed)), JSON.stringify(changed)).toBe(fault)
})

test('a result that was good before more bad ones were found is doubtful', () => {
  const good = (sampleNonconformityNum: number | string) => totals({ checkoutResult: '1', sampleNonconformityNum })
  expect(isStillGood(good(''), good('3'))).toBe(true)
  expect(isStillGood(good(3), good('3'))).toBe(false)
  for (const checkoutResult of ['', '2']) {
    expect(isStillGood({ ...good(0), checkoutResult }, good(3))).toBe(false)
    expect(isStillGood(good(0), { ...good(3), checkoutResult })).toBe(false)
  }
})

test('a quantity that the service writes with decimal places is still a whole number', () => {
  const given = { ...task, batchNum: '10.000000', sampleNum: '5.000000', sampleNonconformityNum: null }
  const now = totalsOf(given, undefined, true)
  expect(now).toMatchObject({ batchNum: 10, sampleNum: 5, sampleNonconformityNum: '', seriousResultNum: 0 })
  expect(totalsFault(now, 'sampleNum')).toBeUndefined()
})

test('adds up the defects of each level', () => {
  const { defects } = totals({ found: [defect('2', '2'), defect('2', 3), defect('1', 1), defect('3', '')] })
  expect(levelSums(defects)).toEqual({ seriousResultNum: 1, generalResultNum: 5, slightResultNum: 0 })
})

test('a result becomes that of the template only where the inspector can choose it, and never that of a time slot', () => {
  const known = { ...task, isSyncTemplate: '1' }
  const templateChoice = () => true
  const sent = (...given: Parameters<typeof totalsOf>) => submittedBody(totalsOf(...given), '1').isSyncTemplate
  expect(sent(known, undefined, true)).toBe('')
  expect(sent(known, undefined, true, { templateChoice })).toBe('1')
  expect(sent(known, { taskSubId: '2' }, true, { templateChoice })).toBe('')
})
