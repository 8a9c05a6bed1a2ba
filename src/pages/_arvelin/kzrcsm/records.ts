import type { WrittenHead, WrittenLine } from '@/business/warehouse/documents/written'
import type { StorageLocation } from '@/business/warehouse/service'
import type { ValidItem } from '@/business/warehouse/validItems'
import type { SalesLine } from '@/components/choices/salesLine'
import type { Place } from '@/components/places'
import type { Sparse } from '@/utils/sparse'

export type Quantity = number | string

/** "0" a line of a sales order, "1" a work order. */
export type RelatedType = '0' | '1'

/** For what materials are issued. */
export interface RelatedDocument {
  relatedDocumentType: RelatedType | ''
  relationNo: string
  /** The line of the sales order. */
  relatedSalesNoIndex: string
}

export interface DocumentHead extends RelatedDocument, WrittenHead {
  billDate: string
  /** Who asks for the materials: the id, and the name that is shown. */
  applyBy: string
  applyPerson: string
  remark: string
}

/** As it stands in the list. */
// unconfirmed: all fields but the number
export interface ListedDocument extends Sparse<DocumentHead> {
  id: string
  stockOutNo: string
  status?: string
}

/** A unit in which a material is counted, too. */
export interface SecondUnit {
  unitCode: string
  // unconfirmed
  unitName?: string
  /** How many of it one main unit makes. */
  coefficient?: Quantity | null
  /** Decimal places. */
  unitMeasure?: Quantity | null
}

interface Entered {
  stockOutQuantity: Quantity
  auxiliaryUnitCode?: string | null
  auxiliaryUnitList?: SecondUnit[] | null
  auxiliaryQuantity?: Quantity | null
  /** Who asks for it, if that is not the one who asks for the others. */
  applyBy?: string | null
}

/** A material that was chosen or scanned, or a stored line: each service names its fields and its place in its own way. */
export type SourceMaterial = ValidItem & StorageLocation & Sparse<Place & Entered> & { id?: string }

/** A material of the document. All that came with it is sent back. */
export interface MaterialLine extends WrittenLine, Entered {
  unitName?: string
}

export interface StoredDocument extends Sparse<DocumentHead> {
  stockOutDetailVoList?: SourceMaterial[] | null
}

/** The line of a sales order, with its pictures. */
export interface OrderedLine extends SalesLine {
  itemTypeName?: string
  filelist?: { thumbnailUrlForApp?: string }[] | null
}

/** A work order for which materials can still be issued. */
export interface OpenWorkOrder {
  orderCode: string
  productName?: string
  productCode?: string
  productSpec?: string
}
