/*
 * Maps the paths of the list pages to their components, links and data. All pages with ranked
 * lists share one component and differ only in the lists passed to it, while the page with the
 * defects of a product has its own. The service comes from the caller.
 */
import type { PageLink } from '@/kit/pages/link'
import { screen, type ScreenTable } from '@/kit/pages/screens'
import {
  amounts as amountList,
  openPurchases,
  productDefects,
  productionFaults,
  qualityResults,
  stockShares,
  uncollectedSales,
  undeliveredSales,
  type ListPageQuery,
} from '../links'
import type { AnalysisService } from '../service'
import { amounts, production, purchases, qualities, stock, uncollected, undelivered } from './lists'
import type { RankedLists } from './rankedList'

/** Pages with the lists behind the figures, by their path below the folder of the analysis. */
export function listScreens(service: AnalysisService): ScreenTable {
  // The component is imported inside a function, so its code is not loaded until that function is
  // called.
  const list = (lists: RankedLists, link: PageLink<ListPageQuery, unknown>) =>
    screen(() => import('./AnalysisList.vue'), { service, lists }, link)
  // Each key equals the address of its link without the leading "./", so the two have to change
  // together.
  return {
    'components/salesInfo': list(uncollected, uncollectedSales),
    'components/salesUnSendInfo': list(undelivered, undeliveredSales),
    'components/unPaymentAmount': list(purchases, openPurchases),
    'components/amountReceivable': list(amounts, amountList),
    'components/inventoryFundInfo': list(stock, stockShares),
    'components/productionOverdue': list(production, productionFaults),
    'components/qualityProcess': list(qualities, qualityResults),
    'components/productDetail': screen(() => import('./ProductDefects.vue'), { service }, productDefects),
  }
}
