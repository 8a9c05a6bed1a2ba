import { reactive, ref } from 'vue'
import { usePlaceChoice } from '@/components/places'
import { useBooking } from '@/kit/booking'
import { scanCode } from '@/kit/device'
import { askUser } from '@/kit/notices/dialog'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { turnsOf } from '@/kit/turns'
import { decimal } from '@/utils/decimal'
import { readScan } from '@/utils/readScan'
import { firstFailure, type Rule } from '@/utils/rules'
import { stockToMove } from '../links'
import { emptyMaterial, type MaterialForm } from '../documents/materialForm'
import { useMaterialKey } from '../documents/useMaterialKey'
import { placeLookups, placeOfStock } from '../places'
import type { IssuedRecord, OperationType, StockMoveMaterial, StockOutWorkLine } from '../service'
import { scanOutLineFault } from './checks'
import { issuedRecord, issueRules, useBatchInHand } from './useBatchInHand'
import { useIssueBatches } from './useIssueBatches'
import { useIssueDocument } from './useIssueDocument'
import { useStockOutSubmit } from './useStockOutSubmit'
import { batchEntry, identify, isSameStock, putBatchOnLine, raiseStock } from './work'
import type { ScanOutEdition } from './scanOut'

const freeRules: Rule<MaterialForm>[] = [
  [form => !form.factoryCode, '厂别不能为空'],
  [form => !form.warehouseCode, '仓库不能为空'],
]

/** Issues a batch that the user has at hand: by itself, or against a document that asks for its material. */
export function useStockOutWithoutDocument(edition: ScanOutEdition) {
  const { service } = edition
  const { ask, renewWith } = usePage()
  const batchNo = ref('')
  const form = reactive(emptyMaterial())
  const hand = useBatchInHand()
  const { stock } = hand

  /** Where the batch in hand was to leave from when its document was chosen; a label may still be looked up then. */
  let from = placeOfStock(form)
  function rememberPlace() {
    from = placeOfStock(form)
    return turnsOf(form).add(
      async () => placeOfStock(form),
      place => void (from = place),
    )
  }

  /** The batch in hand leaves with those that the document has already. What an earlier visit kept of it stays, unless he typed. */
  function addBatchInHand(line: StockOutWorkLine) {
    const { batchNo: number, availableQuantity, moveQuantity: quantity } = stock.value!
    const batch = { ...from, batchNo: number, availableQuantity: availableQuantity ?? undefined, quantity }
    const kept = identify(line.stockOutWorkDetailBatchVoList, batch)
    if (kept) raiseStock(kept, batch.availableQuantity)
    if (!number || (decimal(kept?.quantity).gt(0) && !hand.isTyped())) return
    putBatchOnLine(line, batchEntry(line, batch))
  }

  /** What the user has typed for the batch in hand holds for the next document, too. */
  function leaveDocument(): void {
    const leaving = document.batches.value.filter(({ quantity }) => decimal(quantity).gt(0))
    const { batchNo: number } = stock.value ?? {}
    const inHand = leaving.find(batch => number && isSameStock(batch, { ...from, batchNo: number }))
    const isAlone = leaving.every(batch => batch === inHand)
    hand.uncount(inHand && document.isOwn(inHand) ? inHand.quantity : undefined, isAlone)
  }

  const document = useIssueDocument({
    service,
    form,
    count: hand.count,
    uncount: leaveDocument,
    isTyped: hand.isTyped,
    beforeLine: rememberPlace,
    lineFound: addBatchInHand,
  })
  const batches = useIssueBatches(edition, form, document)
  const place = usePlaceChoice(() => form, { ...placeLookups(service), find: edition.findPlace })

  /** What was chosen for the batch before goes. */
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
    hand.take(found)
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
    if (found.state === 'answered') refuse('暂无数据')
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
    const chosen = await ask(stockToMove, { item, only: '1' }, '../stockMove/selectItem')
    if (!chosen?.length) return
    found.reset()
    turnsOf(form).leave()
    take(chosen[0])
  }

  /** The line of the document with what leaves of it. */
  function lineOf({ currentQuantity, ...known }: IssuedRecord): StockOutWorkLine {
    return { ...batches.issued(), ...known, temporaryStorageStockOutQuantity: currentQuantity }
  }

  const submit = useStockOutSubmit(service)
  const book = useBooking()
  const { run: post, busy } = useSubmit(
    async (operationType?: OperationType) => {
      // What is still looked up belongs to the work.
      if (!(await settled(() => [form, stock.value, document.batches.value]))) return
      if (hand.isUnseen(document.batches.value.length > 0)) return refuse('出库数量有变动，请核对')
      const record = issuedRecord(form, stock.value!)
      const request = operationType && document.request(lineOf(record), operationType)
      const fault = request
        ? batches.fault() ||
          (operationType === 'confirmed' && (scanOutLineFault(request.stockOutWorkDetailCommandList[0]) || hand.lacking())) ||
          document.missing()
        : (firstFailure(freeRules, form) ?? firstFailure(issueRules, stock.value!) ?? hand.lacking())
      if (fault) return refuse(fault, { duration: 2500 })
      const overlooked = operationType !== 'draft' && hand.overlooked()
      if (overlooked && !(await askUser(`${overlooked}，是否继续？`))) return
      const booked = request
        ? await submit(request)
        : await book(() => service.stockOrderOutWork(record), `${record.materialNo} ${record.batchNo} 出库`)
      if (!booked) return
      document.wasKept()
      await renewWith(operationType === 'draft' ? '保存成功' : '出库成功', edition.next)
    },
    [document.line],
  )

  const batch = (code: string) => (form.orderNoCode ? batches.scan(code) : scanEvent(code))
  useMaterialKey({ form, place, batch, code: scanEvent, isBusy: () => busy.value })

  return { batchNo, form, hand, document, batches, place, searchEvent, scanEvent, chooseItem, post, busy }
}
