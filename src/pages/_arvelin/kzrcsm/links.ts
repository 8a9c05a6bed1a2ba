import { materials } from '@/business/warehouse/links'
import { pageLink } from '@/kit/pages/link'
import type { ListedDocument, OpenWorkOrder, OrderedLine, RelatedDocument } from './records'

/** A new document, or the stored one that `item` names. "detail": it is only read. */
export const documentForm = pageLink<{
  /** The service tells for what a document is only in its list. */
  item?: Partial<Pick<ListedDocument, 'stockOutNo' | keyof RelatedDocument>>
  type?: 'detail'
}>('./detail')

/** For what materials are issued. */
export const salesLineChoice = pageLink<object, OrderedLine>('./orderChoose', 'handleDataItem')
export const workOrderChoice = pageLink<object, OpenWorkOrder>('./workChoose', 'handleDataItem')

export const materialChoice: typeof materials = { ...materials, event: 'selectedMaritals' }
