import type { PriceLists, Quantity } from '@/business/purchasing/records'
import { decimal, numMulti } from '@/utils/decimal'
import { round } from '@/utils/round'
import { isNull } from '@/utils/tool'

/** What a quantity costs, rounded as the service does. Of a currency whose places are not known, nothing is cut off. */
export function amountOf(quantity?: Quantity, price?: Quantity, places?: Quantity | null) {
  if (!decimal(quantity).gt(0) || !decimal(price).gt(0)) return 0
  const amount = numMulti(quantity, price)
  return isNull(places) ? amount : round(amount, places)
}

/** What a supplier asks for a material: by his price list, and only without one as it was paid last. */
export function priceOf({ purchasePriceDetailForms: agreed, newestPriceItemList: newest }: PriceLists, code: string): Quantity {
  const prices = (agreed?.length ? agreed : newest) ?? []
  return prices.find(({ itemCode }) => itemCode === code)?.purchasePrice || 0
}
