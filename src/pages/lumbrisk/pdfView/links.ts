import { pageLink } from '@/kit/pages/link'

/** A document over the whole page. `id`: where it is. */
export const pdfFile = pageLink<{ id: string }>('../pdfView/index', '', { id: true })
