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

const amountOf = ({ omTaxSaleAmount, omSettlcurrencycn, omSettlcurrency }: StoredOrder) =>
  [figureText(omTaxSaleAmount), omSettlcurrencycn || omSettlcurrency].filter(Boolean).join(' ')

/** The sales orders, and what a card says of one. They come anew each time the page shows. */
export function useOrderList(edition: SalesEdition) {
  const { service } = edition
  const keyWord = ref('')
  const filters = useOrderFilters(service, () => void list.reload())
  const list = usePagedList(
    // unconfirmed
    () => ({ ...filters.asked(), keyWord: keyWord.value.trim() }),
    async asked => rowsOf((await service.getList(asked)).data),
    20,
  )

  const withMoney = useMoneyView(edition)
  const fields = computed(() => {
    const shown: Fields<StoredOrder> = [
      ['客户', 'custName'],
      ['下单日期', 'omOrderdate'],
      ['订单交期', 'omContracttime'],
    ]
    return withMoney.data ? [...shown, ['含税金额', amountOf] satisfies Fields<StoredOrder>[number]] : shown
  })

  usePage().onShow(() => list.refresh())
  return { keyWord, filters, list, fields }
}
