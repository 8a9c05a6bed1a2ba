import { screen, type ScreenTable } from '@/kit/pages/screens'
import type { AnalysisService } from '../service'
import { amounts, production, purchases, qualities, stock, uncollected, undelivered } from './lists'
import type { RankedLists } from './rankedList'

/** The lists behind the figures of an analysis, below the folder of its home. */
export function listScreens(service: AnalysisService): ScreenTable {
  const list = (lists: RankedLists) => screen(() => import('./AnalysisList.vue'), { service, lists })
  return {
    'components/salesInfo': list(uncollected),
    'components/salesUnSendInfo': list(undelivered),
    'components/unPaymentAmount': list(purchases),
    'components/amountReceivable': list(amounts),
    'components/inventoryFundInfo': list(stock),
    'components/productionOverdue': list(production),
    'components/qualityProcess': list(qualities),
    'components/productDetail': screen(() => import('./ProductDefects.vue'), { service }),
  }
}
