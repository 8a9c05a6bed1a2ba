import { useBooking } from '@/kit/booking'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { fromForm, slotItems } from '../links'
import { quality } from '../service'
import { useResultForm } from '../useResultForm'
import { sentSlot, slotEntry, slotResult, type SlotRecord } from './slots'

/** What an inspector says of one time slot of a patrol. */
export function useSlotResult() {
  const { query, openPage, leaveWith } = usePage(slotResult)
  const { id, taskSubId } = query
  const asked = { taskCheckoutId: id, taskSubId }

  const {
    stored: record,
    entry,
    isEditable,
    leave,
    send,
  } = useResultForm<SlotRecord>({
    async ask() {
      const { data } = await quality.getSlotResult(asked)
      // unconfirmed: that the slot itself comes with its figures, as it does with the other call
      const slot = data?.taskCheckoutSubVO ?? (data && (await quality.getSlot(asked)).data?.taskCheckoutSubVO)
      return data && slot ? { task: { ...data, id }, slot: { ...slot, taskSubId } } : null
    },
    taskOf: ({ task }) => task,
    entryOf: slotEntry,
    isToFill: query.isEdit === 'true',
  })

  const book = useBooking()
  const { run: submit, busy } = useSubmit(async () => {
    // A photo that is still on its way belongs to what is sent.
    if (!(await settled())) return
    if (!entry.checkoutResult) return refuse('检验结果不能为空')
    const reply = await send(() => book(() => quality.submitSlot(sentSlot(record.data!, entry))))
    if (reply) await leaveWith(reply.msg || '提交成功')
  }, [record])

  return {
    record,
    entry,
    isEditable,
    openItems: () => openPage(fromForm(slotItems), { taskId: id, taskSubId, isEdit: isEditable.value ? 'Y' : 'N' }),
    submit,
    leave,
    busy,
  }
}
