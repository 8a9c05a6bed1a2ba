/*
 * Builds the purchasing screens from the classic edition, with its own service paths and its own
 * rule for uncounted quantities.
 */
import { classicPurchasing } from '@/business/purchasing/edition'
import { isUncountedAtZero } from '@/business/purchasing/quantities'
import { purchasingScreens } from '@/business/purchasing/screens'
import { createPurchasingService } from '@/business/purchasing/service'

export default purchasingScreens({
  ...classicPurchasing,
  service: createPurchasingService('/mc', '/mc/common'),
  isUncounted: isUncountedAtZero,
})
