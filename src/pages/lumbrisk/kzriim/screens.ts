/*
 * Builds the table of pages for one warehouse edition. The sets for moves, stock query and stock
 * take come from shared builders, and two material pickers are added by hand. One `service` goes
 * to all of them, while moves and the stock query also take their starting place from the same
 * `places`.
 */
import { movesByPlace, startAtFirstFactory, startToday, stockMoveByPlaceScreens } from '@/business/warehouse/moves'
import { firstFactory, permittedPlaces, placeLookups } from '@/business/warehouse/places'
import { createInventoryService } from '@/business/warehouse/service'
import { stockQueryScreens } from '@/business/warehouse/stockQuery'
import { stockTakeScreens, sumFirstChecks } from '@/business/warehouse/stockTake'
import { screen } from '@/kit/pages/screens'

const service = createInventoryService('/ywms/iim/web/', 'gatewayApi')
const places = permittedPlaces(service, { type: 'N' })
const moves = {
  ...movesByPlace,
  service,
  places,
  listPlaces: placeLookups(service, { type: 'N' }),
  start: startAtFirstFactory(places, startToday),
  deleteQuestion: '确认删除此订单？',
}

/**
 * A later key replaces an earlier one, so the order of the spreads matters once two sets name the
 * same page.
 */
export default {
  ...stockMoveByPlaceScreens(moves, () => import('./MoveWithPackages.vue')),
  ...stockQueryScreens({ service, places: placeLookups(service), startPlace: () => firstFactory(places) }),
  ...stockTakeScreens({ service, checks: sumFirstChecks }),
  'otherStock/selectMaterial': screen(() => import('./SelectMaterial.vue'), { service, pageType: 'OTHER_OUT' }),
  'otherInStock/selectMaterial': screen(() => import('./SelectMaterial.vue'), { service, pageType: 'OTHER_IN' }),
}
