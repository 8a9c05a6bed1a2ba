import { endpoints } from '@/api/request'
import type { PageRequest } from '@/kit/pagedList'
import type { DateParts, YearMonths } from './dates'
import type { DeviceRecovery, OutputReport, ProcessYield, WorkshopOutput, YieldPoint } from './records'

const { get, post } = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')
// Without the global loading indicator, since the pages show their own.
const quiet = { options: { load: false } }

interface Records<Row> {
  records?: Row[] | null
  total?: number
}

export interface TrendQuery {
  workShopCode: string
  processCode?: string
  pageType: '1'
  brokenLineQueryList: YearMonths[]
}

/** `feedCreateMonth`: a month, such as "2024-05". */
export interface RecoveryQuery {
  feedCreateMonth: string
  workShopCode?: string
  workShopName?: string
  processCode?: string
  processName?: string
  /** Finds only the material of this device. unconfirmed: the name of the field */
  deviceCode?: string
}

/** Calls for the statistics of production. unconfirmed: the paths */
export const statistics = {
  getWorkshops: get<undefined, { workshopCode: string; workshopDesc: string }[] | null>('/getWorkShop', quiet),
  getProcesses: get<{ workshopCode?: string }, { processCode: string; processName: string }[] | null>('/processList', quiet),
  getOutput: post<DateParts, WorkshopOutput[] | null>('/getWorkOrderProductionStatistics', quiet),
  getOutputReports: post<DateParts & PageRequest & { processCode: string; workShopCode: string }, Records<OutputReport> | null>(
    '/getWorkOrderProductionStatisticsDetail',
    quiet,
  ),
  getYields: post<
    PageRequest & { workShopCode: string; pageType: '4'; reportTimeStart: string; reportTimeEnd: string },
    { data?: Records<ProcessYield> | null } | null
  >('/dayProcessAndProduct', quiet),
  getYieldTrend: post<TrendQuery, YieldPoint[] | null>('/brokenLine', quiet),
  getRecoveries: post<RecoveryQuery & PageRequest, { list?: DeviceRecovery[] | null; total?: number } | null>(
    '/queryWWGXTLList',
    quiet,
  ),
}
