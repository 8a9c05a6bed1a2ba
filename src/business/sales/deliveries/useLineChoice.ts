/*
 * Runs the whole path from the button to new lines in the form. `addLines` first waits for the
 * replies that new lines depend on, then asks the user on a selection page that depends on the
 * origin of the delivery and on the edition. Order lines continue in `takeLines`, which needs
 * their supply data, and products in `takeProducts`; both end in `addToForm`, which appends to the
 * shared form and shows the first new line.
 */
import { lookUpWithRetry } from '@/kit/notices/lookUpWithRetry'
import { trackCall } from '@/kit/notices/loading'
import { toast } from '@/kit/notices/toast'
import { showLine } from '@/components/lists/showLine'
import { usePage } from '@/kit/pages/usePage'
import { waitOrRetry, useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { storedNumber } from '@/utils/decimal'
import { isSameId } from '@/utils/tool'
import type { DeliveryEdition } from './edition'
import type { DeliveryHeadWork } from './head/useDeliveryHead'
import type { DeliveryFormData } from './deliveryFormData'
import { orderedLines, productLines } from './lines/newLines'
import { deliverableProducts, linesToDeliver, productsToDeliver } from './links'
import type { CustomerProduct, DeliveryLine, OrderedLine } from './records'
import type { useSupply } from './useSupply'

interface Options {
  edition: DeliveryEdition
  head: DeliveryHeadWork
  supply: ReturnType<typeof useSupply>
}

/** Lets the user select order lines or products of the customer, and adds them to the delivery. */
export function useLineChoice(form: DeliveryFormData, { edition, head, supply }: Options) {
  const { ask } = usePage()
  // In these editions `useSupply` loads warehouses and limits once for all lines, so
  // `takeProducts` needs no lookup.
  const isForProducts = !edition.origins.includes('order')

  const aliasSetting = useReply(async () => (await edition.service.queryAliasDefaultTag()).msg, '')
  if (!isForProducts) void aliasSetting.ask()

  const lookUp = (ids: unknown[]) => lookUpWithRetry(() => trackCall(supply.lookUp(ids)))
  // `newLines` must not be empty, since the first one is scrolled to.
  function addToForm(newLines: DeliveryLine[]) {
    form.lines.push(...newLines)
    void showLine(newLines[0].row_id, { block: 'start' })
  }
  async function takeLines(orderLines: OrderedLine[]) {
    // The lookup has to come before the lines are added: it compares the ids with the lines in the
    // form to tell which are new. It also replaces the limits that are read below.
    const { lines, costs, omTransType } = await lookUp(orderLines.map(({ id }) => id))
    // A shipping method that the user has chosen comes back unchanged from the lookup, so it is
    // not overwritten here.
    form.head.omTransType = omTransType
    form.costs.push(...costs)
    // Values that the answer lacks are taken from the selected order line.
    const completeLines = lines.map(line => {
      const orderLine = orderLines.find(({ id }) => isSameId(id, line.omProductinfoid))
      return {
        ...line,
        omSettlcurrency: line.omSettlcurrency || orderLine?.omSettlcurrency,
        unitMeasure: storedNumber(line.unitMeasure) ?? orderLine?.unitMeasure,
      }
    })
    const newLines = orderedLines(completeLines, edition, supply.limits.value, head.placesOf, form.lines)
    // Lines that are already in the delivery keep what the user has entered.
    if (newLines.length) addToForm(newLines)
    else toast('所选产品已在发货单中')
  }
  async function takeProducts(products: CustomerProduct[]) {
    if (!isForProducts) await lookUp(products.map(({ omProductinfoid }) => omProductinfoid))
    addToForm(productLines(products, edition, head.places.value))
  }

  const { run: addLines, busy } = useSubmit(async () => {
    // Lines are rounded to the decimal places of their currency.
    const needs = [head.currencies, ...supply.needs]
    // Four replies are awaited: the alias setting, the currencies and the two of `supply`. The
    // first answer is skipped, so a failed alias setting does not stop the user, while a failure
    // of one of the other three does.
    const [, ...answers] = await trackCall(Promise.all([aliasSetting, ...needs].map(waitOrRetry)))
    if (!answers.every(Boolean)) return
    const { custCode, dimensionType: type } = form.head
    const query = { custCode, type, aliasTag: aliasSetting.data }
    if (type === 'order') {
      // Leaving the page without a selection gives nothing or an empty list, and the form stays as
      // it is.
      const orderLines = await ask(linesToDeliver, query)
      if (orderLines?.length) await takeLines(orderLines)
      return
    }
    const products = await (isForProducts
      ? ask(deliverableProducts, { customerCode: custCode, pageType: 'send' })
      : ask(productsToDeliver, query))
    if (products?.length) await takeProducts(products)
  })

  return { addLines, adding: busy }
}
