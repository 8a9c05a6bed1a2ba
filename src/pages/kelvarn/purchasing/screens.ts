/*
 * Builds the purchasing screens from the classic edition with its own service, page folder and
 * inspection page, and adds the delivery query for the same edition.
 */
import { classicPurchasing, type PurchasingEdition } from '@/business/purchasing/edition'
import { deliveringQuery, purchasingScreens } from '@/business/purchasing/screens'
import { createPurchasingService } from '@/business/purchasing/service'

/**
 * The spread comes first, so the entries after it win over those of classicPurchasing.
 */
const edition: PurchasingEdition = {
  ...classicPurchasing,
  service: createPurchasingService('/mc', '/mc/common'),
  // Lists and forms open further pages of the standard edition.
  pageFolder: 'vqlmc',
  inspectionAddress: '/pages/_kelvarn/kzrqr/iqc/detailEdit/index',
}

export default {
  ...purchasingScreens(edition),
  'supplierOrderQuery/index': deliveringQuery(edition),
}
