/*
 * Runs the page of a document of either kind, with all that differs between them taken from
 * `kind`. Materials come from the list, the camera or the scanner and all end in
 * `confirmMaterialList`, which adds and shows them. Handing in waits for pending lookups, then
 * checks, then saves.
 */
import { useWrittenDocument } from '@/business/warehouse/documents/useWrittenDocument'
import { materials } from '@/business/warehouse/links'
import type { InventoryItem } from '@/business/warehouse/service'
import { showLine } from '@/components/lists/showLine'
import { placeBeingPicked } from '@/components/places'
import { scanCode, usePdaScan } from '@/kit/device'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { turnsOf } from '@/kit/turns'
import { materialInPackage } from '../packages'
import { linesFault, type OtherStockHead, type OtherStockKind, type OtherStockLine } from './document'

/** Goods that come or leave without a business document: what is entered of them. */
export function useOtherStock<Line extends OtherStockLine>(kind: OtherStockKind<Line>) {
  const { ask } = usePage()
  const { isNew, stored, form, addMaterials, removeLine, save, useHandingIn } = useWrittenDocument(kind)

  const confirmMaterialList = (sources: InventoryItem[], head?: OtherStockHead) =>
    showLine(addMaterials(sources, head), { behavior: 'smooth', block: 'start' })

  async function chooseMaterials() {
    const params = kind.materialsFor(form.head)
    const chosen = await ask(materials, { params })
    if (chosen) await confirmMaterialList(chosen)
  }

  /** What is in a package may lie at the place that was scanned just before. */
  const queryMaterialInfo = (barcode: string) =>
    turnsOf(form.head).add(
      async () => {
        // Copied before the lookup is awaited, so that a place scanned in the meantime does not
        // move this package.
        const head = { ...form.head }
        const found = await materialInPackage(barcode)
        return found && { found, head }
      },
      ({ found, head }) => confirmMaterialList([found], head),
    )

  async function handleScanMaterial() {
    const barcode = await scanCode()
    if (barcode) await queryMaterialInfo(barcode)
  }

  const { handIn, busy } = useHandingIn(async isDraft => {
    // A place or a package that is still looked up belongs to the document.
    if (!(await settled(() => form))) return
    // Read only after the wait, so that what the lookups brought is checked and sent.
    const { head, lines } = form
    // A new document needs a factory of its own before its lines are looked at. A stored one goes
    // straight to the check of the lines.
    const fault = isNew && !head.factoryCode ? '请选择工厂' : await linesFault(lines, kind)
    if (fault) return refuse(fault, { duration: 5000 })
    await save(isDraft, msg => msg || '操作成功')
  })

  // A code goes to the place field being picked, if there is one, and is otherwise taken for a
  // package. The second function holds only while nothing is being handed in and a document is
  // there.
  usePdaScan(
    code => (placeBeingPicked(code) ?? queryMaterialInfo)(code),
    () => !busy.value && !!stored.data,
  )

  return { form, stored, chooseMaterials, handleScanMaterial, removeLine, handIn, busy }
}
