/*
 * Builds the purchasing pages from the classic edition; the service and inspection address come
 * after the spread, so they take precedence.
 */
import { classicPurchasing } from '@/business/purchasing/edition'
import { purchasingScreens } from '@/business/purchasing/screens'
import { createPurchasingService } from '@/business/purchasing/service'

export default purchasingScreens({
  ...classicPurchasing,
  service: createPurchasingService('/mc', '/mc/common'),
  inspectionAddress: '/pages/_ostrelk/kzrwqr/iqc/detailEdit/index',
})
