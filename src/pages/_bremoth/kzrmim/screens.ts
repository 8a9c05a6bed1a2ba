import { movesByBatch, stockMoveScreens } from '@/business/warehouse/moves'
import { placeLookups, withShelfCodes } from '@/business/warehouse/places'
import { createInventoryService } from '@/business/warehouse/service'
import { stockQueryScreens } from '@/business/warehouse/stockQuery'
import { stockTakeChecks, stockTakeScreens } from '@/business/warehouse/stockTake'

const service = createInventoryService('/api/kzrim/')
const places = placeLookups(service)

export default {
  ...stockMoveScreens({ ...movesByBatch, service, places: withShelfCodes(places) }),
  ...stockQueryScreens({ service, places }),
  ...stockTakeScreens({ service, checks: stockTakeChecks }),
}
