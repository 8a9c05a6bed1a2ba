import type { PageRequest } from '@/kit/pagedList'
import type { CustomerProduct } from '../records'
import type { DeliveryService } from '../service'
import { useSearchedTicks } from './useSearchedTicks'

type Ask<Query> = (query: Query & PageRequest & { keyWord: string }) => ReturnType<DeliveryService['queryDeliverList']>

/** Key of a row. The list contains a product once for each name that the customer has for it. */
const keyOf = ({ itemCode, itemNum, aliasName, verNo }: CustomerProduct) => JSON.stringify([itemCode, itemNum, aliasName, verNo])

export const useProductTicks = <Query extends object>(ask: Ask<Query>, filters: () => Query, pageSize?: number) =>
  useSearchedTicks(ask, keyOf, filters, pageSize)
export type ProductTicks = ReturnType<typeof useProductTicks>

interface ProductFilters {
  itemCode?: string
  /** The name of a category. */
  itemCategorysName?: string
}

/** The products that can be delivered to a customer, listed under the customer's own names if that is configured. */
export function useDeliverableProducts(
  { queryAliasDefaultTag, queryDeliverList }: DeliveryService,
  customerCode: string,
  filters: () => ProductFilters = () => ({}),
) {
  let hasAliasName: boolean | undefined
  const emptyFilters = { itemCategorysName: '', itemCode: '', itemName: '', itemSpec: '' }
  return useProductTicks(
    async ({ keyWord: keyWordForApp, ...pageQuery }) => {
      hasAliasName ??= (await queryAliasDefaultTag()).msg === 'true'
      return queryDeliverList({ ...emptyFilters, ...pageQuery, keyWordForApp, customerCode, hasAliasName })
    },
    filters,
    10,
  )
}
