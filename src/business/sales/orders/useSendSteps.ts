import type { ApprovalChoice } from '@/components/approval/flow'
import { settled } from '@/kit/notices/settled'
import type { Reply } from '@/kit/reply'
import type { SalesEdition } from '../edition'
import { saySame } from '../recognised'
import type { SalesOrder, StoredOrder } from '../records'
import { useStoring } from '../useStoring'
import { acceptedOf } from '../warning'
import { withoutFiles, type NewOrderBody, type OrderInHand, type StoredOrderBody } from './bodies'
import { filesOf } from './head/useOrderFiles'
import { orderInHand, writtenIn } from './orderInHand'

export interface WrittenOrder {
  /** As it is stored, if it is. */
  order: Reply<StoredOrder | null>
  load: () => Promise<StoredOrder | null>
  /** Whether it can be sent as it is. Tells the user what he has to mend. */
  isComplete: () => boolean
  /** The names that stand on the page beside codes. A stored order may come without. */
  names: () => Partial<SalesOrder>
  wasKept: () => void
}

interface Ways extends WrittenOrder {
  edition: SalesEdition
  /** The order as the service takes it. */
  bodyOf: (written: OrderInHand, submits: boolean, approval?: ApprovalChoice) => NewOrderBody | StoredOrderBody
  /** It is stored. `told`: what the service says. */
  leave: (submits: boolean, told: string) => Promise<unknown>
}

/** The steps of a written order to the service. The editions take them in an order of their own. */
export function useSendSteps(form: OrderInHand, { edition, order, load, isComplete, names, wasKept, bodyOf, leave }: Ways) {
  const { service } = edition
  const accepted = acceptedOf(form)
  async function isKept(found: StoredOrder) {
    const files = edition.filesGoAlong ? await filesOf(found.id, edition) : form.files
    return saySame({ ...orderInHand(found, edition), files }, form, writtenIn)
  }
  const store = useStoring({ stored: order, load, isKept, subject: () => `销售订单 ${form.head.custCode}` })
  const bodyFor = (submits: boolean, approval?: ApprovalChoice) =>
    bodyOf({ ...form, head: { ...form.head, ...names(), examineFlag: accepted.examineFlag() } }, submits, approval)

  return {
    // A photo that arrives after the tap is the user's own.
    isReady: async () => isComplete() && (await settled(() => ({ ...form, files: [] }))),
    /** Whether its bills of material are complete, or the user goes on without. */
    async hasBoms(approval?: ApprovalChoice) {
      const body = withoutFiles(bodyFor(true, approval))
      return accepted.goesOn(
        await ('operationCode' in body ? service.queryProBomCompleteByUpdate(body) : service.queryProBomCompleteByCreate(body)),
      )
    },
    async send(submits: boolean, approval?: ApprovalChoice) {
      const body = bodyFor(submits, approval)
      const reply = await store(() => ('operationCode' in body ? service.orderSave(body) : service.orderCreate(body)), submits)
      if (!reply) return
      wasKept()
      await leave(submits, reply.msg)
    },
  }
}
