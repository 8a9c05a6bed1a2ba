import { movesByPlace, stockMoveByPlaceScreens } from '@/business/warehouse/moves'
import { placeLookups } from '@/business/warehouse/places'
import { createInventoryService } from '@/business/warehouse/service'
import { stockQueryScreens, zeroStockList } from '@/business/warehouse/stockQuery'
import { stockTakeChecks, stockTakeScreens } from '@/business/warehouse/stockTake'

const service = createInventoryService('/api/kzrim/')
const places = placeLookups(service)

export default {
  ...stockMoveByPlaceScreens({ ...movesByPlace, service, places }),
  ...stockQueryScreens({ service, places, zeroStockList, batches: '/pages/kzrim/stockCheck/serial' }),
  ...stockTakeScreens({ service, checks: stockTakeChecks, shownSerials: '/pages/kzrim/serial/inventorySerial' }),
}
