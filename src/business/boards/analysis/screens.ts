import type { PageLink } from '@/kit/pages/link'
import { screen, type ScreenTable } from '@/kit/pages/screens'
import { openPurchases, productionFaults, stockShares, type ListGiven } from './links'
import { production, purchases, stock } from './lists/lists'
import type { RankedLists } from './lists/rankedList'
import { listScreens } from './lists/screens'
import { everyItem } from './query'
import type { AnalysisService, ListQuery } from './service'

/**
 * The analysis of a month: its home, a screen for each domain, and the lists behind the figures. `industryOf`: the tenant's
 * industry, which the home hands on to all others.
 */
export function analysisScreens(
  folder: string,
  service: AnalysisService,
  industryOf: (menu: { industry?: string }) => string | undefined,
): ScreenTable {
  const domain = (title: string, lists: RankedLists, opens: PageLink<ListGiven, unknown>, more?: ListQuery) =>
    screen(() => import('./domains/DomainLists.vue'), { title, lists, opens, more })
  const screens: ScreenTable = {
    index: screen(() => import('./home/AnalysisHome.vue'), { service, industryOf }),
    salesAnalysis: screen(() => import('./sales/SalesAnalysis.vue'), { service }),
    financialAnalysis: screen(() => import('./finance/FinancialAnalysis.vue'), { service }),
    inventoryAnalysis: domain('库存分析', stock, stockShares, everyItem),
    purchaseAnalysis: domain('采购分析', purchases, openPurchases),
    productAnalysis: domain('生产分析', production, productionFaults),
    qualityAnalysis: screen(() => import('./domains/QualityAnalysis.vue'), { service }),
    ...listScreens(service),
  }
  return Object.fromEntries(Object.entries(screens).map(([path, shown]) => [`${folder}/${path}`, shown]))
}
