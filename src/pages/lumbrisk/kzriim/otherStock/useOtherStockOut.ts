/*
 * Holds one outgoing document from opening to submission. `stored` loads or creates it and copies
 * it into `form`, which the other functions then change. Chosen and scanned materials both pass
 * through `confirmMaterialList`. Submitting waits for lookups, checks each line against the stock,
 * saves and only then leaves the page.
 */
import { nextTick, reactive } from 'vue'
import { linesToSend, saveOtherStockOut } from '@/business/warehouse/otherStockOut'
import type { InventoryItem, InventoryService, OperationType } from '@/business/warehouse/service'
import { placeBeingPicked } from '@/components/places'
import { scanCode, usePdaScan } from '@/kit/device'
import { settled } from '@/kit/notices/settled'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { deWeight } from '@/utils/tool'
import { materialInPackage } from '../packages'
import { documentOf, lineFrom, newDocument, type OtherStockOutLine } from './document'
import { linesFault } from './rules'

/** Goods that leave without a business document: what is entered of them, new or loaded by the number in the page's address. */
export function useOtherStockOut(service: InventoryService) {
  const { query, openForResult, leaveWith } = usePage<{ stockOutNo: string }>()
  const { stockOutNo = '' } = query
  // This one reactive object stays for as long as the page does: a document that arrives is
  // assigned into it, so what is bound to it remains valid.
  const form = reactive(newDocument())

  const stored = useReply(
    async () => {
      if (!stockOutNo) return newDocument()
      const { data } = await service.stockOutQueryInfo({ stockOutNo })
      // A null from the service is passed on as it is, and scanning stays off while the stored
      // value is null.
      return data && documentOf(data)
    },
    null,
    document => Object.assign(form, document),
  )
  void stored.ask()

  /** What lies of the material at the place of its line. */
  async function querydate({ materialNo, factoryCode, warehouseCode, shelfAreaCode, shelfCode }: OtherStockOutLine) {
    const place = { factoryCode, warehouseCode, shelfAreaCode, shelfCode }
    const { data } = await service.getAvailableQuantity({ materialNo, ...place, outSouring: 'N' })
    // Where the answer has no quantity, nothing is available, and the line cannot leave.
    return data?.availableQuantity ?? 0
  }

  /** Materials that are listed already are only shown again. */
  async function confirmMaterialList(sources: InventoryItem[]) {
    // Lines are made for all sources, also for those listed already: the first of them is needed
    // below to find the row to show.
    const added = sources.map(source => lineFrom(source, form.basicForm))
    form.lines.push(...deWeight(form.lines, added, 'materialNo'))
    // The row of a new line is in the page only after Vue has rendered it, so it cannot be
    // scrolled to before.
    await nextTick()
    // Looked up in the form and not in `added`: for a material listed before, the new line was
    // dropped and its `row_id` belongs to no row.
    const wanted = form.lines.find(({ materialNo }) => materialNo === added[0]?.materialNo)
    document.querySelector(`[data-line="${wanted?.row_id}"]`)?.scrollIntoView({ behavior: 'smooth', block: 'center' })
  }

  async function chooseMaterials() {
    const { factoryCode, warehouseCode, shelfAreaCode, shelfCode } = form.basicForm
    const params = { factoryCode, warehouseCode, shelfAreaCode, shelfCode }
    const chosen = await openForResult<InventoryItem[]>('addMaterialChooseEmit', './selectMaterial', { params })
    // Leaving the list without a choice changes nothing.
    if (chosen) await confirmMaterialList(chosen)
  }

  async function queryMaterialInfo(barcode: string) {
    const found = await materialInPackage(barcode)
    if (found) await confirmMaterialList([found])
  }

  async function handleScanMaterial() {
    const barcode = await scanCode()
    if (barcode) await queryMaterialInfo(barcode)
  }

  function removeLine(line: OtherStockOutLine) {
    // Compared by `row_id`, which marks the row itself. The line is kept in `removed`, as
    // `linesToSend` is given the whole form and the service has to hear of removed lines.
    form.lines = form.lines.filter(({ row_id }) => row_id !== line.row_id)
    form.removed.push(line)
  }

  const { run: handleSubmit, busy } = useSubmit(
    async (status: OperationType) => {
      // A place or a package that is still looked up belongs to the document.
      if (!(await settled())) return
      // The check is the same for each status, and asks for the stock anew at each submission,
      // since places and quantities may have changed.
      const fault = await linesFault(form.lines, querydate)
      if (fault) return toast(fault, { duration: 5000 })
      // The number comes after the spread, so the one in the address wins over one in the head. It
      // is empty for a new document.
      const { msg } = await saveOtherStockOut({ ...form.basicForm, stockOutNo }, linesToSend(form), status)
      // Reached only when saving succeeded: after a failure the page stays open with what was
      // entered.
      await leaveWith(msg || '操作成功', { event: 'refresh' })
    },
    [stored],
  )

  // A field that is waiting for a place takes the code first. Without one, the code is looked up
  // as a package.
  usePdaScan(
    code => (placeBeingPicked() ?? queryMaterialInfo)(code),
    () => !busy.value && stored.value.value !== null,
  )

  return { form, stored, querydate, chooseMaterials, handleScanMaterial, removeLine, handleSubmit, busy }
}
