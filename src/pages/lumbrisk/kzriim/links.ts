import { pageLink } from '@/kit/pages/link'

/** The labels of what came in with a document. */
export const materialLabels = pageLink<{ stockInId: string }>('./batchPrintMaterailLabel', '', { stockInId: true })
