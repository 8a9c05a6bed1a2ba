import { pageLink } from '@/kit/pages/link'

/** Page that prints the labels of the goods received with a document. */
export const materialLabels = pageLink<{ stockInId: string }>('./batchPrintMaterailLabel', '', { stockInId: true })
