/*
 * Keeps a form of one place and a list of materials, and books the whole list into stock in a
 * single call. Scanned codes and the page of materials both end in `form.lines`, where a scan
 * refuses a material number that is already listed. Submitting waits for lookups that still run,
 * checks the rules, builds the body and sends it through the booking. Only a booking that came
 * through marks the form as kept and renews the page.
 */
import { reactive } from 'vue'
import { materialOn } from '@/business/warehouse/documents/materialOn'
import { useMaterialKey } from '@/business/warehouse/documents/useMaterialKey'
import { placeLookups } from '@/business/warehouse/places'
import type { InventoryService } from '@/business/warehouse/service'
import { sendOrAsk } from '@/business/warehouse/stockIn/useStockInSubmit'
import { sacAddMarterial } from '@/business/warehouse/validItems'
import { showLine } from '@/components/lists/showLine'
import { emptyPlace, usePlaceChoice } from '@/components/places'
import { useBooking } from '@/kit/booking'
import { scanCode } from '@/kit/device'
import { settled } from '@/kit/notices/settled'
import { refuse, toast } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { turnsOf } from '@/kit/turns'
import { firstFailure } from '@/utils/rules'
import { scannedMaterials } from '../links'
import { faultyLine, lineFrom, scanInBody, scanInRules, withChosen, type ScanIn, type ScannedLine } from './scannedLines'

/** Materials that are put away at one place without a document that waits for them. */
export function useScanStockIn(service: InventoryService) {
  const { ask, renewWith } = usePage()
  const form = reactive<ScanIn>({ place: emptyPlace(), lines: [] })
  let isKept = false
  useUnsaved(() => !isKept && form.lines.length > 0)
  const place = usePlaceChoice(() => form.place, placeLookups(service))
  const known = (code: string) => form.lines.find(({ materialNo }) => materialNo === code)

  // Returns nothing, so that callers can leave with `return refuseAt(…)`. Without a line only the
  // text is told.
  function refuseAt(text: string, line?: ScannedLine) {
    refuse(text, { duration: 2500 })
    void showLine(line)
  }

  async function scanAddMaterial(scanned?: string) {
    const text = scanned ?? (await scanCode())
    if (!text) return
    const materialNo = materialOn(text)
    if (!materialNo) return refuseAt('不能识别此二维码')
    if (known(materialNo)) return refuseAt('该物料已存在', known(materialNo))
    // The service is asked first and the line is added in a second step, which gets what the first
    // one returned.
    await turnsOf(form).add(
      async () => {
        const { code, data, msg } = await sacAddMarterial({ materialNo })
        if (code === 200 && data) return { line: lineFrom(data), msg }
        // The message of the service is told only with a code other than 200. A 200 without data
        // gets the fixed text, even if a message came along.
        return void refuseAt((code !== 200 && msg) || '该物料不存在或者被禁用')
      },
      ({ line, msg }) => {
        // Looked up again, because the list may have changed while the service was asked, and the
        // number in the reply need not be the scanned one.
        if (known(line.materialNo)) return refuseAt('请勿添加相同物料', known(line.materialNo))
        form.lines.push(line)
        toast(msg || '添加成功', { icon: 'success' })
        void showLine(line)
      },
    )
  }

  async function chooseMaterials() {
    const chosen = await ask(scannedMaterials, {})
    if (!chosen) return
    form.lines = withChosen(form.lines, chosen)
    // What was there already is only shown again.
    void showLine(known(chosen[0]?.itemCode))
  }

  const deleteRow = (line: ScannedLine) => (form.lines = form.lines.filter(({ row_id }) => row_id !== line.row_id))

  const book = useBooking()
  const { run: createStockInWork, busy } = useSubmit(async () => {
    // What is still looked up belongs to the work.
    if (!(await settled(() => form))) return
    const fault = firstFailure(scanInRules, form)
    if (fault) return refuseAt(fault, form.place.warehouseCode ? faultyLine(form) : undefined)
    const body = scanInBody(form)
    // The body is built once, so a repeat after consent sends the same lines and differs only in
    // `canEditFlag`.
    const booked = await book(
      () => sendOrAsk(agreed => service.createStockInWorkScan(agreed ? { ...body, canEditFlag: true } : body)),
      form.lines.map(({ materialNo }) => `${materialNo} 扫码入库`),
    )
    if (!booked) return
    // Must come before the page is renewed: the lines are still in the form, and would otherwise
    // count as unsaved work.
    isKept = true
    await renewWith('入库成功', './index')
  })

  useMaterialKey({ form: form.place, place, batch: scanAddMaterial, code: scanAddMaterial, isBusy: () => busy.value })

  return { form, place, scanAddMaterial, chooseMaterials, deleteRow, createStockInWork, busy }
}
