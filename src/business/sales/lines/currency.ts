import { storedNumber } from '@/utils/decimal'
import { isNull, isSameId } from '@/utils/tool'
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

/**
 * Those of an ordered line that is delivered. Its order may be paid for in another currency than its customer uses by now; where that is
 * not known, only the line says how many places amounts have. A 0 may mean that nobody has set them.
 */
export function orderedPlaces(
  { moneyDecimal, omSettlcurrency }: Partial<Pick<SalesOrder, 'moneyDecimal' | 'omSettlcurrency'>>,
  currencies: Currency[],
  ofCustomer: Places,
): Places {
  const own = storedNumber(moneyDecimal)
  const known = currencies.find(({ currencyCode }) => isSameId(currencyCode, omSettlcurrency))
  // Nothing says that it was ordered in another currency than that of the customer.
  if (!known && (own === undefined || own === ofCustomer.money)) return ofCustomer
  const { price, money } = currencyPlaces(known)
  return { price, money: own || money }
}

/** Those of an order. Some editions keep them in it, until it gets another currency. A 0 may mean that nobody has set them. */
export function orderPlaces({ keepsPlaces }: SalesEdition, order?: SalesOrder | null, currency?: Partial<Currency>): Places {
  const { price, money } = currencyPlaces(currency)
  if (!keepsPlaces) return { price, money }
  return { price: storedNumber(order?.unitDecimal) || price, money: storedNumber(order?.moneyDecimal) || money }
}
