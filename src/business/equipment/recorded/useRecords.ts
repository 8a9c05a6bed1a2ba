import { ref } from 'vue'
import type { ApiResponse } from '@/api/request'
import { monthSpan, readMonth } from '@/components/dates/spans'
import type { DayRange, FilterRow } from '@/components/lists/filterRow'
import { useFilters, type Filters } from '@/components/lists/useFilters'
import { usePagedList } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'
import type { RecordsAsked } from '../service'

interface RecordFilters {
  days: DayRange
  faultType: string
  repairType: string
}
/** Fields without a value are not sent. */
type Asked = RecordsAsked & { first?: string; last?: string; deviceCode?: string; faultType?: string; repairType?: string }

/** Past work on machines, what has changed last first: that of this month, until somebody asks for other days. */
export function useRecords<Row>(
  find: (asked: Asked) => Promise<ApiResponse<{ list?: Row[] | null; total?: number } | null>>,
  {
    dayLabel,
    rows = [],
    text = '',
    deviceCode = '',
  }: {
    dayLabel: string
    rows?: FilterRow<RecordFilters>[]
    /** What is searched for at first, such as the name of a machine, and which one is meant where several are called so. */
    text?: string
    deviceCode?: string
  },
) {
  const keyWord = ref(text)
  /** Only the work on this one is listed, as long as `text` stands in the search field. After a scan, the field is empty. */
  const machine = ref({ text: text.trim(), code: deviceCode })
  const machineCode = () => (keyWord.value.trim() === machine.value.text ? machine.value.code : '')

  const { startDate, endDate } = monthSpan(readMonth())
  const filters: Filters<RecordFilters> = useFilters<RecordFilters>(
    { days: [startDate, endDate], faultType: '', repairType: '' },
    () => lookAnew(),
    {
      rows: [...rows, { key: 'days', label: dayLabel, inOneGo: true }],
      others: [
        {
          key: 'deviceCode',
          text: () => machineCode() && `设备：${machineCode()}`,
          clear: () => (machine.value.code = ''),
        },
      ],
      labels: { days: `${startDate}至${endDate}` },
      cleared: { days: ['', ''] },
    },
  )

  const list = usePagedList(
    () => {
      const { days, faultType, repairType } = filters.query
      const [first, last] = days
      return { keyword: keyWord.value.trim(), deviceCode: machineCode(), first, last, faultType, repairType }
    },
    async ({ pageNo, pageSize, ...asked }) => {
      const given = Object.fromEntries(Object.entries(asked).filter(([, value]) => value))
      return (await find({ pageNo, pageSize, ...given, orderField: 'updateTime', order: 'desc' })).data
    },
    10,
  )
  usePage().onShow(list.refresh)

  /** Whoever searches anew has done with the machine that he has scanned. */
  function lookAnew(): Promise<boolean> {
    if (!machine.value.text) machine.value.code = ''
    return list.reload()
  }

  return {
    keyWord,
    filters,
    list,
    lookAnew,
    /** Looks for the work on one machine. */
    lookFor(code: string) {
      keyWord.value = ''
      machine.value = { text: '', code }
      return list.reload()
    },
  }
}
