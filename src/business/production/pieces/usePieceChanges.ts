import { sendAndVerify } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { toast } from '@/kit/notices/toast'
import { useSubmit } from '@/kit/submit'
import { storedNumber } from '@/utils/decimal'
import { isSameId } from '@/utils/tool'
import { pieces, type PieceRecord } from './service'
import { isWaiting, titleOf } from './shown'

interface Change {
  question: string
  send: (body: { id: string }) => Promise<unknown>
  /** Whether the reloaded record shows the change. Undefined if the record is gone. */
  isDone: (record?: PieceRecord) => boolean
  successText: string
}
const approval: Change = {
  question: '确认审核吗？',
  send: pieces.approve,
  isDone: record => !!record && !isWaiting(record),
  successText: '审核成功',
}
const removal: Change = { question: '确认删除吗？', send: pieces.remove, isDone: record => !record, successText: '删除成功' }

/** Approves and deletes piecework reports. `reload`: reloads the displayed ones, and returns whether that has worked. */
export function usePieceChanges(
  records: () => PieceRecord[],
  reload: () => Promise<boolean>,
  afterRemoval: () => unknown = reload,
) {
  const { run, busy } = useSubmit(async (record: PieceRecord, { question, send, isDone, successText }: Change) => {
    const { id, repNum, productionOrderCode } = record
    // The question names the report, since rows look alike, and may have moved just before the tap.
    const description = `${titleOf(record)}：${storedNumber(repNum) ?? '--'}\n${productionOrderCode}`
    if (!(await askUser(`${question}\n${description}`))) return toast('取消成功', { icon: 'success' })
    await sendAndVerify(
      () => send({ id }),
      async () => (await reload()) && isDone(records().find(row => isSameId(row.id, id))),
    )
    toast(successText, { icon: 'success' })
    await (send === removal.send ? afterRemoval : reload)()
  })
  return {
    busy,
    approve: (record: PieceRecord) => run(record, approval),
    remove: (record: PieceRecord) => run(record, removal),
  }
}
