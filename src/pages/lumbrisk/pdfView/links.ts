import { pageLink } from '@/kit/pages/link'

/** Page that shows a PDF document. `id`: address of the file. */
export const pdfFile = pageLink<{ id: string }>('../pdfView/index', '', { id: true })
