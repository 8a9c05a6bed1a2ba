import { computed } from 'vue'
import { useBooking } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { settled } from '@/kit/notices/settled'
import { refuse, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { sumOf } from '@/utils/decimal'
import { isSameId } from '@/utils/tool'
import { linesIn } from '../../documents/bookedLines'
import { typeOfReceipt } from '../../documents/stockInTypes'
import { liveStockIn } from '../links'
import type { LiveService, StockInEntry, StockInLine, StockInPendingEntry } from '../service'
import { useKeptWork } from '@/kit/keptWork'
import { entriesOf } from './entries'

interface Work {
  lines: StockInLine[]
  /** Those that have something, with how much. */
  entered: StockInLine[]
}

type Body = Parameters<LiveService['submitStockInWork']>[0]

/** What the user has looked at when he submits: entry by entry and in no order, since each answer may have one of its own. */
const seenOf = ({ lines }: Work): string[] =>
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

/** The goods of one document that come in: each entry is kept at once, and all are posted together. */
export function useStockInWork(service: LiveService) {
  const { query, leaveWith } = usePage(liveStockIn)
  const { item: document, type } = query
  const { id } = document

  /** A line may leave out what holds for the whole document. */
  const complete = <Line extends StockInLine>(line: Line): Line => ({
    ...line,
    stockInId: line.stockInId ?? id,
    stockInNo: line.stockInNo ?? document.stockInNo,
    type: line.type ?? type,
  })
  const kept = useKeptWork<Work>(
    async () => {
      const [lines, detail] = await Promise.all([service.getStockInPendingWork({ id }), service.queryPendingWorkDetail({ id })])
      return { lines: (lines.data ?? []).map(complete), entered: detail.data?.currentStockInDetailList ?? [] }
    },
    { lines: [], entered: [] },
  )
  const { work, change } = kept

  /** A line as it is by now: each entry changes it. */
  const lineNow = (line: StockInLine) =>
    work.data.lines.find(({ stockInDetailId }) => isSameId(stockInDetailId, line.stockInDetailId)) ?? complete(line)

  const total = computed(() => {
    const { entered } = work.data
    const quantity = sumOf(entered, line => line.currentQuantity)
    return { quantity, text: `${quantity}/${sumOf(entered, line => line.auxiliaryCurrentQuantity)}`, count: entered.length }
  })

  /** Keeps an entry. True: the panel may close. */
  const keep = (entry: StockInPendingEntry, done: () => unknown = () => {}) =>
    change(async () => {
      await service.addStockInPendingData(entry)
      toast('操作成功')
      done()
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
    // A colleague may have entered something meanwhile.
    void work.again()
    if (!(await settled(() => seenOf(work.data)))) return
    if (!total.value.quantity) return refuse('请填写需要入库的数量!')
    const lines = work.data.lines.filter(line => entriesOf(line).length)
    const body = await bodyFor(lines)
    const reply = body && (await book(() => service.submitStockInWork(body), linesIn(lines)))
    if (reply) await leaveWith(reply.msg || '操作成功', { duration: 3000, answer: true })
  })

  return {
    ...kept,
    query,
    document,
    type,
    ...typeOfReceipt(type),
    complete,
    lineNow,
    total,
    keep,
    remove,
    submit,
    busy,
  }
}

export type StockInWorkInHand = ReturnType<typeof useStockInWork>
