import { useReply } from '@/kit/reply'
import { isSameId } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import type { OrderInHand } from '../orders/bodies'
import { pricedNames } from './newLine'

/** The names that the customer of an order has for its products, and what he pays for each, for the lines that are there. */
export function useCustomerNames(form: OrderInHand, { service }: SalesEdition, fill: (change: () => unknown) => void) {
  const products = useReply(
    async (customerCode: string) => {
      const itemCodes = [...new Set(form.lines.map(({ omProductmodel }) => omProductmodel))]
      if (!itemCodes.length) return []
      return (await service.getCustomerProductPriceList({ customerCode, factoryCode: form.head.omFaccode, itemCodes })).data
    },
    [],
    (found, customerCode) => {
      if (!isSameId(form.head.custCode, customerCode)) return
      fill(() => {
        for (const line of form.lines) {
          const product = found.find(({ itemCode }) => isSameId(itemCode, line.omProductmodel))
          if (product) line.omCustProductNameList = pricedNames(product)
        }
      })
    },
  )
  return { ask: () => products.ask(form.head.custCode) }
}
