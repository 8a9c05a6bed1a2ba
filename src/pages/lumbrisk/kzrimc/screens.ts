/*
 * Builds the purchasing screens from one service and one set of differences; the supplier order
 * query, listed after the spread, replaces any entry of the same key.
 */
import { deliveringQuery, purchasingScreens } from '@/business/purchasing/screens'
import { createPurchasingService } from '@/business/purchasing/service'
import { inTwoUnits } from '@/business/purchasing/queries/sides'

const service = createPurchasingService('/ypms/imc/web', '/ypms/web/common', currentPage => ({ currentPage }))
const differences = { ordered: inTwoUnits }

export default {
  ...purchasingScreens(service, differences),
  'supplierOrderQuery/index': deliveringQuery(service, differences),
}
