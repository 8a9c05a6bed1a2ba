import { screen, type ScreenTable } from '@/kit/pages/screens'

/**
 * The boards of a plant: alike in the standard edition and in ostrelk. Each part of a board is asked for by itself, so one that
 * fails leaves the others in sight.
 */
export const plantBoardScreens: ScreenTable = {
  'warehousing/index': screen(() => import('./stock/StockBoard.vue')),
  'qualityBoard/index': screen(() => import('./quality/QualityBoard.vue')),
  'produceBoard/index': screen(() => import('./production/ProductionBoard.vue')),
  'saleBoard/index': screen(() => import('./sales/SalesBoard.vue')),
  'procurement/index': screen(() => import('./ProcurementBoard.vue')),
}
