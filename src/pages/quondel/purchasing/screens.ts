import { classicPurchasing } from '@/business/purchasing/edition'
import { purchasingScreens } from '@/business/purchasing/screens'
import { classicFields, createPurchasingService } from '@/business/purchasing/service'

/** Some lists of quondel also need the page number in `pageNo`. */
const service = createPurchasingService('/mc', '/mc/common', (pageNo, list) => ({
  ...(['arrivals', 'soldLines', 'orders'].includes(list) && { pageNo }),
  ...classicFields(pageNo, list),
}))

export default purchasingScreens({ ...classicPurchasing, service })
