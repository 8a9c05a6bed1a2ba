import type { PriceLists, Quantity } from '@/business/purchasing/records'
import { decimal, numMulti } from '@/utils/decimal'
import { round } from '@/utils/round'
import { isNull } from '@/utils/tool'

/** Calculates an amount, rounded like in the service. Not rounded if the decimal places of the currency are unknown. */
export function amountOf(quantity?: Quantity, price?: Quantity, places?: Quantity | null) {
  if (!decimal(quantity).gt(0) || !decimal(price).gt(0)) return 0
  const amount = numMulti(quantity, price)
  return isNull(places) ? amount : round(amount, places)
}

/** Returns the price of a material from the supplier's price list. The latest purchase prices only apply without such a list. */
export function priceOf(
  { purchasePriceDetailForms: listPrices, newestPriceItemList: latestPrices }: PriceLists,
  code: string,
): Quantity {
  const prices = (listPrices?.length ? listPrices : latestPrices) ?? []
  return prices.find(({ itemCode }) => itemCode === code)?.purchasePrice || 0
}
