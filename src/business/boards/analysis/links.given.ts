import { given } from '@/testing/given'
import { amounts, openPurchases, productionFaults, qualityResults, stockShares } from './links'

const params = { year: '2024', month: '6' }

export default [
  given(openPurchases)(async () => ({ params, type: 'unReceiveNum' })),
  given(amounts)(async () => ({ params, type: 'overdueUnpaidAmount' })),
  given(stockShares)(async () => ({ params, type: 'stockAmount' })),
  given(productionFaults)(async () => ({ params, type: 'scrappedRate' })),
  given(qualityResults)(async () => ({ params, type: 'productNum_1' })),
]
