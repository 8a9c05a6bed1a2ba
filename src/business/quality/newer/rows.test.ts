/*
 * Checks how loaded inspections become steps with rows, and how these turn back into request
 * bodies. The helpers build a minimal item or sample, and each case overrides just the fields it
 * is about. The last test covers merging separately loaded progress into items without losing
 * their limits.
 */
import { expect, test } from 'vitest'
import { withProgress } from './entry/progress'
import { inspectionSource } from './entry/source'
import type { InspectedItem, InspectedSample } from './records'
import { inspectionBody, resultsBody, stepsOf } from './rows'
import { createInspectionService } from './service'

const item = (fields: Partial<InspectedItem>): InspectedItem => ({
  id: 'a',
  inspNature: 'MS',
  itemResults: [{ id: 'r' }],
  ...fields,
})
const sample = (fields: Partial<InspectedSample>): InspectedSample => ({ id: 's', ...fields })
/**
 * The status is read differently for a period: there "1" is enough to be done, while otherwise a
 * status such as "待检" is not.
 */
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
  // One source formats both values, so the difference has to come from the check in each row: with
  // unitMeasure 2, "1.236" becomes "1.24" for the item only.
  const { formatValue } = inspectionSource({ service: createInspectionService('') }, 'i', false)
  expect([inItem, inSample].map(({ rows: [{ item: check }] }) => formatValue!('1.236', check))).toEqual(['1.24', '1.236'])
})

test('results are sent as they were loaded, except for the entered values', () => {
  // A measured 0 is a real value and must not be taken for an empty one; it is sent as "0". The
  // sort field has to come back unchanged.
  const storedResult = { id: 'r', measuredValue: 0, inspResult: 'OK', defectCode: null, defectName: null, sort: 3 } as const
  const [step] = steps({ itemResults: [storedResult, { id: 'q', inspResult: 'NG', defectCode: 'D', defectName: '划伤' }] })
  expect(resultsBody(step)[0]).toEqual({ ...storedResult, measuredValue: '0' })
  // The defect is removed, since the sample is OK now.
  Object.assign(step.rows[1].sample, { checkoutValue: '5', checkoutResult: '1' })
  expect(resultsBody(step)[1]).toEqual({ id: 'q', measuredValue: '5', inspResult: 'OK', defectCode: null, defectName: null })
  // Result "2" is sent as NG. The first row is still OK, so nonConform is 1.
  Object.assign(step.rows[1].sample, { checkoutResult: '2' })
  const body = inspectionBody({ id: 'i', inspDocNo: 'JY1' }, [step], 'item')
  expect(body).toMatchObject({ id: 'i', inspDocNo: 'JY1', inspItems: [{ id: 'a', nonConform: 1 }] })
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
])('a progress that gives %s leaves the limits as they are', (_, progress, { measuredValue, ...expected }) => {
  // Two items show where the progress lands: a single entry with id 7, as number or string, must
  // reach the second item, while entries without ids are matched by position. A null limit does
  // not replace 5, but a null measured value does replace 1.
  const loadedItems = [item({ id: 'a' }), item({ id: '7', spcLsl: 5, itemResults: [{ id: 'r', measuredValue: 1 }] })]
  const mergedItems = withProgress(loadedItems, progress as unknown as InspectedItem[] | null)
  expect(mergedItems[mergedItems.length - 1]).toMatchObject({
    id: '7',
    spcLsl: 5,
    ...expected,
    itemResults: [{ id: 'r', measuredValue }],
  })
})
