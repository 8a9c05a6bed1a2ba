/*
 * Holds the state and the steps of an arrival that is entered by hand. A draft gives the form and
 * its lines. Scanned codes and chosen materials meet in `add`, which gives new lines their price,
 * and another supplier sends the lines through `prices` again. `save` waits for open look-ups,
 * then checks head, lines and quantities in that order before it stores and leaves.
 */
import { computed } from 'vue'
import { useArrivalDraft } from '@/business/purchasing/arrivals/useArrivalDraft'
import { undeliverable } from '@/business/purchasing/delivered'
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
import { settled } from '@/kit/notices/settled'
import { refuse, shownToast, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { turnsOf } from '@/kit/turns'
import { firstFailure } from '@/utils/rules'
import { addLines } from '@/utils/tool'
import { arrivalForm } from '../links'
import { service, type Supplier } from '../service'
import { handRules, pricedLine } from './handArrival'
import { countedBy } from './lineFigures'
import type { StandardArrival } from './records'
import { usePriceList } from './usePriceList'

const delivered = countedBy([someDelivered])
/**
 * Also serves as a mark: `add` compares the toast on screen with this text, so both places must
 * use the same constant.
 */
const unknown = '该物料不存在或者被禁用'

/** Goods that arrive without an order: their materials are scanned or chosen, and cost what the supplier asks for them. */
export function useHandArrival(edition: PurchasingEdition) {
  const { query, ask, leaveWith } = usePage(arrivalForm)
  const types = usePurchaseTypes(service)

  // `lines` comes from the draft further down, so it is handed over as a function; reading it
  // directly here would throw.
  const prices = usePriceList(() => lines.value)
  async function load(): Promise<StandardArrival | null> {
    if (!query.id) return emptyArrival()
    const { data } = await service.getPurchaseArrivalDetail(query.id)
    // The empty arrival lies beneath, so a field that the reply leaves out keeps its starting
    // value, while one sent as null overrides it.
    return data && withRowIds({ ...emptyArrival(), ...data }, lines.value)
  }
  const draft = useArrivalDraft(service, load, {
    isEdit: query.isEdit,
    delivered,
    taken() {
      // Without a supplier there is no list to ask for. Lines that already have an `id` keep their
      // stored price until the user turns to another supplier.
      if (isEditable.value && form.vendorCode) void prices.list.ask(form.vendorCode)
    },
  })
  const { arrival, form, lines, isEditable } = draft
  const { refuseHead, refuseLines, store, deleting, leaving, ...work } = useMaterialArrival(edition, draft, delivered, counted =>
    service.updateArrivalAndDetail({ ...counted, cgTypeName: types.nameOf(form.purchaseType) }),
  )

  const suppliers = useReply<Supplier[]>(async () => (await service.getVendorList()).data, [])
  void suppliers.ask()
  const pickSupplier = usePickList(suppliers)
  async function chooseSupplier() {
    const options = (await pickSupplier()).map(({ vendorCode, vendorName }) => ({ value: vendorCode, label: vendorName }))
    const chosen = await pickOne('供应商', options, form.vendorCode)
    // Nothing chosen, or the same supplier again: the price list is neither reset nor asked for
    // once more.
    if (!chosen || chosen.value === form.vendorCode) return
    Object.assign(form, { vendorCode: chosen.value, vendorName: chosen.label })
    // `turnTo` compares the new code with the supplier of this arrival. When they match, stored
    // lines get their agreed prices back, except where a price was typed.
    void prices.turnTo(chosen.value, arrival.data)
  }

  /** A material is one line: whoever scans it once more is shown where it stands. */
  function add(materials: Material[]) {
    const before = lines.value.length
    addLines<ArrivalLine>(lines.value, materials.map(pricedLine), ({ itemCode }) => itemCode)
    // With 3 lines before and two materials of which one is already listed, the length becomes 4
    // and only the line at index 3 is priced.
    lines.value.slice(before).forEach(prices.price)
    // Whoever scans in a rhythm must not miss that one of them was unknown.
    if (shownToast.text !== unknown) toast(lines.value.length > before ? '添加成功' : '该物料已在明细中')
    void showLine(lines.value.find(({ itemCode }) => itemCode === materials[0].itemCode)?.row_id)
  }
  // `void` turns the refusal into undefined, so callers can chain with `&&` and stop there.
  const hasSupplier = () => !!form.vendorCode || void refuseHead('请选择供应商')

  const addScanned = async (materialNo: string) =>
    hasSupplier() &&
    turnsOf(form).add(
      async () => (await service.queryProductByCode({ materialNo })).data ?? void refuse(unknown, { duration: 2500 }),
      material => add([material]),
    )
  async function scan() {
    // The supplier is asked for before the scanner opens. `addScanned` checks again because PDA
    // codes reach it without passing here.
    const code = hasSupplier() && (await scanCode())
    if (code) await addScanned(code)
  }

  const { run: chooseMaterials, busy: choosing } = useSubmit(async () => {
    const chosen = await ask(materialChoice, { chosen: lines.value.map(({ itemCode }) => itemCode) })
    if (chosen?.length) add(chosen)
  })

  // The status goes into the body as it is; both kinds pass the same checks.
  const { run: save, busy: saving } = useSubmit(
    async (status: 'newing' | 'delivery') => {
      // A material that is still looked up belongs to the arrival.
      if (!(await settled(() => lines.value.length))) return
      const cgTypeName = types.nameOf(form.purchaseType)
      // The rules test the name and not the code, so a purchase type for which `nameOf` finds
      // nothing is refused like one that was not chosen.
      const fault = firstFailure(handRules, { ...form, cgTypeName })
      if (fault) return refuseHead(fault)
      if (!lines.value.length) return refuseLines('明细不允许为空！')
      // `countedBy` sets `keptRules` in every case, hence the `!`. They refuse a line whose
      // quantity is 0 or less.
      const faulty = undeliverable(lines.value, delivered, delivered.keptRules!)
      if (faulty) return refuseLines(faulty.text, faulty.line.row_id)
      const body = { ...form, cgTypeName, status, purchaseArrivalDetailInfoVOS: sentLines(lines.value, delivered) }
      const told = await store(form.id ? service.updateHandArrivalAndDetail : service.createArrival, body)
      // On undefined the page stays open with what was entered.
      if (told !== undefined) await leaveWith('操作成功', { delay: 800 })
    },
    [arrival],
    [types.types, prices.due],
  )
  const isSent = computed(() => saving.value || leaving.value)
  usePdaScan(
    code => void addScanned(code),
    () => isEditable.value,
    () => isSent.value,
  )

  // `work` is spread first, so a member of the same name below takes precedence.
  return {
    ...work,
    arrival,
    form,
    lines,
    types,
    delivered,
    prices,
    isEditable,
    isSent,
    busy: computed(() => isSent.value || choosing.value || deleting.value),
    chooseSupplier,
    scan,
    addLines: chooseMaterials,
    save,
  }
}
