import type { Place } from '@/components/places'
import type { PageLink } from '@/kit/pages/link'
import { randomLenNum } from '@/utils/tool'
import { placeOfStock } from '../places'
import type { InventoryItem } from '../service/index'

export interface DraftRow {
  row_id: string
  /** Undefined for a line that is not stored yet. */
  id?: string | null
}

/** Line of a manually entered document. */
export interface DraftLine extends DraftRow, Place {
  id?: string
  materialNo: string
  modelName?: string
  modelSpec?: string
}

export interface DraftHead {
  /** Only a document in status "draft" can be changed. */
  status?: string
}

export interface DocumentDraft<Head, Line> {
  head: Head
  lines: Line[]
  /** Stored lines that the user has removed. */
  removedLines: Line[]
}

type KeyField = 'stockInId' | 'stockOutNo' | 'id'
type KeyFields = { [Name in KeyField]?: string }

/** How the form handles the documents of one type. */
export interface DocumentFormKind<Head, Line extends DraftRow, Item = InventoryItem> {
  title: string
  /** Address parameter that identifies a stored document. */
  key: KeyField
  /** Field that identifies a line: two lines never have the same value. */
  lineKeyField: keyof Line & string
  /** Fields of a line that are computed from each other, such as its quantities in two units. */
  figures?: readonly (keyof Line & string)[]
  /** Loads the stored document, or creates a new one if `key` is empty. */
  open(key: string): Promise<DocumentDraft<Head, Line> | null>
  lineFrom(item: Item, head: Head): Line
  save(document: DocumentDraft<Head, Line>, isDraft: boolean, key: string): Promise<{ msg?: string }>
  /** Link to the form. It carries the key itself, or an `item` with the key. */
  link: PageLink<KeyFields & { item?: KeyFields }>
}

/** Fields that a new line takes from its material. */
export const materialLine = (item: InventoryItem, place: Partial<Place>) => ({
  ...item,
  ...placeOfStock(place),
  row_id: randomLenNum(5, true),
  // Only stored lines have an id. The id of a stock record must not be mistaken for it.
  id: undefined,
  materialNo: item.itemCode,
  modelName: item.itemName,
  modelSpec: item.itemSpec,
})

export const storedLine = <StoredLine extends Partial<Place>>(line: StoredLine) => ({
  ...line,
  ...placeOfStock(line),
  row_id: randomLenNum(5, true),
})

/** Lines as they are sent, including the removed ones. */
// unconfirmed: that the service deletes lines with `deleted` set
export const linesToSend = <Line extends DraftRow>({
  lines,
  removedLines,
}: Pick<DocumentDraft<unknown, Line>, 'lines' | 'removedLines'>): (Omit<Line, 'row_id'> & { deleted?: boolean })[] =>
  [...lines, ...removedLines.map(line => ({ ...line, deleted: true }))].map(line => ({
    ...line,
    row_id: undefined,
  }))
