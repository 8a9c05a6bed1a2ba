import { given, type Visit } from '@/testing/given'
import type { Customer } from '../records'
import { deliverableProducts, linesToDeliver } from './links'

const custCode = async ({ first }: Visit) => (await first<Customer>('Order/queryCustomerInfo')).customerCode

export default [
  given(linesToDeliver)(async visit => ({ custCode: await custCode(visit) })),
  given(deliverableProducts)(async visit => ({ customerCode: await custCode(visit) })),
]
