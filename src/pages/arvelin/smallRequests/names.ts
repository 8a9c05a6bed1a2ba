import type { RelatedDocument, RelatedType } from './records'

export const relatedTypes: { label: string; value: RelatedType | '' }[] = [
  { label: '订单', value: '0' },
  { label: '工单', value: '1' },
]

/** Number of a related document: "XS26121022 [10]" for a sales order and its line, or that of a work order. */
export const relatedText = ({ relationNo, relatedSalesNoIndex }: { [Name in keyof RelatedDocument]?: unknown }) =>
  relationNo ? `${relationNo}${relatedSalesNoIndex ? ` [${relatedSalesNoIndex}]` : ''}` : ''

/** Type and number of a related document: "订单 XS26121022 [10]". */
export const relatedName = (document: { [Name in keyof RelatedDocument]?: unknown }) =>
  [relatedTypes.find(({ value }) => value === String(document.relatedDocumentType))?.label, relatedText(document)]
    .filter(Boolean)
    .join(' ')
