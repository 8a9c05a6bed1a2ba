/*
 * Checks how an approval request is put together: endpoint and number of pages to close, the
 * template flag, and the defect counts. The functions under test send nothing themselves, so no
 * backend is needed.
 */
import { expect, test } from 'vitest'
import type { ApprovalRoute } from '../links'
import { quality } from '../service'
import { countedDefects, submissionOf, submitTarget } from './submission'

/** Parameters from an address are strings. */
test.each([
  ['a list', { type: 'fai', islist: '1', fromType: '1' }, 'submitApproveSample', 1],
  ['the list of patrols', { type: 'ipqc', islist: '1' }, 'submitApprove', 1],
  ['a task form', { type: 'fqc', fromType: '1' }, 'submitApproveSample', 2],
  ['a patrol', { type: 'ipqc', fromType: '1' }, 'submitApprove', 2],
  ['the simple fill', { type: 'fqc' }, 'submitApprove', 2],
] as const)('opened from %s', (_, query, call, pages) => {
  // The cast lets strings stand where the route type expects other values. `islist` alone decides
  // between 1 and 2 pages, `type` and `fromType` the endpoint.
  expect(submitTarget({ id: 't1', ...query } as unknown as ApprovalRoute)).toEqual({ send: quality[call], pages })
})

test('the result is only saved as the template if the inspector has chosen that', () => {
  // All other arguments stay fixed, so only the flag can change the outcome.
  const sentFlag = (isSyncTemplate: string | number | boolean | null) =>
    submissionOf({ id: 't1', isSyncTemplate }, 'p1', { ccUserList: [], submitRemark: '' }, []).isSyncTemplate
  expect([true, 1, '1'].map(sentFlag)).toEqual(['1', '1', '1'])
  expect([false, 0, '0', '', null].map(sentFlag)).toEqual(['', '', '', '', ''])
})

test('numbers of the simple fill replace those of the task, also if they are 0', () => {
  const task = { id: 't1', seriousResultNum: 4, generalResultNum: 5, slightResultNum: 6 }
  expect(countedDefects(task)).toEqual({ seriousResultNum: 4, generalResultNum: 5, slightResultNum: 6 })
  // The 0 replaces 4, whereas the missing `slightResultNum` falls back to the 6 of the task.
  expect(countedDefects(task, { seriousResultNum: 0, generalResultNum: 2 })).toEqual({
    seriousResultNum: 0,
    generalResultNum: 2,
    slightResultNum: 6,
  })
})
