import type { ApiResponse } from '@/api/request'
import type { Fields } from '@/components/cards/fields'
import type { PageAsked } from '@/kit/pagedList'
import type { Rule } from '@/utils/rules'
import type { Figure } from '../quantities/figures'
import type { Shortage } from '../report/shortage'
import type { WorkshopService } from '../service'
import type { Changing } from './change'
import type { ReportBatch, ReportRecord } from './records'
import type { ProductUnits, RecordQuery } from './service'

/** What vantrel and lumbrisk do in their own way with what was reported. */
export interface RecordEdition {
  service: WorkshopService
  find(asked: RecordQuery & PageAsked): Promise<{ list?: ReportBatch[] | null; total?: number } | null | undefined>
  getUnits(asked: { itemCodes: string[]; status: 'Y' }): Promise<{ data: ProductUnits[] | null }>
  /** People report in groups. */
  hasGroups?: boolean
  /** Figures that nobody types when he corrects a record. */
  fixedFigures?: Figure[]
  /** Without these nothing is corrected. */
  needed?: (Figure | 'device')[]
  /** What a correction has to keep to, in the order of the messages. */
  rules: Rule<Changing>[]
  /** Which material is missing for a correction that was refused. */
  shortageIn(reply: ApiResponse): Shortage | undefined
  /** What stands above the records of a report, and what of each. */
  batchFields: Fields<ReportBatch>
  recordFields(record: ReportRecord): Fields<ReportRecord>
}
