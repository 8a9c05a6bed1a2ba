import { defineAsyncComponent } from 'vue'
import { refusal } from '@/api/request'

/** The month grid for form rows and pickers: it is fetched when the first of them is opened, not with every screen. */
export const LazyDayCalendar = defineAsyncComponent(() =>
  import('./DayCalendar.vue').catch(() => Promise.reject(refusal('网络连接失败，请检查网络'))),
)
