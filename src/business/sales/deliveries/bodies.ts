import type { ApprovalChoice } from '@/components/approval/flow'
import type { DeliveryEdition } from './edition'
import type { DeliveryFormData } from './deliveryFormData'
import { deliveryTotals } from './lines/totals'
import type { LineOrigin, Delivery, DeliveryLine } from './records'

/** How a delivery is sent. */
export interface Sending {
  origin: LineOrigin
  /** Whether the delivery is saved as a draft instead of being submitted. */
  isDraft: boolean
}

/** The data of a delivery form. All fields of the head are sent. */
export interface SentDelivery extends Omit<DeliveryFormData, 'head'> {
  head: Pick<Delivery, 'dimensionType' | 'custCode'> &
    Partial<Omit<Delivery, 'omIsinspection'>> & {
      /** A boolean in arvelin's deliveries of ordered products, elsewhere a string. */
      omIsinspection?: string | boolean
    }
}

/** Further request fields of an edition, besides head and lines. */
export type ExtraFields = Partial<ReturnType<typeof deliveryTotals>> & { operationCode?: 'draft' | 'confirm' }

/** Request body of a delivery. */
export const deliveryBody = (
  { head, lines, costs, files }: SentDelivery,
  { origins, extraFields }: Pick<DeliveryEdition, 'origins' | 'extraFields'>,
  sending: Sending,
  approval?: ApprovalChoice,
) => ({
  ...head,
  id: head.id || undefined,
  // Only sent by editions in which the user chooses the origin of the lines.
  dimensionType: origins.length > 1 ? head.dimensionType : undefined,
  // Ordered products are paid for in the currency of their order.
  omSettlcurrency: head.dimensionType === 'order' ? undefined : head.omSettlcurrency,
  // Removes the old total, which a stored draft contains.
  omTaxDeliverAmount: undefined,
  omDeliverProductInfoList: lines.map((line): DeliveryLine => ({ ...line, row_id: undefined, omDeliverstockOption: undefined })),
  omDeliverEnclosureList: files,
  omDeliverCostsList: costs,
  ...extraFields?.(deliveryTotals(lines), sending),
  // Removes the data of an earlier approval in which the delivery was rejected.
  processId: undefined,
  ccUserList: undefined,
  ...approval,
  requiredApproval: approval ? 'true' : undefined,
})

/** In arvelin, lines also contain the delivered batches and the free extra quantity. */
export type DeliveryBody = ReturnType<typeof deliveryBody>

/** Whether the call for deliveries without an order is used, which also saves all drafts. */
export const isSentWithoutOrder = ({ origin, isDraft }: Sending) => isDraft || origin === 'customer'
