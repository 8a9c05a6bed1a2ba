/*
 * Exports the shared sales screens, built with the settings in `lumbriskSales`.
 */
import { lumbriskSales } from '@/business/sales/edition'
import { salesScreens } from '@/business/sales/screens'

export default salesScreens(lumbriskSales)
