import { computed, ref } from 'vue'
import type { ApprovalChoice } from '@/components/approval/flow'
import { usePage } from '@/kit/pages/usePage'
import { waitOrRetry, useReply, type Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isNull } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import { createBody, saveBody, type OrderFormData } from './bodies'
import { useSendSteps, type OrderToSend } from './useSendSteps'

interface Options extends OrderToSend {
  edition: SalesEdition
  /** Replies that are required even to save a draft. */
  needsForSaving: Reply<unknown>[]
  needs: Reply<unknown>[]
  optionalReplies: Reply<unknown>[]
}

/** Saves an order, or submits it after a check of its bills of materials, with an approval if one is required. */
export function useSendOrder(form: OrderFormData, { needsForSaving, needs, optionalReplies, ...sendOptions }: Options) {
  const { toastAndGoBack } = usePage()
  const { edition, order } = sendOptions
  const { isReady, hasBoms, send } = useSendSteps(form, {
    ...sendOptions,
    bodyOf: (formData, isSubmission, approval) =>
      formData.head.id
        ? saveBody(formData, edition, isSubmission ? 'confirm' : 'updateorder', approval, order.data?.omProductInfoList)
        : createBody(formData, edition, isSubmission && !approval ? '2' : '0', approval),
    leave: (_isSubmission, message) => toastAndGoBack(message || '操作成功'),
  })

  const requiredApproval = useReply(async () => (await edition.service.queryRequiredApproval()).data, false)
  void requiredApproval.ask()
  /**
   * Whether the order needs an approval. Undefined if that cannot be loaded: the order must not be sent, as it could bypass one.
   */
  async function needsApproval() {
    const { requiredApproval: storedSetting } = form.head
    if (!isNull(storedSetting)) return String(storedSetting) === 'true'
    return (await waitOrRetry(requiredApproval)) ? !!requiredApproval.data : undefined
  }

  const requiredReplies = [order, ...needsForSaving]
  const { run: save, busy: saving } = useSubmit(async () => (await isReady()) && send(false), requiredReplies, [
    ...needs,
    ...optionalReplies,
  ])

  const isApproving = ref(false)
  const { run: submit, busy: submitting } = useSubmit(
    async (approval?: ApprovalChoice) => {
      if (!(await isReady())) return
      if (approval) return send(true, approval)
      const isApprovalNeeded = await needsApproval()
      if (isApprovalNeeded === undefined || !(await hasBoms())) return
      if (isApprovalNeeded) isApproving.value = true
      else await send(true)
    },
    [...requiredReplies, ...needs],
    optionalReplies,
  )

  return { save, submit, isApproving, sending: computed(() => saving.value || submitting.value) }
}
