import { currentUser } from '@/api/userInfo'
import type { ApiResponse } from '@/api/request'
import { useBooking } from '@/kit/booking'
import { formatDate } from '@/utils/dates'
import type { ArrivalDraft } from '../arrivals/useArrivalDraft'
import { useDeleteLine } from '../arrivals/useDeleteLine'
import { useNullify } from '../arrivals/useNullify'
import type { PurchasingEdition } from '../edition'
import type { ArrivalLine } from '../records'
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

/** What is done with such an arrival, whatever an edition enters for it. */
export function useMaterialArrival(edition: Pick<PurchasingEdition, 'service' | 'pagesOf'>, draft: ArrivalDraft) {
  const book = useBooking()
  const { run: deleteLine, busy: deleting } = useDeleteLine(edition.service, draft)
  const { run: nullify, busy: leaving } = useNullify(edition, draft)

  return {
    deleteLine,
    deleting,
    nullify,
    leaving,
    /** Stores it. What was delivered goes into stock by the number that a new arrival only gets now. */
    async store<Body extends { arrivalNo?: string; status: string }>(
      send: (body: Body) => Promise<ApiResponse<{ arrivalNo?: string } | null>>,
      body: Body,
    ) {
      const reply = await book(() => send(body))
      if (!reply) return undefined
      draft.wasKept()
      const number = reply.data?.arrivalNo || body.arrivalNo
      if (body.status === 'delivery' && number) void edition.service.autoStockInByWeb(number)
      return reply
    },
  }
}
