import { watch } from 'vue'
import { useFigures } from '@/kit/reply'
import type { TimeUnit } from '../time/units'

/** Query for one day, which the service expects without leading zeros: "2024-5-7". */
export function dayQuery({ startDate }: TimeUnit) {
  const day = startDate.replace(/-0/g, '-')
  return { startDate: day, endDate: day }
}

/** Inspection figures. They are reset when a request fails, even if they belong to the same day. */
export function useQuality<Figures extends object, Question>(
  ask: (question: Question) => Promise<{ data: Partial<Figures> | null }>,
  emptyFigures: Figures,
) {
  const quality = useFigures<Figures, Question>(async question => (await ask(question)).data, emptyFigures)
  watch(
    () => quality.state,
    state => {
      if (state === 'failed') quality.data = { ...emptyFigures }
    },
  )
  return quality
}
