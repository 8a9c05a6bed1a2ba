import type { PageLink } from '@/kit/pages/link'
import { screen, type ScreenTable } from '@/kit/pages/screens'
import { openPurchases, productionFaults, stockShares, type ListPageQuery } from './links'
import { production, purchases, stock } from './lists/lists'
import type { RankedLists } from './lists/rankedList'
import { listScreens } from './lists/screens'
import { allItemsQuery } from './query'
import type { AnalysisService, ListQuery } from './service'

/**
 * Pages of the monthly analysis: the home page, a page for each domain, and the lists behind the figures. `industryOf`: industry
 * of the tenant, which the home page passes on to the other pages.
 */
export function analysisScreens(
  folder: string,
  service: AnalysisService,
  industryOf: (menu: { industry?: string }) => string | undefined,
): ScreenTable {
  const domain = (title: string, lists: RankedLists, opens: PageLink<ListPageQuery, unknown>, more?: ListQuery) =>
    screen(() => import('./domains/DomainLists.vue'), { title, lists, opens, more })
  const screens: ScreenTable = {
    index: screen(() => import('./home/AnalysisHome.vue'), { service, industryOf }),
    salesAnalysis: screen(() => import('./sales/SalesAnalysis.vue'), { service }),
    financialAnalysis: screen(() => import('./finance/FinancialAnalysis.vue'), { service }),
    inventoryAnalysis: domain('库存分析', stock, stockShares, allItemsQuery),
    purchaseAnalysis: domain('采购分析', purchases, openPurchases),
    productAnalysis: domain('生产分析', production, productionFaults),
    qualityAnalysis: screen(() => import('./domains/QualityAnalysis.vue'), { service }),
    ...listScreens(service),
  }
  return Object.fromEntries(Object.entries(screens).map(([path, pageScreen]) => [`${folder}/${path}`, pageScreen]))
}
