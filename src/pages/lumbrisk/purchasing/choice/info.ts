import type { HandledBy } from '../service'

/** General data of a new arrival. */
export interface ArrivalInfo extends HandledBy {
  arrivalDate: string
  deliveryPerson: string
}
