import type { DraftHead, DraftLine } from '@/business/warehouse/documents/documentForm'
import type { StorageLocation } from '@/business/warehouse/service'
import type { ValidItem } from '@/business/warehouse/validItems'
import type { SalesLine } from '@/components/choices/salesLine'
import type { Place } from '@/components/places'
import type { Sparse } from '@/utils/sparse'

export type Quantity = number | string

/** Type of a related document: "0" for the line of a sales order, "1" for a work order. */
export type RelatedType = '0' | '1'

/** Document for which materials are issued. */
export interface RelatedDocument {
  relatedDocumentType: RelatedType | ''
  relationNo: string
  /** Number of the line in the sales order. */
  relatedSalesNoIndex: string
}

export interface DocumentHead extends RelatedDocument, DraftHead {
  billDate: string
  /** The applicant: user id and name. */
  applyBy: string
  applyPerson: string
  remark: string
}

/** A document in the list. */
// unconfirmed: all fields but the number
export interface ListedDocument extends Sparse<DocumentHead> {
  id: string
  stockOutNo: string
  status?: string
}

/** A second unit of a material. */
export interface SecondUnit {
  unitCode: string
  // unconfirmed: the name of this field
  unitName?: string
  /** Number of these units in one main unit. */
  coefficient?: Quantity | null
  /** Decimal places of a quantity in this unit. */
  unitMeasure?: Quantity | null
}

interface RequestedQuantity {
  stockOutQuantity: Quantity
  auxiliaryUnitCode?: string | null
  auxiliaryUnitList?: SecondUnit[] | null
  auxiliaryQuantity?: Quantity | null
  /** Applicant for this material, if it is not that of the document. */
  applyBy?: string | null
}

/**
 * A chosen or scanned material, or a stored line. Each service has its own names for the fields of the material and its place.
 */
export type SourceMaterial = ValidItem & StorageLocation & Sparse<Place & RequestedQuantity> & { id?: string }

/** Line of the document. All fields that the service has sent are returned to it. */
export interface MaterialLine extends DraftLine, RequestedQuantity {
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
