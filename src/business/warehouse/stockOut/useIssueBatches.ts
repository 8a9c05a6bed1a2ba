import { reactive } from 'vue'
import { scanCode } from '@/kit/device'
import { askUser } from '@/kit/notices/dialog'
import { refuse, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { turnsOf } from '@/kit/turns'
import { addNum, decimal } from '@/utils/decimal'
import { serialOut } from '../links'
import type { MaterialForm } from '../documents/materialForm'
import { isSamePlace } from '../places'
import type { StockOutBatchEntry, StockOutWorkLine } from '../service'
import { lacksPlace } from './checks'
import type { StockOutEdition } from './edition'
import { useBatchLookup } from './useBatchLookup'
import type { IssueDocument } from './useIssueDocument'
import { batchEntry, batchesByStock, batchTotal, exchangeBatch, identify, raiseStock, serialsToShow, takeSerials } from './work'

/** What is not known of a batch that an earlier visit left does not limit it. */
const isTooMuch = ({ quantity, availableQuantity }: StockOutBatchEntry) =>
  availableQuantity != null && decimal(quantity).gt(decimal(availableQuantity))
const tooMuch = '批次数量超出可用库存数量，请修改！'

/** The batches that make up what leaves of one material. */
export function useIssueBatches(edition: StockOutEdition, form: MaterialForm, { batches, line, count }: IssueDocument) {
  const { ask } = usePage()
  const { readBatch, findBatch, pickInStock } = useBatchLookup(edition)
  /** Batches whose quantity was more than there is, and was taken back. */
  const refused = reactive(new Set<number>())

  /** The line with what the form says of it. The stock that the document proposes may lie elsewhere. */
  function issued(): StockOutWorkLine {
    const known = line.data
    const shelfModelId = known && isSamePlace(known, form) ? known.shelfModelId : undefined
    return { ...known!, ...form, shelfModelId, stockOutWorkDetailBatchVoList: batches.value }
  }

  async function hasLine(): Promise<boolean> {
    if (!form.materialNo) refuse('请先扫码获取物料编码！')
    else if (!form.orderNoCode) refuse('请先选择单据类型和单据编号')
    else return !!line.data || line.again()
    return false
  }

  function sum() {
    const now = batchTotal(batches.value)
    if (now) count(now)
  }

  const add = async () => (await hasLine()) && batches.value.push(batchEntry(issued(), { quantity: '' }))

  async function pick(batch: StockOutBatchEntry) {
    if (!(await hasLine()) || lacksPlace(issued())) return
    const from = issued()
    const chosen = await pickInStock(from)
    // Meanwhile another material may have been scanned.
    if (!chosen || !batches.value.some(({ orderNum }) => orderNum === batch.orderNum)) return
    exchangeBatch(from, batch, chosen)
    count(batchTotal(batches.value))
  }

  function addBox(batch: StockOutBatchEntry, more: StockOutBatchEntry['quantity']) {
    const quantity = addNum(batch.quantity, more)
    if (isTooMuch({ ...batch, quantity })) return refuse(tooMuch)
    batch.quantity = quantity
    sum()
    return toast(`${batch.batchNo}：${quantity}`, { icon: 'success' })
  }

  /** Kept before this shelf was chosen, and more than lies on it: nobody can tell from where it leaves. */
  function isKeptElsewhere(box: StockOutBatchEntry, from: StockOutWorkLine) {
    const kept = batchesByStock([box], batches.value).get(box)
    if (!kept || kept.shelfModelId || kept.shelfCode || isSamePlace(kept, from)) return false
    return isTooMuch({ ...box, quantity: addNum(kept.quantity, box.quantity) })
  }

  async function scan(scanned?: string) {
    const code = scanned ?? (await scanCode())
    if (code === undefined) return
    await turnsOf(form).add(
      async () => {
        if (!(await hasLine()) || lacksPlace(issued())) return undefined
        const from = issued()
        const label = await readBatch(code, from)
        const found = label && (await findBatch(from, label))
        return found && { ...found, box: label.quantity, from }
      },
      ({ batch: all, others, box = 0, from }) => {
        // A label need not say how much is in the box.
        const batch = { ...all, quantity: box || all.quantity }
        if (!others.length && isKeptElsewhere(batch, from)) return refuse(tooMuch)
        const known = identify(batches.value, batch, others, box)
        // Another box of the same batch.
        if (known) {
          raiseStock(known, batch.availableQuantity)
          return addBox(known, batch.quantity)
        }
        batches.value.push(batch)
        const fault = typed(batches.value[batches.value.length - 1])
        return fault && refuse(fault)
      },
    )
  }

  /** The quantity was typed: gives what is wrong with it. */
  function typed(batch: StockOutBatchEntry) {
    const isWrong = isTooMuch(batch)
    if (isWrong) {
      batch.quantity = ''
      refused.add(batch.orderNum)
    } else if (batch.quantity) refused.delete(batch.orderNum)
    sum()
    return isWrong ? tooMuch : undefined
  }

  async function remove({ orderNum }: StockOutBatchEntry) {
    if (!(await askUser('是否删除此次批次号', '温馨提示'))) return
    batches.value = batches.value.filter(batch => batch.orderNum !== orderNum)
    count(batchTotal(batches.value))
  }

  async function chooseSerials(batch: StockOutBatchEntry) {
    if (!batch.batchNo) return refuse('请先填写批次号')
    const chosen = await ask(
      serialOut,
      { opt: batch, materialNo: form.materialNo, flag: '1', serialNoStockVOList: serialsToShow(batch) },
      edition.serialOut,
    )
    takeSerials(batch, chosen)
  }

  /** Nothing is sent while a batch waits for a quantity that there is: the field may have been left by the tap that sends. */
  const fault = () =>
    batches.value.some(batch => isTooMuch(batch) || (refused.has(batch.orderNum) && !batch.quantity)) ? tooMuch : undefined

  return { batches, issued, add, pick, scan, typed, remove, chooseSerials, fault }
}
