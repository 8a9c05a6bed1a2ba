import { expect, test } from 'vitest'
import type { AppHyperlink } from '@/api/permissions'
import { approvalPage, editionOf } from './approvalPage'

test.each([
  ['来料检验', 'standard', '/pages/kzrqr/approval/details/index'],
  ['质量检验', '_quondel', '/pages/_quondel/kzrmqr/approval/details/index'],
  ['质量检验', 'vantrel', '/pages/approval/details/index'],
  ['销售订单', '_quondel', '/pages/_quondel/kzrmom/approval/order'],
  ['销售订单', 'vantrel', '/pages/vantrel/kzriom/approval/order'],
  ['销售订单', 'standard', '/pages/approval/details/index'],
  ['销售退货', 'vantrel', '/pages/vantrel/kzriom/approval/return'],
  ['销售退货', '_bremoth', '/pages/approval/details/index'],
  [undefined, '_bremoth', '/pages/approval/details/index'],
])('%s of %s opens %s', (appName, edition, address) => {
  expect(approvalPage({ variables: { appName } }, edition)).toBe(address)
})

test.each([
  [['kzrim/stockMove/index', '_quondel/kzrmim/stockMove/index', 'vantrel/kzriim/stockMove/index'], '_quondel'],
  [['kzrim/stockMove/index'], 'standard'],
  [[undefined, 'vantrel/kzriim/stockMove/index'], 'vantrel'],
  [[], 'standard'],
])('links to %j mean the edition %s', (addresses, edition) => {
  expect(editionOf(addresses.map(appUrl => ({ appUrl }) as AppHyperlink))).toBe(edition)
})
