import { computed, ref, watch } from 'vue'
import type { ApiResponse } from '@/api/request'
import { readMonth } from '@/components/dates/spans'
import { updateToday } from '@/components/dates/today'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import type { DomainQuery } from './links'
import { monthQuery, type AnalysisQuery } from './query'

/** Month that a page shows, initially the one in its query. `industryCode`: for the home page, whose query has none. */
export function useMonth(industryCode?: string) {
  const { query } = usePage<DomainQuery>()
  const pickDate = ref(readMonth(query.pickDate))
  const month = computed(() => monthQuery(pickDate.value, industryCode ?? query.industryCode))
  return { pickDate, month }
}

/** Month that a page shows, with the reply of the service for it. */
export function useMonthReply<Data>(ask: (month: AnalysisQuery) => Promise<ApiResponse<Data | null>>, industryCode?: string) {
  const { pickDate, month } = useMonth(industryCode)
  const reply = useReply<Data | null, AnalysisQuery>(async query => (await ask(query)).data, null)

  function load() {
    // Clears the old figures, so that they are not shown under the new month.
    reply.reset()
    void reply.ask(month.value)
  }
  watch(month, load, { immediate: true })
  usePage().onPullDown(() => {
    updateToday()
    return reply.reload()
  })
  return { pickDate, month, reply }
}
