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
import { asCounted, type Delivered } from '../delivered'
import type { PurchasingEdition } from '../edition'
import { countedFault } from '../quantities'
import type { ArrivalLine } from '../records'
import type { SentArrival } from '../service'
import { normalPurchase } from '../usePurchaseTypes'

/** An arrival that nobody has ordered, before anything is entered. */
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

/** What is done with such an arrival, whatever an edition enters for it. `count`: stores what was counted. */
export function useMaterialArrival(
  edition: Pick<PurchasingEdition, 'service' | 'pagesOf'>,
  draft: ArrivalDraft,
  delivered: Delivered,
  count: (arrival: SentArrival) => Promise<ApiResponse>,
) {
  const { arrival, form, lines, isCounting, send, wasKept } = draft
  const { leaveWith } = usePage()
  const { part, refuseHead, refuseLines } = useParts()
  const book = useBooking()
  const { run: deleteLine, busy: deleting } = useDeleteLine(edition.service, draft)
  const { run: nullify, busy: nullifying } = useNullify(edition, draft)

  /** Ends the counting of what somebody has delivered. */
  const { run: confirm, busy: confirming } = useSubmit(async () => {
    const faulty = countedFault(lines.value, line => line[delivered.field])
    if (faulty) return refuseLines(faulty.text, faulty.line.row_id)
    const counted = lines.value.map(line => ({ ...asCounted(line, delivered), row_id: undefined }))
    const body = { ...form, status: 'confirmed', purchaseArrivalDetailInfoVOS: counted }
    await send(() => count(body), body.status, true)
    await leaveWith('操作成功', { delay: 800 })
  }, [arrival])

  return {
    part,
    refuseHead,
    refuseLines,
    isCounting,
    confirm,
    deleteLine,
    deleting,
    nullify,
    /** It is on its way into a state from which it does not come back. */
    leaving: computed(() => nullifying.value || confirming.value),
    /** Stores it, and answers what the service says. Nothing: the user did not want to send it again. */
    async store<Body extends { status: string }>(
      call: (body: Body) => Promise<ApiResponse<{ arrivalNo?: string } | null>>,
      body: Body,
    ): Promise<string | undefined> {
      const isDelivered = body.status === 'delivery'
      if (form.id) return (await send(() => call(body), body.status, isDelivered))?.msg ?? ''
      // A new one cannot be looked up: it only gets its number now.
      const reply = await book(() => call(body), `无订单到货 ${form.vendorCode}`)
      if (!reply) return undefined
      wasKept()
      const number = reply.data?.arrivalNo
      if (isDelivered && number) void edition.service.autoStockInByWeb(number)
      return reply.msg ?? ''
    },
  }
}
