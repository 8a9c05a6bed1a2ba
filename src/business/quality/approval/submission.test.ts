import { expect, test } from 'vitest'
import type { ApprovalRoute } from '../links'
import { quality } from '../service'
import { countedDefects, submissionOf, wayOf } from './submission'

/** As an address gives them: all texts. */
test.each([
  ['a list', { type: 'fai', islist: '1', fromType: '1' }, 'submitApproveSample', 1],
  ['the list of patrols', { type: 'ipqc', islist: '1' }, 'submitApprove', 1],
  ['a task form', { type: 'fqc', fromType: '1' }, 'submitApproveSample', 2],
  ['a patrol', { type: 'ipqc', fromType: '1' }, 'submitApprove', 2],
  ['the simple fill', { type: 'fqc' }, 'submitApprove', 2],
] as const)('opened from %s', (_, query, call, pages) => {
  expect(wayOf({ id: 't1', ...query } as unknown as ApprovalRoute)).toEqual({ send: quality[call], pages })
})

test('the template of the company is only renewed when the inspector has said so', () => {
  const sent = (isSyncTemplate: string | number | boolean | null) =>
    submissionOf({ id: 't1', isSyncTemplate }, 'p1', { ccUserList: [], submitRemark: '' }, []).isSyncTemplate
  expect([true, 1, '1'].map(sent)).toEqual(['1', '1', '1'])
  expect([false, 0, '0', '', null].map(sent)).toEqual(['', '', '', '', ''])
})

test('what the simple fill has counted stands for what the task says, none included', () => {
  const task = { id: 't1', seriousResultNum: 4, generalResultNum: 5, slightResultNum: 6 }
  expect(countedDefects(task)).toEqual({ seriousResultNum: 4, generalResultNum: 5, slightResultNum: 6 })
  expect(countedDefects(task, { seriousResultNum: 0, generalResultNum: 2 })).toEqual({
    seriousResultNum: 0,
    generalResultNum: 2,
    slightResultNum: 6,
  })
})
