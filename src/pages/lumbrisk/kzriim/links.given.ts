import { given } from '@/testing/given'
import { arrivalsOfCode } from './arrivalsOfCode'
import { materialLabels } from './links'

export default [
  given(materialLabels)(async ({ first }) => {
    const { id } = await first<{ id: string }>('stock-in/list-stock-in', { type: 'PURCHASE_IN', statusList: ['done'] })
    return { stockInId: id }
  }),
  given(arrivalsOfCode)(async ({ first }) => {
    const waiting = { type: 'PURCHASE_IN', statusList: ['todo', 'partial'] }
    const { stockInNo } = await first<{ stockInNo: string }>('stock-in/list-stock-in', waiting)
    return { barcode: stockInNo }
  }),
]
