/*
 * Builds the purchasing screens on a service for the /mc paths, with its own page for inspections.
 */
import { purchasingScreens } from '@/business/purchasing/screens'
import { createPurchasingService } from '@/business/purchasing/service'

export default purchasingScreens(createPurchasingService('/mc', '/mc/common'), {
  // isEdit is the text 'false', which counts as true in a bare condition.
  inspection: id => ({
    address: '/pages/_ostrelk/kzrwqr/iqc/detailEdit/index',
    given: { id, isEdit: 'false', performType: 1 },
  }),
})
