/*
 * Checks how the stored industry code, be it text, number or missing, picks the path letter and
 * becomes a segment before the last part of a file address.
 */
import { expect, test } from 'vitest'
import { storage } from '@/kit/storage'
import { $industryItem } from './industryItem'

test.each([
  ['3333', 'm', 'https://files/gw/3333/qr'],
  [3430, 'c', 'https://files/gw/3430/qr'],
  ['1234', '', 'https://files/gw/1234/qr'],
  [undefined, '', 'https://files/gw/qr'],
])('industry %s has the letter "%s" and the files %s', (industryItem, prefix, files) => {
  storage.set('userInfo', { tenantVO: { industryItem } })
  expect($industryItem.getPrefix()).toBe(prefix)
  expect($industryItem.getFileUrl('https://files/gw/qr')).toBe(files)
})
