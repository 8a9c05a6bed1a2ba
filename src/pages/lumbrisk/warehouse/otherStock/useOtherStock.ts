/*
 * Runs the editing flow of a stock document from adding goods to handing it in, on top of the
 * shared document form. Goods arrive either from the selection page or from scanned package
 * labels, and both ways end in addMaterials, after which the new line is scrolled into view.
 * Handing in waits for pending lookups, checks the head and the lines, and saves only if no fault
 * is found. What differs between document types comes from the kind.
 */
import { useDocumentForm } from '@/business/warehouse/documents/useDocumentForm'
import { materials } from '@/business/warehouse/links'
import type { InventoryItem } from '@/business/warehouse/service'
import { showLine } from '@/components/lists/showLine'
import { placeBeingPicked } from '@/components/places'
import { scanCode, usePdaScan } from '@/kit/device'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { actionQueueOf } from '@/kit/actionQueue'
import { materialInPackage } from '../packages'
import { linesFault, type OtherStockHead, type OtherStockKind, type OtherStockLine } from './document'

/** State and actions of the form for goods without a business document. */
export function useOtherStock<Line extends OtherStockLine>(kind: OtherStockKind<Line>) {
  const { ask } = usePage()
  const { isNew, stored, form, addMaterials, removeLine, save, useHandingIn } = useDocumentForm(kind)

  const addAndShow = (sources: InventoryItem[], head?: OtherStockHead) =>
    showLine(addMaterials(sources, head), { behavior: 'smooth', block: 'start' })

  async function chooseMaterials() {
    const params = kind.materialsFor(form.head)
    const selectedMaterials = await ask(materials, { params })
    if (selectedMaterials) await addAndShow(selectedMaterials)
  }

  /** Adds the material of a scanned package, with the default place that the document has at the time of the scan. */
  const addPackage = (barcode: string) =>
    actionQueueOf(form.head).addEntry(
      async () => {
        // The copy has to be made before the await. A reference to form.head would give the
        // package whatever default place is set when the lookup ends.
        const head = { ...form.head }
        const material = await materialInPackage(barcode)
        // An unknown label yields undefined here. materialInPackage has then already shown the
        // error.
        return material && { material, head }
      },
      ({ material, head }) => addAndShow([material], head),
    )

  async function handleScanMaterial() {
    const barcode = await scanCode()
    if (barcode) await addPackage(barcode)
  }

  const { handIn, busy } = useHandingIn(async isDraft => {
    // Places and packages that are still being looked up belong to the document.
    if (!(await waitForLookups(() => form))) return
    const { head, lines } = form
    // A new document without a factory is stopped before its lines are checked, and this applies
    // to drafts too.
    const fault = isNew && !head.factoryCode ? '请选择工厂' : await linesFault(lines, kind)
    if (fault) return showError(fault, { duration: 5000 })
    await save(isDraft, msg => msg || '操作成功')
  })

  // A place picker that is waiting for a code takes precedence, otherwise the code counts as a
  // package label. The second function requires loaded data and no handing in under way.
  usePdaScan(
    code => (placeBeingPicked(code) ?? addPackage)(code),
    () => !busy.value && !!stored.data,
  )

  return { form, stored, chooseMaterials, handleScanMaterial, removeLine, handIn, busy }
}
