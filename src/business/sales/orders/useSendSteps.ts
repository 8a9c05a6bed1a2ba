import type { ApprovalChoice } from '@/components/approval/flow'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import type { Reply } from '@/kit/reply'
import type { SalesEdition } from '../edition'
import { hasSameContent } from '../lineMatching'
import type { SalesOrder, StoredOrder } from '../records'
import { useStoring } from '../useStoring'
import { warningConsent } from '../warning'
import { withoutFiles, type NewOrderBody, type OrderFormData, type StoredOrderBody } from './bodies'
import { filesOf } from './head/useOrderFiles'
import { orderFormData, orderContent } from './orderFormData'

export interface OrderToSend {
  /** The order as it was last loaded. */
  order: Reply<StoredOrder | null>
  load: () => Promise<StoredOrder | null>
  /** Whether the order can be sent. Shows the user the first error if not. */
  isComplete: () => boolean
  /** Labels of the chosen codes, which a stored order may lack. */
  names: () => Partial<SalesOrder>
  markSaved: () => void
}

interface Options extends OrderToSend {
  edition: SalesEdition
  /** Creates the request body. */
  bodyOf: (formData: OrderFormData, isSubmission: boolean, approval?: ApprovalChoice) => NewOrderBody | StoredOrderBody
  /** Called after the order was stored. `message`: text of the service. */
  leave: (isSubmission: boolean, message: string) => Promise<unknown>
}

/** The steps in which an order is sent. Editions combine them in different ways. */
export function useSendSteps(
  form: OrderFormData,
  { edition, order, load, isComplete, names, markSaved, bodyOf, leave }: Options,
) {
  const { service } = edition
  const consent = warningConsent(form)
  async function hasFormContent(storedOrder: StoredOrder) {
    const files = edition.sendsFilesWithOrder ? await filesOf(storedOrder.id, edition) : form.files
    return hasSameContent({ ...orderFormData(storedOrder, edition), files }, form, orderContent)
  }
  const store = useStoring({ stored: order, load, hasFormContent, subject: () => `销售订单 ${form.head.custCode}` })
  const bodyFor = (isSubmission: boolean, approval?: ApprovalChoice) =>
    bodyOf({ ...form, head: { ...form.head, ...names(), examineFlag: consent.examineFlag() } }, isSubmission, approval)

  return {
    // Files are ignored: a photo whose upload ends after the tap is no change that the user has to review.
    isReady: async () => isComplete() && (await waitForLookups(() => ({ ...form, files: [] }))),
    /** Whether the bills of materials are complete, or the user accepts that they are not. */
    async hasBoms(approval?: ApprovalChoice) {
      const body = withoutFiles(bodyFor(true, approval))
      return consent.canContinue(
        await ('operationCode' in body ? service.queryProBomCompleteByUpdate(body) : service.queryProBomCompleteByCreate(body)),
      )
    },
    async send(isSubmission: boolean, approval?: ApprovalChoice) {
      const body = bodyFor(isSubmission, approval)
      const reply = await store(
        () => ('operationCode' in body ? service.orderSave(body) : service.orderCreate(body)),
        isSubmission,
      )
      if (!reply) return
      markSaved()
      await leave(isSubmission, reply.msg)
    },
  }
}
