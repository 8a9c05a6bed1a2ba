import { defineAsyncComponent } from 'vue'
import { reportedError } from '@/api/request'

/** Calendar for form rows and pickers. Its code is loaded when the first calendar opens. */
export const LazyDayCalendar = defineAsyncComponent(() =>
  import('./DayCalendar.vue').catch(() => Promise.reject(reportedError('网络连接失败，请检查网络'))),
)
