/*
 * Checks who may change a reported record, one case per row, with the expected right last.
 */
import { expect, test } from 'vitest'
import { rightTo } from './rights'

const record = { itemType: '良品', repWorkAccount: 'hanxue,dengwei' }
/**
 * The account is what follows the slash. The empty entry has no name and must neither fail nor
 * match.
 */
const byPerson = { reportAuthSwitch: '1', reportAuthPersonList: [{ fullName: '徐静/xujing' }, {}] }

// Splitting an empty `repWorkAccount` gives one empty owner, which an empty account would match if
// it were not ruled out first.
test.each([
  ['everybody, where nobody is named', record, {}, 'xujing', 'all'],
  ['whoever has reported it', record, byPerson, 'dengwei', 'all'],
  ['whoever may correct all', record, byPerson, 'xujing', 'all'],
  ['nobody else', record, byPerson, 'yangfan', 'others'],
  ['nobody without an account', { ...record, repWorkAccount: '' }, byPerson, '', 'others'],
  ['nobody, where it went to inspection', { ...record, itemType: '' }, {}, 'dengwei', 'others'],
])('it is changed by %s', (_, of, settings, account, right) => expect(rightTo(of, settings, account)).toBe(right))
