/*
 * Checks both directions of the conversion between a stored task and its form data, including the
 * defaults for missing fields.
 */
import { expect, test } from 'vitest'
import { taskBody, taskEntry } from './taskEntry'

/**
 * `isSyncTemplate` is a number here, but the request body must have it as text.
 */
const stored = {
  id: 'task1',
  status: '1',
  checkoutTime: '2026-03-01 08:00:00',
  checkoutUser: 'u1',
  checkoutUserStr: '韩雪',
  checkoutResult: '2',
  isSyncTemplate: 1,
  approveFileList: [{ fileName: '1.jpg', filePath: '/1.jpg', fileType: '1' }],
  materialCode: 'M1',
}

test('the request body has all stored fields of a task, and the form data', () => {
  const entry = { ...taskEntry(stored, true), fillRemark: '划伤' }
  expect(taskBody(stored, entry, '0')).toMatchObject({
    ...stored,
    fillRemark: '划伤',
    checkoutResultName: 'NG',
    isSyncTemplate: '1',
  })
  // The form holds a plain false, so the caller's `offValue` decides whether "0" or '' is sent.
  const entryWithoutTemplate = taskEntry({ ...stored, isSyncTemplate: '0' }, true)
  expect([
    taskBody(stored, entryWithoutTemplate, '0').isSyncTemplate,
    taskBody(stored, entryWithoutTemplate, '').isSyncTemplate,
  ]).toEqual(['0', ''])
})

test('a task without a result has no defaults if it is only read', () => {
  // A stored "0" is not a result, so it is shown as empty.
  expect(taskEntry({ id: 'task1', checkoutResult: '0' }, false)).toMatchObject({
    checkoutTime: '',
    checkoutUserName: '',
    checkoutResult: '',
  })
  expect(taskEntry({ id: 'task1' }, true)).toMatchObject({ checkoutTime: expect.stringMatching(/^\d{4}-/), checkoutResult: '1' })
})
