import type { ApprovalChoice } from '@/components/approval/flow'
import type { DeliveryEdition } from './edition'
import type { DeliveryInHand } from './deliveryInHand'
import { deliveryTotals } from './lines/totals'
import type { DeliveredFrom, Delivery, DeliveryLine } from './records'

/** How a delivery is sent. */
export interface Sending {
  from: DeliveredFrom
  /** It is only kept as a draft. */
  saves: boolean
}

/** A delivery as it was written. All that stands in its head goes along. */
export interface SentDelivery extends Omit<DeliveryInHand, 'head'> {
  head: Pick<Delivery, 'dimensionType' | 'custCode'> &
    Partial<Omit<Delivery, 'omIsinspection'>> & {
      /** True or false where arvelin delivers what was ordered, a text elsewhere. */
      omIsinspection?: string | boolean
    }
}

/** What an edition sends along with head and lines. */
export type SentAlong = Partial<ReturnType<typeof deliveryTotals>> & { operationCode?: 'draft' | 'confirm' }

/** A delivery as the service takes it. */
export const deliveryBody = (
  { head, lines, costs, files }: SentDelivery,
  { from, sentAlong }: Pick<DeliveryEdition, 'from' | 'sentAlong'>,
  sending: Sending,
  approval?: ApprovalChoice,
) => ({
  ...head,
  id: head.id || undefined,
  // Only who has a choice says from what it is delivered.
  dimensionType: from.length > 1 ? head.dimensionType : undefined,
  // What was ordered is paid for in the currency of its order.
  omSettlcurrency: head.dimensionType === 'order' ? undefined : head.omSettlcurrency,
  // A draft brings along what it came to.
  omTaxDeliverAmount: undefined,
  omDeliverProductInfoList: lines.map((line): DeliveryLine => ({ ...line, row_id: undefined, omDeliverstockOption: undefined })),
  omDeliverEnclosureList: files,
  omDeliverCostsList: costs,
  ...sentAlong?.(deliveryTotals(lines), sending),
  // An approval that refused it before says nothing of this time.
  processId: undefined,
  ccUserList: undefined,
  ...approval,
  requiredApproval: approval ? 'true' : undefined,
})

/** Lines of arvelin also have the batches that leave, and what the customer gets on top. */
export type DeliveryBody = ReturnType<typeof deliveryBody>

/** Drafts all go the way of what is delivered without an order. */
export const isSentByCustomer = ({ from, saves }: Sending) => saves || from === 'customer'
