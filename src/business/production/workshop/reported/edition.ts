import type { ApiResponse } from '@/api/request'
import type { Fields } from '@/components/cards/fields'
import type { PageRequest } from '@/kit/pagedList'
import type { Rule } from '@/utils/rules'
import type { Figure } from '../quantities/figures'
import type { Shortage } from '../report/shortage'
import type { WorkshopService } from '../service'
import type { RecordWithForm } from './change'
import type { ReportBatch, ReportRecord } from './records'
import type { ProductUnits, RecordQuery } from './service'

/** Options of vantrel and lumbrisk for report records. */
export interface RecordEdition {
  service: WorkshopService
  find(query: RecordQuery & PageRequest): Promise<{ list?: ReportBatch[] | null; total?: number } | null | undefined>
  getUnits(query: { itemCodes: string[]; status: 'Y' }): Promise<{ data: ProductUnits[] | null }>
  /** Whether workers report in groups. */
  hasGroups?: boolean
  /** Figures that cannot be typed in a correction. */
  fixedFigures?: Figure[]
  /** Required fields of a correction. */
  needed?: (Figure | 'device')[]
  /** Rules for a correction. The user sees the message of the first one that fails. */
  rules: Rule<RecordWithForm>[]
  /** Missing materials in the answer to a refused correction. */
  shortageIn(reply: ApiResponse): Shortage | undefined
  /** Fields of a report, and of each of its records. */
  batchFields: Fields<ReportBatch>
  recordFields(record: ReportRecord): Fields<ReportRecord>
}
