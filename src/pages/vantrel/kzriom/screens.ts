/*
 * Maps the names of pages to their screens, joining the shared sales and delivery screens with
 * those for returns. Components are given as functions that import them, so each is loaded only
 * when its function is called.
 */
import { vantrelDeliveries } from '@/business/sales/deliveries/edition'
import { linesToReturn } from '@/business/sales/deliveries/links'
import { vantrelSales } from '@/business/sales/edition'
import { returnForm } from '@/business/sales/returns/links'
import { deliveryScreens, salesScreens } from '@/business/sales/screens'
import { applicationPage } from '@/components/approval/flow'
import { screen } from '@/kit/pages/screens'

/**
 * The entries after the spreads win wherever a shared screen has the same key.
 */
export default {
  ...salesScreens(vantrelSales),
  ...deliveryScreens(vantrelDeliveries),
  'orderSelect/return-index': screen(
    () => import('@/business/sales/deliveries/choice/LineChoice.vue'),
    { edition: vantrelDeliveries, returns: true },
    linesToReturn,
  ),
  // unconfirmed
  'order-return/index': screen(() => import('@/business/sales/returns/ReturnList.vue')),
  'order-return/form/index': screen(() => import('@/business/sales/returns/ReturnPage.vue'), {}, returnForm),
  // unconfirmed
  'approval/return': screen(() => import('@/business/sales/returns/ReturnApproval.vue'), {}, applicationPage),
}
