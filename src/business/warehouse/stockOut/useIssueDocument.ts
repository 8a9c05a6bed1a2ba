import { ref, type Ref } from 'vue'
import { refuse } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { useReply } from '@/kit/reply'
import { turnsOf } from '@/kit/turns'
import { isAlike } from '@/kit/typed'
import { decimal } from '@/utils/decimal'
import { deepClone } from '@/utils/tool'
import type { MaterialForm } from '../documents/materialForm'
import { useDocumentChoice } from '../documents/useDocumentChoice'
import type { DocumentsOfMaterial, InventoryService, OperationType, StockOutBatchEntry, StockOutWorkLine } from '../service'
import { typeOfDocument } from './stockOutTypes'
import { batchTotal, buildStockOutWorkRequest, prepareLine } from './work'

interface Issue {
  service: InventoryService
  form: MaterialForm
  /** Takes what the batches give together. */
  count: (sum: number) => void
  /** The document goes, and with it what its batches gave. What was typed over that stays. */
  uncount: () => void
  /** Whether another quantity was typed than the one that the page has proposed, or that its batches give. */
  isTyped: (line: StockOutWorkLine | null, hasBatches: boolean) => boolean
  /** A document was chosen: its line is asked for when this has ended. */
  beforeLine?: () => Promise<unknown>
  /** Hears of the line before its batches are counted. */
  lineFound?: (line: StockOutWorkLine) => void
}

/** The document against which the material of a form is issued, its line, and the batches that leave. */
export function useIssueDocument({ service, form, count, uncount, isTyped, beforeLine, lineFound }: Issue) {
  const batches: Ref<StockOutBatchEntry[]> = ref([])
  /** As they stood there before the user did anything. */
  let untouched: StockOutBatchEntry[] = []

  const documents = useReply<Required<DocumentsOfMaterial>[], string>(async materialNo => {
    const { data } = await service.getStockOutData({ materialNo })
    return data?.map(kind => ({ ...kind, typeName: kind.typeName || typeOfDocument(kind.type).title }))
  }, [])
  const line = useReply<StockOutWorkLine | null, { stockOutNo: string; materialNo: string }>(
    async ({ stockOutNo, materialNo }) => {
      const { data } = await service.queryWorkInfo({ stockOutNo })
      const wanted = data?.stockOutWorkDetailVoList?.find(entry => entry.materialNo === materialNo)
      if (!wanted) refuse('暂无数据')
      return wanted && prepareLine(wanted)
    },
    null,
    loaded => {
      // It stays as the service has it.
      const entered = deepClone(loaded)
      const wasTyped = isTyped(null, false)
      lineFound?.(entered)
      const { stockOutWorkDetailBatchVoList, temporaryStorageStockOutQuantity = 0 } = entered
      batches.value = stockOutWorkDetailBatchVoList
      untouched = deepClone(wasTyped ? loaded.stockOutWorkDetailBatchVoList : batches.value)
      // What an earlier visit kept. A quantity that he has typed himself gives way to batches alone.
      const kept = batchTotal(batches.value) || Number(temporaryStorageStockOutQuantity)
      if (kept && (batches.value.length || !wasTyped)) count(kept)
    },
  )

  let isKept = false
  useUnsaved(() => !isKept && (!isAlike(batches.value, untouched) || isTyped(line.data, batches.value.length > 0)))

  /** Lines and batches belong to one document and one material: they must not pass for those of the next. */
  function forgetLine() {
    line.reset()
    uncount()
    batches.value = []
    untouched = []
  }

  function forgetDocument() {
    forgetLine()
    documents.reset()
    choice.clear('orderTypeCode')
  }

  const choice = useDocumentChoice({
    form,
    waiting: documents,
    numbersOf: ({ stockOutNoList }) => stockOutNoList,
    changed(from) {
      const turns = turnsOf(form)
      turns.leave()
      forgetLine()
      if (from !== 'orderNoCode') return
      const { orderNoCode: stockOutNo, materialNo } = form
      const ready = beforeLine?.()
      // What is scanned from now on is for this document.
      void turns.turn('单据', async () => {
        await ready
        return form.orderNoCode === stockOutNo && line.ask({ stockOutNo, materialNo })
      })
    },
  })

  /** Whether the user has said how much leaves of the batch. */
  const isOwn = ({ orderNum, quantity }: StockOutBatchEntry) =>
    !untouched.some(batch => batch.orderNum === orderNum && decimal(batch.quantity).eq(decimal(quantity)))

  /** Nothing can be sent without the line of a document. */
  function missing() {
    if (!form.orderNoCode) return '单据类型|单据编号不能为空，请修改！'
    if (!form.materialNo) return '请先扫码获取物料编码'
    return line.data ? undefined : '暂无数据'
  }

  /** The service knows the work of a single line by the id of that line. */
  const request = (issued: StockOutWorkLine, operationType: OperationType) =>
    buildStockOutWorkRequest({ id: issued.id, stockOutNo: form.orderNoCode }, [issued], operationType)

  /** The service has what was entered. */
  const wasKept = () => (isKept = true)

  return { batches, isOwn, count, documents, line, choice, forgetDocument, missing, request, wasKept }
}

export type IssueDocument = ReturnType<typeof useIssueDocument>
