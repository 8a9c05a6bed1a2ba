import { computed } from 'vue'
import { noticeLost, sendAndLook } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { deepClone } from '@/utils/tool'
import { followMixed, type Delivered } from '../delivered'
import type { ArrivalLine, PurchaseArrival } from '../records'
import type { PurchasingService } from '../service'

type State = Partial<Pick<PurchaseArrival, 'status' | 'arrivalConfirm'>>

interface Ways<Arrival> {
  /** "false" where it is only looked at. */
  isEdit: unknown
  delivered: Delivered
  taken?: (arrival: Arrival) => unknown
}

/**
 * An arrival in its form. It comes anew when lines are added to it, or when it could not be sent. Once somebody else has delivered
 * it, it counts as it is stored.
 */
export function useArrivalDraft<Arrival extends PurchaseArrival>(
  service: Pick<PurchasingService, 'autoStockInByWeb'>,
  ask: () => Promise<Arrival | null | undefined>,
  { isEdit, delivered, taken }: Ways<Arrival>,
) {
  const canEdit = ({ status }: State) => status === 'newing' && String(isEdit) !== 'false'
  /** What was delivered is counted now. */
  const canCount = ({ status, arrivalConfirm }: State) => status === 'delivery' && arrivalConfirm === 'Y'

  /** The state in which it was sent without an answer. Its goods go into stock once it turns out to be in it. */
  let unstored: string | undefined
  let shown: ArrivalLine[] = []
  const {
    stored: arrival,
    draft: form,
    fill,
    wasKept,
  } = useDraft<Arrival, Arrival>(
    ask,
    loaded => {
      shown = deepClone(lines.value)
      return { ...loaded, purchaseArrivalDetailInfoVOS: loaded.purchaseArrivalDetailInfoVOS ?? [] }
    },
    {
      phaseOf: found => (canEdit(found) || canCount(found)) && found.status,
      closed: '到货单状态已变化，不能再修改',
      taken(loaded) {
        followMixed(lines.value, [shown, loaded.purchaseArrivalDetailInfoVOS ?? []], delivered)
        if (loaded.status === unstored) {
          unstored = undefined
          void service.autoStockInByWeb(loaded.arrivalNo)
        }
        taken?.(loaded)
      },
    },
  )
  const lines = computed(() => form.purchaseArrivalDetailInfoVOS ?? [])

  /** Brings the stored arrival into a state. Nothing: it is in it, but only its answer was lost. */
  async function send<Answer>(call: () => Promise<Answer>, status: string, storesGoods: boolean) {
    const sent = await sendAndLook(
      async () => {
        const answer = await noticeLost(call, () => {
          if (storesGoods) unstored = status
        })
        unstored = undefined
        if (storesGoods) void service.autoStockInByWeb(form.arrivalNo)
        return answer
      },
      async () => (await arrival.again()) && status !== 'newing' && form.status === status,
    )
    wasKept()
    return sent
  }

  return {
    arrival,
    form,
    fill,
    wasKept,
    send,
    lines,
    isEditable: computed(() => canEdit(form)),
    isCounting: computed(() => canCount(form)),
  }
}

export type ArrivalDraft = ReturnType<typeof useArrivalDraft>
