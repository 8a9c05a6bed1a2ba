/*
 * Gives the order form two actions, saving and submitting, that run through the same sending steps
 * and are handed the same replies. Both first wait for `isReady`. Saving then sends at once, while
 * submitting also has to pass `hasBoms` and carries the chosen approval into the body. `sending`
 * covers both actions, so a page can block one while the other runs.
 */
import { computed, ref } from 'vue'
import { arvelinSales as edition } from '@/business/sales/editions/arvelin'
import type { OrderFormData } from '@/business/sales/orders/bodies'
import { useSendSteps, type OrderToSend } from '@/business/sales/orders/useSendSteps'
import type { ApprovalChoice } from '@/components/approval/flow'
import { usePage } from '@/kit/pages/usePage'
import type { Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { orderBody } from './bodies'

interface SendOptions extends OrderToSend {
  head: Record<'needs' | 'optionalReplies', Reply<unknown>[]>
}

/** Saves or submits an order. If it needs an approval, the user chooses the process before the order is checked and submitted. */
export function useSend(form: OrderFormData, { head: { needs, optionalReplies }, ...options }: SendOptions) {
  const { toastAndGoBack } = usePage()
  // Compared as text, so that true and 'true' both count. A missing value becomes 'undefined' and
  // needs no approval.
  const needsApproval = () => String(form.head.requiredApproval) === 'true'
  const { isReady, hasBoms, send } = useSendSteps(form, {
    ...options,
    edition,
    bodyOf: (orderForm, isSubmission, approval) => orderBody(orderForm, isSubmission, needsApproval(), approval),
    leave: isSubmission => toastAndGoBack(isSubmission ? '提交成功!' : '保存成功!', { delay: 500 }),
  })

  const { run: save, busy: saving } = useSubmit(
    async () => (await isReady()) && send(false),
    [options.order, ...needs],
    optionalReplies,
  )

  const isApproving = ref(false)
  const { run: submit, busy: submitting } = useSubmit(
    async (approval?: ApprovalChoice) => {
      // The first call without a choice just sets `isApproving` and sends nothing. The order goes
      // out once `submit` is called again with the chosen process.
      if (needsApproval() && !approval) return (isApproving.value = true)
      if ((await isReady()) && (await hasBoms(approval))) await send(true, approval)
    },
    [options.order, ...needs],
    optionalReplies,
  )

  return { save, submit, isApproving, sending: computed(() => saving.value || submitting.value) }
}
