import {
  materialLine,
  storedLine,
  type WrittenHead,
  type WrittenKind,
  type WrittenLine,
} from '@/business/warehouse/documents/written'
import { placeOfStock } from '@/business/warehouse/places'
import type { InventoryItem } from '@/business/warehouse/service'
import { emptyPlace, type Place } from '@/components/places'
import { formatDate } from '@/utils/dates'
import type { Units } from './quantities'

/** What comes or leaves of one material, and where. All that came with the material is sent back with it. */
export interface OtherStockLine extends WrittenLine, Units {
  sourceBillNo?: string
  unitName?: string
  auxiliaryUnitCode?: string
  auxiliaryUnitName?: string
  deleted?: boolean
}

/** The place is proposed for materials that come without one. */
export type OtherStockHead = Place & WrittenHead & { type?: string; billDate?: string }

/** In what goods that come in and goods that leave differ. */
export interface OtherStockKind<Line extends OtherStockLine> extends WrittenKind<OtherStockHead, Line> {
  /** What the list of materials is asked for. */
  materialsFor(head: OtherStockHead): object
  /** The number by which messages name the first line. */
  firstNumber: 0 | 1
  faultsOf(line: Line): string[] | Promise<string | undefined>
}

export const newDocument = (type: 'OTHER_IN' | 'OTHER_OUT', place = emptyPlace()) => ({
  head: { type, ...place, billDate: formatDate() },
  lines: [],
  removed: [],
})

export const documentOf = <Stored extends Partial<Place>>(head: Partial<OtherStockHead>, lines?: Stored[] | null) => ({
  head: { ...head, ...placeOfStock(head) },
  lines: (lines ?? []).map(storedLine),
  removed: [],
})

export const chosenLine = (source: InventoryItem, proposed: Place) => ({
  ...materialLine(source, source.factoryCode && source.factoryName ? source : proposed),
  sourceBillNo: source.stockOutNo,
  deleted: false,
})

/** All that is wrong with the lines, in their order. */
export async function linesFault<Line extends OtherStockLine>(
  lines: Line[],
  { firstNumber, faultsOf }: Pick<OtherStockKind<Line>, 'firstNumber' | 'faultsOf'>,
): Promise<string> {
  if (!lines.length) return '请选择物料数据'
  const faults = await Promise.all(lines.map(async line => faultsOf(line)))
  return faults.flatMap((found = [], index) => [found].flat().map(fault => `行[${index + firstNumber}]${fault}`)).join(',')
}
