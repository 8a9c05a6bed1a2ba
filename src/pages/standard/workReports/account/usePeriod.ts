import dayjs from 'dayjs'
import { computed, ref } from 'vue'
import { updateToday, today } from '@/components/dates/today'
import { showError } from '@/kit/notices/toast'

export interface Period {
  startDate: string
  endDate: string
}

const maxDays = 30

/** Period of a ranking: this month until today, unless the user has selected another one. */
export function usePeriod() {
  updateToday()
  const selectedPeriod = ref<Period>()
  const period = computed<Period>(
    () => selectedPeriod.value ?? { startDate: `${today.value.slice(0, 7)}-01`, endDate: today.value },
  )
  return {
    period,
    pick(range: Period) {
      if (dayjs(range.endDate).diff(range.startDate, 'day') < maxDays) selectedPeriod.value = range
      else showError('时间跨度不可超过30天,请重新选择')
    },
  }
}
