import { ref } from 'vue'
import { currentUser } from '@/api/userInfo'
import type { Staff } from '../records'

const atHand = 3

/** For whom somebody reports at a station: for himself, or for a colleague. */
export function useStationReporter() {
  const colleague = ref<Staff>()
  /** For whom he has reported, the last one first. */
  const recent = ref<Staff[]>([])
  return {
    colleague,
    recent,
    reportFor(person?: Staff) {
      colleague.value = person?.account === currentUser().userAccount ? undefined : person
    },
    remember(person?: Staff) {
      if (!person || recent.value.some(({ account }) => account === person.account)) return
      recent.value = [person, ...recent.value].slice(0, atHand)
    },
  }
}

export type StationReporter = ReturnType<typeof useStationReporter>
