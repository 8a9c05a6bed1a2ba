/*
 * Connects the document form of a return with the page, the scanner and the dialogs. Materials
 * arrive through `addFrom`, whether the user taps a button or scans a label, and become lines of
 * the shared `form`. Entered quantities are checked one line at a time, and everything is checked
 * again in `handIn` before it is saved.
 */
import { useDocumentForm } from '@/business/warehouse/documents/useDocumentForm'
import { showLine } from '@/components/lists/showLine'
import { placeBeingPicked } from '@/components/places'
import { usePdaScan } from '@/kit/device'
import { askUser } from '@/kit/notices/dialog'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { firstFailure } from '@/utils/rules'
import { workshopRules } from '../documents/workplaces'
import { productionReturn } from './document'
import { returnable, scannedReturnable } from './links'
import type { ReturnLine } from './records'
import { linesFault, quantityRules } from './rules'

/** State and actions of the form for a material return. */
export function useReturn() {
  const { ask } = usePage()
  const { kind, workplaces } = productionReturn()
  const { stored, form, addMaterials, removeLine, save, useHandingIn } = useDocumentForm(kind)

  /**
   * Opens a page for selecting materials and adds them. `from`: the list of issued materials, or the page for scanning labels.
   * `isOfWorkshop`: false for materials of the whole factory.
   */
  async function addFrom(
    from: typeof scannedReturnable,
    { isOfWorkshop = true, code }: { isOfWorkshop?: boolean; code?: string } = {},
  ) {
    const { factoryCode, workshopCode } = form.head
    if (!factoryCode) return showError('请先选择工厂')
    if (isOfWorkshop && !workshopCode) return showError('请选择车间')
    // Without a workshop, the spread of `false` adds nothing, so `supplyCode` is absent from the
    // query and the whole factory is searched.
    const selectedMaterials = await ask(from, { factoryCode, ...(isOfWorkshop && { supplyCode: workshopCode }), code })
    if (selectedMaterials?.length) await showLine(addMaterials(selectedMaterials))
  }

  // Gives true at once if there are no lines to lose, otherwise the answer of the user. It removes
  // nothing itself; that is left to `clearLines`.
  const mayChange = (level: 'factory' | 'workshop') =>
    !form.lines.length || askUser(`更换${level === 'factory' ? '工厂' : '车间'}后，已添加的物料将被清空，是否继续？`)
  /** Removes all lines, since material can only be returned by the workshop that received it. */
  const clearLines = () => [...form.lines].forEach(removeLine)

  async function remove(line: ReturnLine) {
    if (!(await askUser('确认删除？'))) return
    removeLine(line)
    toast('删除成功', { icon: 'success', duration: 2000 })
  }

  // Only reports the first fault. The entered quantity stays as it is.
  function checkQuantity(line: ReturnLine) {
    const fault = firstFailure(quantityRules, line)
    if (fault) showError(fault)
  }

  const { handIn, busy } = useHandingIn(async isDraft => {
    // The form is read after this wait, so the checks and the saved data reflect lookups that were
    // still running.
    if (!(await waitForLookups(() => form))) return
    const { head, lines } = form
    // The first failing check supplies the message, but `linesFault` names the faults of all lines
    // together.
    const fault =
      firstFailure(workshopRules, head) ||
      (!lines.length && '请选择物料单') ||
      (!head.billDate && '请选择单据日期') ||
      linesFault(lines)
    if (fault) return showError(fault, { duration: 5000 })
    await save(isDraft, msg => msg || '操作成功')
  })

  // An open place selection gets the code first. If it returns nothing, the code is treated as a
  // material label. Scans are only accepted once the return is loaded and while nothing is being
  // handed in.
  usePdaScan(
    code => placeBeingPicked(code)?.(code) ?? addFrom(scannedReturnable, { code }),
    () => !!stored.data && !busy.value,
  )

  return {
    stored,
    form,
    workplaces,
    busy,
    mayChange,
    clearLines,
    remove,
    checkQuantity,
    handIn,
    chooseMaterials: () => addFrom(returnable),
    chooseOfFactory: () => addFrom(returnable, { isOfWorkshop: false }),
    scanMaterials: () => addFrom(scannedReturnable),
  }
}
