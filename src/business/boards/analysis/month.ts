import { computed, ref, watch } from 'vue'
import type { ApiResponse } from '@/api/request'
import { readMonth } from '@/components/dates/spans'
import { lookForNewDay } from '@/components/dates/today'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import type { DomainQuery } from './links'
import { monthQuery, type AnalysisQuery } from './query'

/** The month that a screen shows, at first the one that it was handed. `industryCode`: for the home, which is not handed one. */
export function useMonth(industryCode?: string) {
  const { query } = usePage<DomainQuery>()
  const pickDate = ref(readMonth(query.pickDate))
  const month = computed(() => monthQuery(pickDate.value, industryCode ?? query.industryCode))
  return { pickDate, month }
}

/** The same with what the service knows of that month. */
export function useMonthReply<Data>(ask: (month: AnalysisQuery) => Promise<ApiResponse<Data | null>>, industryCode?: string) {
  const { pickDate, month } = useMonth(industryCode)
  const reply = useReply<Data | null, AnalysisQuery>(async asked => (await ask(asked)).data, null)

  function load() {
    // No figure of one month stands under the name of another.
    reply.reset()
    void reply.ask(month.value)
  }
  watch(month, load, { immediate: true })
  usePage().onPullDown(() => {
    lookForNewDay()
    return reply.again()
  })
  return { pickDate, month, reply }
}
