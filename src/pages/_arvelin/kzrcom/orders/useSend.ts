import { computed, ref } from 'vue'
import { arvelinSales as edition } from '@/business/sales/edition'
import { withoutFiles, type OrderInHand } from '@/business/sales/orders/bodies'
import { useStoring } from '@/business/sales/orders/useStoring'
import type { StoredOrder } from '@/business/sales/records'
import { acceptedOf } from '@/business/sales/warning'
import type { ApprovalChoice } from '@/components/approval/flow'
import { leaveField } from '@/kit/leaveField'
import { settled } from '@/kit/notices/settled'
import { usePage } from '@/kit/pages/usePage'
import type { Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { orderBody } from './bodies'

interface Ways {
  order: Reply<StoredOrder | null>
  load: () => Promise<StoredOrder | null>
  /** Whether it can be sent as it is. Tells the user what he has to mend. */
  isComplete: () => boolean
  wasKept: () => void
  head: Record<'needs' | 'wishes', Reply<unknown>[]>
}

/** Keeps an order, or submits it: on which way it is approved is asked before anything else. */
export function useSend(form: OrderInHand, { order, load, isComplete, wasKept, head: { needs, wishes } }: Ways) {
  const { leaveWith } = usePage()
  const { service } = edition
  const accepted = acceptedOf(form)
  const store = useStoring(form, { edition, order, load })

  const needsApproval = () => String(form.head.requiredApproval) === 'true'
  const bodyFor = (submits: boolean, approval?: ApprovalChoice) =>
    orderBody({ ...form, head: { ...form.head, examineFlag: accepted.examineFlag() } }, submits, needsApproval(), approval)
  async function send(submits: boolean, approval?: ApprovalChoice) {
    if (!(await store(bodyFor(submits, approval), submits))) return
    wasKept()
    await leaveWith(submits ? '提交成功!' : '保存成功!', { delay: 500 })
  }
  const isReady = async () => leaveField() && (await settled(() => form)) && isComplete()

  const { run: save, busy: saving } = useSubmit(async () => (await isReady()) && send(false), [order, ...needs], wishes)

  const isApproving = ref(false)
  const { run: submit, busy: submitting } = useSubmit(
    async (approval?: ApprovalChoice) => {
      if (needsApproval() && !approval) return (isApproving.value = true)
      if (!(await isReady())) return
      const { queryProBomCompleteByCreate, queryProBomCompleteByUpdate } = service
      const check = form.head.id ? queryProBomCompleteByUpdate : queryProBomCompleteByCreate
      if (await accepted.goesOn(await check(withoutFiles(bodyFor(true, approval))))) await send(true, approval)
    },
    [order, ...needs],
    wishes,
  )

  return { save, submit, isApproving, sending: computed(() => saving.value || submitting.value) }
}
