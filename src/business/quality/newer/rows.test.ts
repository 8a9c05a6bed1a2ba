import { expect, test } from 'vitest'
import { withProgress } from './entry/progress'
import { inspectionSource } from './entry/source'
import type { InspectedItem, InspectedSample } from './records'
import { sentInspection, sentResults, stepsOf } from './rows'
import { createInspectionService } from './service'

const item = (fields: Partial<InspectedItem>): InspectedItem => ({
  id: 'a',
  inspNature: 'MS',
  itemResults: [{ id: 'r' }],
  ...fields,
})
const sample = (fields: Partial<InspectedSample>): InspectedSample => ({ id: 's', ...fields })
const steps = (fields: Partial<InspectedItem>, isPeriod = false) =>
  stepsOf({ id: 'i', inspItems: [item(fields)] }, 'item', isPeriod)

test.each([
  ['an item that the service judged', steps({ inspStatus: 'NG' }), true],
  ['one that says something else', steps({ inspStatus: '待检' }), false],
  ['any state of an item of a period', steps({ inspStatus: '1' }, true), true],
  ['none there', steps({ inspStatus: '' }, true), false],
  ['a sample', stepsOf({ id: 'i', inspSamples: [sample({ sampleStatus: '已完成' })] }, 'sample'), true],
  ['a sample under way', stepsOf({ id: 'i', inspSamples: [sample({ sampleStatus: null })] }, 'sample'), false],
])('%s is done: %#', (_, [step], isDone) => expect(step.isDone).toBe(isDone))

test('a value that is measured in an item is rounded, in a sample it is not', () => {
  const standard = { inspNature: 'MS', unitMeasure: 2 }
  const [inItem] = steps(standard)
  const [inSample] = stepsOf({ id: 'i', inspSamples: [sample({ itemResults: [{ id: 'r', ...standard }] })] }, 'sample')
  const { written } = inspectionSource({ service: createInspectionService('') }, 'i', false)
  expect([inItem, inSample].map(({ rows: [{ item: check }] }) => written!('1.236', check))).toEqual(['1.24', '1.236'])
})

test('results go back as they came, but for what was entered', () => {
  const known = { id: 'r', measuredValue: 0, inspResult: 'OK', defectCode: null, defectName: null, sort: 3 } as const
  const [step] = steps({ itemResults: [known, { id: 'q', inspResult: 'NG', defectCode: 'D', defectName: '划伤' }] })
  expect(sentResults(step)[0]).toEqual({ ...known, measuredValue: '0' })
  // Good after all: what was wrong with it is gone.
  Object.assign(step.rows[1].sample, { checkoutValue: '5', checkoutResult: '1' })
  expect(sentResults(step)[1]).toEqual({ id: 'q', measuredValue: '5', inspResult: 'OK', defectCode: null, defectName: null })
  Object.assign(step.rows[1].sample, { checkoutResult: '2' })
  const sent = sentInspection({ id: 'i', inspDocNo: 'JY1' }, [step], 'item')
  expect(sent).toMatchObject({ id: 'i', inspDocNo: 'JY1', inspItems: [{ id: 'a', nonConform: 1 }] })
})

test.each([
  ['only how far it is', [{ id: 7, inspStatus: 'NG' }], { inspStatus: 'NG', measuredValue: 1 }],
  ['all of it', [{ ...item({ id: '7' }), itemResults: [{ id: 'r', measuredValue: 2 }] }], { measuredValue: 2 }],
  [
    'fields that nobody has filled',
    [{ id: '7', spcLsl: null, itemResults: [{ id: 'r', measuredValue: null }] }],
    { measuredValue: null },
  ],
  ['no ids', [{}, { inspStatus: 'OK' }], { inspStatus: 'OK', measuredValue: 1 }],
  ['nothing', null, { measuredValue: 1 }],
])('a progress that gives %s leaves the limits as they are', (_, now, { measuredValue, ...expected }) => {
  const known = [item({ id: 'a' }), item({ id: '7', spcLsl: 5, itemResults: [{ id: 'r', measuredValue: 1 }] })]
  const found = withProgress(known, now as unknown as InspectedItem[] | null)
  expect(found[found.length - 1]).toMatchObject({ id: '7', spcLsl: 5, ...expected, itemResults: [{ id: 'r', measuredValue }] })
})
