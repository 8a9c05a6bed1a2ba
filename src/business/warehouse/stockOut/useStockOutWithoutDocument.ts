import { reactive, ref } from 'vue'
import { usePlaceChoice } from '@/components/places'
import { useBooking } from '@/kit/booking'
import { scanCode } from '@/kit/device'
import { settled } from '@/kit/notices/settled'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { turnsOf } from '@/kit/turns'
import { decimal } from '@/utils/decimal'
import { readScan } from '@/utils/readScan'
import { firstFailure, type Rule } from '@/utils/rules'
import { emptyMaterial, type MaterialForm } from '../documents/materialForm'
import { useMaterialKey } from '../documents/useMaterialKey'
import { checkArrivalQuantity, checkAuxiliaryQuantity, convertNum } from '../moves/batchQuantities'
import type { MoveLine } from '../moves/move'
import { quantityRules } from '../moves/rules'
import { placeLookups, placeOfStock } from '../places'
import type { OperationType, StockMoveMaterial, StockOutWorkLine } from '../service'
import { issuedLineFault } from './checks'
import { useIssueBatches } from './useIssueBatches'
import { useIssueDocument } from './useIssueDocument'
import { batchEntry, putBatchOnLine } from './work'
import type { ScanOutEdition } from './scanOut'

const freeRules: Rule<MaterialForm>[] = [
  [form => !form.factoryCode, '厂别不能为空'],
  [form => !form.warehouseCode, '仓库不能为空'],
]
const issueRules = quantityRules('出库数量')

