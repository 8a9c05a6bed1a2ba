import { computed, reactive } from 'vue'
import { refusal } from '@/api/request'
import { useParts } from '@/components/useParts'
import { sendAndLook, useBooking } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { orderForm } from '../links'
import type { Id, OrderLine, OutsourcingOrder } from '../records'
import { outsourcing } from '../service'
import { isOpen, newOrder, orderBody, orderFaults, orderInHand } from './order'

/** An order to a supplier: a new one for some tasks, or a stored one. */
export function useOrder() {
  const { query, leaveWith } = usePage(orderForm)
  const { id, list: tasks = [], type } = query
  const mayWrite = (order: OutsourcingOrder) => type !== 'detail' && isOpen(order)

  const {
    stored,
    draft: form,
    fill,
    isStored,
    wasKept,
  } = useDraft(
    async () => {
      if (id) return (await outsourcing.getOrder({ id })).data
      return tasks.length ? newOrder(tasks) : null
    },
    orderInHand,
    { start: newOrder(tasks), phaseOf: mayWrite, closed: '加工单已提交，不能再修改' },
  )
  const isEditable = computed(() => mayWrite(form))

  /** Without a number nobody could tell a new order from another one: it is not sent before it has one. */
  const number = useReply(
    async () => {
      const [next] = (await outsourcing.drawNumbers({ serialCode: 'STOWNO' })).data ?? []
      if (!next) throw refusal('没有取到加工单号，请重试')
      return next
    },
    '',
    next => fill(() => (form.outsourceWorkNo = next)),
  )
  if (!id && mayWrite(form)) void number.ask()

  const { part, refuseHead, refuseLines } = useParts()
  /** What the user has folded or unfolded. At first only the first line is open. */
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
  /** Each task may be sent out with others another time. */
  const subjects = () => form.productDetailList.map(({ workTaskId }) => `${workTaskId} 委外`)
  const { run: send, busy } = useSubmit(
    async (way: 'saveOrder' | 'submitOrder') => {
      if (!isComplete()) return
      const store = () => outsourcing[way](orderBody(form))
      const took = async () => (await stored.again()) && (way === 'saveOrder' ? isStored() : !isOpen(stored.data!))
      const reply = id ? await sendAndLook(store, took) : await book(store, subjects())
      // He did not want to send a new one twice.
      if (!reply && !id) return
      wasKept()
      await leaveWith(reply?.msg || '操作成功!', { answer: true, delay: 0 })
    },
    [stored, number],
  )

  return { stored, form, isEditable, fill, part, folds, isFolded, send, busy }
}
