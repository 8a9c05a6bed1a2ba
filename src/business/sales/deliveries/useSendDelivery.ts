import { isRefusedByService } from '@/kit/reportedError'
import { useSendDocument, type SentDocument } from '../useSendDocument'
import { warningConsent } from '../warning'
import { deliveryBody, isSentWithoutOrder, type SentDelivery } from './bodies'
import type { DeliveryEdition } from './edition'
import type { StoredDelivery } from './records'

interface Options extends SentDocument<StoredDelivery> {
  edition: DeliveryEdition
  /** Called when the service rejects the delivery, since the remaining quantities may be outdated. */
  refused?: () => unknown
}

/** Saves a delivery as a draft, or submits it. */
export function useSendDelivery(form: SentDelivery, { edition, refused, ...sendOptions }: Options) {
  const { service, templates, warning = { action: '继续' } } = edition
  const consent = warningConsent(form, warning)

  return useSendDocument(form, {
    ...sendOptions,
    consent,
    subject: () => `发货 ${form.head.custCode}`,
    asksApproval: templates && (() => service.queryDeliverOrderRequiredApproval()),
    call(submits, approval) {
      const sending = { from: form.head.dimensionType, saves: !submits }
      const create = isSentWithoutOrder(sending) ? service.createByCustomer : service.createByOverOrder
      const head = { ...form.head, examineFlag: consent.examineFlag() }
      return create(deliveryBody({ ...form, head }, edition, sending, approval)).catch(error => {
        if (isRefusedByService(error)) void refused?.()
        throw error
      })
    },
  })
}
