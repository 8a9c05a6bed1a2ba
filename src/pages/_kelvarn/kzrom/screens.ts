/*
 * Exports the order screens made from the kelvarn sales edition.
 */
import { kelvarnSales } from '@/business/sales/edition'
import { orderScreens } from '@/business/sales/screens'

export default orderScreens(kelvarnSales, 'salesOrders')
