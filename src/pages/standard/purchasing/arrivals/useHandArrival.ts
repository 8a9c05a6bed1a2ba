/*
 * Runs the form for an arrival that has no order, from loading it to sending it. The shared draft
 * owns the form and its lines, and the material arrival built on that draft stores, deletes and
 * ends it. Choosing a supplier loads a price list; scanned or selected materials become lines
 * priced from that list. Saving waits for open lookups, checks the head, then the lines, and sends
 * both in one body.
 */
import { computed } from 'vue'
import { useArrivalDraft } from '@/business/purchasing/arrivals/useArrivalDraft'
import { firstInvalidLine } from '@/business/purchasing/deliveredQuantity'
import type { PurchasingEdition } from '@/business/purchasing/edition'
import { materialChoice } from '@/business/purchasing/links'
import { sentLines, withRowIds } from '@/business/purchasing/materials/lines'
import { emptyArrival, useMaterialArrival } from '@/business/purchasing/materials/useMaterialArrival'
import { someDelivered } from '@/business/purchasing/quantities'
import type { ArrivalLine, Material } from '@/business/purchasing/records'
import { usePurchaseTypes } from '@/business/purchasing/usePurchaseTypes'
import { usePickList } from '@/components/form/usePickList'
import { showLine } from '@/components/lists/showLine'
import { scanCode, usePdaScan } from '@/kit/device'
import { pickOne } from '@/kit/notices/pickOne'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError, shownToast, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { actionQueueOf } from '@/kit/actionQueue'
import { firstFailure } from '@/utils/rules'
import { addLines } from '@/utils/tool'
import { arrivalForm } from '../links'
import { service, type Supplier } from '../service'
import { handRules, pricedLine } from './handArrival'
import { deliveryWith } from './lineFigures'
import type { StandardArrival } from './records'
import { usePriceList } from './usePriceList'

const quantitySettings = deliveryWith([someDelivered])
/**
 * `add` recognises this message by its text, so showing and comparing must use the same constant.
 */
const unknownMaterial = '该物料不存在或者被禁用'

