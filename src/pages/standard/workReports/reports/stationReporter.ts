import { ref } from 'vue'
import { currentUser } from '@/api/userInfo'
import type { Staff } from '../records'

const maxRecent = 3

/** The person for whom the user reports at a station: themselves or a colleague. */
export function useStationReporter() {
  const colleague = ref<Staff>()
  /** Colleagues for whom the user has reported, the one added last first. */
  const recentColleagues = ref<Staff[]>([])
  return {
    colleague,
    recentColleagues,
    reportFor(person?: Staff) {
      colleague.value = person?.account === currentUser().userAccount ? undefined : person
    },
    remember(person?: Staff) {
      if (!person || recentColleagues.value.some(({ account }) => account === person.account)) return
      recentColleagues.value = [person, ...recentColleagues.value].slice(0, maxRecent)
    },
  }
}

export type StationReporter = ReturnType<typeof useStationReporter>
