import { screen, type ScreenTable } from '@/kit/pages/screens'

/**
 * Boards of a plant, the same in the standard edition and in ostrelk. Each part of a board loads independently, so that a failure
 * does not hide the others.
 */
export const plantBoardScreens: ScreenTable = {
  'warehousing/index': screen(() => import('./stock/StockBoard.vue')),
  'qualityBoard/index': screen(() => import('./quality/QualityBoard.vue')),
  'produceBoard/index': screen(() => import('./production/ProductionBoard.vue')),
  'saleBoard/index': screen(() => import('./sales/SalesBoard.vue')),
  'procurement/index': screen(() => import('./ProcurementBoard.vue')),
}
