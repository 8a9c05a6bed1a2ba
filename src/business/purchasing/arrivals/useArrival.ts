/*
 * Runs the page of a single arrival from loading to its final status. `useArrivalDraft` holds the
 * form and the lines, and the actions here check them, convert the lines and send the whole
 * arrival with its new status through one shared function. Editions adapt the behaviour by passing
 * other quantity settings or checks. Lines are added and deleted by requests of their own, not by
 * the update of the arrival.
 */
import { computed } from 'vue'
import { useParts } from '@/components/useParts'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { formatDate } from '@/utils/dates'
import { firstFailure, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { asArrived, asCounted, inMainUnits, firstInvalidLine, type QuantitySettings } from '../deliveredQuantity'
import type { PurchasingEdition } from '../edition'
import { arrivalDetail, addressIn, moreForArrival } from '../links'
import { countedFault, someDelivered } from '../quantities'
import type { ArrivalLine, PurchaseArrival } from '../records'
import { normalPurchase, usePurchaseTypes } from '../usePurchaseTypes'
import { useArrivalDraft } from './useArrivalDraft'
import { useDeleteLine } from './useDeleteLine'
import { useNullify } from './useNullify'

/** Required header fields. The service assigns `arrivalNo`, so in practice only the purchase type and the date can be missing. */
export const headRules: Rule<{ arrivalNo?: string; cgTypeName?: string; shipDate?: string }>[] = [
  [({ arrivalNo, cgTypeName }) => isNull(arrivalNo) || isNull(cgTypeName), '请选择采购类型'],
  [({ shipDate }) => isNull(shipDate), '请选择送货日期'],
]

/**
 * `cgTypeName` is not taken from the form but looked up from the purchase type just before
 * checking and sending.
 */
type Head = PurchaseArrival & { cgTypeName?: string }
/** Checks before an arrival is saved, delivered or confirmed, and the request format of counted lines. */
export interface ArrivalChecks {
  headFault: (head: Head) => string | undefined
  /**
   * Returns the line along with the text, so that the page can point to it. `status` is the one
   * the arrival is to get, not the one it has.
   */
  lineFault: (lines: ArrivalLine[], status: string) => { line: ArrivalLine; text: string } | undefined
  countedLine: (line: ArrivalLine) => ArrivalLine
}
/**
 * Confirming checks the counted quantities alone. For the other statuses the draft rules of the
 * quantity settings apply, and `someDelivered` is added only for a delivery, so a draft can be
 * saved without meeting it.
 */
export const defaultArrivalChecks = ({ isUncounted }: PurchasingEdition, quantitySettings: QuantitySettings): ArrivalChecks => ({
  headFault: head => firstFailure(headRules, head),
  lineFault(lines, status) {
    if (status === 'confirmed') return countedFault(lines, line => line[quantitySettings.field], isUncounted)
    return firstInvalidLine(lines, quantitySettings, [
      ...(quantitySettings.draftRules ?? []),
      ...(status === 'delivery' ? [someDelivered] : []),
    ])
  },
  countedLine: line => asCounted(line, quantitySettings),
})

/** State and actions of the page of an arrival: edit, deliver, count and void. */
export function useArrival(
  edition: PurchasingEdition,
  quantitySettings = inMainUnits,
  checks = defaultArrivalChecks(edition, quantitySettings),
) {
  const { service } = edition
  const { headFault, lineFault, countedLine } = checks
  const { query, ask, toastAndGoBack } = usePage(arrivalDetail)
  const types = usePurchaseTypes(service)
  const { part, refuseHead, refuseLines } = useParts()

  // The preparation has to finish before the arrival is fetched. Type and date are defaults: they
  // come first in the object, so stored values replace them. If there is no arrival, the empty
  // answer is passed on without defaults.
  async function load() {
    await quantitySettings.prepare?.()
    const { data } = await service.getPurchaseArrivalDetail(query.id)
    return data && { purchaseType: normalPurchase.code, shipDate: formatDate(), ...data }
  }
  // `onLoaded` uses constants that are declared below this call, so it may run only after
  // `useArrivalDraft` has returned.
  const draft = useArrivalDraft<PurchaseArrival>(service, load, {
    isEdit: query.isEdit,
    quantitySettings,
    onLoaded({ purchaseArrivalDetailInfoVOS: storedLines }) {
      // A read-only arrival shows the stored values.
      if (isEditable.value || isCounting.value)
        void quantitySettings.lookUp?.ask({ lines: lines.value, stored: storedLines, vendorCode: form.vendorCode, fill })
    },
  })
  const { arrival, form, fill, lines, isEditable, isCounting } = draft

  // Opens the page for choosing order lines and waits for the choice. Returning without one ends
  // the action before anything is sent.
  const { run: addLines, busy: isAdding } = useSubmit(async () => {
    const { arrivalNo, purchaseType, vendorCode, shipDate = '' } = form
    const params = { arrivalNo, segment3: purchaseType, vendorCode }
    const orderLines = await ask(moreForArrival, params, addressIn(edition, moreForArrival))
    if (!orderLines?.length) return
    const newLines = { arrivalNo, shipDate, purchaseArrivalDetailInfoVOS: orderLines.map(edition.addedLine) }
    // Reload even if the response was lost: the arrival then shows whether the lines were added.
    await service
      .createByPurchaseArrivalOrder(newLines)
      .then(({ msg }) => toast(msg || '添加成功', { icon: 'success' }))
      .finally(arrival.reload)
  })

  const { run: deleteLine, busy: isDeleting } = useDeleteLine(service, draft)

  // Sends the current form with the given lines and status. Both come last in the body and
  // therefore replace those of the form. `storesGoods` is handed on to the draft.
  function send(status: string, sentLines: ArrivalLine[], storesGoods: boolean) {
    const body = { ...form, cgTypeName: types.nameOf(form.purchaseType), purchaseArrivalDetailInfoVOS: sentLines, status }
    return draft.send(() => service.updateArrivalAndDetail(body), status, storesGoods)
  }

  const lookUps = quantitySettings.lookUp ? [quantitySettings.lookUp] : []
  const leavePage = () => toastAndGoBack('操作成功', { delay: 800 })
  // Saves a draft or delivers it, depending on `status`. The header is checked first, then that
  // there are lines at all, then the lines themselves; the first fault ends the action before a
  // request is made.
  const { run: save, busy: isSaving } = useSubmit(
    async (status: 'newing' | 'delivery') => {
      const fault = headFault({ ...form, cgTypeName: types.nameOf(form.purchaseType) })
      if (fault) return refuseHead(fault)
      if (!lines.value.length) return refuseLines('明细不允许为空！')
      const invalidLine = lineFault(lines.value, status)
      // The id tells the page which line to show, which matters in a long list.
      if (invalidLine) return refuseLines(invalidLine.text, invalidLine.line.id)
      const sentLines = lines.value.map(line => asArrived(line, quantitySettings))
      // Only a delivery asks for goods to be stored; saving a draft passes false. The page is left
      // after the request has succeeded, since an error here skips the next step.
      await send(status, sentLines, status === 'delivery')
      await leavePage()
    },
    [arrival],
    [types.types, ...lookUps],
  )

  /** Confirms the counted quantities. `onConfirmed`: leaves the page by default; some editions stay on it. */
  const { run: confirm, busy: isConfirming } = useSubmit(
    async (storesGoods: boolean = true, onConfirmed: () => Promise<unknown> = leavePage) => {
      // The header is not checked again, because only counts are entered at this stage.
      const invalidLine = lineFault(lines.value, 'confirmed')
      if (invalidLine) return refuseLines(invalidLine.text, invalidLine.line.id)
      await send('confirmed', lines.value.map(countedLine), storesGoods)
      await onConfirmed()
    },
    [arrival],
    lookUps,
  )

  const { run: nullify, busy: isNullifying } = useNullify(edition, draft)

  /** Whether the arrival is being sent. The form is disabled then, since input would be lost. */
  const isSending = computed(() => isSaving.value || isConfirming.value || isNullifying.value)
  // Wider than `isSending`: adding or deleting a line also counts as busy, but does not disable
  // the form.
  const busy = computed(() => isSending.value || isAdding.value || isDeleting.value)
  return {
    part,
    arrival,
    form,
    lines,
    types,
    quantitySettings,
    isEditable,
    isCounting,
    isSending,
    busy,
    addLines,
    deleteLine,
    save,
    confirm,
    nullify,
  }
}

/** State and actions that every arrival page needs. */
export type ArrivalWork = ReturnType<typeof useArrival>