/** Issues a batch that the user has at hand: by itself, or against a document that asks for its material. */
export function useStockOutWithoutDocument(edition: ScanOutEdition) {
  const { service } = edition
  const { openForResult, renewWith } = usePage()
  const batchNo = ref('')
  const form = reactive(emptyMaterial())
  /** How much there is of the batch, and how much of it leaves. */
  const stock = ref<MoveLine>()
  /** What was to leave before a document counted it. */
  let own: Partial<MoveLine> | undefined
  function count(sum: number | '') {
    if (!stock.value) return
    const { coefficient, auxiliaryUnitMeasure, moveQuantity, auxiliaryMoveQuantity } = stock.value
    if (sum === '') {
      Object.assign(stock.value, own)
      own = undefined
      return
    }
    own ??= { moveQuantity, auxiliaryMoveQuantity }
    stock.value.moveQuantity = sum
    stock.value.auxiliaryMoveQuantity = convertNum(coefficient, sum, 'ride', auxiliaryUnitMeasure) || ''
  }
  /** Where the batch in hand was to leave from when its document was chosen; a label may still be looked up then. */
  let from = placeOfStock(form)
  function rememberPlace() {
    from = placeOfStock(form)
    return turnsOf(form).add(
      async () => placeOfStock(form),
      place => void (from = place),
    )
  }
  /** The batch in hand leaves with those that the document has already. */
  function addBatchInHand(line: StockOutWorkLine) {
    const { batchNo: number, availableQuantity, moveQuantity: quantity } = stock.value!
    const batch = { ...from, batchNo: number, availableQuantity: availableQuantity ?? undefined, quantity }
    if (number) putBatchOnLine(line, batchEntry(line, batch))
  }
  const document = useIssueDocument(service, form, count, addBatchInHand, rememberPlace)
  const batches = useIssueBatches(edition, form, document)
  const place = usePlaceChoice(() => form, { ...placeLookups(service), find: edition.findPlace })

  /** All there is of a batch is proposed. What was chosen for the one before goes. */
  function take(found: StockMoveMaterial) {
    const { materialNo, modelName = '', modelSpec = '', factoryCode, factoryName, warehouseCode, warehouseName } = found
    document.forgetDocument()
    Object.assign(form, emptyMaterial(), {
      materialNo,
      modelName,
      modelSpec,
      factoryCode,
      factoryName,
      warehouseCode,
      warehouseName,
    })
    stock.value = {
      ...found,
      row_id: '',
      moveQuantity: found.availableQuantity ?? '',
      auxiliaryMoveQuantity: found.auxiliaryStockQuantity ?? '',
    }
    batchNo.value = found.batchNo ?? ''
    void document.documents.ask(materialNo)
  }

  const found = useReply(
    async ({ number }: { number: string; leave: () => void }) => (await service.queryltemByShelf({ batchNo: number })).data,
    null,
    (material, { leave }) => {
      leave()
      take(material)
    },
  )
  async function searchEvent() {
    const number = batchNo.value.trim()
    if (!number) return
    await turnsOf(form).turn('批次', leave => found.ask({ number, leave }))
    if (found.state === 'asked' || found.data) return
    if (found.state === 'answered') toast('暂无数据')
    // What stands in the field is what leaves.
    if (stock.value) batchNo.value = stock.value.batchNo ?? ''
  }
  async function scanEvent(scanned?: string) {
    const code = scanned ?? (await scanCode())
    if (!code) return
    const label = readScan(code)
    batchNo.value = String((label.kind === 'record' && label.record.batchNo) || code)
    await searchEvent()
  }

  async function chooseItem() {
    const item = { outFactoryCode: form.factoryCode, outWarehouseCode: form.warehouseCode }
    const chosen = await openForResult<StockMoveMaterial[]>('handleDataItem', '../stockMove/selectItem', { item, only: 1 })
    if (!chosen?.length) return
    found.reset()
    turnsOf(form).leave()
    take(chosen[0])
  }

  /** A quantity was typed: gives what is wrong with it, or fills in the other one. */
  function typed(field: 'moveQuantity' | 'auxiliaryMoveQuantity') {
    const line = stock.value!
    const fault = field === 'moveQuantity' ? checkArrivalQuantity(line, issueRules) : checkAuxiliaryQuantity(line)
    if (fault) line[field] = ''
    return fault
  }

  let aimedAt: MoveLine | undefined
  /** Remembers what the user sees while the finger comes down on a button. */
  const aim = () => (aimedAt = stock.value && { ...stock.value })

  /** The tap that sends also leaves the field before it: a quantity that only changed then was seen by nobody. */
  function isUnseen() {
    const now = stock.value!
    const { moveQuantity, auxiliaryMoveQuantity } = aimedAt ?? now
    aimedAt = undefined
    // Those of the batches are typed and seen: these two only follow.
    if (batches.batches.value.length) return false
    return !decimal(moveQuantity).eq(decimal(now.moveQuantity)) || (!!auxiliaryMoveQuantity && !now.auxiliaryMoveQuantity)
  }

  /** What the form says of the batch. The ids of its stock record are not those of a document's line. */
  function record() {
    const { batchNo: number, moveQuantity, auxiliaryMoveQuantity, availableQuantity, auxiliaryStockQuantity } = stock.value!
    const { unitMeasure, auxiliaryUnitMeasure, coefficient, fixedUnit } = stock.value!
    return {
      ...form,
      batchNo: number,
      currentQuantity: moveQuantity,
      auxiliaryQuantity: auxiliaryMoveQuantity,
      availableQuantity,
      auxiliaryStockQuantity,
      unitMeasure,
      auxiliaryUnitMeasure,
      coefficient,
      fixedUnit,
    }
  }

  function issued(): StockOutWorkLine {
    const { currentQuantity, ...known } = record()
    return { ...batches.issued(), ...known, temporaryStorageStockOutQuantity: currentQuantity }
  }

  const book = useBooking()
  const { run: post, busy } = useSubmit(
    async (operationType?: OperationType) => {
      // What is still looked up belongs to the work.
      if (!(await settled(() => [form, stock.value, document.batches.value]))) return
      if (isUnseen()) return toast('出库数量有变动，请核对')
      const request = operationType && document.request(issued(), operationType)
      const fault = request
        ? batches.fault() ||
          (operationType === 'confirmed' && issuedLineFault(request.stockOutWorkDetailCommandList[0])) ||
          document.missing()
        : (firstFailure(freeRules, form) ?? firstFailure(issueRules, stock.value!))
      if (fault) return toast(fault, { duration: 2500 })
      if (await book(() => (request ? service.stockOutWork(request) : service.stockOrderOutWork(record()))))
        await renewWith('出库成功', edition.next)
    },
    [document.line],
  )

  const batch = (code: string) => (form.orderNoCode ? batches.scan(code) : scanEvent(code))
  useMaterialKey({ form, place, batch, code: scanEvent, isBusy: () => busy.value })

  return { batchNo, form, stock, document, batches, place, searchEvent, scanEvent, chooseItem, typed, aim, post, busy }
}
