/*
 * Merges the classic sales and delivery screens into one map, in which a delivery entry replaces a
 * sales entry of the same key.
 */
import { classicDeliveries, classicSales } from '@/business/sales/editions/classic'
import { deliveryScreens, salesScreens } from '@/business/sales/screens'

export default {
  ...salesScreens(classicSales),
  ...deliveryScreens(classicDeliveries),
}
