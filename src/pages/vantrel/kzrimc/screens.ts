/*
 * Builds the table of purchasing screens from one service and one set of differences, and adds the
 * supplier's order query to it.
 */
import { deliveringQuery, purchasingScreens } from '@/business/purchasing/screens'
import { createPurchasingService } from '@/business/purchasing/service'
import { inTwoUnits } from '@/business/purchasing/queries/sides'

/**
 * The arrivals list takes its page as `pageNo`, the other lists as `currentPage`.
 */
const service = createPurchasingService('/ipms/imc/web', '/ipms/web/common', (pageNo, list) =>
  list === 'arrivals' ? { pageNo } : { currentPage: pageNo },
)
const differences = { ordered: inTwoUnits }

export default {
  ...purchasingScreens(service, differences),
  'supplierOrderQuery/index': deliveringQuery(service, differences),
}
