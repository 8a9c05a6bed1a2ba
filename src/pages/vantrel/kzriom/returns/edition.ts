import type { DeliveryEdition } from '@/business/sales/deliveries/edition'
import { vantrelDeliveries } from '@/business/sales/editions/vantrel'
import { inReturnUnits } from './lines/units'
import { createReturnService, type ReturnService } from './service'

/** What an edition has of its own for returns. Their customers, units and documents are those of its deliveries. */
export interface ReturnEdition extends Pick<DeliveryEdition, 'sales' | 'printer'> {
  service: ReturnService
  counting: typeof inReturnUnits
}

export const vantrelReturns: ReturnEdition = {
  sales: vantrelDeliveries.sales,
  printer: vantrelDeliveries.printer,
  service: createReturnService('/icrm/iom/web'),
  counting: inReturnUnits,
}
