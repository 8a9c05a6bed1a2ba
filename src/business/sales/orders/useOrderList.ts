/*
 * Joins the filter fields and the trimmed search text into one query, and pages through the orders
 * that the service returns for it, 20 at a time. Filters and list refer to each other through
 * callbacks. The card fields are computed, so the amount appears once `withMoney.data` turns true.
 */
import { computed, ref } from 'vue'
import type { Fields } from '@/components/cards/fields'
import { figureText } from '@/components/charts/figure'
import { usePagedList } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'
import type { SalesEdition } from '../edition'
import type { StoredOrder } from '../records'
import { rowsOf } from '../service'
import { useMoneyView } from '../useMoneyView'
import { useOrderFilters } from './useOrderFilters'

/**
 * An empty part is dropped, so an order without any currency shows its amount without a trailing
 * space.
 */
const amountOf = ({ omTaxSaleAmount, omSettlcurrencycn, omSettlcurrency }: StoredOrder) =>
  [figureText(omTaxSaleAmount), omSettlcurrencycn || omSettlcurrency].filter(Boolean).join(' ')

/** The list of sales orders, with the fields of their cards. It is reloaded each time the page shows. */
export function useOrderList(edition: SalesEdition) {
  const { service } = edition
  const keyWord = ref('')
  // `list` is declared below, so it may only be read inside the callback, not while the filters
  // are created.
  const filters = useOrderFilters(service, () => void list.reload())
  const list = usePagedList(
    // unconfirmed: the field names of the query
    () => ({ ...filters.toQuery(), keyWord: keyWord.value.trim() }),
    async query => rowsOf((await service.getList(query)).data),
    20,
  )

  const withMoney = useMoneyView(edition)
  const fields = computed(() => {
    const baseFields: Fields<StoredOrder> = [
      ['客户', 'custName'],
      ['下单日期', 'omOrderdate'],
      ['订单交期', 'omContracttime'],
    ]
    return withMoney.data ? [...baseFields, ['含税金额', amountOf] satisfies Fields<StoredOrder>[number]] : baseFields
  })

  usePage().onShow(() => list.refresh())
  return { keyWord, filters, list, fields }
}
