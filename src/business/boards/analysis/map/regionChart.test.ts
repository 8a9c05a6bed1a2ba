/*
 * Checks the text of a map region against shares whose address may be missing, empty, longer or
 * shorter than the region's name.
 */
import { expect, test } from 'vitest'
import { regionText } from './regionChart'

/**
 * "青海省海南州" contains "海南" but counts only for "青海", and an amount of 0 reads like a missing one.
 */
const shares = [
  { address: '', saleAmount: 1 },
  { saleAmount: 2 },
  { address: '江苏省', saleAmount: '1234.5' },
  { address: '青海省海南州', saleAmount: 30 },
  { address: '吉', saleAmount: 4 },
  { address: '上海', saleAmount: 0 },
]

test.each([
  ['江苏', '江苏-销售数量：1,234.5'],
  ['青海', '青海-销售数量：30'],
  ['海南', '海南：暂无数据'],
  ['吉林', '吉林-销售数量：4'],
  ['上海', '上海：暂无数据'],
  ['西藏', '西藏：暂无数据'],
])('%s finds its share, whose name may be longer or shorter', (region, text) => {
  expect(regionText(region, shares)).toBe(text)
})
