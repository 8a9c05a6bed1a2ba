import { reactive, ref } from 'vue'
import { usePlaceChoice } from '@/components/places'
import { settled } from '@/kit/notices/settled'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { emptyMaterial } from '../documents/materialForm'
import { useDocumentChoice } from '../documents/useDocumentChoice'
import { useMaterialKey } from '../documents/useMaterialKey'
import { useMaterialSearch } from '../documents/useMaterialSearch'
import { placesToFill } from '../places'
import type { OperationType, ReceiptsOfMaterial, StockInPendingLine } from '../service'
import { scanInError } from './checks'
import type { StockInEdition } from './edition'
import { batchTotal, prepareLines, type StockInLine } from './pending'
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
  /** Without batches, what was typed stays. */
  function count(now: StockInLine) {
    const total = now.showBactchNo ? batchTotal(now) : 0
    if (total || isCounted) form.currentQuantity = total || ''
    isCounted = total !== 0
  }

  const waiting = useReply<ReceiptsOfMaterial[], string>(
    async materialNo => (await service.getStockInData({ materialNo })).data,
    [],
  )
  const pending = useReply<StockInPendingLine[], string>(
    async stockInNo => (await service.getStockInPendingWorkStckInNo({ stockInNo })).data,
    [],
    found => {
      // What has no batches stays where the document wants it.
      lines.value = prepareLines(found, true)
      line.value = lines.value.find(({ materialNo }) => materialNo === form.materialNo)
      if (!line.value) return void toast('暂无数据')
      count(line.value)
    },
  )
  const batches = useStoredBatches(
    edition,
    async () => line.value && (await service.getStockInPendingWork({ id: line.value.stockInId })).data,
    () => line.value && { id: line.value.stockInId, stockInNo: form.orderNoCode },
    changed => changed === line.value && count(changed),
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
    waiting,
    ({ stockNoList }) => stockNoList,
    from => {
      forgetLines()
      if (from === 'orderNoCode') void pending.ask(form.orderNoCode)
    },
  )

  const search = useMaterialSearch(
    service,
    form,
    ({ itemCode }, isOther) => {
      if (!itemCode) return
      if (isOther) {
        forgetLines()
        Object.assign(form, { currentQuantity: '', orderTypeName: '', orderTypeCode: '', orderNoName: '', orderNoCode: '' })
      }
      void waiting.ask(itemCode)
    },
    true,
  )
  const place = usePlaceChoice(() => form, { ...placesToFill(service), find: edition.findPlace })

  async function addBatchNum() {
    if (!form.orderNoCode) return toast('请先选择单据类型和单据编号')
    if (!line.value) await pending.again()
    if (line.value) await batches.addBatchNum(line.value)
  }

  /** The line with what the form says of it. */
  const workLine = (): StockInLine => ({ ...line.value!, ...form })

  const { run: createStockInWork, busy } = useSubmit(
    async (operationType: OperationType) => {
      // What is still looked up belongs to the work.
      if (!(await settled(() => [form, line.value]))) return
      const work = workLine()
      const all = lines.value.map(entry => (entry.stockInDetailId === work.stockInDetailId ? work : entry))
      const openFault = scanInError(line.value ? all : [work])
      const fault =
        (operationType === 'confirmed' && openFault) ||
        (!form.orderNoCode && '单据类型|单据编号不能为空') ||
        (!form.materialNo && '请先扫码获取物料编码') ||
        (!line.value && '暂无数据')
      if (fault) return toast(fault, { duration: 2500 })
      if (await bookWork(service, scanInRequest(work, operationType), openFault)) await renewWith('入库成功', edition.next)
    },
    [pending, batches.stored],
  )

  useMaterialKey(form, place, search.scanEvent, search.scanEvent, () => !busy.value)

  return { search, form, line, choice, place, batches, addBatchNum, createStockInWork, busy }
}
