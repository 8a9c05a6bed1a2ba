import { showError } from '@/kit/notices/toast'
import type { Reply } from '@/kit/reply'
import { decimal } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import { isSameId } from '@/utils/tool'
import { isMixed } from './figures'
import { cutToOrderUnit, cutToUnit, shipmentRules, toMainUnit, type Shipment } from './quantities'
import type { ArrivalLine, Quantity } from './records'

/** Loaded lines that need a lookup. `fill` writes its result without counting it as input of the user. */
export interface LookupContext {
  lines: ArrivalLine[]
  /** The lines as stored by the service. */
  stored?: ArrivalLine[]
  vendorCode?: string
  fill: (change: () => unknown) => void
}

/** How an edition handles the delivered quantity of arrival lines. */
export interface QuantitySettings {
  /** Field for the delivered quantity: in main units, or in units of the order. */
  field: 'shipQuantity' | 'convertShipQuantity'
  /** Rules for an entered quantity. A function, since they may depend on settings that are loaded later. */
  rules: () => Rule<Shipment<ArrivalLine>>[]
  /** Rules that each line must also meet while the arrival is only saved, not delivered. */
  draftRules?: Rule<Shipment<ArrivalLine>>[]
  /** Adapts a quantity to the decimal places of its unit. Default: cuts off excess digits. */
  inUnit?: (quantity: Quantity | undefined, unitMeasure: ArrivalLine['unitMeasure'], line: ArrivalLine) => number
  /** Updates the fields that depend on the delivered quantity. */
  updateFigures?: (line: ArrivalLine) => void
  /** The delivered quantity and the values that depend on it. */
  figures?: (line: ArrivalLine) => unknown[]
  /** Whether the quantity is entered here. False if it is the sum of other entries. */
  isTyped?: (line: ArrivalLine) => boolean
  /** Loads the data that the rules need. Lines are shown afterwards. */
  prepare?: () => Promise<unknown>
  /** Lookup for loaded lines. The arrival is not sent while it is running. */
  lookUp?: Reply<unknown> & { ask(work: LookupContext): Promise<boolean> }
}

export const inMainUnits: QuantitySettings = { field: 'shipQuantity', rules: () => shipmentRules }

/** vantrel and lumbrisk: quantities are entered in the unit of the order. */
export const inOrderUnits: QuantitySettings = {
  field: 'convertShipQuantity',
  rules: () => shipmentRules,
  updateFigures: line => (line.shipQuantity = toMainUnit(line.convertShipQuantity, line)),
  figures: ({ convertShipQuantity, shipQuantity }) => [convertShipQuantity, shipQuantity],
}

/** Checks the quantity entered in a line. If it breaks a rule, clears the field, shows the reason and returns false. */
export function applyDeliveredQuantity(
  line: ArrivalLine,
  { field, rules, inUnit = cutToUnit, updateFigures }: QuantitySettings,
): boolean {
  const quantity = inUnit(line[field], line.unitMeasure, line)
  const fault = firstFailure(rules(), { quantity, line })
  line[field] = fault ? '' : quantity
  updateFigures?.(line)
  if (fault) showError(fault, { duration: 2500 })
  return !fault
}

/** Adapts the counted quantity to the decimal places of its unit. Its rules are checked when the count is confirmed. */
export function applyCountedQuantity(line: ArrivalLine, { field, inUnit }: QuantitySettings) {
  const toUnit = inUnit ?? (field === 'convertShipQuantity' ? cutToOrderUnit : cutToUnit)
  const quantity = toUnit(line.arrivalQuantity, line.unitMeasure, line)
  if (!decimal(line.arrivalQuantity).eq(quantity)) line.arrivalQuantity = quantity
}

/**
 * Updates dependent fields of reloaded lines that mix input of the user with new stored values. `versions`: the lines as shown
 * before, and as stored.
 */
export function updateMixedLines(lines: ArrivalLine[], versions: ArrivalLine[][], { figures, updateFigures }: QuantitySettings) {
  for (const line of lines) {
    const lineVersions = versions.flatMap(rows => rows.find(({ id }) => isSameId(id, line.id)) ?? [])
    if (figures && lineVersions.length === versions.length && isMixed(line, lineVersions, figures)) updateFigures?.(line)
  }
}

/**
 * First line that breaks a rule, with the reason. The limit of the order is only checked on input: its remaining quantity may
 * already exclude what this document announces.
 */
export function firstInvalidLine(lines: ArrivalLine[], { field }: QuantitySettings, rules: Rule<Shipment<ArrivalLine>>[]) {
  for (const line of lines) {
    const text = firstFailure(rules, { quantity: decimal(line[field]).toNumber(), line })
    if (text) return { line, text }
  }
  return undefined
}

/** Request format of a counted line. Editions that count in the unit of the order send the counted quantity in two fields. */
export const asCounted = (line: ArrivalLine, { field }: QuantitySettings): ArrivalLine =>
  field === 'convertShipQuantity' ? { ...line, convertArrivalQuantity: line.arrivalQuantity } : line

/** Request format of a line that has not been counted: its arrived quantity is the delivered one. */
export function asArrived(line: ArrivalLine, quantitySettings: QuantitySettings): ArrivalLine {
  const quantity = decimal(line[quantitySettings.field]).toNumber()
  return asCounted({ ...line, [quantitySettings.field]: quantity, arrivalQuantity: quantity }, quantitySettings)
}

/** Whether the lines on the screen equal the stored ones. */
export function areStored(lines: ArrivalLine[], storedLines: ArrivalLine[] = [], { field }: QuantitySettings) {
  // Quantities are compared as numbers, since 5 equals "5.00".
  const textOf = ({ [field]: quantity, arrivalQuantity, boxNum, batchNo, batchNoInfoList }: ArrivalLine) => {
    const batches = (batchNoInfoList ?? []).map(batch => `${batch.batchNo} ${decimal(batch.quantity)}`).sort()
    return JSON.stringify([decimal(quantity), decimal(arrivalQuantity), decimal(boxNum), batchNo || '', batches])
  }
  return lines.every(line => storedLines.some(storedLine => storedLine.id === line.id && textOf(storedLine) === textOf(line)))
}
