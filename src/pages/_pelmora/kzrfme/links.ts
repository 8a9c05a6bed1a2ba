import { pageLink } from '@/kit/pages/link'
import type { Operation } from './service'

export type ReportPart = 'report' | 'records'

/** The reports of an operation. `part`: what is shown first, if not the new report. */
export const operationReport = pageLink<Operation & { part?: ReportPart }>('../report/index', '', {
  orderCode: true,
  opCode: true,
})
