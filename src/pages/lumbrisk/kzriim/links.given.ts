/*
 * Finds parameters with which two linked pages can be opened in tests, from the first receipt
 * listed in a fitting status.
 */
import { given } from '@/testing/given'
import { arrivalsByBarcode } from './arrivalsOfCode'
import { materialLabels } from './links'

export default [
  given(materialLabels)(async ({ first }) => {
    const { id } = await first<{ id: string }>('stock-in/list-stock-in', { type: 'PURCHASE_IN', statusList: ['done'] })
    return { stockInId: id }
  }),
  given(arrivalsByBarcode)(async ({ first }) => {
    // The same statuses as in `findArrivals`, so that the document can be found there.
    const openArrivals = { type: 'PURCHASE_IN', statusList: ['todo', 'partial'] }
    const { stockInNo } = await first<{ stockInNo: string }>('stock-in/list-stock-in', openArrivals)
    return { barcode: stockInNo }
  }),
]
