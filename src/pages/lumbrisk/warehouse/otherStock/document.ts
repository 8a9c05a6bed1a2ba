import {
  materialLine,
  storedLine,
  type DraftHead,
  type DocumentFormKind,
  type DraftLine,
} from '@/business/warehouse/documents/documentForm'
import { placeOfStock } from '@/business/warehouse/places'
import type { InventoryItem } from '@/business/warehouse/service'
import { emptyPlace, type Place } from '@/components/places'
import { formatDate } from '@/utils/dates'
import type { Units } from './quantities'

/** Line of the document. All fields of the selected material are sent along with it. */
export interface OtherStockLine extends DraftLine, Units {
  sourceBillNo?: string
  unitName?: string
  auxiliaryUnitCode?: string
  auxiliaryUnitName?: string
  deleted?: boolean
}

/** Head of the document. Its place is the default for materials without one. */
export type OtherStockHead = Place & DraftHead & { type?: string; billDate?: string }

/** What differs between documents for receiving and for issuing goods. */
export interface OtherStockKind<Line extends OtherStockLine> extends DocumentFormKind<OtherStockHead, Line> {
  /** Query of the page for selecting materials. */
  materialsFor(head: OtherStockHead): object
  /** Number of the first line in error messages. */
  firstNumber: 0 | 1
  faultsOf(line: Line): string[] | Promise<string | undefined>
}

export const newDocument = (type: 'OTHER_IN' | 'OTHER_OUT', place = emptyPlace()) => ({
  head: { type, ...place, billDate: formatDate() },
  lines: [],
  removedLines: [],
})

export const documentOf = <Stored extends Partial<Place>>(head: Partial<OtherStockHead>, lines?: Stored[] | null) => ({
  head: { ...head, ...placeOfStock(head) },
  lines: (lines ?? []).map(storedLine),
  removedLines: [],
})

export const newStockLine = (source: InventoryItem, defaultPlace: Place) => ({
  ...materialLine(source, source.factoryCode && source.factoryName ? source : defaultPlace),
  sourceBillNo: source.stockOutNo,
  deleted: false,
})

/** Returns the faults of all lines in one message. Empty if there are none. */
export async function linesFault<Line extends OtherStockLine>(
  lines: Line[],
  { firstNumber, faultsOf }: Pick<OtherStockKind<Line>, 'firstNumber' | 'faultsOf'>,
): Promise<string> {
  if (!lines.length) return '请选择物料数据'
  const faults = await Promise.all(lines.map(async line => faultsOf(line)))
  return faults
    .flatMap((lineFaults = [], index) => [lineFaults].flat().map(fault => `行[${index + firstNumber}]${fault}`))
    .join(',')
}
