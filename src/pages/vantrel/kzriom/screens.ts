import { vantrelDeliveries } from '@/business/sales/deliveries/edition'
import { vantrelSales } from '@/business/sales/edition'
import { deliveryScreens, salesScreens } from '@/business/sales/screens'

export default {
  ...salesScreens(vantrelSales),
  ...deliveryScreens(vantrelDeliveries),
}
