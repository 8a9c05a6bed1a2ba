import { emptyMove, movesByPlace, startAtFirstFactory, stockMoveByPlaceScreens } from '@/business/warehouse/moves'
import { permittedPlaces, placeLookups } from '@/business/warehouse/places'
import { createInventoryService } from '@/business/warehouse/service'
import { stockQueryScreens, zeroStockList } from '@/business/warehouse/stockQuery'
import { stockTakeChecks, stockTakeScreens } from '@/business/warehouse/stockTake'
import { keyWordOf } from './scannedMaterial'

const service = createInventoryService('/iwms/iim/web/', 'gatewayApi')
const places = permittedPlaces(service)
const moves = {
  ...movesByPlace,
  service,
  places,
  listPlaces: placeLookups(service),
  start: startAtFirstFactory(places, emptyMove),
  deleteLine: service.deleteStockMoveDetail,
}

export default {
  ...stockMoveByPlaceScreens(moves),
  ...stockQueryScreens({ service, places: placeLookups(service), zeroStockList, keyWordOf }),
  ...stockTakeScreens({ service, checks: stockTakeChecks }),
}
