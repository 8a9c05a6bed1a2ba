/*
 * Supplies example parameters for two page links, taken from the first stored purchase receipt in
 * a suitable state.
 */
import { linkFixture } from '@/testing/given'
import { arrivalsByBarcode } from './arrivalsByBarcode'
import { materialLabels } from './links'

export default [
  linkFixture(materialLabels)(async ({ first }) => {
    const { id } = await first<{ id: string }>('stock-in/list-stock-in', { type: 'PURCHASE_IN', statusList: ['done'] })
    return { stockInId: id }
  }),
  linkFixture(arrivalsByBarcode)(async ({ first }) => {
    // These are the statuses that `findArrivals` accepts, so a finished document would not do.
    const openArrivals = { type: 'PURCHASE_IN', statusList: ['todo', 'partial'] }
    const { stockInNo } = await first<{ stockInNo: string }>('stock-in/list-stock-in', openArrivals)
    return { barcode: stockInNo }
  }),
]
