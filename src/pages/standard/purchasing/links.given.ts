/*
 * Opens the arrival form in tests with the first listed arrival, for editing.
 */
import { linkFixture } from '@/testing/given'
import { arrivalForm } from './links'

export default [
  linkFixture(arrivalForm)(async ({ first }) => {
    const { id } = await first<{ id: string }>('purchaseArrival/getList')
    return { id, isEdit: 'true' }
  }),
]
