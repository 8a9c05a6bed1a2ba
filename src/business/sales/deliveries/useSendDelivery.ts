/*
 * Turns the form into a request body, picks the service method for it and leaves the sequence of
 * checks, approval and saving to `useSendDocument`. Drafts and submissions share `call` and differ
 * only by `isSubmission`.
 */
import { isRefusedByService } from '@/kit/reportedError'
import { useSendDocument, type DocumentToSend } from '../useSendDocument'
import { warningConsent } from '../warning'
import { deliveryBody, isSentWithoutOrder, type SentDelivery } from './bodies'
import type { DeliveryEdition } from './edition'
import type { StoredDelivery } from './records'

interface Options extends DocumentToSend<StoredDelivery> {
  edition: DeliveryEdition
  /** Called when the service rejects the delivery, since the remaining quantities may be outdated. */
  onRefused?: () => unknown
}

/** Saves a delivery as a draft, or submits it. */
export function useSendDelivery(form: SentDelivery, { edition, onRefused, ...sendOptions }: Options) {
  const { service, templates, warning = { action: '继续' } } = edition
  const consent = warningConsent(form, warning)

  return useSendDocument(form, {
    ...sendOptions,
    consent,
    subject: () => `发货 ${form.head.custCode}`,
    queryRequiredApproval: templates && (() => service.queryDeliverOrderRequiredApproval()),
    call(isSubmission, approval) {
      const sending = { origin: form.head.dimensionType, isDraft: !isSubmission }
      // The choice depends on both the origin and whether this is a draft, so the same delivery
      // may use different methods for the two.
      const create = isSentWithoutOrder(sending) ? service.createByCustomer : service.createByOverOrder
      // The flag goes into a copy of the head, which leaves the form unchanged.
      const head = { ...form.head, examineFlag: consent.examineFlag() }
      return create(deliveryBody({ ...form, head }, edition, sending, approval)).catch(error => {
        // The reload is not awaited, and the error is thrown again so that the caller still learns
        // of the failure.
        if (isRefusedByService(error)) void onRefused?.()
        throw error
      })
    },
  })
}
