import type { Place } from '@/components/places'
import type { InventoryItem } from './materials'

/** What a list shows of every document of the warehouse. */
export interface DocumentState {
  /** "todo" and "partial" can still be worked on. */
  status?: string
  materialProperties?: string
  // unconfirmed
  billDate?: string
}

/** The head of a document that is written by hand, as it is sent. What a stored one has beside these fields goes back as it came. */
export interface HandwrittenHead extends Partial<Place> {
  billDate?: string
  materialProperties?: string
  materialPropertiesName?: string
  remark?: string
}

/** One of its materials, with all that the list of materials has told of it. */
export interface HandwrittenLine extends Partial<InventoryItem> {
  materialNo: string
  modelName?: string
  modelSpec?: string
  /** A stored line that the user took out. */
  deleted?: boolean
}
