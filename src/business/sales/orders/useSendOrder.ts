import { computed, ref } from 'vue'
import type { ApprovalChoice } from '@/components/approval/flow'
import { usePage } from '@/kit/pages/usePage'
import { untilAnswered, useReply, type Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isNull } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import { createBody, saveBody, type OrderInHand } from './bodies'
import { useSendSteps, type WrittenOrder } from './useSendSteps'

interface Ways extends WrittenOrder {
  edition: SalesEdition
  /** Without these it cannot even be kept. */
  goesAlong: Reply<unknown>[]
  needs: Reply<unknown>[]
  wishes: Reply<unknown>[]
}

/** Keeps an order, or submits it: then its bills of material are looked at, and it goes through an approval where it needs one. */
export function useSendOrder(form: OrderInHand, { goesAlong, needs, wishes, ...written }: Ways) {
  const { leaveWith } = usePage()
  const { edition, order } = written
  const { isReady, hasBoms, send } = useSendSteps(form, {
    ...written,
    bodyOf: (inHand, submits, approval) =>
      inHand.head.id
        ? saveBody(inHand, edition, submits ? 'confirm' : 'updateorder', approval, order.data?.omProductInfoList)
        : createBody(inHand, edition, submits && !approval ? '2' : '0', approval),
    leave: (_submits, told) => leaveWith(told || '操作成功'),
  })

  const requiredApproval = useReply(async () => (await edition.service.queryRequiredApproval()).data, false)
  void requiredApproval.ask()
  /** Of a stored order the service says it. Nothing: nobody knows yet, and nothing may go around an approval. */
  async function needsApproval() {
    const { requiredApproval: own } = form.head
    if (!isNull(own)) return String(own) === 'true'
    return (await untilAnswered(requiredApproval)) ? !!requiredApproval.data : undefined
  }

  const known = [order, ...goesAlong]
  const { run: save, busy: saving } = useSubmit(async () => (await isReady()) && send(false), known, [...needs, ...wishes])

  const isApproving = ref(false)
  const { run: submit, busy: submitting } = useSubmit(
    async (approval?: ApprovalChoice) => {
      if (!(await isReady())) return
      if (approval) return send(true, approval)
      const needed = await needsApproval()
      if (needed === undefined || !(await hasBoms())) return
      if (needed) isApproving.value = true
      else await send(true)
    },
    [...known, ...needs],
    wishes,
  )

  return { save, submit, isApproving, sending: computed(() => saving.value || submitting.value) }
}
