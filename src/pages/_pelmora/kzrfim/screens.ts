import { movesByMaterial, stockMoveScreens } from '@/business/warehouse/moves'
import { placeLookups, withShelfCodes } from '@/business/warehouse/places'
import { createInventoryService } from '@/business/warehouse/service'
import { stockQueryScreens } from '@/business/warehouse/stockQuery'
import { stockTakeScreens, sumFirstChecks } from '@/business/warehouse/stockTake'

const service = createInventoryService('/api/kzrmim/')
const places = placeLookups(service)
const moves = {
  ...movesByMaterial,
  service,
  places: withShelfCodes(places),
  deleteLine: service.deleteStockMoveDetail,
}

export default {
  ...stockMoveScreens(moves),
  ...stockQueryScreens({ service, places }),
  ...stockTakeScreens({ service, checks: sumFirstChecks }),
}
