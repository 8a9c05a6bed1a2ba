/*
 * Registers the PDF page, loaded on demand, with its link.
 */
import { screen } from '@/kit/pages/screens'
import { pdfFile } from './links'

export default {
  index: screen(() => import('./PdfPage.vue'), {}, pdfFile),
}
