import dayjs from 'dayjs'
import { computed, ref } from 'vue'
import { lookForNewDay, today } from '@/components/dates/today'
import { refuse } from '@/kit/notices/toast'

export interface Period {
  startDate: string
  endDate: string
}

const mostDays = 30

/** The days that a ranking is about: those of this month until today, or what the user has picked instead. */
export function usePeriod() {
  lookForNewDay()
  const picked = ref<Period>()
  const period = computed<Period>(() => picked.value ?? { startDate: `${today.value.slice(0, 7)}-01`, endDate: today.value })
  return {
    period,
    pick(range: Period) {
      if (dayjs(range.endDate).diff(range.startDate, 'day') < mostDays) picked.value = range
      else refuse('时间跨度不可超过30天,请重新选择')
    },
  }
}
