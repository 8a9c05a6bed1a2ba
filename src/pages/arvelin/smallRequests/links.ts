import { materials } from '@/business/warehouse/links'
import { pageLink } from '@/kit/pages/link'
import type { ListedDocument, OpenWorkOrder, OrderedLine, RelatedDocument } from './records'

/** Form of a piecemeal request: a new one, or the stored one in `item`. With the type "detail", it is read-only. */
export const documentForm = pageLink<{
  /** Entry of the list, since the service returns the related document only there. */
  item?: Partial<Pick<ListedDocument, 'stockOutNo' | keyof RelatedDocument>>
  type?: 'detail'
}>('./detail')

/** Pages on which the sales order line or the work order is chosen for which materials are issued. */
export const salesLineChoice = pageLink<object, OrderedLine>('./orderChoose', 'handleDataItem')
export const workOrderChoice = pageLink<object, OpenWorkOrder>('./workChoose', 'handleDataItem')

export const materialChoice: typeof materials = { ...materials, event: 'selectedMaritals' }
