import { sendAndLook } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { toast } from '@/kit/notices/toast'
import { useSubmit } from '@/kit/submit'
import { storedNumber } from '@/utils/decimal'
import { isSameId } from '@/utils/tool'
import { pieces, type PieceRecord } from './service'
import { isWaiting, titleOf } from './shown'

interface Change {
  question: string
  send: (given: { id: string }) => Promise<unknown>
  /** Whether it shows in the record, which may be gone. */
  isDone: (record?: PieceRecord) => boolean
  told: string
}
const approval: Change = {
  question: '确认审核吗？',
  send: pieces.approve,
  isDone: record => !!record && !isWaiting(record),
  told: '审核成功',
}
const removal: Change = { question: '确认删除吗？', send: pieces.remove, isDone: record => !record, told: '删除成功' }

/** Approves and deletes piece reports. `renew`: loads those that are shown anew, and says whether they have come. */
export function usePieceChanges(shown: () => PieceRecord[], renew: () => Promise<boolean>, removed: () => unknown = renew) {
  const { run, busy } = useSubmit(async (record: PieceRecord, { question, send, isDone, told }: Change) => {
    const { id, repNum, productionOrderCode } = record
    // Rows look alike, and may have moved just before the tap.
    const named = `${titleOf(record)}：${storedNumber(repNum) ?? '--'}\n${productionOrderCode}`
    if (!(await askUser(`${question}\n${named}`))) return toast('取消成功', { icon: 'success' })
    await sendAndLook(
      () => send({ id }),
      async () => (await renew()) && isDone(shown().find(known => isSameId(known.id, id))),
    )
    toast(told, { icon: 'success' })
    await (send === removal.send ? removed : renew)()
  })
  return {
    busy,
    approve: (record: PieceRecord) => run(record, approval),
    remove: (record: PieceRecord) => run(record, removal),
  }
}
