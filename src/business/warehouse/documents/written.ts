import type { Place } from '@/components/places'
import type { PageLink } from '@/kit/pages/link'
import { randomLenNum } from '@/utils/tool'
import { placeOfStock } from '../places'
import type { InventoryItem } from '../service'

export interface WrittenRow {
  row_id: string
  /** Of a stored line. */
  id?: string | null
}

/** A material of a document that is written by hand. */
export interface WrittenLine extends WrittenRow, Place {
  id?: string
  materialNo: string
  modelName?: string
  modelSpec?: string
}

export interface WrittenHead {
  /** Only a draft can be changed. */
  status?: string
}

export interface WrittenDocument<Head, Line> {
  head: Head
  lines: Line[]
  /** Stored lines that the user took out. */
  removed: Line[]
}

type Key = 'stockInId' | 'stockOutNo' | 'id'
type Keys = { [Name in Key]?: string }

/** In what documents of one kind differ from those of others. */
export interface WrittenKind<Head, Line extends WrittenRow, Item = InventoryItem> {
  title: string
  /** The field of the address that names a stored document. */
  key: Key
  /** What tells two lines apart: nothing is listed twice. */
  by: keyof Line & string
  /** What of a line follows from one another, such as how much it is in two units. */
  figures?: readonly (keyof Line & string)[]
  /** The stored document, or a new one without a key. */
  open(key: string): Promise<WrittenDocument<Head, Line> | null>
  lineFrom(item: Item, head: Head): Line
  save(document: WrittenDocument<Head, Line>, isDraft: boolean, key: string): Promise<{ msg?: string }>
  /** The way to the form. The field stands in the address itself, or in the `item` that it carries. */
  link: PageLink<Keys & { item?: Keys }>
}

/** What a line takes over from its material. */
export const materialLine = (item: InventoryItem, place: Partial<Place>) => ({
  ...item,
  ...placeOfStock(place),
  row_id: randomLenNum(5, true),
  // Only a stored line has an id: that of a stock record must not pass for one.
  id: undefined,
  materialNo: item.itemCode,
  modelName: item.itemName,
  modelSpec: item.itemSpec,
})

export const storedLine = <Stored extends Partial<Place>>(line: Stored) => ({
  ...line,
  ...placeOfStock(line),
  row_id: randomLenNum(5, true),
})

/** What is sent of the lines. */
// unconfirmed: that a line which was taken out is deleted by its mark
export const linesToSend = <Line extends WrittenRow>({
  lines,
  removed,
}: Pick<WrittenDocument<unknown, Line>, 'lines' | 'removed'>): (Omit<Line, 'row_id'> & { deleted?: boolean })[] =>
  [...lines, ...removed.map(line => ({ ...line, deleted: true }))].map(line => ({
    ...line,
    row_id: undefined,
  }))
