import type { PageAsked } from '@/kit/pagedList'
import type { CustomerProduct } from '../records'
import type { DeliveryService } from '../service'
import { useSearchedTicks } from './useSearchedTicks'

type Ask<Query> = (asked: Query & PageAsked & { keyWord: string }) => ReturnType<DeliveryService['queryDeliverList']>

/** A customer may have several names for a product, which then stands in the list once for each. */
const keyOf = ({ itemCode, itemNum, aliasName, verNo }: CustomerProduct) => JSON.stringify([itemCode, itemNum, aliasName, verNo])

export const useProductTicks = <Query extends object>(ask: Ask<Query>, narrowed: () => Query, pageSize?: number) =>
  useSearchedTicks(ask, keyOf, narrowed, pageSize)
export type ProductTicks = ReturnType<typeof useProductTicks>

interface Narrowed {
  itemCode?: string
  /** The name of a category. */
  itemCategorysName?: string
}

/** The products that can be delivered to a customer, by his own names where these are in use. */
export function useDeliverableProducts(
  { queryAliasDefaultTag, queryDeliverList }: DeliveryService,
  customerCode: string,
  narrowed: () => Narrowed = () => ({}),
) {
  let hasAliasName: boolean | undefined
  const none = { itemCategorysName: '', itemCode: '', itemName: '', itemSpec: '' }
  return useProductTicks(
    async ({ keyWord: keyWordForApp, ...asked }) => {
      hasAliasName ??= (await queryAliasDefaultTag()).msg === 'true'
      return queryDeliverList({ ...none, ...asked, keyWordForApp, customerCode, hasAliasName })
    },
    narrowed,
    10,
  )
}
