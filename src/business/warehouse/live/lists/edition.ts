import type { ApiResponse } from '@/api/request'
import type { Fields } from '@/components/cards/fields'
import type { PickedRow } from '@/components/lists/filterRow'
import type { Option } from '@/kit/notices/pickOne'
import type { LinkFields, PageLink } from '@/kit/pages/link'
import type { ListLabels } from '../../documents/useLabelScan'
import type { Paged } from '../../service'
import type { liveDetail } from '../links'
import type { LiveDocument, LiveQuery, LiveService, LiveType } from '../service'

/** Filter values of a list. All fields except `days` are sent unchanged. */
export interface ListQuery {
  statusList: string[]
  days: string[]
  [field: string]: string | string[]
}

/** Filter of a list besides status and date. */
export interface ListFilter extends Omit<PickedRow<ListQuery>, 'options'> {
  options(service: LiveService, query: ListQuery): Promise<Option[]>
}

/** Functions that open the documents of a list. */
export interface Opening {
  open(document: LiveDocument): Promise<unknown>
  /** Opens a page and reloads the list if documents were changed there. */
  visit<Given extends object>(link: PageLink<Given>, params: NoInfer<Given>, address?: string): Promise<void>
}

/** Settings for a list of documents of one type. */
export interface LiveListEdition {
  type: LiveType
  title: string
  /** Field with the document number. */
  number: 'stockInNo' | 'stockOutNo' | 'taskNo' | 'moveNo'
  /** Label of the document number. Default: "单据编号". */
  caption?: string
  fields: Fields<LiveDocument>
  load(service: LiveService, query: LiveQuery): Promise<ApiResponse<Paged<LiveDocument>>>
  /** Names of the statuses that the user can filter by, in display order. */
  states: Record<string, string>
  /** Loads the statuses, if the service provides them. */
  askStates?(service: LiveService): Promise<Option[]>
  /** Status filter when the list opens, and after the user clears it. If `initialStatuses` is empty, there is no such filter. */
  initialStatuses: string[]
  clearedStatuses: string[]
  filters: ListFilter[]
  /** Request fields for the date range. */
  dayFields(first: string, last: string): object
  labels(service: LiveService, opening: Opening): ListLabels
  /** Page on which the goods of a document are booked, and page with the booked goods (`detail`). */
  work: PageLink<LinkFields<typeof liveDetail> & { scanBatchInfo?: Record<string, unknown> }>
  detail: string
  /** Opens a document. Only set if this does not depend on the user's warehouse. */
  open?(document: LiveDocument, visit: Opening['visit']): Promise<void>
  /** Page that creates a new document. */
  add?: PageLink<object>
}
