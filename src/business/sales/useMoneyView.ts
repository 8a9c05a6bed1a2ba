import { watch, type Ref } from 'vue'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import type { SalesEdition } from './edition'

/**
 * Whether the user may see prices and amounts. A failed request is repeated when the page shows again, and when the
 * user switches to another `part` of the page.
 */
export function useMoneyView({ service, showsMoney }: SalesEdition, part?: Ref<string>) {
  const withMoney = useReply<boolean>(async () => showsMoney || (await service.queryViewAuth()).data, false)
  const ask = () => ['none', 'failed'].includes(withMoney.state) && withMoney.ask()
  usePage().onShow(ask)
  if (part) watch(part, ask)
  return withMoney
}
