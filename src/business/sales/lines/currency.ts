import { storedNumber } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import type { Currency, Quantity, SalesOrder } from '../records'

/** How many decimal places there are. */
export interface Places {
  price: number
  money: number
}

const placesOf = (places?: Quantity | null, text?: Quantity | null) => (isNull(text) ? 6 : Number(places) || 0)

/** As many as a currency says. Where it says nothing, hardly a digit is lost. */
export const currencyPlaces = (currency?: Partial<Currency> | null): Places => ({
  price: placesOf(currency?.unitDecimal, currency?.unitDecimalStr),
  money: placesOf(currency?.moneyDecimal, currency?.moneyDecimalStr),
})

/** Those of an order. Some editions keep them in it, until it gets another currency. A 0 may mean that nobody has set them. */
export function orderPlaces({ keepsPlaces }: SalesEdition, order?: SalesOrder | null, currency?: Partial<Currency>): Places {
  const { price, money } = currencyPlaces(currency)
  if (!keepsPlaces) return { price, money }
  // Of a currency that is no longer listed only the order knows them.
  const placesIn = (own: Quantity | null | undefined, listed: number) =>
    storedNumber(own) || (currency ? listed : (storedNumber(own) ?? listed))
  return { price: placesIn(order?.unitDecimal, price), money: placesIn(order?.moneyDecimal, money) }
}
