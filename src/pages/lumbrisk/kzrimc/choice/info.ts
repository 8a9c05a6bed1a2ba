import type { Handled } from '../service'

/** What is to be known of a new arrival beside its goods. */
export interface ArrivalInfo extends Handled {
  arrivalDate: string
  deliveryPerson: string
}
