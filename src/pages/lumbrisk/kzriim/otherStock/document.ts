import { placeOfStock } from '@/business/warehouse/places'
import type { InventoryItem } from '@/business/warehouse/service'
import { emptyPlace, type Place } from '@/components/places'
import { formatDate } from '@/utils/dates'
import { randomLenNum } from '@/utils/tool'
import type { Units } from './quantities'

/** What comes or leaves of one material, and where. All that came with the material is sent back with it. */
export interface OtherStockLine extends Place, Units {
  row_id: string
  /** Of a stored line. */
  id?: string
  materialNo: string
  modelName?: string
  modelSpec?: string
  sourceBillNo?: string
  unitName?: string
  auxiliaryUnitCode?: string
  auxiliaryUnitName?: string
  deleted?: boolean
}

/** The place is proposed for materials that come without one. */
export type OtherStockHead = Place & { type?: string; billDate?: string }

export interface OtherStock<Line> {
  basicForm: OtherStockHead
  lines: Line[]
  /** Lines that the user took out. */
  removed: Line[]
}

/** In what goods that come in and goods that leave differ. */
export interface OtherStockKind<Line extends OtherStockLine> {
  title: string
  /** The field of the address that names a stored document. */
  key: 'stockInId' | 'stockOutNo'
  /** The stored document, or a new one without a key. */
  open(key: string): Promise<OtherStock<Line> | null>
  /** What the list of materials is asked for. */
  materialsFor(head: OtherStockHead): object
  lineFrom(source: InventoryItem, head: OtherStockHead): Line
  /** The number by which messages name the first line. */
  firstNumber: 0 | 1
  faultsOf(line: Line): string[] | Promise<string | undefined>
  save(document: OtherStock<Line>, key: string, isDraft: boolean): Promise<{ msg?: string }>
  /** What the page that opened the form waits for. */
  event: string
}

export const newDocument = (type: 'OTHER_IN' | 'OTHER_OUT', place = emptyPlace()): OtherStock<never> => ({
  basicForm: { type, ...place, billDate: formatDate() },
  lines: [],
  removed: [],
})

export const documentOf = <Stored extends Partial<Place>>(head: Partial<OtherStockHead>, lines?: Stored[] | null) => ({
  basicForm: { ...head, ...placeOfStock(head) },
  lines: (lines ?? []).map(line => ({ ...line, ...placeOfStock(line), row_id: randomLenNum(5, true) })),
  removed: [],
})

export const materialLine = (source: InventoryItem, proposed: Place) => ({
  ...source,
  ...placeOfStock(source.factoryCode && source.factoryName ? source : proposed),
  row_id: randomLenNum(5, true),
  // Only a stored line has one.
  id: undefined,
  materialNo: source.itemCode,
  modelName: source.itemName,
  modelSpec: source.itemSpec,
  sourceBillNo: source.stockOutNo,
  deleted: false,
})

/** All that is wrong with the lines, in their order. */
export async function linesFault<Line extends OtherStockLine>(
  lines: Line[],
  { firstNumber, faultsOf }: Pick<OtherStockKind<Line>, 'firstNumber' | 'faultsOf'>,
): Promise<string> {
  if (!lines.length) return '请选择物料数据'
  const faults = await Promise.all(lines.map(faultsOf))
  return faults.flatMap((found = [], index) => [found].flat().map(fault => `行[${index + firstNumber}]${fault}`)).join(',')
}
