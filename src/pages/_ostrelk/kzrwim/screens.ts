import { movesByMaterial, stockMoveScreens } from '@/business/warehouse/moves'
import { placeLookups } from '@/business/warehouse/places'
import { createInventoryService } from '@/business/warehouse/service'
import { stockQueryScreens } from '@/business/warehouse/stockQuery'
import { stockTakeChecks, stockTakeScreens } from '@/business/warehouse/stockTake'

const service = createInventoryService('/api/kzrim/')
const places = placeLookups(service)

export default {
  ...stockMoveScreens({ ...movesByMaterial, service, places }),
  ...stockQueryScreens({ service, places }),
  ...stockTakeScreens({ service, checks: stockTakeChecks }),
}
