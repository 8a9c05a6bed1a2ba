/*
 * Builds the purchasing screens and the supplier order query on one shared service.
 */
import { deliveringQuery, purchasingScreens } from '@/business/purchasing/screens'
import { createPurchasingService } from '@/business/purchasing/service'

const service = createPurchasingService('/mc', '/mc/common')

export default {
  ...purchasingScreens(service),
  'supplierOrderQuery/index': deliveringQuery(service),
}
