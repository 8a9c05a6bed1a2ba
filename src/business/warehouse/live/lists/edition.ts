import type { ApiResponse } from '@/api/request'
import type { Fields } from '@/components/cards/fields'
import type { PickedRow } from '@/components/lists/filterRow'
import type { Option } from '@/kit/notices/pickOne'
import type { GivenTo, PageLink } from '@/kit/pages/link'
import type { ListLabels } from '../../documents/useLabelScan'
import type { Paged } from '../../service'
import type { liveDetail } from '../links'
import type { LiveDocument, LiveQuery, LiveService, LiveType } from '../service'

/** What a list is narrowed by. All but the days is sent as it is. */
export interface ListQuery {
  statusList: string[]
  days: string[]
  [field: string]: string | string[]
}

/** Something that a list can be narrowed by, beside the states and the days. */
export interface ListFilter extends Omit<PickedRow<ListQuery>, 'options'> {
  options(service: LiveService, query: ListQuery): Promise<Option[]>
}

/** The ways from a list to its documents. */
export interface Opening {
  open(document: LiveDocument): Promise<unknown>
  /** To a page that says whether documents have changed there. */
  visit<Given extends object>(link: PageLink<Given>, given: NoInfer<Given>, address?: string): Promise<void>
}

/** A list of documents of one kind. */
export interface LiveListEdition {
  type: LiveType
  title: string
  /** The field with the number of a document. */
  number: 'stockInNo' | 'stockOutNo' | 'taskNo' | 'moveNo'
  /** What the number is called, where that is not "单据编号". */
  caption?: string
  fields: Fields<LiveDocument>
  load(service: LiveService, query: LiveQuery): Promise<ApiResponse<Paged<LiveDocument>>>
  /** The states that can be asked for, in their order. */
  states: Record<string, string>
  /** Asks for them, where the service has its own. */
  askStates?(service: LiveService): Promise<Option[]>
  /** Those that are shown at first, and once the user has cleared that filter. Without any there is no such filter. */
  shown: string[]
  cleared: string[]
  filters: ListFilter[]
  /** How the days of the documents are sent. */
  days(first: string, last: string): object
  labels(service: LiveService, opening: Opening): ListLabels
  /** The page on which the goods of a document are booked, and the one that shows what was booked. */
  work: PageLink<GivenTo<typeof liveDetail> & { scanBatchInfo?: Record<string, unknown> }>
  detail: string
  /** Opens a document where that takes no warehouse of the user. */
  open?(document: LiveDocument, visit: Opening['visit']): Promise<void>
  /** Where a new one is prepared. */
  add?: PageLink<object>
}
