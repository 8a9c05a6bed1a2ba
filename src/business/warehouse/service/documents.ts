import type { Place } from '@/components/places'
import type { InventoryItem } from './materials'

/** Fields that the lists of all warehouse documents show. */
export interface DocumentState {
  /** Documents in status "todo" or "partial" can still be worked on. */
  status?: string
  materialProperties?: string
  // unconfirmed: the field name
  billDate?: string
}

/** Head of a manually entered document, as sent to the service. Further fields of a stored document are sent back unchanged. */
export interface ManualDocumentHead extends Partial<Place> {
  billDate?: string
  materialProperties?: string
  materialPropertiesName?: string
  remark?: string
}

/** Line of a manually entered document, with all fields that the material list returns. */
export interface ManualDocumentLine extends Partial<InventoryItem> {
  materialNo: string
  modelName?: string
  modelSpec?: string
  /** Whether the user has removed this stored line. */
  deleted?: boolean
}
