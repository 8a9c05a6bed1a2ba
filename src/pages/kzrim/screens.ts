/*
 * Builds the warehouse screens with a text of their own for unreadable numbers, and adds a further
 * stock-out list on the same service.
 */
import { warehouseScreens } from '@/business/warehouse/screens'
import { createInventoryService } from '@/business/warehouse/service'
import { otherList, stockOutList } from '@/business/warehouse/stockOut'

const service = createInventoryService('/api/kzrim/')

export default {
  ...warehouseScreens(service, { numbers: { unreadable: '不能识别此二维码' } }),
  'otherStock/index': stockOutList(service, otherList),
}
