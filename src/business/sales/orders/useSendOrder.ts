import { computed, ref } from 'vue'
import type { ApprovalChoice } from '@/components/approval/flow'
import { leaveField } from '@/kit/leaveField'
import { settled } from '@/kit/notices/settled'
import { usePage } from '@/kit/pages/usePage'
import { untilAnswered, useReply, type Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isNull } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import type { StoredOrder } from '../records'
import { acceptedOf } from '../warning'
import { createBody, saveBody, withoutFiles, type OrderInHand } from './bodies'
import { useStoring } from './useStoring'

interface Ways {
  edition: SalesEdition
  /** As it is stored, if it is. */
  order: Reply<StoredOrder | null>
  load: () => Promise<StoredOrder | null>
  /** Whether it can be sent as it is. Tells the user what he has to mend. */
  isComplete: () => boolean
  wasKept: () => void
  needs: Reply<unknown>[]
  wishes: Reply<unknown>[]
}

/** Keeps an order, or submits it: then its bills of material are looked at, and it goes through an approval where it needs one. */
export function useSendOrder(form: OrderInHand, { edition, order, load, isComplete, wasKept, needs, wishes }: Ways) {
  const { leaveWith } = usePage()
  const { service } = edition
  const accepted = acceptedOf(form)
  const store = useStoring(form, { edition, order, load })

  function bodyFor(submits: boolean, approval?: ApprovalChoice) {
    const inHand = { ...form, head: { ...form.head, examineFlag: accepted.examineFlag() } }
    return form.head.id
      ? saveBody(inHand, edition, submits ? 'confirm' : 'updateorder', approval)
      : createBody(inHand, edition, submits && !approval ? '2' : '0', approval)
  }

  async function send(submits: boolean, approval?: ApprovalChoice) {
    const reply = await store(bodyFor(submits, approval), submits)
    if (!reply) return
    wasKept()
    await leaveWith(reply.msg || '操作成功')
  }

  const requiredApproval = useReply(async () => (await service.queryRequiredApproval()).data, false)
  void requiredApproval.ask()
  /** Of a stored order the service says it. Nothing: nobody knows yet, and nothing may go around an approval. */
  async function needsApproval() {
    const { requiredApproval: own } = form.head
    if (!isNull(own)) return String(own) === 'true'
    return (await untilAnswered(requiredApproval)) ? !!requiredApproval.data : undefined
  }

  const isReady = async () => leaveField() && isComplete() && (await settled(() => form))
  const { run: save, busy: saving } = useSubmit(async () => (await isReady()) && send(false), [order], [...needs, ...wishes])

  const isApproving = ref(false)
  const { run: submit, busy: submitting } = useSubmit(
    async (approval?: ApprovalChoice) => {
      if (!(await isReady())) return
      if (approval) return send(true, approval)
      const needed = await needsApproval()
      if (needed === undefined) return
      const { queryProBomCompleteByCreate, queryProBomCompleteByUpdate } = service
      const check = form.head.id ? queryProBomCompleteByUpdate : queryProBomCompleteByCreate
      if (!(await accepted.goesOn(await check(withoutFiles(bodyFor(true)))))) return
      if (needed) isApproving.value = true
      else await send(true)
    },
    [order, ...needs],
    wishes,
  )

  return { save, submit, isApproving, sending: computed(() => saving.value || submitting.value) }
}
