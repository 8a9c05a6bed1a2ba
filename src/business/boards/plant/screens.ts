import { screen, type ScreenTable } from '@/kit/pages/screens'

/** The boards of a plant: alike in the standard edition and in ostrelk. */
export const plantBoardScreens: ScreenTable = {
  'warehousing/index': screen(() => import('./stock/StockBoard.vue')),
  'qualityBoard/index': screen(() => import('./quality/QualityBoard.vue')),
  'produceBoard/index': screen(() => import('./production/ProductionBoard.vue')),
  'saleBoard/index': screen(() => import('./sales/SalesBoard.vue')),
  'procurement/index': screen(() => import('./ProcurementBoard.vue')),
}
