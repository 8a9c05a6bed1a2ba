import { computed } from 'vue'
import { useBooking } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { sumOf } from '@/utils/decimal'
import { isSameId } from '@/utils/tool'
import { stockInSubjects } from '../../documents/bookedLines'
import { stockInTypeInfo } from '../../documents/stockInTypes'
import { liveStockIn } from '../links'
import type { LiveService, StockInEntry, StockInLine, StockInPendingEntry } from '../service'
import { useAutoSavedWork } from '@/kit/autoSavedWork'
import { entriesOf } from './entries'

interface Work {
  lines: StockInLine[]
  /** Lines with entries, with their entered quantity. */
  enteredLines: StockInLine[]
}

type Body = Parameters<LiveService['submitStockInWork']>[0]

/**
 * Content of all entries, to find out whether they have changed since the user saw them. Sorted, since the order may differ
 * between responses.
 */
const comparableEntries = ({ lines }: Work): string[] =>
  lines
    .flatMap(entriesOf)
    .map(({ id, batchNo, quantity, auxiliaryQuantity, stockInShelfVO: shelf, shelfInfoList }) => {
      const parts = (shelfInfoList ?? []).map(part => [part.shelfAreaCode, part.shelfCode, part.quantity].join()).sort()
      return [
        id,
        batchNo,
        quantity,
        auxiliaryQuantity,
        shelf?.warehouseCode,
        shelf?.shelfAreaCode,
        shelf?.shelfCode,
        parts,
      ].join()
    })
    .sort()

/**
 * State and actions of the page on which a document is received. Each entry is stored immediately, and `submit` posts them all.
 */
export function useStockInWork(service: LiveService) {
  const { query, toastAndGoBack } = usePage(liveStockIn)
  const { item: document, type } = query
  const { id } = document

  /** Adds fields of the document that a line may lack. */
  const complete = <Line extends StockInLine>(line: Line): Line => ({
    ...line,
    stockInId: line.stockInId ?? id,
    stockInNo: line.stockInNo ?? document.stockInNo,
    type: line.type ?? type,
  })
  const autoSavedWork = useAutoSavedWork<Work>(
    async () => {
      const [lines, detail] = await Promise.all([service.getStockInPendingWork({ id }), service.queryPendingWorkDetail({ id })])
      return { lines: (lines.data ?? []).map(complete), enteredLines: detail.data?.currentStockInDetailList ?? [] }
    },
    { lines: [], enteredLines: [] },
  )
  const { work, change } = autoSavedWork

  /** Current state of a line, which each entry changes. */
  const lineNow = (line: StockInLine) =>
    work.data.lines.find(({ stockInDetailId }) => isSameId(stockInDetailId, line.stockInDetailId)) ?? complete(line)

  const total = computed(() => {
    const { enteredLines } = work.data
    const quantity = sumOf(enteredLines, line => line.currentQuantity)
    return {
      quantity,
      text: `${quantity}/${sumOf(enteredLines, line => line.auxiliaryCurrentQuantity)}`,
      count: enteredLines.length,
    }
  })

  /** Stores an entry. Returns true if the panel may close. */
  const saveEntry = (entry: StockInPendingEntry, onStored: () => unknown = () => {}) =>
    change(async () => {
      await service.addStockInPendingData(entry)
      toast('操作成功')
      onStored()
    })

  const { run: remove } = useSubmit(async ({ id: batchNoStockId, stockShelfId }: StockInEntry) => {
    if (!(await askUser('是否删除此次数据', '温馨提示'))) return
    await change(async () => {
      await service.deleteStockInPendingData({ batchNoStockId, stockShelfId })
      toast('删除成功')
    })
  })

  const book = useBooking()
  const { run: submit, busy } = useSubmit(async (bodyFor: (lines: StockInLine[]) => Promise<Body | undefined>) => {
    // A colleague may have added entries in the meantime.
    void work.reload()
    if (!(await waitForLookups(() => comparableEntries(work.data)))) return
    if (!total.value.quantity) return showError('请填写需要入库的数量!')
    const lines = work.data.lines.filter(line => entriesOf(line).length)
    const body = await bodyFor(lines)
    const reply = body && (await book(() => service.submitStockInWork(body), stockInSubjects(lines)))
    if (reply) await toastAndGoBack(reply.msg || '操作成功', { duration: 3000, answer: true })
  })

  return {
    ...autoSavedWork,
    query,
    document,
    type,
    ...stockInTypeInfo(type),
    complete,
    lineNow,
    total,
    saveEntry,
    remove,
    submit,
    busy,
  }
}

export type LiveStockInState = ReturnType<typeof useStockInWork>
