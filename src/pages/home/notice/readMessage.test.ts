/*
 * Checks how stored messages and live notices become the messages that the page shows. Stored ones
 * carry their fields as text inside the content, whereas live ones are JSON with texts as bytes
 * and must be addressed to the user.
 */
import { describe, expect, test } from 'vitest'
import { readMessage, readNotice } from './readMessage'

describe('the fields in the content of a message', () => {
  // Only the first colon separates name and value, so 12:30:00 stays whole. Spaces are trimmed
  // from the name but kept in the value. Names outside the known fields, such as id or __proto__,
  // change nothing, and neither does a name without a colon.
  test.each([
    ['title:库存预警;type:1;text: 请补货', { title: '库存预警', type: '1', text: ' 请补货' }],
    ['create_time:2026-07-01 12:30:00', { create_time: '2026-07-01 12:30:00' }],
    [' title :新的', { title: '新的' }],
    ['id:9;checked:true;__proto__:x', {}],
    ['title', {}],
    ['', {}],
    [null, {}],
  ])('%s', (content, contentFields) => {
    const message = { id: '1', title: '旧的', content }
    // Fields from the content win over those of the message, so the old title remains only where
    // the content has none. The content itself is kept.
    expect(readMessage(message)).toEqual({ ...message, ...contentFields })
  })
})

describe('a live notice', () => {
  const asBytes = (text: string) => String.fromCharCode(...new TextEncoder().encode(text))
  const content = {
    title: asBytes('盘点通知'),
    body: asBytes('周五盘点'),
    type: asBytes('1'),
    create_time: '2026-07-01T08:05:00',
  }

  // The T in the time becomes a space. The state is set to unread, as the notice carries none.
  test('is read from its bytes', () => {
    expect(readNotice(JSON.stringify({ id: 7, to_user: 'u1', content }), 'u1')).toEqual({
      id: 7,
      title: '盘点通知',
      content: '周五盘点',
      type: '1',
      create_time: '2026-07-01 08:05:00',
      is_read: '未读',
    })
  })

  // Without a receiver in either field, the comparison uses the text "undefined", which matches
  // neither user id. The title \xe7\x9b holds only two bytes of a three-byte character, and 盘点 has
  // character codes above 255, so neither can be decoded.
  test.each([
    ['for the user, as a number', { to_user: 5, content }, true],
    ['for everybody', { to_user: '0', content }, true],
    ['for everybody, in the other field', { toUserId: 0, content }, true],
    ['for somebody else', { to_user: '6', content }, false],
    ['for nobody', { content }, false],
    ['without a content', { to_user: '5' }, false],
    ['with a text that is no UTF-8', { to_user: '5', content: { ...content, title: '\xe7\x9b' } }, false],
    ['with a text that is no bytes', { to_user: '5', content: { ...content, title: '盘点' } }, false],
  ])('%s', (_, notice, isAccepted) => {
    // The id of the user may also be a number.
    for (const userId of ['5', 5 as never]) expect(!!readNotice(JSON.stringify({ id: 7, ...notice }), userId)).toBe(isAccepted)
  })

  // The text null is valid JSON but has no content, so it ends like the unreadable ones.
  test.each(['', 'no JSON', 'null'])('"%s" is no notice', body => expect(readNotice(body, '5')).toBeUndefined())
})
