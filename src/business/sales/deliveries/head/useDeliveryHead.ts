import { isNull } from '@/utils/tool'
import { orderedPlaces } from '../../lines/currency'
import type { DeliveryEdition } from '../edition'
import type { DeliveryFormData } from '../deliveryFormData'
import type { LineOrigin, DeliveryLine } from '../records'
import { useCustomerHead } from './useCustomerHead'

interface Options {
  edition: DeliveryEdition
  /** Applies a change without marking the form as edited by the user. */
  fill: (change: () => unknown) => void
}

/**
 * State of a delivery head. If there are lines already, choosing another customer or another origin of the
 * lines removes them after a confirmation.
 */
export function useDeliveryHead(form: DeliveryFormData, { edition, fill }: Options) {
  const { sales, service, origins } = edition
  const customer = useCustomerHead(form, {
    sales,
    service,
    fill,
    rules: [['omDeliverdate', ({ omDeliverdate }) => isNull(omDeliverdate), '请选择 需求发货日期']],
  })

  function open() {
    if (!origins.includes(form.head.dimensionType)) fill(() => (form.head.dimensionType = origins[0]))
    customer.open()
  }

  return {
    ...customer,
    form,
    edition,
    /** Called for a new delivery, and each time a stored one was loaded. */
    open,
    /** Decimal places of a line, which may have been ordered in another currency than the customer's. */
    placesOf: (line: DeliveryLine) =>
      form.head.dimensionType === 'order'
        ? orderedPlaces(line, customer.currencies.data, customer.places.value)
        : customer.places.value,
    async changeOrigin(origin: LineOrigin) {
      if (origin !== form.head.dimensionType && (await customer.confirmAndClearLines())) form.head.dimensionType = origin
    },
  }
}

export type DeliveryHeadWork = ReturnType<typeof useDeliveryHead>
