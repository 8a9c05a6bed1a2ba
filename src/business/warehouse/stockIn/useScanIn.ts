import { computed, reactive, ref, toRef } from 'vue'
import { emptyPlace, usePlaceChoice } from '@/components/places'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { storedNumber } from '@/utils/decimal'
import { emptyMaterial } from '../documents/materialForm'
import { stockInTypeInfo } from '../documents/stockInTypes'
import { useDocumentChoice } from '../documents/useDocumentChoice'
import { useMaterialKey } from '../documents/useMaterialKey'
import { useMaterialSearch } from '../documents/useMaterialSearch'
import { placeOfStock, placesToFill } from '../places'
import type { OperationType, ReceiptsOfMaterial, StockInPendingLine } from '../service'
import type { StockInEdition } from './edition'
import { batchesOf, batchTotal, prepareAtDocumentPlace, updateBatches, type StockInLine } from './pending'
import { useStockInSubmit } from './useStockInSubmit'
import { useStoredBatches } from './useStoredBatches'
import { scanInRequest } from './work'

/** Adds the title of a document type if the service leaves it out. */
const withTitle = (kind: ReceiptsOfMaterial) => ({ ...kind, typeName: kind.typeName || stockInTypeInfo(kind.type).title })

/** State of the page that puts away a scanned material with a document that is waiting for it. */
export function useScanIn(edition: StockInEdition) {
  const { service } = edition
  const { toastAndReplacePage, onShow } = usePage()
  /** `currentQuantity` applies to goods without batch numbers. For others, the total of the batches is used. */
  const form = reactive({ ...emptyMaterial(), currentQuantity: '' as number | string })
  /** Whether the place in the form comes from the document line, and was not selected by the user. */
  let isPlaceOfLine = false
  /** Quantity that was saved for the line in an earlier session. */
  let quantityOfLine: typeof form.currentQuantity = ''
  const isTyped = () => !!form.currentQuantity && form.currentQuantity !== quantityOfLine
  let isSaved = false
  // A material search alone is not worth a warning, and the batches are stored by the service already.
  useUnsaved(() => !isSaved && (isTyped() || (!!form.warehouseCode && !isPlaceOfLine)))
  /** All pending lines of the document. */
  const lines = ref<StockInLine[]>([])
  /** Line of the scanned material. */
  const line = ref<StockInLine>()
  const batchQuantity = computed(() => (line.value?.isCounted ? batchTotal(line.value) : undefined))

  const pendingDocuments = useReply<ReturnType<typeof withTitle>[], string>(
    async materialNo => (await service.getStockInData({ materialNo })).data?.map(withTitle),
    [],
  )
  const pendingWork = useReply<StockInPendingLine[], string>(
    async stockInNo => (await service.getStockInPendingWorkStckInNo({ stockInNo })).data,
    [],
    pendingLines => {
      lines.value = prepareAtDocumentPlace(pendingLines).map(entry => ({
        ...entry,
        stockInNo: entry.stockInNo || form.orderNoCode,
      }))
      line.value = lines.value.find(({ materialNo }) => materialNo === form.materialNo)
      if (!line.value) return showError('暂无数据')
      // Without stored batches, the quantity of the line is not a saved one, but what is still pending.
      if (!form.currentQuantity && !line.value.isCounted && batchesOf(line.value).length)
        form.currentQuantity = quantityOfLine = storedNumber(line.value.currentQuantity) || ''
      const place = placeOfStock(line.value)
      if (form.warehouseCode || (form.factoryCode && form.factoryCode !== place.factoryCode)) return
      Object.assign(form, place)
      isPlaceOfLine = true
    },
  )
  const storedLines = useReply<StockInPendingLine[]>(
    async () => line.value && (await service.getStockInPendingWork({ id: line.value.stockInId })).data,
    [],
    result => line.value && updateBatches(line.value, result),
  )
  // The batches may have changed even if the user left their page without "确定": a save whose answer was lost can have succeeded.
  onShow(() => void (line.value && storedLines.ask()))
  const batches = useStoredBatches(edition, storedLines, () => [line.value])

  /** Clears the lines and batches. They must not be booked with another document or material. */
  function resetLines() {
    pendingWork.reset()
    storedLines.reset()
    lines.value = []
    line.value = undefined
    if (isPlaceOfLine) Object.assign(form, emptyPlace())
    isPlaceOfLine = false
    if (!isTyped()) form.currentQuantity = ''
    quantityOfLine = ''
  }
  const choice = useDocumentChoice({
    form,
    pendingDocuments,
    numbersOf: ({ stockNoList }) => stockNoList ?? [],
    onChange(from) {
      resetLines()
      if (from === 'orderNoCode') void pendingWork.ask(form.orderNoCode)
    },
  })

  const search = useMaterialSearch({
    service,
    form,
    quantity: toRef(form, 'currentQuantity'),
    onResult({ itemCode }, isOther) {
      if (!itemCode) return
      if (isOther) {
        resetLines()
        choice.clear('orderTypeCode')
      }
      void pendingDocuments.ask(itemCode)
    },
  })
  const place = usePlaceChoice(
    () => form,
    { ...placesToFill(service), find: edition.findPlace },
    {
      onChange: () => (isPlaceOfLine = false),
    },
  )

  async function openBatches() {
    if (!form.orderNoCode) return showError('请先选择单据类型和单据编号')
    if (!line.value) await pendingWork.reload()
    if (line.value) await batches.openBatches(line.value)
  }

  const submit = useStockInSubmit(service)
  const { run: saveWork, busy } = useSubmit(
    async (operationType: OperationType) => {
      // The results of running lookups belong to the request.
      if (!(await waitForLookups(() => [form, line.value]))) return
      const currentLine: StockInLine = { ...line.value!, ...form, currentQuantity: batchQuantity.value ?? form.currentQuantity }
      const allLines = lines.value.map(entry => (entry.stockInDetailId === currentLine.stockInDetailId ? currentLine : entry))
      const lineFault = edition.scanInFault(line.value ? allLines : [currentLine], currentLine)
      const fault =
        (operationType === 'confirmed' && lineFault) ||
        (!form.orderNoCode && '单据类型|单据编号不能为空') ||
        (!form.materialNo && '请先扫码获取物料编码') ||
        (!line.value && '暂无数据')
      if (fault) return showError(fault, { duration: 2500 })
      const booking = await submit(scanInRequest(currentLine, operationType), lineFault)
      if (!booking) return
      isSaved = true
      await toastAndReplacePage(booking.operationType === 'draft' ? '保存成功' : '入库成功', edition.nextPage)
    },
    [pendingWork, storedLines],
  )

  useMaterialKey({ form, place, onBatch: search.scanEvent, onCode: search.scanEvent, isBusy: () => busy.value })

  return { search, form, batchQuantity, line, choice, place, batches, openBatches, saveWork, busy }
}
