import { computed } from 'vue'
import { currentUser } from '@/api/userInfo'
import type { ApiResponse } from '@/api/request'
import { useParts } from '@/components/useParts'
import { useBooking } from '@/kit/booking'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { formatDate } from '@/utils/dates'
import type { ArrivalDraft } from '../arrivals/useArrivalDraft'
import { useDeleteLine } from '../arrivals/useDeleteLine'
import { useNullify } from '../arrivals/useNullify'
import { asCounted, type QuantitySettings } from '../deliveredQuantity'
import type { PurchasingEdition } from '../edition'
import { countedFault } from '../quantities'
import type { ArrivalLine } from '../records'
import type { SentArrival } from '../service'
import { normalPurchase } from '../usePurchaseTypes'

/** Initial form of an arrival without an order. */
export function emptyArrival() {
  const { userId, userName } = currentUser()
  return {
    id: '',
    arrivalNo: '',
    status: 'newing',
    purchaseType: normalPurchase.code,
    vendorCode: '',
    vendorName: '',
    storageCode: '',
    storageName: '',
    purchaser: userName,
    purchaserId: userId,
    shipDate: formatDate(),
    purchaseArrivalDetailInfoVOS: [] as ArrivalLine[],
  }
}

/** Actions of an arrival without an order that all editions share. `count`: request that stores the counted quantities. */
export function useMaterialArrival(
  edition: Pick<PurchasingEdition, 'service' | 'pageFolder'>,
  draft: ArrivalDraft,
  quantitySettings: QuantitySettings,
  count: (arrival: SentArrival) => Promise<ApiResponse>,
) {
  const { arrival, form, lines, isCounting, send, markSaved } = draft
  const { toastAndGoBack } = usePage()
  const { part, refuseHead, refuseLines } = useParts()
  const book = useBooking()
  const { run: deleteLine, busy: isDeleting } = useDeleteLine(edition.service, draft)
  const { run: nullify, busy: isNullifying } = useNullify(edition, draft)

  /** Confirms the counted quantities. */
  const { run: confirm, busy: isConfirming } = useSubmit(async () => {
    const invalidLine = countedFault(lines.value, line => line[quantitySettings.field])
    if (invalidLine) return refuseLines(invalidLine.text, invalidLine.line.row_id)
    const countedLines = lines.value.map(line => ({ ...asCounted(line, quantitySettings), row_id: undefined }))
    const body = { ...form, status: 'confirmed', purchaseArrivalDetailInfoVOS: countedLines }
    await send(() => count(body), body.status, true)
    await toastAndGoBack('操作成功', { delay: 800 })
  }, [arrival])

  return {
    part,
    refuseHead,
    refuseLines,
    isCounting,
    confirm,
    deleteLine,
    isDeleting,
    nullify,
    /** Whether the arrival is being confirmed or voided, which cannot be undone. */
    isEnding: computed(() => isNullifying.value || isConfirming.value),
    /**
     * Saves the arrival and returns the message of the service. Undefined if the user declines to repeat an unanswered request.
     */
    async store<Body extends { status: string }>(
      call: (body: Body) => Promise<ApiResponse<{ arrivalNo?: string } | null>>,
      body: Body,
    ): Promise<string | undefined> {
      const isDelivered = body.status === 'delivery'
      if (form.id) return (await send(() => call(body), body.status, isDelivered))?.msg ?? ''
      // A new arrival gets its number from the response, so it cannot be looked up if the response is lost.
      const reply = await book(() => call(body), `无订单到货 ${form.vendorCode}`)
      if (!reply) return undefined
      markSaved()
      const number = reply.data?.arrivalNo
      if (isDelivered && number) void edition.service.autoStockInByWeb(number)
      return reply.msg ?? ''
    },
  }
}
