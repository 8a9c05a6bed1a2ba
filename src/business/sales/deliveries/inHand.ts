import { fileOf } from '../files'
import type { OrderFile } from '../records'
import { storedLines } from './lines/newLines'
import type { CostLine, Delivery, DeliveryLine, StoredDelivery } from './records'

/** A delivery as it is written. */
export interface DeliveryInHand {
  head: Delivery
  lines: DeliveryLine[]
  costs: CostLine[]
  files: OrderFile[]
}

/** The head of a delivery that nobody has written anything in. */
export const newDelivery = (): Delivery => ({
  omDeliverorder: '',
  omState: '',
  dimensionType: 'order',
  custCode: '',
  custName: '',
  custAbbr: '',
  omDeliverdate: '',
  omIsinspection: 'false',
  omDeliverremark: '',
  remark: '',
  omInputNo: '',
  omTransCompany: '',
  omNetWeight: '',
  omRoughWeight: '',
  omContainerInfo: '',
  omTransType: '',
  omCustContract: '',
  omCustContractInfo: '',
  omCustContractAddr: '',
  examineFlag: '',
})

/** A stored delivery as it is worked on. What the service has left empty is an empty text. */
export function deliveryInHand(stored: StoredDelivery): DeliveryInHand {
  const { deliverProductList, omDeliverCostsList, omDeliverEnclosureList, deliverOrderType, ...head } = stored
  const filled = Object.fromEntries(Object.entries(head).filter(([, value]) => value !== null && value !== undefined))
  return {
    head: {
      ...newDelivery(),
      ...filled,
      dimensionType: deliverOrderType === 'customer' ? 'customer' : 'order',
      omIsinspection: String(head.omIsinspection ?? false),
      examineFlag: '',
    },
    lines: storedLines(deliverProductList),
    costs: omDeliverCostsList ?? [],
    files: (omDeliverEnclosureList ?? []).map(fileOf),
  }
}
