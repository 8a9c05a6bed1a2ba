import { askAgain } from '@/kit/notices/askAgain'
import { duringLoading } from '@/kit/notices/loading'
import { toast } from '@/kit/notices/toast'
import { showLine } from '@/components/lists/showLine'
import { usePage } from '@/kit/pages/usePage'
import { untilAnswered, useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { storedNumber } from '@/utils/decimal'
import { isSameId } from '@/utils/tool'
import type { DeliveryEdition } from './edition'
import type { DeliveryHeadWork } from './head/useDeliveryHead'
import type { DeliveryInHand } from './deliveryInHand'
import { orderedLines, productLines } from './lines/newLines'
import { deliverableProducts, linesToDeliver, productsToDeliver } from './links'
import type { CustomerProduct, DeliveryLine, OrderedLine } from './records'
import type { useSupply } from './useSupply'

interface Ways {
  edition: DeliveryEdition
  head: DeliveryHeadWork
  supply: ReturnType<typeof useSupply>
}

/** Lets the user choose what is delivered: lines of his customer's orders, or products. */
export function useLineChoice(form: DeliveryInHand, { edition, head, supply }: Ways) {
  const { ask } = usePage()
  const isForProducts = !edition.from.includes('order')

  const names = useReply(async () => (await edition.service.queryAliasDefaultTag()).msg, '')
  if (!isForProducts) void names.ask()

  const lookUp = (ids: unknown[]) => askAgain(() => duringLoading(supply.lookUp(ids)))
  function take(news: DeliveryLine[]) {
    form.lines.push(...news)
    void showLine(news[0].row_id, { block: 'start' })
  }
  async function takeLines(chosen: OrderedLine[]) {
    const { lines, costs, omTransType } = await lookUp(chosen.map(({ id }) => id))
    form.head.omTransType = omTransType
    form.costs.push(...costs)
    // What a line leaves out, that of its order may say.
    const ordered = lines.map(line => {
      const theirs = chosen.find(({ id }) => isSameId(id, line.omProductinfoid))
      return {
        ...line,
        omSettlcurrency: line.omSettlcurrency || theirs?.omSettlcurrency,
        unitMeasure: storedNumber(line.unitMeasure) ?? theirs?.unitMeasure,
      }
    })
    const news = orderedLines(ordered, edition, supply.limits.value, head.placesOf, form.lines)
    // What was typed for those that are there already stays.
    if (news.length) take(news)
    else toast('所选产品已在发货单中')
  }
  async function takeProducts(chosen: CustomerProduct[]) {
    if (!isForProducts) await lookUp(chosen.map(({ omProductinfoid }) => omProductinfoid))
    take(productLines(chosen, edition, head.places.value))
  }

  const { run: addLines, busy } = useSubmit(async () => {
    // Lines are reckoned as their currency says.
    const needs = [head.currencies, ...supply.needs]
    const [, ...known] = await duringLoading(Promise.all([names, ...needs].map(untilAnswered)))
    if (!known.every(Boolean)) return
    const { custCode, dimensionType: type } = form.head
    const asked = { custCode, type, aliasTag: names.data }
    if (type === 'order') {
      const chosen = await ask(linesToDeliver, asked)
      if (chosen?.length) await takeLines(chosen)
      return
    }
    const chosen = await (isForProducts
      ? ask(deliverableProducts, { customerCode: custCode, pageType: 'send' })
      : ask(productsToDeliver, asked))
    if (chosen?.length) await takeProducts(chosen)
  })

  return { addLines, adding: busy }
}
