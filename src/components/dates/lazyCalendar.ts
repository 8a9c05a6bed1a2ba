import { defineAsyncComponent } from 'vue'

/** The month grid for form rows: it is fetched when the first of them is opened, not with every form. */
export const LazyDayCalendar = defineAsyncComponent(() => import('./DayCalendar.vue'))
