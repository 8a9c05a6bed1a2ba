import type { LiveService } from '@/business/warehouse/live/service'
import { pageLink } from '@/kit/pages/link'

/**
 * Page with the arrivals that match a barcode, if there are several. Its event has the same name as that of the detail page, so
 * that an answer given there also reaches the list below.
 */
export const arrivalsByBarcode = pageLink<{ barcode: string }>('./selectStockInList', 'back', { barcode: true })

export const findArrivals = (service: LiveService, page: { barcode: string; pageNo: number; pageSize: number }) =>
  service.listStockIn({ ...page, statusList: ['partial', 'todo'], type: 'PURCHASE_IN' })
