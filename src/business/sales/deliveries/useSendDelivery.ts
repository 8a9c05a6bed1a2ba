import type { ApprovalChoice } from '@/components/approval/flow'
import { usePage } from '@/kit/pages/usePage'
import type { Reply } from '@/kit/reply'
import { warned } from '../service'
import { useSendDocument, type SentDocument, type Store } from '../useSendDocument'
import { acceptedOf } from '../warning'
import { deliveryBody, isSentByCustomer, type SentDelivery } from './bodies'
import type { DeliveryEdition } from './edition'
import type { StoredDelivery } from './records'

interface Ways extends Omit<SentDocument<StoredDelivery>, 'stored'> {
  edition: DeliveryEdition
  /** As it is stored, where that may be. */
  delivery?: Reply<StoredDelivery | null>
  wasKept: () => void
  /** How the page is left once it was sent. */
  leaving?: { delay: number }
}

/** Keeps a delivery as a draft, or sends it. */
export function useSendDelivery(form: SentDelivery, { edition, delivery, wasKept, leaving, ...written }: Ways) {
  const { leaveWith } = usePage()
  const { service, templates } = edition
  const accepted = acceptedOf(form, edition.warning ?? { action: '继续' })

  async function send(store: Store, saves: boolean, approval?: ApprovalChoice): Promise<unknown> {
    const sending = { from: form.head.dimensionType, saves }
    const create = isSentByCustomer(sending) ? service.createByCustomer : service.createByOverOrder
    const head = { ...form.head, examineFlag: accepted.examineFlag() }
    const body = deliveryBody({ ...form, head }, edition, sending, approval)
    const reply = await store(() => create(body))
    // The user does not want to send it once more, or not against a warning.
    if (!reply || !(await accepted.goesOn(reply))) return
    if (reply.code === warned) return send(store, saves, approval)
    wasKept()
    return leaveWith(reply.msg || '操作成功', leaving)
  }

  return useSendDocument(form, {
    ...written,
    stored: delivery,
    asksApproval: templates && (() => service.queryDeliverOrderRequiredApproval()),
    send,
  })
}
