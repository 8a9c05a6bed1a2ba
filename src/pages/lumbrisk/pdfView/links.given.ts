/*
 * Opens the PDF page with a sample download address.
 */
import { linkFixture } from '@/testing/given'
import { pdfFile } from './links'

export default [
  linkFixture(pdfFile)(async () => ({ id: '/backend/files/qr/web/file/downloadFile?filePath=/uploads/report.pdf' })),
]
