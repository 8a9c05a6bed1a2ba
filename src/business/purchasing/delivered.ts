import { refuse } from '@/kit/notices/toast'
import { decimal } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import { cutToUnit, shipmentRules, type Shipment } from './quantities'
import type { ArrivalLine } from './records'

/** How an edition counts what is delivered of the lines of an arrival. */
export interface Delivered {
  /** Where it is typed: in main units, or in those of the order. */
  field: 'shipQuantity' | 'convertShipQuantity'
  /** What it has to keep to, as far as that is known by now. */
  rules: () => Rule<Shipment<ArrivalLine>>[]
  /** What else changes with it. */
  follow?: (line: ArrivalLine) => void
}

export const inMainUnits: Delivered = { field: 'shipQuantity', rules: () => shipmentRules }

/** Takes what was typed into a line. A quantity that cannot be delivered leaves the field empty, and the user is told why. */
export function takeDelivered(line: ArrivalLine, { field, rules, follow }: Delivered) {
  const quantity = cutToUnit(line[field], line.unitMeasure)
  const fault = firstFailure(rules(), { quantity, line })
  line[field] = fault ? '' : quantity
  follow?.(line)
  if (fault) refuse(fault, { duration: 2500 })
}

/** The first line that cannot leave as it is: a stored quantity may no longer fit its order. */
export function undeliverable(lines: ArrivalLine[], { field, rules }: Delivered) {
  for (const line of lines) {
    const text = firstFailure(rules(), { quantity: decimal(line[field]).toNumber(), line })
    if (text) return { line, text }
  }
  return undefined
}

/** A line as it is sent: nobody has counted yet, so as much arrives as was delivered. */
export function asArrived(line: ArrivalLine, { field }: Delivered): ArrivalLine {
  const quantity = decimal(line[field]).toNumber()
  const inOrderUnits = field === 'convertShipQuantity' && { convertArrivalQuantity: quantity }
  return { ...line, [field]: quantity, arrivalQuantity: quantity, ...inOrderUnits }
}
