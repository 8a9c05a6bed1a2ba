import { isNull } from '@/utils/tool'
import { orderedPlaces } from '../../lines/currency'
import type { DeliveryEdition } from '../edition'
import type { DeliveryInHand } from '../deliveryInHand'
import type { DeliveredFrom, DeliveryLine } from '../records'
import { useCustomerHead } from './useCustomerHead'

interface HeadWays {
  edition: DeliveryEdition
  /** The page itself fills something in: that alone is no work of the user. */
  fill: (change: () => unknown) => void
}

/**
 * What is chosen for the head of a delivery, and what follows from it. Where there are lines already, another customer or another way
 * to choose them asks, and then clears them.
 */
export function useDeliveryHead(form: DeliveryInHand, { edition, fill }: HeadWays) {
  const { sales, service, from } = edition
  const customer = useCustomerHead(form, {
    sales,
    service,
    fill,
    rules: [['omDeliverdate', ({ omDeliverdate }) => isNull(omDeliverdate), '请选择 需求发货日期']],
  })

  function open() {
    if (!from.includes(form.head.dimensionType)) fill(() => (form.head.dimensionType = from[0]))
    customer.open()
  }

  return {
    ...customer,
    form,
    edition,
    /** For a new delivery, and for a stored one each time it came. */
    open,
    /** Those of a line, which may have been ordered in another currency than that of its customer. */
    placesOf: (line: DeliveryLine) =>
      form.head.dimensionType === 'order'
        ? orderedPlaces(line, customer.currencies.data, customer.places.value)
        : customer.places.value,
    async deliverFrom(way: DeliveredFrom) {
      if (way !== form.head.dimensionType && (await customer.beginsAnew())) form.head.dimensionType = way
    },
  }
}

export type DeliveryHeadWork = ReturnType<typeof useDeliveryHead>
