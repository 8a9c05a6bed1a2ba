/*
 * Checks both lookups, of a code in a fixed dictionary and of an id in a list, above all for codes
 * and ids without a clear match.
 */
import { expect, it } from 'vitest'
import { formatMapType, getOptNameById } from './dictionaries'

it('looks codes up as texts and answers unknown ones with an empty text', () => {
  // "constructor" must not find the property that every object inherits.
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

it('names an id only when exactly one entry has it', () => {
  const types = [
    { enCode: 1, fullName: '采购' },
    { enCode: 2, fullName: '委外' },
    { enCode: 2, fullName: '退货' },
  ]
  const nameOf = (id: unknown) => getOptNameById('enCode', 'fullName', id, types)
  // Two entries share the id 2, so neither name is chosen.
  expect([nameOf('1'), nameOf(2), nameOf(3)]).toEqual(['采购', undefined, undefined])
  expect(getOptNameById('enCode', 'fullName', 1, [] as typeof types)).toBe('未找到匹配项')
})
