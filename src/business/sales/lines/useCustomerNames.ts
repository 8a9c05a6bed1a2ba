/*
 * Requests prices once per distinct product of the form's lines and, when the answer arrives,
 * replaces the name options of the lines it covers; nothing loads until `ask` is called.
 */
import { useReply } from '@/kit/reply'
import { isSameId } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import type { OrderFormData } from '../orders/bodies'
import { pricedNames } from './newLine'

/** Loads the customer's names and prices for the products of an order into its lines. */
export function useCustomerNames(form: OrderFormData, { service }: SalesEdition, fill: (change: () => unknown) => void) {
  const products = useReply(
    async (customerCode: string) => {
      const itemCodes = [...new Set(form.lines.map(({ omProductmodel }) => omProductmodel))]
      if (!itemCodes.length) return []
      return (await service.getCustomerProductPriceList({ customerCode, factoryCode: form.head.omFaccode, itemCodes })).data
    },
    [],
    (loadedProducts, customerCode) => {
      // The customer may have changed while the request ran, and the names of the previous one
      // must not reach the lines.
      if (!isSameId(form.head.custCode, customerCode)) return
      fill(() => {
        for (const line of form.lines) {
          const product = loadedProducts.find(({ itemCode }) => isSameId(itemCode, line.omProductmodel))
          // Only the options change: the name and price already chosen stay, and a line without a
          // match keeps its old list.
          if (product) line.omCustProductNameList = pricedNames(product)
        }
      })
    },
  )
  return { ask: () => products.ask(form.head.custCode) }
}
