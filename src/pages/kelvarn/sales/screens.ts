/*
 * Builds the order screens from the kelvarn sales edition, with 'salesOrders' as the second
 * argument.
 */
import { kelvarnSales } from '@/business/sales/editions/kelvarn'
import { orderScreens } from '@/business/sales/screens'

export default orderScreens(kelvarnSales, 'salesOrders')
