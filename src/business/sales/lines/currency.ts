import { isNull } from '@/utils/tool'
import type { Currency, Quantity } from '../records'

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
