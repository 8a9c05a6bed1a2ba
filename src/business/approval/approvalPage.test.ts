/*
 * Checks which page opens for an application, given its name and the user's edition. Two tables
 * pin single cases of `approvalPage` and `editionOf`. The last test takes the editions from the
 * backend and compares the outcome with the addresses that the app has, so it fails when a folder
 * gains such a page without an entry in `editionPages`, and when an entry points to a page that
 * does not exist.
 */
import { editions } from '@backend/accounts'
import { expect, test } from 'vitest'
import { addresses } from '@/addresses'
import type { AppHyperlink } from '@/api/permissions'
import { applicationPage } from '@/components/approval/flow'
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

// The first folder that is a key of `editionPages` wins: `kzrim` is passed over, then `_quondel`
// comes before `vantrel`. Links without an address are skipped.
test.each([
  [['kzrim/stockMove/index', '_quondel/kzrmim/stockMove/index', 'vantrel/kzriim/stockMove/index'], '_quondel'],
  [['kzrim/stockMove/index'], 'standard'],
  [[undefined, 'vantrel/kzriim/stockMove/index'], 'vantrel'],
  [[], 'standard'],
])('links to %j mean the edition %s', (links, edition) => {
  expect(editionOf(links.map(appUrl => ({ appUrl }) as AppHyperlink))).toBe(edition)
})

test('every edition opens its own pages for applications, where it has some', async () => {
  const allAddresses = await addresses()
  // The folder ends in the middle of a name: `_quondel/kzrm` and `qr/approval/details/index` give
  // `/pages/_quondel/kzrmqr/approval/details/index`.
  const pages = { 质量检验: 'qr/approval/details/index', 销售订单: 'om/approval/order', 销售退货: 'om/approval/return' }
  for (const { account, folder } of editions)
    for (const [appName, page] of Object.entries(pages)) {
      const editionPage = `/pages/${folder}${page}`
      const edition = editionOf([{ appUrl: `${folder}im/stockMove/index` } as AppHyperlink])
      const openedPage = approvalPage({ variables: { appName } }, edition)
      expect(openedPage, `${appName} of ${account}`).toBe(
        allAddresses.includes(editionPage) ? editionPage : applicationPage.address,
      )
    }
}, 60_000)
