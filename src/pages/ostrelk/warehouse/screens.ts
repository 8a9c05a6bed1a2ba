/*
 * Combines the shared warehouse pages with a different production picking list, placed after the
 * spread to replace any shared one; both use one service.
 */
import { warehouseScreens } from '@/business/warehouse/screens'
import { createInventoryService } from '@/business/warehouse/service'
import { ignoringUnreadable, pickingList } from '@/business/warehouse/stockOut/lists'
import { stockOutList } from '@/business/warehouse/stockOut/screens'

const service = createInventoryService('/api/kzrim/')

export default {
  ...warehouseScreens(service),
  'producePicking/index': stockOutList(service, ignoringUnreadable(pickingList)),
}
