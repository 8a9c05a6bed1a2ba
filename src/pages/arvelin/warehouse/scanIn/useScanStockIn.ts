/*
 * Connects scanning, choosing and booking to one reactive form. A scanned code is looked up and
 * becomes a line, chosen materials are merged into the same list, and `saveWork` checks and sends
 * everything at the common place. Lookups may still be running when the user goes on, so additions
 * pass through a queue and saving waits for them.
 */
import { reactive } from 'vue'
import { scannedMaterialNo } from '@/business/warehouse/documents/scannedMaterialNo'
import { useMaterialKey } from '@/business/warehouse/documents/useMaterialKey'
import { placeLookups } from '@/business/warehouse/places'
import type { InventoryService } from '@/business/warehouse/service'
import { sendWithConfirmation } from '@/business/warehouse/stockIn/useStockInSubmit'
import { sacAddMarterial } from '@/business/warehouse/validItems'
import { showLine } from '@/components/lists/showLine'
import { emptyPlace, usePlaceChoice } from '@/components/places'
import { useBooking } from '@/kit/booking'
import { scanCode } from '@/kit/device'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError, toast } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { actionQueueOf } from '@/kit/actionQueue'
import { firstFailure } from '@/utils/rules'
import { materialChoice } from '../links'
import { faultyLine, lineFrom, scanInBody, scanInRules, withMaterials, type ScanIn, type ScannedLine } from './scannedLines'

/** State of the page that books scanned materials into stock at one place, without a document. */
export function useScanStockIn(service: InventoryService) {
  const { ask, toastAndReplacePage } = usePage()
  const form = reactive<ScanIn>({ place: emptyPlace(), lines: [] })
  // Set before the page is replaced, as the lines are still in the form then and would otherwise
  // count as unsaved.
  let isSaved = false
  useUnsaved(() => !isSaved && form.lines.length > 0)
  const place = usePlaceChoice(() => form.place, placeLookups(service))
  const findLine = (code: string) => form.lines.find(({ materialNo }) => materialNo === code)

  // Returns nothing, so callers can refuse and leave in one statement.
  function refuseAt(text: string, line?: ScannedLine) {
    showError(text, { duration: 2500 })
    void showLine(line)
  }

  async function scanAddMaterial(scannedCode?: string) {
    const text = scannedCode ?? (await scanCode())
    if (!text) return
    const materialNo = scannedMaterialNo(text)
    if (!materialNo) return refuseAt('不能识别此二维码')
    // Spares a request for a listed material. It cannot see materials whose lookup is still
    // running.
    if (findLine(materialNo)) return refuseAt('该物料已存在', findLine(materialNo))
    // The first function looks the material up, the second adds it. Lines are added in the order
    // of the scans, even if a later answer comes first.
    await actionQueueOf(form).addEntry(
      async () => {
        const { code, data, msg } = await sacAddMarterial({ materialNo })
        if (code === 200 && data) return { line: lineFrom(data), msg }
        // The service's text is shown only with a failure code. With code 200 and no data, the
        // general text is used.
        return void refuseAt((code !== 200 && msg) || '该物料不存在或者被禁用')
      },
      ({ line, msg }) => {
        // Checked again, since the same code may have been scanned twice before the first answer
        // came.
        if (findLine(line.materialNo)) return refuseAt('请勿添加相同物料', findLine(line.materialNo))
        form.lines.push(line)
        toast(msg || '添加成功', { icon: 'success' })
        void showLine(line)
      },
    )
  }

  async function chooseMaterials() {
    const materials = await ask(materialChoice, {})
    if (!materials) return
    // Replaces the array instead of extending it, so `findLine` has to read `form.lines` anew on
    // every call.
    form.lines = withMaterials(form.lines, materials)
    // Scrolls to the first chosen material, even if it was listed before.
    void showLine(findLine(materials[0]?.itemCode))
  }

  const deleteRow = (line: ScannedLine) => (form.lines = form.lines.filter(({ row_id }) => row_id !== line.row_id))

  const book = useBooking()
  const { run: saveWork, busy } = useSubmit(async () => {
    // Waits for materials that are still being looked up.
    if (!(await waitForLookups(() => form))) return
    // Checked after the wait, so that materials added in the meantime are included.
    const fault = firstFailure(scanInRules, form)
    // Without a warehouse the fault concerns the place, so no line is shown.
    if (fault) return refuseAt(fault, form.place.warehouseCode ? faultyLine(form) : undefined)
    // Built once, so that the confirmed request differs from the first one only in `canEditFlag`.
    const body = scanInBody(form)
    const reply = await book(
      () =>
        sendWithConfirmation(isConfirmed => service.createStockInWorkScan(isConfirmed ? { ...body, canEditFlag: true } : body)),
      form.lines.map(({ materialNo }) => `${materialNo} 扫码入库`),
    )
    // Without a reply nothing counts as saved, and the form keeps its lines for another attempt.
    if (!reply) return
    isSaved = true
    await toastAndReplacePage('入库成功', './index')
  })

  // A batch code is treated like any other code here: both lead to a material.
  useMaterialKey({ form: form.place, place, onBatch: scanAddMaterial, onCode: scanAddMaterial, isBusy: () => busy.value })

  return { form, place, scanAddMaterial, chooseMaterials, deleteRow, saveWork, busy }
}
