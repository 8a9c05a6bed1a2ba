import type { DeliveryEdition } from '@/business/sales/deliveries/edition'
import { vantrelDeliveries } from '@/business/sales/editions/vantrel'
import { returnCounting } from './lines/units'
import { createReturnService, type ReturnService } from './service'

/** Settings of an edition for returns. Customers, units and printing are those of its deliveries. */
export interface ReturnEdition extends Pick<DeliveryEdition, 'sales' | 'printer'> {
  service: ReturnService
  counting: typeof returnCounting
}

export const vantrelReturns: ReturnEdition = {
  sales: vantrelDeliveries.sales,
  printer: vantrelDeliveries.printer,
  service: createReturnService('/icrm/iom/web'),
  counting: returnCounting,
}
