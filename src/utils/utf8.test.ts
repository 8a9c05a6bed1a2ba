/*
 * Compares the lenient `textOfScan`, which repairs damaged bytes, with the strict `textFromBytes`,
 * which refuses them.
 */
import { expect, it } from 'vitest'
import { textFromBytes, textOfScan } from './utf8'

const bytesOf = (text: string) => [...new TextEncoder().encode(text)]

// The cut-off character works out as 4 * 4096 + 56 * 64 + 0 = 0x4e00. The byte 0xff starts a
// six-byte form whose value exceeds 0x10ffff, so the whole scan is undefined.
it.each([
  ['every length of character', bytesOf('A1é物料𠮷'), 'A1é物料𠮷'],
  ['signed bytes', [...Int8Array.from(bytesOf('物料'))], '物料'],
  ['a character cut off at the end', [0xe4, 0xb8], '\u4e00'],
  ['a stray byte', [0x41, 0x80, 0x42], 'A\u0080B'],
  ['halves of a pair written one by one', [0xed, 0xa1, 0x82, 0xed, 0xbe, 0xb7], '𠮷'],
  ['a five-byte form of a small value', [0xf8, 0x80, 0x80, 0x81, 0x81], 'A'],
  ['a value that is no character', [0x41, 0xff, 0xbf, 0xbf, 0xbf, 0xbf, 0xbf], undefined],
  ['nothing', [], ''],
])('reads a scan of %s', (_, bytes, expected) => expect(textOfScan(bytes)).toBe(expected))

it('reads a text of bytes strictly', () => {
  expect(textFromBytes(String.fromCharCode(...bytesOf('系统公告 1')))).toBe('系统公告 1')
  expect([textFromBytes('\u00e4\u00b8'), textFromBytes('公告')]).toEqual([undefined, undefined])
})
