import { refuse } from '@/kit/notices/toast'
import type { Reply } from '@/kit/reply'
import { decimal } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import { isSameId } from '@/utils/tool'
import { isMixed } from './figures'
import { cutToOrderUnit, cutToUnit, shipmentRules, toMainUnit, type Shipment } from './quantities'
import type { ArrivalLine, Quantity } from './records'

/** Lines that have come. What is looked up for them is filled in by the page, not by the user. */
export interface LookedUp {
  lines: ArrivalLine[]
  /** The same as the service has them. */
  stored?: ArrivalLine[]
  vendorCode?: string
  fill: (change: () => unknown) => void
}

/** How an edition counts what is delivered of the lines of an arrival. */
export interface Delivered {
  /** Where it is typed: in main units, or in those of the order. */
  field: 'shipQuantity' | 'convertShipQuantity'
  /** What it has to keep to when it is typed, as far as that is known by now. */
  rules: () => Rule<Shipment<ArrivalLine>>[]
  /** What each line has to keep to also while the arrival is still new. */
  keptRules?: Rule<Shipment<ArrivalLine>>[]
  /** What becomes of digits that the unit does not have, if they are not cut off. */
  inUnit?: (quantity: Quantity | undefined, unitMeasure: ArrivalLine['unitMeasure'], line: ArrivalLine) => number
  /** What else changes with it. */
  follow?: (line: ArrivalLine) => void
  /** All that depends on one another then. */
  figures?: (line: ArrivalLine) => unknown[]
  /** Whether it is typed, and not the sum of what was entered elsewhere. */
  isTyped?: (line: ArrivalLine) => boolean
  /** What the rules depend on. No line is shown before. */
  ready?: () => Promise<unknown>
  /** What is looked up for lines that have come. They are not sent without it. */
  lookUp?: Reply<unknown> & { ask(work: LookedUp): Promise<boolean> }
}

export const inMainUnits: Delivered = { field: 'shipQuantity', rules: () => shipmentRules }

/** Vantrel and lumbrisk count in the unit of the order. */
export const inOrderUnits: Delivered = {
  field: 'convertShipQuantity',
  rules: () => shipmentRules,
  follow: line => (line.shipQuantity = toMainUnit(line.convertShipQuantity, line)),
  figures: ({ convertShipQuantity, shipQuantity }) => [convertShipQuantity, shipQuantity],
}

/** Takes what was typed into a line. False: it cannot be delivered, so the field is empty, and the user is told why. */
export function takeDelivered(line: ArrivalLine, { field, rules, inUnit = cutToUnit, follow }: Delivered): boolean {
  const quantity = inUnit(line[field], line.unitMeasure, line)
  const fault = firstFailure(rules(), { quantity, line })
  line[field] = fault ? '' : quantity
  follow?.(line)
  if (fault) refuse(fault, { duration: 2500 })
  return !fault
}

/** The same with what was counted on arrival. Whether it may be as much, or nothing, is said once all lines are counted. */
export function takeCounted(line: ArrivalLine, { field, inUnit }: Delivered) {
  const cut = inUnit ?? (field === 'convertShipQuantity' ? cutToOrderUnit : cutToUnit)
  const quantity = cut(line.arrivalQuantity, line.unitMeasure, line)
  if (!decimal(line.arrivalQuantity).eq(quantity)) line.arrivalQuantity = quantity
}

/** After lines came anew below what was typed. `known`: as they were shown, and as they are stored. */
export function followMixed(lines: ArrivalLine[], known: ArrivalLine[][], { figures, follow }: Delivered) {
  for (const line of lines) {
    const others = known.flatMap(rows => rows.find(({ id }) => isSameId(id, line.id)) ?? [])
    if (figures && others.length === known.length && isMixed(line, others, figures)) follow?.(line)
  }
}

/**
 * The first line that cannot leave as it is. Whether too much comes of it was said when it was typed: what is open of its order may no
 * longer hold what the document itself announces.
 */
export function undeliverable(lines: ArrivalLine[], { field }: Delivered, rules: Rule<Shipment<ArrivalLine>>[]) {
  for (const line of lines) {
    const text = firstFailure(rules, { quantity: decimal(line[field]).toNumber(), line })
    if (text) return { line, text }
  }
  return undefined
}

/** A line as it is sent once it was counted. What arrived stands in two fields where an edition counts in the unit of the order. */
export const asCounted = (line: ArrivalLine, { field }: Delivered): ArrivalLine =>
  field === 'convertShipQuantity' ? { ...line, convertArrivalQuantity: line.arrivalQuantity } : line

/** The same before anybody has counted: then as much arrives as was delivered. */
export function asArrived(line: ArrivalLine, delivered: Delivered): ArrivalLine {
  const quantity = decimal(line[delivered.field]).toNumber()
  return asCounted({ ...line, [delivered.field]: quantity, arrivalQuantity: quantity }, delivered)
}

/** Whether the service knows the lines as they are shown. */
export function areStored(lines: ArrivalLine[], known: ArrivalLine[] = [], { field }: Delivered) {
  // 5 and "5.00" are the same.
  const textOf = ({ [field]: quantity, arrivalQuantity, boxNum, batchNo, batchNoInfoList }: ArrivalLine) => {
    const batches = (batchNoInfoList ?? []).map(batch => `${batch.batchNo} ${decimal(batch.quantity)}`).sort()
    return JSON.stringify([decimal(quantity), decimal(arrivalQuantity), decimal(boxNum), batchNo || '', batches])
  }
  return lines.every(line => known.some(stored => stored.id === line.id && textOf(stored) === textOf(line)))
}
