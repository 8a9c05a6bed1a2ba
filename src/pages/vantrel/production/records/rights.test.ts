/*
 * Runs rightTo against a table of cases: each row names who may change the record, gives the
 * record, the settings and the account, and ends with the expected right.
 */
import { expect, test } from 'vitest'
import { rightTo } from './rights'

const record = { itemType: '良品', repWorkAccount: 'hanxue,dengwei' }
/**
 * The account is the part after the slash, so 徐静/xujing lists xujing. The empty entry checks that
 * a person without fullName is tolerated.
 */
const byPerson = { reportAuthSwitch: '1', reportAuthPersonList: [{ fullName: '徐静/xujing' }, {}] }

test.each([
  ['everybody, where nobody is named', record, {}, 'xujing', 'all'],
  ['whoever has reported it', record, byPerson, 'dengwei', 'all'],
  ['whoever may correct all', record, byPerson, 'xujing', 'all'],
  ['nobody else', record, byPerson, 'yangfan', 'others'],
  ['nobody without an account', { ...record, repWorkAccount: '' }, byPerson, '', 'others'],
  ['nobody, where it went to inspection', { ...record, itemType: '' }, {}, 'dengwei', 'others'],
])('a record can be changed by %s', (_, reportRecord, settings, account, right) =>
  expect(rightTo(reportRecord, settings, account)).toBe(right),
)
