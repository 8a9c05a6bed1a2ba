import { ref, type Ref } from 'vue'
import { showError } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { useReply } from '@/kit/reply'
import { actionQueueOf } from '@/kit/actionQueue'
import { isAlike } from '@/kit/mergeForm'
import { decimal } from '@/utils/decimal'
import { deepClone } from '@/utils/tool'
import type { MaterialForm } from '../documents/materialForm'
import { useDocumentChoice } from '../documents/useDocumentChoice'
import type { DocumentsOfMaterial, InventoryService, OperationType, StockOutBatchEntry, StockOutWorkLine } from '../service'
import { stockOutTypeInfo } from './stockOutTypes'
import { batchTotal, buildStockOutWorkRequest, prepareLine } from './work'

interface IssueOptions {
  service: InventoryService
  form: MaterialForm
  /** Sets the quantity to the total of the batches. */
  setBatchTotal: (total: number) => void
  /** Restores the quantity when the document is removed. A quantity typed over the batch total is kept. */
  resetBatchTotal: () => void
  /** Whether the user has typed a quantity other than the proposed one or the batch total. */
  isTyped: (line: StockOutWorkLine | null, hasBatches: boolean) => boolean
  /** Called after the selection of a document. The line is requested once it has finished. */
  beforeLineRequest?: () => Promise<unknown>
  /** Called with the loaded line, before its batches are totalled. */
  onLineLoaded?: (line: StockOutWorkLine) => void
}

/** Document with which the material of a form is issued, with its line and the issued batches. */
export function useIssueDocument({
  service,
  form,
  setBatchTotal,
  resetBatchTotal,
  isTyped,
  beforeLineRequest,
  onLineLoaded,
}: IssueOptions) {
  const batches: Ref<StockOutBatchEntry[]> = ref([])
  /** Batches before any change by the user. */
  let initialBatches: StockOutBatchEntry[] = []

  const documents = useReply<Required<DocumentsOfMaterial>[], string>(async materialNo => {
    const { data } = await service.getStockOutData({ materialNo })
    return data?.map(kind => ({ ...kind, typeName: kind.typeName || stockOutTypeInfo(kind.type).title }))
  }, [])
  const line = useReply<StockOutWorkLine | null, { stockOutNo: string; materialNo: string }>(
    async ({ stockOutNo, materialNo }) => {
      const { data } = await service.queryWorkInfo({ stockOutNo })
      const lineOfMaterial = data?.stockOutWorkDetailVoList?.find(entry => entry.materialNo === materialNo)
      if (!lineOfMaterial) showError('暂无数据')
      return lineOfMaterial && prepareLine(lineOfMaterial)
    },
    null,
    loadedLine => {
      // The loaded line itself stays unchanged.
      const editedLine = deepClone(loadedLine)
      const wasQuantityTyped = isTyped(null, false)
      onLineLoaded?.(editedLine)
      const { stockOutWorkDetailBatchVoList, temporaryStorageStockOutQuantity = 0 } = editedLine
      batches.value = stockOutWorkDetailBatchVoList
      initialBatches = deepClone(wasQuantityTyped ? loadedLine.stockOutWorkDetailBatchVoList : batches.value)
      // Quantity saved in an earlier session. It replaces a quantity typed by the user only if it comes from batches.
      const savedQuantity = batchTotal(batches.value) || Number(temporaryStorageStockOutQuantity)
      if (savedQuantity && (batches.value.length || !wasQuantityTyped)) setBatchTotal(savedQuantity)
    },
  )

  let isSaved = false
  useUnsaved(() => !isSaved && (!isAlike(batches.value, initialBatches) || isTyped(line.data, batches.value.length > 0)))

  /** Clears the line and its batches. They must not be issued with another document or material. */
  function resetLine() {
    line.reset()
    resetBatchTotal()
    batches.value = []
    initialBatches = []
  }

  function resetDocument() {
    resetLine()
    documents.reset()
    choice.clear('orderTypeCode')
  }

  const choice = useDocumentChoice({
    form,
    pendingDocuments: documents,
    numbersOf: ({ stockOutNoList }) => stockOutNoList,
    onChange(from) {
      const queue = actionQueueOf(form)
      queue.dropEntries()
      resetLine()
      if (from !== 'orderNoCode') return
      const { orderNoCode: stockOutNo, materialNo } = form
      const preparation = beforeLineRequest?.()
      // Codes scanned from now on belong to this document.
      void queue.switchBasis('单据', async () => {
        await preparation
        return form.orderNoCode === stockOutNo && line.ask({ stockOutNo, materialNo })
      })
    },
  })

  /** Whether the quantity of the batch was typed by the user. */
  const isQuantityTyped = ({ orderNum, quantity }: StockOutBatchEntry) =>
    !initialBatches.some(batch => batch.orderNum === orderNum && decimal(batch.quantity).eq(decimal(quantity)))

  /** Message if the document, the material or the line is missing, without which nothing can be sent. */
  function missingText() {
    if (!form.orderNoCode) return '单据类型|单据编号不能为空，请修改！'
    if (!form.materialNo) return '请先扫码获取物料编码'
    return line.data ? undefined : '暂无数据'
  }

  /** Request body for a single line. The service expects the id of the line in place of the document id. */
  const request = (issuedLine: StockOutWorkLine, operationType: OperationType) =>
    buildStockOutWorkRequest({ id: issuedLine.id, stockOutNo: form.orderNoCode }, [issuedLine], operationType)

  /** To be called once the entries are saved. */
  const markSaved = () => (isSaved = true)

  return { batches, isQuantityTyped, setBatchTotal, documents, line, choice, resetDocument, missingText, request, markSaved }
}

export type IssueDocument = ReturnType<typeof useIssueDocument>
