/*
 * Maps two paths to pages loaded on demand; the report page is tied to the `operationReport` link.
 */
import { screen } from '@/kit/pages/screens'
import { operationReport } from './links'

export default {
  'reportSelect/index': screen(() => import('./ReportSelect.vue')),
  'report/index': screen(() => import('./ReportPage.vue'), {}, operationReport),
}
