import { computed } from 'vue'
import { currencyPlaces } from '../lines/currency'
import type { LineOrder, SalesEdition } from '../edition'
import type { Currency, StoredOrder } from '../records'
import type { OrderInHand } from './bodies'

export interface HeadWays {
  edition: SalesEdition
  /** The page itself fills something in: that alone is no work of the user. */
  fill: (change: () => unknown) => void
  /** Another customer was chosen. */
  customerChanged: () => unknown
  /** One of `edition.passedOn` has changed, and lines follow. */
  passOn: (field: SalesEdition['passedOn'][number]) => unknown
}

/** What is chosen for the head of an order, and what follows from it. */
export function useOrderHead(form: OrderInHand, ways: HeadWays) {
  const currency = computed((): Partial<Currency> => ({}))
  return {
    form,
    edition: ways.edition,
    /** The currency of the order, with its decimal places. */
    currency,
    places: computed(() => currencyPlaces(currency.value)),
    lineOrder: computed((): LineOrder => form.head),
    /** For a new order: its customer, factory, dates and tax rate as the edition begins with them. */
    begin() {},
    /** For an order as it is stored: its files, the contacts of its customer. */
    open(_stored: StoredOrder) {},
    /** What is wrong with the head, or with one field of it. */
    fault: (_at?: string): string | undefined => undefined,
    /** Replies without which the order cannot be sent. */
    needs: [],
  }
}

export type HeadWork = ReturnType<typeof useOrderHead>
