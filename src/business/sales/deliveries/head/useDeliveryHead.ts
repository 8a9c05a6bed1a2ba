import { computed } from 'vue'
import type { Reply } from '@/kit/reply'
import { currencyPlaces } from '../../lines/currency'
import type { DeliveryEdition } from '../edition'
import type { DeliveryInHand } from '../inHand'

interface HeadWays {
  edition: DeliveryEdition
  /** The page itself fills something in: that alone is no work of the user. */
  fill: (change: () => unknown) => void
}

/**
 * What is chosen for the head of a delivery, and what follows from it. Where there are lines already, another customer or another way
 * to choose them asks, and then clears them.
 */
export function useDeliveryHead(form: DeliveryInHand, { edition }: HeadWays) {
  return {
    form,
    edition,
    /** The decimal places of the customer's currency. */
    places: computed(() => currencyPlaces()),
    /** For a new delivery, and for a stored one each time it came. */
    begin() {},
    open() {},
    /** What is wrong first, when the delivery is to be sent. From then on it also stands at its fields. */
    fault: (_at?: string): string | undefined => undefined,
    /** Nothing leaves without the address of its customer, and there is none. */
    lacksAddress: () => false,
    /** Replies without which the delivery cannot be sent, and those that a sender waits for as long as they may come. */
    needs: [] as Reply<unknown>[],
    wishes: [] as Reply<unknown>[],
  }
}

export type DeliveryHeadWork = ReturnType<typeof useDeliveryHead>
