/*
 * Supplies sample queries for five of the list pages, pairing each link with the same month and a
 * `type` that is a key of that page's lists.
 */
import { linkFixture } from '@/testing/given'
import { amounts, openPurchases, productionFaults, qualityResults, stockShares } from './links'

const params = { year: '2024', month: '6' }

export default [
  linkFixture(openPurchases)(async () => ({ params, type: 'unReceiveNum' })),
  linkFixture(amounts)(async () => ({ params, type: 'overdueUnpaidAmount' })),
  linkFixture(stockShares)(async () => ({ params, type: 'stockAmount' })),
  linkFixture(productionFaults)(async () => ({ params, type: 'scrappedRate' })),
  linkFixture(qualityResults)(async () => ({ params, type: 'productNum_1' })),
]
