/*
 * Feeds made-up key sequences to a `keystrokeReader` and checks which codes it recognises. Each
 * case lists keys with the wait before each one; `read` turns the waits into rising time stamps
 * and collects the codes that `press` returns. The waits sit on both sides of the limits of the
 * reader, so changing one of its constants can turn a scan into typing or the reverse.
 */
import { expect, it } from 'vitest'
import { keystrokeReader } from './keystrokes'

/**
 * `wait` is the time in milliseconds since the key before. `written` is the text that reaches the
 * field, by default the key itself; the other entries override fields of the event.
 */
type Step = [key: string, wait: number, more?: Partial<KeyboardEvent> & { written?: string }]

const keys = (text: string, wait: number): Step[] => Array.from(text, key => [key, wait])
/** A key that goes through an input method, which hides its name and writes into the field. */
const inputMethodKey = (written: string, wait: number): Step => ['Unidentified', wait, { keyCode: 229, written }]
const enter = (wait: number, more?: Partial<KeyboardEvent>): Step => ['Enter', wait, more]

/**
 * Uses one reader for all steps, since its runs carry over from key to key. The first wait has no
 * effect: the reader starts at -Infinity, so its first key always opens a new run.
 */
function read(steps: Step[], mayType = true) {
  const reader = keystrokeReader()
  const codes: string[] = []
  let timeStamp = 0
  for (const [key, wait, { written = key, ...more } = {}] of steps) {
    timeStamp += wait
    const plain = { keyCode: 0, isComposing: false, repeat: false, ctrlKey: false, altKey: false, metaKey: false }
    const { code } = reader.press({ ...plain, key, timeStamp, ...more }, () => {}, mayType)
    if (code !== undefined) codes.push(code)
    // Called after every key, as a field would get its text after the keydown. The reader ignores
    // it unless the key was unnamed, so named characters are not counted twice.
    reader.write(written)
  }
  return codes
}

// An empty list means that the keys count as typing. For the trained hand, waits of 90 and 45 ms
// alternate: nine keys make five runs with four fast keys, and four pauses are more than half of
// four, so there is no code.
it.each<[string, Step[], string[]]>([
  ['a scan', [...keys('SM&id=7', 4), enter(4)], ['SM&id=7']],
  ['a slow scanner', [...keys('A01', 45), enter(45)], ['A01']],
  ['capitals, which come with a key of their own', [['Shift', 3], ['A', 1], ['b', 3], ['Shift', 3], ['C', 1], enter(3)], ['AbC']],
  ['two scans in a row', [...keys('A01', 5), enter(5), ...keys('B02', 5), enter(5)], ['A01', 'B02']],
  [
    'a scan right after something typed',
    [...keys('12', 120), ...keys('A01', 5).map(([key], at): Step => [key, at ? 5 : 90]), enter(5)],
    ['A01'],
  ],
  ['a scan that pauses after its first key', [['W', 300], ['1', 60], ...keys('01&1', 5), enter(5)], ['W101&1']],
  ['a short one too', [['S', 300], ['9', 90], ...keys('&3', 5), enter(5)], ['S9&3']],
  [
    'a long scan on a busy device, well after something typed',
    [['2', 100], ['{', 250], ...keys('"serialNo"', 5), [':', 120], ...keys('"SN-0012"', 5), ['}', 80], enter(60)],
    ['{"serialNo":"SN-0012"}'],
  ],
  ['a short scan that stops more than once', [...keys('MAT-00', 15), ['1', 160], ['7', 60], enter(5)], ['MAT-0017']],
  ['a scan that stops for long after three keys', [...keys('W10', 5), ['1', 600], ...keys('&1', 5), enter(5)], ['W101&1']],
  [
    'a scan soon after a key was held down',
    [['0', 100], ...Array.from({ length: 9 }, (): Step => ['0', 30, { repeat: true }]), ['A', 250], ...keys('01', 5), enter(5)],
    ['A01'],
  ],
  [
    'a scan in the field after a value of calipers',
    [...keys('25.02', 5), ['Tab', 5], ['A', 400], ...keys('01', 5), enter(5)],
    ['A01'],
  ],
  [
    'a scan through an input method',
    [inputMethodKey('物', 5), inputMethodKey('A', 5), inputMethodKey('1', 5), enter(5)],
    ['物A1'],
  ],
  ['a fast typist', [...keys('12.5', 60), enter(60)], []],
  ['a trained hand', Array.from('secret12\n', (key, at): Step => [key === '\n' ? 'Enter' : key, at % 2 ? 45 : 90]), []],
  ['Enter well after a scanner without one', [...keys('A0123', 5), enter(300)], []],
  ['two keys hit together', [...keys('12', 8), enter(20)], []],
  ['a key held down', [['0', 100], ...Array.from({ length: 9 }, (): Step => ['0', 30, { repeat: true }]), enter(30)], []],
  ['shortcuts', [...keys('vvv', 5).map(([key, wait]): Step => [key, wait, { ctrlKey: true }]), enter(5)], []],
  ['letters that an input method still composes', [...keys('wuliao', 5), enter(5, { isComposing: true, keyCode: 229 })], []],
  ['a proposed word and Enter at once', [inputMethodKey('wuliao', 100), enter(5)], []],
])('tells %s', (_, steps, codes) => expect(read(steps)).toEqual(codes))

// With `mayType` false each run is sure at once, which raises the allowed pause from 200 to 1000
// ms. Otherwise the waits of 250 and 300 ms would each discard the runs before them.
it('treats every key as part of a scan where nobody can type', () =>
  expect(read([['Shift', 900], ['M', 5], ['A', 250], ['T', 60], ...keys('-1', 5), enter(300)], false)).toEqual(['MAT-1']))
