import { wasRefused } from '@/kit/refused'
import { useSendDocument, type SentDocument } from '../useSendDocument'
import { acceptedOf } from '../warning'
import { deliveryBody, isSentByCustomer, type SentDelivery } from './bodies'
import type { DeliveryEdition } from './edition'
import type { StoredDelivery } from './records'

interface Ways extends SentDocument<StoredDelivery> {
  edition: DeliveryEdition
  /** The service did not take it: less may wait of the orders than the user sees. */
  refused?: () => unknown
}

/** Keeps a delivery as a draft, or sends it. */
export function useSendDelivery(form: SentDelivery, { edition, refused, ...written }: Ways) {
  const { service, templates, warning = { action: '继续' } } = edition
  const accepted = acceptedOf(form, warning)

  return useSendDocument(form, {
    ...written,
    accepted,
    subject: () => `发货 ${form.head.custCode}`,
    asksApproval: templates && (() => service.queryDeliverOrderRequiredApproval()),
    call(submits, approval) {
      const sending = { from: form.head.dimensionType, saves: !submits }
      const create = isSentByCustomer(sending) ? service.createByCustomer : service.createByOverOrder
      const head = { ...form.head, examineFlag: accepted.examineFlag() }
      return create(deliveryBody({ ...form, head }, edition, sending, approval)).catch(error => {
        if (wasRefused(error)) void refused?.()
        throw error
      })
    },
  })
}
