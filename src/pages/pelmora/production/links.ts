import { pageLink } from '@/kit/pages/link'
import type { Operation } from './service'

export type ReportPart = 'report' | 'records'

/** Reports on an operation. `part`: the tab that opens first. Default: the new report. */
export const operationReport = pageLink<Operation & { part?: ReportPart }>('../report/index', '', {
  orderCode: true,
  opCode: true,
})
