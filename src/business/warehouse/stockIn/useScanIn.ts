import { computed, reactive, ref, toRef } from 'vue'
import { emptyPlace, usePlaceChoice } from '@/components/places'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { storedNumber } from '@/utils/decimal'
import { emptyMaterial } from '../documents/materialForm'
import { typeOfReceipt } from '../documents/stockInTypes'
import { useDocumentChoice } from '../documents/useDocumentChoice'
import { useMaterialKey } from '../documents/useMaterialKey'
import { useMaterialSearch } from '../documents/useMaterialSearch'
import { placeOfStock, placesToFill } from '../places'
import type { OperationType, ReceiptsOfMaterial, StockInPendingLine } from '../service'
import type { StockInEdition } from './edition'
import { batchesOf, batchTotal, prepareInPlace, takeBatches, type StockInLine } from './pending'
import { useStockInSubmit } from './useStockInSubmit'
import { useStoredBatches } from './useStoredBatches'
import { scanInRequest } from './work'

/** The service need not say what a kind of documents is called. */
const withTitle = (kind: ReceiptsOfMaterial) => ({ ...kind, typeName: kind.typeName || typeOfReceipt(kind.type).title })

/** Puts one material away that the user has at hand, with a document that waits for it. */
export function useScanIn(edition: StockInEdition) {
  const { service } = edition
  const { renewWith, onShow } = usePage()
  /** `currentQuantity` is that of goods without a number: batches count for themselves. */
  const form = reactive({ ...emptyMaterial(), currentQuantity: '' as number | string })
  /** Its place is where the document has the goods, and not what the user has chosen. */
  let isPlaceOfLine = false
  /** How much of them an earlier visit has kept. */
  let quantityOfLine: typeof form.currentQuantity = ''
  const isTyped = () => !!form.currentQuantity && form.currentQuantity !== quantityOfLine
  let isKept = false
  // A material that was only looked up is nothing to lose, and the service has its batches.
  useUnsaved(() => !isKept && (isTyped() || (!!form.warehouseCode && !isPlaceOfLine)))
  /** All that the document waits for, and the line with the material. */
  const lines = ref<StockInLine[]>([])
  const line = ref<StockInLine>()
  const counted = computed(() => (line.value?.isCounted ? batchTotal(line.value) : undefined))

  const waiting = useReply<ReturnType<typeof withTitle>[], string>(
    async materialNo => (await service.getStockInData({ materialNo })).data?.map(withTitle),
    [],
  )
  const pending = useReply<StockInPendingLine[], string>(
    async stockInNo => (await service.getStockInPendingWorkStckInNo({ stockInNo })).data,
    [],
    found => {
      lines.value = prepareInPlace(found).map(entry => ({ ...entry, stockInNo: entry.stockInNo || form.orderNoCode }))
      line.value = lines.value.find(({ materialNo }) => materialNo === form.materialNo)
      if (!line.value) return refuse('暂无数据')
      // Where nothing was kept, the line says how much it still waits for.
      if (!form.currentQuantity && !line.value.isCounted && batchesOf(line.value).length)
        form.currentQuantity = quantityOfLine = storedNumber(line.value.currentQuantity) || ''
      const place = placeOfStock(line.value)
      if (form.warehouseCode || (form.factoryCode && form.factoryCode !== place.factoryCode)) return
      Object.assign(form, place)
      isPlaceOfLine = true
    },
  )
  const stored = useReply<StockInPendingLine[]>(
    async () => line.value && (await service.getStockInPendingWork({ id: line.value.stockInId })).data,
    [],
    found => line.value && takeBatches(line.value, found),
  )
  // Even a user who left without "确定" may have stored something: the answer to it can have been lost.
  onShow(() => void (line.value && stored.ask()))
  const batches = useStoredBatches(edition, stored, () => [line.value])

  /** Lines and batches belong to one document and one material: they must not pass for those of the next. */
  function forgetLines() {
    pending.reset()
    stored.reset()
    lines.value = []
    line.value = undefined
    if (isPlaceOfLine) Object.assign(form, emptyPlace())
    isPlaceOfLine = false
    if (!isTyped()) form.currentQuantity = ''
    quantityOfLine = ''
  }
  const choice = useDocumentChoice({
    form,
    waiting,
    numbersOf: ({ stockNoList }) => stockNoList ?? [],
    changed(from) {
      forgetLines()
      if (from === 'orderNoCode') void pending.ask(form.orderNoCode)
    },
  })

  const search = useMaterialSearch({
    service,
    form,
    quantity: toRef(form, 'currentQuantity'),
    taken({ itemCode }, isOther) {
      if (!itemCode) return
      if (isOther) {
        forgetLines()
        choice.clear('orderTypeCode')
      }
      void waiting.ask(itemCode)
    },
  })
  const place = usePlaceChoice(
    () => form,
    { ...placesToFill(service), find: edition.findPlace },
    {
      changed: () => (isPlaceOfLine = false),
    },
  )

  async function openBatches() {
    if (!form.orderNoCode) return refuse('请先选择单据类型和单据编号')
    if (!line.value) await pending.again()
    if (line.value) await batches.openBatches(line.value)
  }

  const submit = useStockInSubmit(service)
  const { run: createStockInWork, busy } = useSubmit(
    async (operationType: OperationType) => {
      // What is still looked up belongs to the work.
      if (!(await settled(() => [form, line.value]))) return
      const work: StockInLine = { ...line.value!, ...form, currentQuantity: counted.value ?? form.currentQuantity }
      const all = lines.value.map(entry => (entry.stockInDetailId === work.stockInDetailId ? work : entry))
      const openFault = edition.scanInFault(line.value ? all : [work], work)
      const fault =
        (operationType === 'confirmed' && openFault) ||
        (!form.orderNoCode && '单据类型|单据编号不能为空') ||
        (!form.materialNo && '请先扫码获取物料编码') ||
        (!line.value && '暂无数据')
      if (fault) return refuse(fault, { duration: 2500 })
      const booked = await submit(scanInRequest(work, operationType), openFault)
      if (!booked) return
      isKept = true
      await renewWith(booked.operationType === 'draft' ? '保存成功' : '入库成功', edition.next)
    },
    [pending, stored],
  )

  useMaterialKey({ form, place, batch: search.scanEvent, code: search.scanEvent, isBusy: () => busy.value })

  return { search, form, counted, line, choice, place, batches, openBatches, createStockInWork, busy }
}
