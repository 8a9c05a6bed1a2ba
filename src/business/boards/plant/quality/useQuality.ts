import { watch } from 'vue'
import { useFigures } from '@/kit/reply'
import type { TimeUnit } from '../time/units'

/** The service is asked for days like "2024-5-7". */
export function dayQuery({ startDate }: TimeUnit) {
  const day = startDate.replace(/-0/g, '-')
  return { startDate: day, endDate: day }
}

/** Figures of inspections. After a failure there are none, not even those of the same day that were there before. */
export function useQuality<Figures extends object, Question>(
  ask: (question: Question) => Promise<{ data: Partial<Figures> | null }>,
  none: Figures,
) {
  const quality = useFigures<Figures, Question>(async question => (await ask(question)).data, none)
  watch(
    () => quality.state,
    state => {
      if (state === 'failed') quality.data = { ...none }
    },
  )
  return quality
}
