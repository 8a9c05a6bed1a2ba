import { expect, it } from 'vitest'
import { formatMapType } from './dictionaries'

it('looks codes up as texts and answers unknown ones with an empty text', () => {
  expect([1, '1', 3, '', null, undefined, 'constructor'].map(code => formatMapType('EAM_DONESTATUS', code))).toEqual([
    '正常',
    '正常',
    '',
    '',
    '',
    '',
    '',
  ])
  expect(formatMapType('EAM_COLOR', 'error')).toBe('#ff7676')
  expect(formatMapType('NONE' as 'EAM_COLOR', 1)).toBe('')
})
