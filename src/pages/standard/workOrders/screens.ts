/*
 * Registers the shared work order screens without settings of its own.
 */
import { workOrderScreens } from '@/business/workOrders/screens'

export default workOrderScreens()
