/*
 * Issues a batch in two ways that share one reactive form and one stock line. A batch found by
 * number, by scan or in the item list goes through take, which refills both and asks for the
 * documents of its material. Calling post without an operation type sends the batch by itself;
 * with one, the request is built from the chosen document and its batches. Both ways read the
 * quantities from the stock line when they send.
 */
import { reactive, ref } from 'vue'
import { usePlaceChoice } from '@/components/places'
import { scanCode } from '@/kit/device'
import { allAnswered } from '@/kit/notices/loading'
import { openChoice } from '@/kit/notices/pickOne'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { readScan } from '@/utils/readScan'
import { firstFailure, type Rule } from '@/utils/rules'
import { checkArrivalQuantity, checkAuxiliarQuantity } from '../moves/batchQuantities'
import type { MoveLine } from '../moves/move'
import { quantityRules } from '../moves/rules'
import { placeLookups } from '../places'
import type { OperationType, StockMoveMaterial } from '../service'
import { issuedLineFault } from './checks'
import { useIssueBatches } from './useIssueBatches'
import { useIssueKey } from './useIssueKey'
import { emptyIssue, useIssueDocument, type IssueForm } from './useIssueDocument'
import type { ScanOutEdition } from './scanOut'

/**
 * A predicate that returns true marks a fault, and the text beside it is the message. Only submit
 * applies these rules; the way with a document has its own checks.
 */
const freeRules: Rule<IssueForm>[] = [
  [form => !form.factoryCode, '厂别不能为空'],
  [form => !form.warehouseCode, '仓库不能为空'],
]
const issueRules = quantityRules('出库数量')

/** Issues a batch that the user has at hand: by itself, or against a document that asks for its material. */
export function useFreeStockOut(edition: ScanOutEdition) {
  const { service } = edition
  const { openForResult, renewWith } = usePage()
  const batchNo = ref('')
  const form = reactive(emptyIssue())
  /** How much there is of the batch, and how much of it leaves. */
  const stock = ref<MoveLine>()
  const document = useIssueDocument(service, form)
  // A batch total is written into the stock line, where the typed quantity also lives, so
  // quantities sends whichever came last. Without a stock line the total is dropped.
  const batches = useIssueBatches(edition, form, document, sum => stock.value && (stock.value.moveQuantity = sum))
  const place = usePlaceChoice(() => form, { ...placeLookups(service), find: edition.findPlace })

  /** All there is of a batch is proposed. What was chosen for the one before goes. */
  function take(found: StockMoveMaterial) {
    const { materialNo, modelName = '', modelSpec = '', factoryCode, factoryName, warehouseCode, warehouseName } = found
    document.forgetDocument()
    // The form is changed in place because document, batches and place work on this same object.
    // The result of emptyIssue goes first, so its fields that are not listed here lose the values
    // of the previous batch.
    Object.assign(form, emptyIssue(), {
      materialNo,
      modelName,
      modelSpec,
      factoryCode,
      factoryName,
      warehouseCode,
      warehouseName,
    })
    // With 12 available, 12 is proposed. A stock of 0 proposes 0, since only null or undefined
    // turns into a blank.
    stock.value = {
      ...found,
      row_id: '',
      moveQuantity: found.availableQuantity ?? '',
      auxiliaryMoveQuantity: found.auxiliaryStockQuantity ?? '',
    }
    batchNo.value = found.batchNo ?? ''
    void document.documents.ask(materialNo)
  }

  const found = useReply(async (asked: string) => (await service.queryltemByShelf({ batchNo: asked })).data, null, take)
  async function searchEvent() {
    if (!batchNo.value.trim()) return
    await found.ask(batchNo.value.trim())
    if (found.state.value === 'answered' && !found.value.value) toast('暂无数据')
  }
  async function scanEvent(scanned?: string) {
    const code = scanned ?? (await scanCode())
    if (!code) return
    const label = readScan(code)
    // A label that reads as a record with batch number B7 searches for B7. Any other code, or a
    // record without a batch number, is searched as it was scanned.
    batchNo.value = String((label.kind === 'record' && label.record.batchNo) || code)
    await searchEvent()
  }

  async function chooseItem() {
    const item = { outFactoryCode: form.factoryCode, outWarehouseCode: form.warehouseCode }
    const chosen = await openForResult<StockMoveMaterial[]>('handleDataItem', '../stockMove/selectItem', { item })
    if (chosen?.length) take(chosen[0])
  }

  /** A quantity was typed: gives what is wrong with it, or fills in the other one. */
  function typed(field: 'moveQuantity' | 'auxiliaryMoveQuantity') {
    // Needs a batch in hand. On a fault just the typed field is blanked here.
    const line = stock.value!
    const fault = field === 'moveQuantity' ? checkArrivalQuantity(line, issueRules) : checkAuxiliarQuantity(line)
    if (fault) line[field] = ''
    return fault
  }

  const quantities = () => ({
    currentQuantity: stock.value?.moveQuantity,
    auxiliaryQuantity: stock.value?.auxiliaryMoveQuantity,
  })

  /** Without a document. */
  async function submit() {
    const fault = firstFailure(freeRules, form) ?? firstFailure(issueRules, stock.value!)
    if (fault) return toast(fault)
    const { row_id: _, moveQuantity: _main, auxiliaryMoveQuantity: _auxiliary, ...known } = stock.value!
    // Later spreads win: a place changed in the form replaces that of the stock record, and the
    // quantities go out under the names that quantities gives them.
    await service.stockOrderOutWork({ ...known, ...form, ...quantities() })
    return renewWith('出库成功', edition.next)
  }

  async function stockOutWork(operationType: OperationType) {
    const missing = document.missing() ?? batches.fault()
    if (missing) return toast(missing, { duration: 2500 })
    const issued = { ...batches.issued(), ...quantities(), temporaryStorageStockOutQuantity: stock.value?.moveQuantity }
    const request = document.request(issued, operationType)
    // The line is checked only when it is confirmed, so a draft may still be incomplete.
    const fault = operationType === 'confirmed' && issuedLineFault(request.stockOutWorkDetailCommandList[0])
    if (fault) return toast(fault, { duration: 2500 })
    await service.stockOutWork(request)
    return renewWith('出库成功', edition.next)
  }

  const { run: post, busy } = useSubmit(
    async (operationType?: OperationType) => {
      // What is still looked up belongs to the work.
      if (!(await allAnswered()) || openChoice.value) return
      await (operationType ? stockOutWork(operationType) : submit())
    },
    [document.line],
  )

  // Once a document line is loaded, a scanned code goes to its batches. Before that it searches
  // for another batch to have in hand.
  const takeBatch = (code: string) => (document.line.value.value ? batches.scan(code) : scanEvent(code))
  useIssueKey(form, place, takeBatch, scanEvent, () => !busy.value)

  return { batchNo, form, stock, document, batches, place, searchEvent, scanEvent, chooseItem, typed, post, busy }
}
