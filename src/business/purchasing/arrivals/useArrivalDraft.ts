import { computed } from 'vue'
import { detectLostAnswer, sendAndVerify } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { deepClone } from '@/utils/tool'
import { updateMixedLines, type QuantitySettings } from '../deliveredQuantity'
import type { ArrivalLine, PurchaseArrival } from '../records'
import type { PurchasingService } from '../service'

type State = Partial<Pick<PurchaseArrival, 'status' | 'arrivalConfirm'>>

interface DraftOptions<Arrival> {
  /** "false" opens the arrival read-only. */
  isEdit: unknown
  quantitySettings: QuantitySettings
  onLoaded?: (arrival: Arrival) => unknown
}

/**
 * Draft of an arrival. It is reloaded after lines were added and after a failed request. If a colleague has delivered the arrival
 * in the meantime, the stored version replaces the user's input.
 */
export function useArrivalDraft<Arrival extends PurchaseArrival>(
  service: Pick<PurchasingService, 'autoStockInByWeb'>,
  ask: () => Promise<Arrival | null | undefined>,
  { isEdit, quantitySettings, onLoaded }: DraftOptions<Arrival>,
) {
  const canEdit = ({ status }: State) => status === 'newing' && String(isEdit) !== 'false'
  /** Delivered arrivals with `arrivalConfirm` "Y" are counted before they are confirmed. */
  const canCount = ({ status, arrivalConfirm }: State) => status === 'delivery' && arrivalConfirm === 'Y'

  /**
   * Status that was sent without a response. If the reloaded arrival has this status, the request has succeeded and its goods
   * still have to be booked into stock.
   */
  let unansweredStatus: string | undefined
  let previousLines: ArrivalLine[] = []
  const {
    stored: arrival,
    draft: form,
    fill,
    markSaved,
  } = useDraft<Arrival, Arrival>(
    ask,
    storedArrival => {
      previousLines = deepClone(lines.value)
      return { ...storedArrival, purchaseArrivalDetailInfoVOS: storedArrival.purchaseArrivalDetailInfoVOS ?? [] }
    },
    {
      phaseOf: storedArrival => (canEdit(storedArrival) || canCount(storedArrival)) && storedArrival.status,
      closedMessage: '到货单状态已变化，不能再修改',
      onLoaded(storedArrival) {
        updateMixedLines(lines.value, [previousLines, storedArrival.purchaseArrivalDetailInfoVOS ?? []], quantitySettings)
        if (storedArrival.status === unansweredStatus) {
          unansweredStatus = undefined
          void service.autoStockInByWeb(storedArrival.arrivalNo)
        }
        onLoaded?.(storedArrival)
      },
    },
  )
  const lines = computed(() => form.purchaseArrivalDetailInfoVOS ?? [])

  /** Saves the arrival with a status. Returns undefined if the response was lost but the stored arrival has the new status. */
  async function send<Answer>(call: () => Promise<Answer>, status: string, storesGoods: boolean) {
    const reply = await sendAndVerify(
      async () => {
        const response = await detectLostAnswer(call, () => {
          if (storesGoods) unansweredStatus = status
        })
        unansweredStatus = undefined
        if (storesGoods) void service.autoStockInByWeb(form.arrivalNo)
        return response
      },
      async () => (await arrival.reload()) && status !== 'newing' && form.status === status,
    )
    markSaved()
    return reply
  }

  return {
    arrival,
    form,
    fill,
    markSaved,
    send,
    lines,
    isEditable: computed(() => canEdit(form)),
    isCounting: computed(() => canCount(form)),
  }
}

export type ArrivalDraft = ReturnType<typeof useArrivalDraft>
