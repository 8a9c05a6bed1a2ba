/*
 * Offers two ways to send an order off: `save` keeps it as it is, `submit` hands it in. Both first
 * wait for `isReady` and share the same needs and wishes. Submitting an order that needs approval
 * takes two calls: the first only raises `isApproving`, the second brings the choice made.
 */
import { computed, ref } from 'vue'
import { arvelinSales as edition } from '@/business/sales/editions/arvelin'
import type { OrderInHand } from '@/business/sales/orders/bodies'
import { useSendSteps, type WrittenOrder } from '@/business/sales/orders/useSendSteps'
import type { ApprovalChoice } from '@/components/approval/flow'
import { usePage } from '@/kit/pages/usePage'
import type { Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { orderBody } from './bodies'

interface Ways extends WrittenOrder {
  head: Record<'needs' | 'wishes', Reply<unknown>[]>
}

/** Keeps an order, or submits it: on which way it is approved is asked before anything else. */
export function useSend(form: OrderInHand, { head: { needs, wishes }, ...written }: Ways) {
  const { leaveWith } = usePage()
  // The flag may be a boolean or a text, so both true and 'true' count; a missing one means no
  // approval.
  const needsApproval = () => String(form.head.requiredApproval) === 'true'
  const { isReady, hasBoms, send } = useSendSteps(form, {
    ...written,
    edition,
    bodyOf: (inHand, submits, approval) => orderBody(inHand, submits, needsApproval(), approval),
    leave: submits => leaveWith(submits ? '提交成功!' : '保存成功!', { delay: 500 }),
  })

  const { run: save, busy: saving } = useSubmit(async () => (await isReady()) && send(false), [written.order, ...needs], wishes)

  const isApproving = ref(false)
  const { run: submit, busy: submitting } = useSubmit(
    async (approval?: ApprovalChoice) => {
      if (needsApproval() && !approval) return (isApproving.value = true)
      // Each step runs only if the one before agreed, so nothing is sent when `isReady` or
      // `hasBoms` says no.
      if ((await isReady()) && (await hasBoms(approval))) await send(true, approval)
    },
    [written.order, ...needs],
    wishes,
  )

  return { save, submit, isApproving, sending: computed(() => saving.value || submitting.value) }
}
