import { classicPurchasing } from '@/business/purchasing/edition'
import { purchasingScreens } from '@/business/purchasing/screens'
import { classicFields, createPurchasingService } from '@/business/purchasing/service'

/** Some of its lists count pages in a field of their own as well. */
const service = createPurchasingService('/mc', '/mc/common', (pageNo, list) => ({
  ...(['arrivals', 'soldLines', 'orders'].includes(list) && { pageNo }),
  ...classicFields(pageNo, list),
}))

export default purchasingScreens({ ...classicPurchasing, service })
