import { given } from '@/testing/given'
import { pdfFile } from './links'

export default [given(pdfFile)(async () => ({ id: '/backend/files/qr/web/file/downloadFile?filePath=/uploads/report.pdf' }))]