/** Form for goods that arrive without an order. Materials are scanned or selected, and get the prices of the supplier. */
export function useHandArrival(edition: PurchasingEdition) {
  const { query, ask, toastAndGoBack } = usePage(arrivalForm)
  const types = usePurchaseTypes(service)

  // `lines` is declared further down, so it is passed inside a function. Reading `lines.value`
  // directly here would throw.
  const prices = usePriceList(() => lines.value)
  async function load(): Promise<StandardArrival | null> {
    if (!query.id) return emptyArrival()
    const { data } = await service.getPurchaseArrivalDetail(query.id)
    // Stored fields replace the defaults of an empty arrival. A reply without data gives null
    // instead of an empty form.
    return data && withRowIds({ ...emptyArrival(), ...data }, lines.value)
  }
  const draft = useArrivalDraft(service, load, {
    isEdit: query.isEdit,
    quantitySettings,
    onLoaded() {
      // Asked without waiting, so the form does not depend on the list. When the prices come, only
      // lines without an `id` take them, as long as the supplier is the stored one.
      if (isEditable.value && form.vendorCode) void prices.list.ask(form.vendorCode)
    },
  })
  const { arrival, form, lines, isEditable } = draft
  // What is taken out by name is used in this function; the rest reaches the page unchanged
  // through `work`.
  const { refuseHead, refuseLines, store, isDeleting, isEnding, ...work } = useMaterialArrival(
    edition,
    draft,
    quantitySettings,
    countedArrival => service.updateArrivalAndDetail({ ...countedArrival, cgTypeName: types.nameOf(form.purchaseType) }),
  )

  const suppliers = useReply<Supplier[]>(async () => (await service.getVendorList()).data, [])
  void suppliers.ask()
  const pickSupplier = usePickList(suppliers)
  async function chooseSupplier() {
    const options = (await pickSupplier()).map(({ vendorCode, vendorName }) => ({ value: vendorCode, label: vendorName }))
    const selectedSupplier = await pickOne('供应商', options, form.vendorCode)
    // Choosing the same supplier again must stop here, because `changeSupplier` empties the list
    // and prices the lines anew.
    if (!selectedSupplier || selectedSupplier.value === form.vendorCode) return
    Object.assign(form, { vendorCode: selectedSupplier.value, vendorName: selectedSupplier.label })
    // The stored arrival is passed for comparison. If it has supplier A and the user goes to B and
    // back to A, its lines first take the prices of B, then get their stored prices back. Typed
    // prices stay throughout.
    void prices.changeSupplier(selectedSupplier.value, arrival.data)
  }

  /** Adds lines for materials. If a material already has a line, that line is scrolled into view instead. */
  function add(materials: Material[]) {
    const previousCount = lines.value.length
    addLines<ArrivalLine>(lines.value, materials.map(pricedLine), ({ itemCode }) => itemCode)
    // Relies on new lines being appended. With 2 lines before and 4 after, only those at index 2
    // and 3 are priced, so existing lines keep their prices.
    lines.value.slice(previousCount).forEach(prices.setPrice)
    // In a quick series of scans, the message about an unknown material must stay visible.
    if (shownToast.text !== unknownMaterial) toast(lines.value.length > previousCount ? '添加成功' : '该物料已在明细中')
    // Needs at least one material, which both callers ensure. After a selection of several, the
    // first one is shown.
    void showLine(lines.value.find(({ itemCode }) => itemCode === materials[0].itemCode)?.row_id)
  }
  // `void` turns the refusal into undefined, so callers can chain the check with `&&`.
  const hasSupplier = () => !!form.vendorCode || void refuseHead('请选择供应商')

  // The supplier is checked here as well as in `scan`, because the PDA scanner calls this function
  // directly. An unknown code shows the error and yields undefined instead of a material.
  const addScanned = async (materialNo: string) =>
    hasSupplier() &&
    actionQueueOf(form).addEntry(
      async () => (await service.queryProductByCode({ materialNo })).data ?? void showError(unknownMaterial, { duration: 2500 }),
      material => add([material]),
    )
  async function scan() {
    // The supplier is checked before the scanner opens, so nobody scans a code that is then
    // refused.
    const code = hasSupplier() && (await scanCode())
    if (code) await addScanned(code)
  }

  const { run: chooseMaterials, busy: isChoosing } = useSubmit(async () => {
    const selectedMaterials = await ask(materialChoice, { chosen: lines.value.map(({ itemCode }) => itemCode) })
    if (selectedMaterials?.length) add(selectedMaterials)
  })

  const { run: save, busy: isSaving } = useSubmit(
    async (status: 'newing' | 'delivery') => {
      // Scanned materials that are still being looked up belong to the arrival.
      if (!(await waitForLookups(() => lines.value.length))) return
      const cgTypeName = types.nameOf(form.purchaseType)
      const fault = firstFailure(handRules, { ...form, cgTypeName })
      if (fault) return refuseHead(fault)
      if (!lines.value.length) return refuseLines('明细不允许为空！')
      // `draftRules` is optional in the type, but `deliveryWith` sets it: each quantity must be
      // greater than 0.
      const invalidLine = firstInvalidLine(lines.value, quantitySettings, quantitySettings.draftRules!)
      if (invalidLine) return refuseLines(invalidLine.text, invalidLine.line.row_id)
      // The keys after the spread win, so the derived type name, the status and the prepared lines
      // replace any such fields of the form.
      const body = { ...form, cgTypeName, status, purchaseArrivalDetailInfoVOS: sentLines(lines.value, quantitySettings) }
      const replyText = await store(form.id ? service.updateHandArrivalAndDetail : service.createArrival, body)
      // Only undefined keeps the user on the form; an empty reply text still counts as stored.
      if (replyText !== undefined) await toastAndGoBack('操作成功', { delay: 800 })
    },
    [arrival],
    [types.types, prices.dueList],
  )
  const isSending = computed(() => isSaving.value || isEnding.value)
  usePdaScan(
    code => void addScanned(code),
    () => isEditable.value,
    () => isSending.value,
  )

  return {
    ...work,
    arrival,
    form,
    lines,
    types,
    quantitySettings,
    prices,
    isEditable,
    isSending,
    busy: computed(() => isSending.value || isChoosing.value || isDeleting.value),
    chooseSupplier,
    scan,
    addLines: chooseMaterials,
    save,
  }
}
