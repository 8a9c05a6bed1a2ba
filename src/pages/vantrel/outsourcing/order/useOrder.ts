import { computed, reactive } from 'vue'
import { reportedError } from '@/api/request'
import { useParts } from '@/components/useParts'
import { sendAndVerify, useBooking } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { orderForm } from '../links'
import type { Id, OrderLine, OutsourcingOrder } from '../records'
import { outsourcing } from '../service'
import { isOpen, newOrder, orderBody, orderFaults, orderFormData } from './order'

/** Form of an order to a supplier: a new one for some tasks, or a stored one. */
export function useOrder() {
  const { query, toastAndGoBack } = usePage(orderForm)
  const { id, list: tasks = [], type } = query
  const canEdit = (order: OutsourcingOrder) => type !== 'detail' && isOpen(order)

  const {
    stored,
    draft: form,
    fill,
    isStored,
    markSaved,
  } = useDraft(
    async () => {
      if (id) return (await outsourcing.getOrder({ id })).data
      return tasks.length ? newOrder(tasks) : null
    },
    orderFormData,
    { start: newOrder(tasks), phaseOf: canEdit, closedMessage: '加工单已提交，不能再修改' },
  )
  const isEditable = computed(() => canEdit(form))

  /** Number of a new order. The order is not sent without it, since nothing else identifies a new order. */
  const newNumber = useReply(
    async () => {
      const [nextNumber] = (await outsourcing.fetchNumbers({ serialCode: 'STOWNO' })).data ?? []
      if (!nextNumber) throw reportedError('没有取到加工单号，请重试')
      return nextNumber
    },
    '',
    orderNumber => fill(() => (form.outsourceWorkNo = orderNumber)),
  )
  if (!id && canEdit(form)) void newNumber.ask()

  const { part, refuseHead, refuseLines } = useParts()
  /** Lines that the user has collapsed or expanded. At first, only the first line is expanded. */
  const folds = reactive(new Map<Id, boolean>())
  const isFolded = ({ workTaskId }: OrderLine) => folds.get(workTaskId) ?? workTaskId !== form.productDetailList[0]?.workTaskId

  function isComplete() {
    const { head, lines, line } = orderFaults(form)
    if (line) folds.set(line.workTaskId, false)
    if (head) refuseHead([head, lines].filter(Boolean).join('\n'))
    else if (lines) refuseLines(lines, line!.row_id, 4000)
    return !head && !lines
  }

  const book = useBooking()
  /** Subjects of the booking: each task by itself, since it may be part of another order the next time. */
  const subjects = () => form.productDetailList.map(({ workTaskId }) => `${workTaskId} 委外`)
  const { run: send, busy } = useSubmit(
    async (action: 'saveOrder' | 'submitOrder') => {
      if (!isComplete()) return
      const store = () => outsourcing[action](orderBody(form))
      const tookEffect = async () => (await stored.reload()) && (action === 'saveOrder' ? isStored() : !isOpen(stored.data!))
      const reply = id ? await sendAndVerify(store, tookEffect) : await book(store, subjects())
      // The last answer was lost, and the user has chosen not to send the new order again.
      if (!reply && !id) return
      markSaved()
      await toastAndGoBack(reply?.msg || '操作成功!', { answer: true, delay: 0 })
    },
    [stored, newNumber],
  )

  return { stored, form, isEditable, fill, part, folds, isFolded, send, busy }
}
