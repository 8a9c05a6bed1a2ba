import { defineAsyncComponent } from 'vue'

/** The month grid for form rows and pickers: it is fetched when the first of them is opened, not with every screen. */
export const LazyDayCalendar = defineAsyncComponent(() => import('./DayCalendar.vue'))
