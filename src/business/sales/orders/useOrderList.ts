import { computed, ref } from 'vue'
import type { Fields } from '@/components/cards/fields'
import { figureText } from '@/components/charts/figure'
import { usePagedList } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import type { SalesEdition } from '../edition'
import type { StoredOrder } from '../records'
import { rowsOf } from '../service'
import { useOrderFilters } from './useOrderFilters'

const amountOf = ({ omTaxSaleAmount, omSettlcurrencycn, omSettlcurrency }: StoredOrder) =>
  [figureText(omTaxSaleAmount), omSettlcurrencycn || omSettlcurrency].filter(Boolean).join(' ')

/** The sales orders, and what a card says of one. They come anew each time the page shows. */
export function useOrderList({ service, showsMoney }: SalesEdition) {
  const keyWord = ref('')
  const filters = useOrderFilters(service, () => void list.reload())
  const list = usePagedList(
    // unconfirmed
    () => ({ ...filters.asked(), keyWord: keyWord.value.trim() }),
    async asked => rowsOf((await service.getList(asked)).data),
    20,
  )

  const mayViewAmounts = useReply(async () => showsMoney || (await service.queryViewAuth()).data, false)
  const fields = computed(() => {
    const shown: Fields<StoredOrder> = [
      ['客户', 'custName'],
      ['下单日期', 'omOrderdate'],
      ['订单交期', 'omContracttime'],
    ]
    return mayViewAmounts.data ? [...shown, ['含税金额', amountOf] satisfies Fields<StoredOrder>[number]] : shown
  })

  usePage().onShow(() => {
    void list.refresh()
    if (mayViewAmounts.state !== 'answered') void mayViewAmounts.ask()
  })
  return { keyWord, filters, list, fields }
}
