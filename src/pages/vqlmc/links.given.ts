/*
 * Opens the arrival form for editing with the first arrival listed.
 */
import { given } from '@/testing/given'
import { arrivalForm } from './links'

export default [
  given(arrivalForm)(async ({ first }) => {
    const { id } = await first<{ id: string }>('purchaseArrival/getList')
    return { id, isEdit: 'true' }
  }),
]
