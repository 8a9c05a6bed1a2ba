import { linesToReturn, productsToReturn } from '@/business/sales/deliveries/links'
import { useWarehouses } from '@/business/sales/deliveries/warehouses'
import type { Places } from '@/business/sales/lines/currency'
import { showLine } from '@/components/lists/showLine'
import { duringLoading } from '@/kit/notices/loading'
import { usePage } from '@/kit/pages/usePage'
import { renew, untilAnswered, useReply, type Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import type { ReturnEdition } from './edition'
import type { ReturnInHand } from './returnInHand'
import { orderedReturns } from './lines/newLines'
import { productReturns } from './lines/products'
import type { ReturnLine } from './records'

interface Ways {
  edition: ReturnEdition
  /** Those of the customer's currency, and the reply that knows them. */
  places: () => Places
  currencies: Reply<unknown>
}

/** Lets the user choose what comes back: lines of his customer's orders, or products. Each warehouse that may take it is offered. */
export function useReturnChoice(form: ReturnInHand, { edition, places, currencies }: Ways) {
  const { ask } = usePage()
  const { service } = edition
  const names = useReply(async () => (await service.queryAliasDefaultTag()).msg, 'false')
  void names.ask()

  const { warehouses, offer, complete } = useWarehouses()
  const askWarehouses = (lines: ReturnLine[]) => {
    const omProductInfoIds = lines.map(line => line.omProductinfoid ?? '').join()
    return offer(async () => (await service.queryReturnStockList({ omProductInfoIds })).data)
  }
  const ofStored = useReply(() => askWarehouses(form.lines), undefined)

  async function take(news: ReturnLine[]) {
    await duringLoading(askWarehouses(news))
    form.lines.push(...news)
    void showLine(news[0].row_id, { block: 'start' })
  }

  const { run: addLines, busy: adding } = useSubmit(async () => {
    const [, isReckoned] = await duringLoading(Promise.all([names, currencies].map(untilAnswered)))
    if (!isReckoned) return
    const { custCode, omReturndiMension: type } = form.head
    const proStr = form.lines.map(({ omProductmodel }) => omProductmodel).join()
    const asked = { custCode, type, aliasTag: names.data || 'false', proStr }
    if (type === 'order') {
      const chosen = await ask(linesToReturn, asked)
      if (chosen?.length) await take(orderedReturns(chosen, places()))
    } else {
      const chosen = await ask(productsToReturn, asked)
      if (chosen?.length) await take(productReturns(chosen, places()))
    }
  })

  return {
    warehouses,
    completeWarehouses: complete,
    addLines,
    adding,
    /** For a stored return, each time it came: from all its orders, not only from the first one. */
    open: () => form.lines.length && renew(ofStored),
    /** Replies without which the return cannot be sent. */
    needs: [ofStored] as Reply<unknown>[],
  }
}
