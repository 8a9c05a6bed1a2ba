import { computed } from 'vue'
import { useDraft } from '@/kit/draft'
import { deepClone } from '@/utils/tool'
import type { PurchaseArrival } from '../records'

type State = Partial<Pick<PurchaseArrival, 'status' | 'arrivalConfirm'>>

/**
 * An arrival in its form. It comes anew when lines are added to it, or when an answer was lost. Once somebody else has delivered it,
 * it counts as it is stored. `isEdit`: "false" where it is only looked at.
 */
export function useArrivalDraft<Arrival extends PurchaseArrival>(
  ask: () => Promise<Arrival | null | undefined>,
  isEdit: unknown,
  taken?: (arrival: Arrival) => unknown,
) {
  const canEdit = ({ status }: State) => status === 'newing' && String(isEdit) !== 'false'
  /** What was delivered is counted now. */
  const canCount = ({ status, arrivalConfirm }: State) => status === 'delivery' && arrivalConfirm === 'Y'
  const {
    stored: arrival,
    draft: form,
    fill,
    wasKept,
  } = useDraft<Arrival, Arrival>(
    ask,
    loaded => deepClone({ ...loaded, purchaseArrivalDetailInfoVOS: loaded.purchaseArrivalDetailInfoVOS ?? [] }),
    { openAs: found => (canEdit(found) || canCount(found)) && found.status, taken },
  )
  void arrival.ask()

  return {
    arrival,
    form,
    fill,
    wasKept,
    lines: computed(() => form.purchaseArrivalDetailInfoVOS ?? []),
    isEditable: computed(() => canEdit(form)),
    isCounting: computed(() => canCount(form)),
  }
}

export type ArrivalDraft = Pick<ReturnType<typeof useArrivalDraft>, 'arrival' | 'form' | 'fill' | 'wasKept'>
