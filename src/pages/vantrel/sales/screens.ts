/*
 * Maps page addresses to screens, joining the shared sales and delivery screens with those for
 * returns. The components named here sit behind dynamic imports, so each is loaded when its screen
 * needs it.
 */
import { linesToReturn } from '@/business/sales/deliveries/links'
import { vantrelDeliveries, vantrelSales } from '@/business/sales/editions/vantrel'
import { deliveryScreens, salesScreens } from '@/business/sales/screens'
import { applicationPage } from '@/components/approval/flow'
import { screen } from '@/kit/pages/screens'
import { returnForm } from './returns/links'

/**
 * The shared screens are spread first, so an entry below would replace one of theirs with the same
 * address.
 */
export default {
  ...salesScreens(vantrelSales),
  ...deliveryScreens(vantrelDeliveries),
  'orderSelect/return-index': screen(
    () => import('@/business/sales/deliveries/choice/LineChoice.vue'),
    { edition: vantrelDeliveries, returns: true },
    linesToReturn,
  ),
  // unconfirmed: the addresses of the list and the form
  'order-return/index': screen(() => import('./returns/ReturnList.vue')),
  'order-return/form/index': screen(() => import('./returns/ReturnPage.vue'), {}, returnForm),
  // unconfirmed: the address
  'approval/return': screen(() => import('./returns/ReturnApproval.vue'), {}, applicationPage),
}
