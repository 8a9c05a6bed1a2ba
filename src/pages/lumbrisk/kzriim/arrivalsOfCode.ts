import type { LiveService } from '@/business/warehouse/live/service'
import { pageLink } from '@/kit/pages/link'

/**
 * The arrivals that a barcode stands for, where it stands for several. What is answered there by the page of a document reaches
 * the list too, since both are called the same.
 */
export const arrivalsOfCode = pageLink<{ barcode: string }>('./selectStockInList', 'back', { barcode: true })

export const findArrivals = (service: LiveService, page: { barcode: string; pageNo: number; pageSize: number }) =>
  service.listStockIn({ ...page, statusList: ['partial', 'todo'], type: 'PURCHASE_IN' })
