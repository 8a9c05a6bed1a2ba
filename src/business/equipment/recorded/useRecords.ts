import { ref } from 'vue'
import type { ApiResponse } from '@/api/request'
import { monthSpan, readMonth } from '@/components/dates/spans'
import type { DayRange, FilterRow } from '@/components/lists/filterRow'
import { useFilters, type Filters } from '@/components/lists/useFilters'
import { usePagedList } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'
import type { PastWorkQuery } from '../service'

interface RecordFilters {
  days: DayRange
  faultType: string
  repairType: string
}
/** Query of a record list. Fields without a value are not sent. */
type RecordQuery = PastWorkQuery & { first?: string; last?: string; deviceCode?: string; faultType?: string; repairType?: string }

/** List of past work on machines, sorted by the latest change. It starts with the current month. */
export function useRecords<Row>(
  getPage: (query: RecordQuery) => Promise<ApiResponse<{ list?: Row[] | null; total?: number } | null>>,
  {
    dayLabel,
    rows = [],
    text = '',
    deviceCode = '',
  }: {
    dayLabel: string
    rows?: FilterRow<RecordFilters>[]
    /** Initial search text, such as the name of a machine, and its code, since several machines may have the same name. */
    text?: string
    deviceCode?: string
  },
) {
  const keyWord = ref(text)
  /** Machine to which the list is limited as long as the search field contains `text`. A scan empties the field and `text`. */
  const machine = ref({ text: text.trim(), code: deviceCode })
  const machineCode = () => (keyWord.value.trim() === machine.value.text ? machine.value.code : '')

  const { startDate, endDate } = monthSpan(readMonth())
  const filters: Filters<RecordFilters> = useFilters<RecordFilters>(
    { days: [startDate, endDate], faultType: '', repairType: '' },
    () => searchAgain(),
    {
      rows: [...rows, { key: 'days', label: dayLabel, inOneGo: true }],
      otherFilters: [
        {
          key: 'deviceCode',
          text: () => machineCode() && `设备：${machineCode()}`,
          clear: () => (machine.value.code = ''),
        },
      ],
      labels: { days: `${startDate}至${endDate}` },
      clearedValues: { days: ['', ''] },
    },
  )

  const list = usePagedList(
    () => {
      const { days, faultType, repairType } = filters.query
      const [first, last] = days
      return { keyword: keyWord.value.trim(), deviceCode: machineCode(), first, last, faultType, repairType }
    },
    async ({ pageNo, pageSize, ...query }) => {
      const filledFields = Object.fromEntries(Object.entries(query).filter(([, value]) => value))
      return (await getPage({ pageNo, pageSize, ...filledFields, orderField: 'updateTime', order: 'desc' })).data
    },
    10,
  )
  usePage().onShow(list.refresh)

  /** Reloads the list, and removes the filter for a scanned machine. */
  function searchAgain(): Promise<boolean> {
    if (!machine.value.text) machine.value.code = ''
    return list.reload()
  }

  return {
    keyWord,
    filters,
    list,
    searchAgain,
    /** Lists the work on a scanned machine. */
    showMachine(code: string) {
      keyWord.value = ''
      machine.value = { text: '', code }
      return list.reload()
    },
  }
}
