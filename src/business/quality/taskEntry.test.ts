import { expect, test } from 'vitest'
import { sentTask, taskEntry } from './taskEntry'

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

test('a task goes back whole, with what the inspector says of it', () => {
  const entry = { ...taskEntry(stored, true), fillRemark: '划伤' }
  expect(sentTask(stored, entry, '0')).toMatchObject({
    ...stored,
    fillRemark: '划伤',
    checkoutResultName: 'NG',
    isSyncTemplate: '1',
  })
  const off = taskEntry({ ...stored, isSyncTemplate: '0' }, true)
  expect([sentTask(stored, off, '0').isSyncTemplate, sentTask(stored, off, '').isSyncTemplate]).toEqual(['0', ''])
})

test('nothing is proposed to whoever only reads a task that nobody has judged', () => {
  expect(taskEntry({ id: 'task1', checkoutResult: '0' }, false)).toMatchObject({
    checkoutTime: '',
    checkoutUserName: '',
    checkoutResult: '',
  })
  expect(taskEntry({ id: 'task1' }, true)).toMatchObject({ checkoutTime: expect.stringMatching(/^\d{4}-/), checkoutResult: '1' })
})
