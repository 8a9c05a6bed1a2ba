import { reactive } from 'vue'
import { scanCode } from '@/kit/device'
import { askUser } from '@/kit/notices/dialog'
import { showError, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { actionQueueOf } from '@/kit/actionQueue'
import { addNum, decimal } from '@/utils/decimal'
import { serialOut } from '../links'
import type { MaterialForm } from '../documents/materialForm'
import { isSamePlace } from '../places'
import type { StockOutBatchEntry, StockOutWorkLine } from '../service'
import { lacksPlace } from './checks'
import type { StockOutEdition } from './edition'
import { useBatchLookup } from './useBatchLookup'
import type { IssueDocument } from './useIssueDocument'
import {
  applySelectedSerials,
  batchEntry,
  batchesByStock,
  batchTotal,
  findBatchOfStock,
  raiseAvailableQuantity,
  replaceBatch,
  serialsToShow,
} from './work'

/** Whether a quantity exceeds the stock. A saved batch whose stock is unknown has no limit. */
const isMoreThanStock = ({ quantity, availableQuantity }: StockOutBatchEntry) =>
  availableQuantity != null && decimal(quantity).gt(decimal(availableQuantity))
const moreThanStockText = '批次数量超出可用库存数量，请修改！'

/** Edits the batches that are issued of one material. */
export function useIssueBatches(edition: StockOutEdition, form: MaterialForm, { batches, line, setBatchTotal }: IssueDocument) {
  const { ask } = usePage()
  const { readBatch, findBatch, pickInStock } = useBatchLookup(edition)
  /** Batches whose quantity was cleared because it exceeded the stock. */
  const clearedBatches = reactive(new Set<number>())

  /** Document line with the entries of the form. Its stock record only applies if the form has the same place. */
  function formLine(): StockOutWorkLine {
    const documentLine = line.data
    const shelfModelId = documentLine && isSamePlace(documentLine, form) ? documentLine.shelfModelId : undefined
    return { ...documentLine!, ...form, shelfModelId, stockOutWorkDetailBatchVoList: batches.value }
  }

  async function hasLine(): Promise<boolean> {
    if (!form.materialNo) showError('请先扫码获取物料编码！')
    else if (!form.orderNoCode) showError('请先选择单据类型和单据编号')
    else return !!line.data || line.reload()
    return false
  }

  function updateTotal() {
    const total = batchTotal(batches.value)
    if (total) setBatchTotal(total)
  }

  const add = async () => (await hasLine()) && batches.value.push(batchEntry(formLine(), { quantity: '' }))

  async function pick(batch: StockOutBatchEntry) {
    if (!(await hasLine()) || lacksPlace(formLine())) return
    const lineSnapshot = formLine()
    const stock = await pickInStock(lineSnapshot)
    // Another material may have been scanned in the meantime.
    if (!stock || !batches.value.some(({ orderNum }) => orderNum === batch.orderNum)) return
    replaceBatch(lineSnapshot, batch, stock)
    setBatchTotal(batchTotal(batches.value))
  }

  function addBox(batch: StockOutBatchEntry, boxQuantity: StockOutBatchEntry['quantity']) {
    const quantity = addNum(batch.quantity, boxQuantity)
    if (isMoreThanStock({ ...batch, quantity })) return showError(moreThanStockText)
    batch.quantity = quantity
    updateTotal()
    return toast(`${batch.batchNo}：${quantity}`, { icon: 'success' })
  }

  /** Whether the batch was saved before this shelf was selected, and exceeds its stock: it must come from an unknown shelf. */
  function isSavedElsewhere(box: StockOutBatchEntry, lineAtScan: StockOutWorkLine) {
    const savedBatch = batchesByStock([box], batches.value).get(box)
    if (!savedBatch || savedBatch.shelfModelId || savedBatch.shelfCode || isSamePlace(savedBatch, lineAtScan)) return false
    return isMoreThanStock({ ...box, quantity: addNum(savedBatch.quantity, box.quantity) })
  }

  async function scan(scannedCode?: string) {
    const code = scannedCode ?? (await scanCode())
    if (code === undefined) return
    await actionQueueOf(form).addEntry(
      async () => {
        if (!(await hasLine()) || lacksPlace(formLine())) return undefined
        const lineAtScan = formLine()
        const label = await readBatch(code, lineAtScan)
        const match = label && (await findBatch(lineAtScan, label))
        return match && { ...match, box: label.quantity, lineAtScan }
      },
      ({ batch: fullBatch, others, box = 0, lineAtScan }) => {
        // The label may lack the quantity of the box.
        const batch = { ...fullBatch, quantity: box || fullBatch.quantity }
        if (!others.length && isSavedElsewhere(batch, lineAtScan)) return showError(moreThanStockText)
        const existingBatch = findBatchOfStock(batches.value, batch, others, box)
        // The scanned box belongs to a batch in the list.
        if (existingBatch) {
          raiseAvailableQuantity(existingBatch, batch.availableQuantity)
          return addBox(existingBatch, batch.quantity)
        }
        batches.value.push(batch)
        const fault = checkQuantity(batches.value[batches.value.length - 1])
        return fault && showError(fault)
      },
    )
  }

  /** Checks a typed quantity, and returns the fault. A quantity above the stock is cleared. */
  function checkQuantity(batch: StockOutBatchEntry) {
    const isTooMuch = isMoreThanStock(batch)
    if (isTooMuch) {
      batch.quantity = ''
      clearedBatches.add(batch.orderNum)
    } else if (batch.quantity) clearedBatches.delete(batch.orderNum)
    updateTotal()
    return isTooMuch ? moreThanStockText : undefined
  }

  async function remove({ orderNum }: StockOutBatchEntry) {
    if (!(await askUser('是否删除此次批次号', '温馨提示'))) return
    batches.value = batches.value.filter(batch => batch.orderNum !== orderNum)
    setBatchTotal(batchTotal(batches.value))
  }

  async function chooseSerials(batch: StockOutBatchEntry) {
    if (!batch.batchNo) return showError('请先填写批次号')
    const serials = await ask(
      serialOut,
      { opt: batch, materialNo: form.materialNo, flag: '1', serialNoStockVOList: serialsToShow(batch) },
      edition.serialOutPage,
    )
    applySelectedSerials(batch, serials)
  }

  /**
   * Fault while a cleared quantity has not been entered again. The tap that sends may itself have ended the input and cleared it.
   */
  const fault = () =>
    batches.value.some(batch => isMoreThanStock(batch) || (clearedBatches.has(batch.orderNum) && !batch.quantity))
      ? moreThanStockText
      : undefined

  return { batches, formLine, add, pick, scan, checkQuantity, remove, chooseSerials, fault }
}
