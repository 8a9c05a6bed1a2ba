/*
 * Adds lines to the form of a return. A page for order lines or for products is opened, depending
 * on the dimension in the head, and the chosen rows are turned into return lines with the decimal
 * places of the currency. Before the lines join the form, the request for the warehouses that
 * accept them is awaited. A stored return skips the choice and loads the warehouses for the lines
 * it already has.
 */
import { linesToReturn, productsToReturn } from '@/business/sales/deliveries/links'
import { useWarehouses } from '@/business/sales/deliveries/warehouses'
import type { Places } from '@/business/sales/lines/currency'
import { showLine } from '@/components/lists/showLine'
import { trackCall } from '@/kit/notices/loading'
import { usePage } from '@/kit/pages/usePage'
import { loadOrReload, waitOrRetry, useReply, type Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import type { ReturnEdition } from './edition'
import type { ReturnFormData } from './returnFormData'
import { returnsOfOrderLines } from './lines/newLines'
import { returnsOfProducts } from './lines/products'
import type { ReturnLine } from './records'

interface ChoiceOptions {
  edition: ReturnEdition
  /** Decimal places of the customer's currency, and the reply that loads them. */
  places: () => Places
  currencies: Reply<unknown>
}

/** Lets the user choose what is returned, order lines or products, and loads the warehouses that accept it. */
export function useReturnChoice(form: ReturnFormData, { edition, places, currencies }: ChoiceOptions) {
  const { ask } = usePage()
  const { service } = edition
  const aliasTag = useReply(async () => (await service.queryAliasDefaultTag()).msg, 'false')
  void aliasTag.ask()

  const { warehouses, addWarehouses, completeWarehouses } = useWarehouses()
  const loadWarehouses = (lines: ReturnLine[]) => {
    // A line without an id leaves an empty entry, so the ids 7, none and 9 are sent as "7,,9".
    const omProductInfoIds = lines.map(line => line.omProductinfoid ?? '').join()
    return addWarehouses(async () => (await service.queryReturnStockList({ omProductInfoIds })).data)
  }
  const storedWarehouses = useReply(() => loadWarehouses(form.lines), undefined)

  // Expects at least one line, as the first one is scrolled to; both callers check that something
  // was chosen.
  async function addToForm(newLines: ReturnLine[]) {
    await trackCall(loadWarehouses(newLines))
    form.lines.push(...newLines)
    void showLine(newLines[0].row_id, { block: 'start' })
  }

  const { run: addLines, busy: adding } = useSubmit(async () => {
    // Both replies are awaited, but only the currencies are required, because the new lines need
    // their decimal places. Without the alias tag the query below falls back to 'false'.
    const [, hasCurrencies] = await trackCall(Promise.all([aliasTag, currencies].map(waitOrRetry)))
    if (!hasCurrencies) return
    const { custCode, omReturndiMension: type } = form.head
    // Models of the lines already in the form, so the page that opens receives the present
    // selection.
    const proStr = form.lines.map(({ omProductmodel }) => omProductmodel).join()
    const linkQuery = { custCode, type, aliasTag: aliasTag.data || 'false', proStr }
    if (type === 'order') {
      const orderLines = await ask(linesToReturn, linkQuery)
      if (orderLines?.length) await addToForm(returnsOfOrderLines(orderLines, places()))
    } else {
      const products = await ask(productsToReturn, linkQuery)
      if (products?.length) await addToForm(returnsOfProducts(products, places()))
    }
  })

  return {
    warehouses,
    completeWarehouses: completeWarehouses,
    addLines,
    adding,
    /** Loads the warehouses for all lines of a stored return, whenever the return was loaded. */
    open: () => form.lines.length && loadOrReload(storedWarehouses),
    /** Replies that the return needs before it can be sent. */
    needs: [storedWarehouses] as Reply<unknown>[],
  }
}
