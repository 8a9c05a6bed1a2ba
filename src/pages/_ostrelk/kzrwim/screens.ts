/*
 * Takes the common warehouse screens without options and sets only the picking list itself, after
 * the spread so that it wins.
 */
import { warehouseScreens } from '@/business/warehouse/screens'
import { createInventoryService } from '@/business/warehouse/service'
import { ignoringUnreadable, pickingList, stockOutList } from '@/business/warehouse/stockOut'

const service = createInventoryService('/api/kzrim/')

export default {
  ...warehouseScreens(service),
  'producePicking/index': stockOutList(service, ignoringUnreadable(pickingList)),
}
