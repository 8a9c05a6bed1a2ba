import { storedNumber } from '@/utils/decimal'
import { isNull, isSameId } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import type { Currency, Quantity, SalesOrder } from '../records'

/** Decimal places of unit prices and of amounts. */
export interface Places {
  price: number
  money: number
}

const placesOf = (places?: Quantity | null, text?: Quantity | null) => (isNull(text) ? 6 : Number(places) || 0)

/** Decimal places of a currency. Defaults to 6 where none are configured, so that hardly a digit is lost. */
export const currencyPlaces = (currency?: Partial<Currency> | null): Places => ({
  price: placesOf(currency?.unitDecimal, currency?.unitDecimalStr),
  money: placesOf(currency?.moneyDecimal, currency?.moneyDecimalStr),
})

/**
 * Decimal places for an ordered line that is delivered. The currency of the order may differ from the customer's current one. If
 * the line does not name it, only its `moneyDecimal` tells them apart, where 0 may also mean that no places are configured.
 */
export function orderedPlaces(
  { moneyDecimal, omSettlcurrency }: Partial<Pick<SalesOrder, 'moneyDecimal' | 'omSettlcurrency'>>,
  currencies: Currency[],
  customerPlaces: Places,
): Places {
  const ownPlaces = storedNumber(moneyDecimal)
  const currency = currencies.find(({ currencyCode }) => isSameId(currencyCode, omSettlcurrency))
  // Nothing indicates another currency than the customer's.
  if (!currency && (ownPlaces === undefined || ownPlaces === customerPlaces.money)) return customerPlaces
  const { price, money } = currencyPlaces(currency)
  return { price, money: ownPlaces || money }
}

/** Decimal places of an order. Some editions store them with the order, where 0 may also mean that none are configured. */
export function orderPlaces(
  { storesDecimalPlaces }: SalesEdition,
  order?: SalesOrder | null,
  currency?: Partial<Currency>,
): Places {
  const { price, money } = currencyPlaces(currency)
  if (!storesDecimalPlaces) return { price, money }
  return { price: storedNumber(order?.unitDecimal) || price, money: storedNumber(order?.moneyDecimal) || money }
}
