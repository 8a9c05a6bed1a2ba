/*
 * Merges the sales and delivery screens into one map; on an equal path the delivery screen wins.
 */
import { classicDeliveries } from '@/business/sales/deliveries/edition'
import { classicSales } from '@/business/sales/edition'
import { deliveryScreens, salesScreens } from '@/business/sales/screens'

export default {
  ...salesScreens(classicSales),
  ...deliveryScreens(classicDeliveries),
}
