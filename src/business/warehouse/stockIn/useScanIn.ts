import { reactive, ref } from 'vue'
import { usePlaceChoice } from '@/components/places'
import { settled } from '@/kit/notices/settled'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { sumOf } from '@/utils/decimal'
import { emptyMaterial } from '../documents/materialForm'
import { useDocumentChoice } from '../documents/useDocumentChoice'
import { useMaterialKey } from '../documents/useMaterialKey'
import { useMaterialSearch } from '../documents/useMaterialSearch'
import { placesToFill } from '../places'
import type { OperationType, ReceiptsOfMaterial, StockInPendingLine } from '../service'
import { scanInError } from './checks'
import type { StockInEdition } from './edition'
import { batchesOf, numberedTotal, prepareLines, type StockInLine } from './pending'
import { bookWork } from './sendOrAsk'
import { useStoredBatches } from './useStoredBatches'
import { scanInRequest } from './work'

/** Puts one material away that the user has at hand, with a document that waits for it. */
export function useScanIn(edition: StockInEdition) {
  const { service } = edition
  const { renewWith } = usePage()
  const form = reactive({ ...emptyMaterial(), currentQuantity: '' as number | string })
  /** All that the document waits for, and the line with the material. */
  const lines = ref<StockInLine[]>([])
  const line = ref<StockInLine>()
  /** The quantity of the form comes from batches. */
  let isCounted = false

  const waiting = useReply<ReceiptsOfMaterial[], string>(
    async materialNo => (await service.getStockInData({ materialNo })).data,
    [],
  )
  const pending = useReply<StockInPendingLine[], string>(
    async stockInNo => (await service.getStockInPendingWorkStckInNo({ stockInNo })).data,
    [],
    found => {
      lines.value = prepareLines(found)
      line.value = lines.value.find(({ materialNo }) => materialNo === form.materialNo)
      if (!line.value) return void toast('暂无数据')
      const total = numberedTotal(line.value)
      isCounted = total !== 0
      if (total) form.currentQuantity = total
    },
  )
  const batches = useStoredBatches(
    edition,
    async () => line.value && (await service.getStockInPendingWork({ id: line.value.stockInId })).data,
    () => line.value && { id: line.value.stockInId, stockInNo: form.orderNoCode },
    changed => {
      if (changed !== line.value) return
      isCounted = true
      form.currentQuantity = sumOf(batchesOf(changed), ({ quantity }) => quantity)
    },
  )

  /** Lines and batches belong to one document and one material: they must not pass for those of the next. */
  function forgetLines() {
    pending.reset()
    lines.value = []
    line.value = undefined
    if (isCounted) form.currentQuantity = ''
    isCounted = false
  }
  const choice = useDocumentChoice(
    form,
    () => waiting.value.value.map(({ stockNoList: numbers, ...kind }) => ({ ...kind, numbers })),
    from => {
      forgetLines()
      if (from === 'orderNoCode') void pending.ask(form.orderNoCode)
    },
  )

  const search = useMaterialSearch(
    service,
    form,
    ({ itemCode }) => {
      if (!itemCode) return
      if (itemCode !== line.value?.materialNo) {
        forgetLines()
        Object.assign(form, { currentQuantity: '', orderTypeName: '', orderTypeCode: '', orderNoName: '', orderNoCode: '' })
      }
      void waiting.ask(itemCode)
    },
    true,
  )
  const place = usePlaceChoice(() => form, { ...placesToFill(service), find: edition.findPlace })

  const addBatchNum = () => (line.value ? batches.addBatchNum(line.value) : toast('请先选择单据类型和单据编号'))

  /** The line with what the form says of it. */
  const workLine = (): StockInLine => ({ ...line.value!, ...form })

  const { run: createStockInWork, busy } = useSubmit(
    async (operationType: OperationType) => {
      // What is still looked up belongs to the work.
      if (!(await settled(() => [form, line.value]))) return
      const work = workLine()
      const all = lines.value.map(entry => (entry.stockInDetailId === work.stockInDetailId ? work : entry))
      const fault =
        (operationType === 'confirmed' && scanInError(line.value ? all : [work])) ||
        (!form.orderNoCode && '单据类型|单据编号不能为空') ||
        (!form.materialNo && '请先扫码获取物料编码') ||
        (!line.value && '暂无数据')
      if (fault) return toast(fault, { duration: 2500 })
      if (await bookWork(service, scanInRequest(work, operationType))) await renewWith('入库成功', edition.next)
    },
    [pending, batches.stored],
  )

  useMaterialKey(form, place, search.scanEvent, search.scanEvent, () => !busy.value)

  return { search, form, line, choice, place, batches, addBatchNum, createStockInWork, busy }
}
