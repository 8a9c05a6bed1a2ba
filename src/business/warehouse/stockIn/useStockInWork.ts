import { computed, reactive, ref } from 'vue'
import { emptyPlace } from '@/components/places'
import { askUser } from '@/kit/notices/dialog'
import { settled } from '@/kit/notices/settled'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { typeOfReceipt } from '../documents/stockInTypes'
import { placeOfStock } from '../places'
import type { OperationType, StockInDocument, StockInPendingLine, StockInType } from '../service'
import { workFormError } from './checks'
import type { GoodsToPlace, StockInEdition } from './edition'
import { batchesOf, prepareLines, type StockInLine } from './pending'
import { useStockInSubmit } from './useStockInSubmit'
import { useStoredBatches } from './useStoredBatches'
import { workFormRequest } from './work'

/** The goods of one document that are being put away. */
export function useStockInWork(edition: StockInEdition) {
  const { service } = edition
  const { query, goBack, leaveWith } = usePage<{ item: StockInDocument; type: StockInType; holderCode: string }>()
  const { item, type, holderCode } = query
  const lines = ref<StockInLine[]>([])
  /** Proposed for all lines at once. */
  const header = reactive<GoodsToPlace>(emptyPlace())

  const load = async () =>
    (holderCode ? await service.scanStockInPendingWork({ holderCode }) : await service.getStockInPendingWork({ id: item!.id }))
      .data
  const work = useReply<StockInPendingLine[]>(load, [], found => (lines.value = prepareLines(found, edition.keepsPlace)))
  void work.ask()
  const batches = useStoredBatches(edition, load, () => item)

  const { run: batchVolution } = useSubmit(async () => {
    // A place that is still looked up comes first, wherever it belongs.
    if (await settled()) for (const line of lines.value) Object.assign(line, placeOfStock(header))
  })

  const mayDelete = computed(() => lines.value.length > 1 || edition.offersLast)
  const { run: clickBatch, busy: lineLeaves } = useSubmit(async (line: StockInLine) => {
    if (lines.value.length === 1) return toast('至少保留一个物料')
    if (!(await askUser('此操作将删除选中的数据，是否继续？'))) return
    const { stockInDetailId } = line
    lines.value = lines.value.filter(entry => entry.stockInDetailId !== stockInDetailId)
    if (edition.isStored(line))
      await service.deleteStockInWork({ stockInDetailId, batchNoStockIds: batchesOf(line).map(({ id }) => id) })
    toast('删除成功', { icon: 'success' })
  })

  const submit = useStockInSubmit(service)
  const { run: createStockInWork, busy } = useSubmit(
    async (operationType: OperationType) => {
      // A place that is still looked up belongs to the work.
      if (!(await settled(() => lines.value))) return
      if (!lines.value.length) return toast('暂无数据')
      const request = workFormRequest(item?.id ?? lines.value[0].stockInId, lines.value, operationType)
      const fault = workFormError(lines.value, request)
      if (fault) return toast(fault, { duration: 4000 })
      const booked = await submit(request)
      if (!booked) return
      if (edition.thanks) await leaveWith(edition.thanks(booked.msg), { event: 'back' })
      else await goBack('back')
    },
    [work, batches.stored],
  )

  return {
    title: typeOfReceipt(type).title,
    type,
    header,
    lines,
    work,
    batches,
    batchVolution,
    mayDelete,
    clickBatch,
    lineLeaves,
    createStockInWork,
    busy,
  }
}

export type StockInWorkInHand = ReturnType<typeof useStockInWork>
