import { endpoints, type ApiResponse, type Endpoint } from '@/api/request'
import type { AnalysisQuery } from './query'

/** A row of a list or a share, with the fields that the service gives it. */
export type AnalysisRow = Record<string, unknown>
/** What a list is asked with: the month, what its opener narrowed it to, and its order. */
export type ListQuery = Partial<AnalysisQuery> & Record<string, unknown>

export const domains = ['saleDomain', 'stockDomain', 'purchaseDomain', 'produceDomain', 'qualityDomain', 'financeDomain'] as const
export type Domain = (typeof domains)[number]
export type HomeData = Partial<Record<Domain, AnalysisRow | null>>

export interface SalesMonth {
  year: string
  month: string
  saleAmount?: number
  returnedAmount?: number
  saleNum?: number
  sendNum?: number
}

/** What somebody sold, or what was sold of a product, to a customer or in a region. */
// unconfirmed: all fields but those of a region
export interface SalesRow {
  saleGroup?: string | null
  salePerson?: string | null
  itemName?: string | null
  customName?: string | null
  address?: string | null
  saleAmount?: number | string | null
  saleNum?: number | string | null
  /** Its part of the whole. */
  saleRate?: number | string | null
}

export interface SalesData {
  saleDomain?: { saleAmountOrNumList?: SalesMonth[] | null } & AnalysisRow
  saleAddressRateList?: SalesRow[] | null
  // unconfirmed
  saleGroupList?: SalesRow[] | null
  salePersonList?: SalesRow[] | null
  saleCountList?: SalesRow[] | null
  saleProductRateList?: SalesRow[] | null
  saleCustomRateList?: SalesRow[] | null
}

/** What a customer owes, or what is owed to a supplier. */
export interface DebtRow {
  customName?: string | null
  supplierName?: string | null
  // unconfirmed: the amount, and the day on which the first part of it is due
  amount?: number | string | null
  dueDate?: string | null
}

export interface FinanceData {
  financeReceiveList?: DebtRow[] | null
  financeOverdueUnpaidList?: DebtRow[] | null
  financePaymentList?: DebtRow[] | null
}

export interface DefectRow {
  defectType: string | null
  defectNum: number
  defectRate: number | string
}

export interface DefectTrend {
  /** Months as "2024-05". */
  dateList?: (string | null)[] | null
  productDefectList?: { defectType: string | null; defectNumList: number[] | null }[] | null
}

/** The figures behind all analysis screens. Editions differ in the base address alone. */
export function createAnalysisService(base: string) {
  const ask = endpoints(base, 'gatewayApi').post
  // Each screen shows in its own place that it waits.
  const post: Endpoint = path => ask(path, { options: { load: false } })
  const list = (path: string): ((query: ListQuery) => Promise<ApiResponse<AnalysisRow[] | null>>) => post(path)
  // unconfirmed: all paths
  return {
    queryHomeData: post<AnalysisQuery, HomeData | null>('queryHomeData'),
    querySaleSecond: post<AnalysisQuery, SalesData | null>('querySaleSecond'),
    queryFinanceSecond: post<AnalysisQuery, FinanceData | null>('queryFinanceSecond'),
    queryUnReturnAmountList: list('queryUnReturnAmountList'),
    queryUnSendNumList: list('queryUnSendNumList'),
    queryStockNumRate: list('queryStockNumRate'),
    queryStockAmountRate: list('queryStockAmountRate'),
    queryStockDullNumRate: list('queryStockDullNumRate'),
    queryStockDullAmountRate: list('queryStockDullAmountRate'),
    queryPurchaseUnPaymentList: list('queryPurchaseUnPaymentList'),
    queryPurchaseUnArriveList: list('queryPurchaseUnArriveList'),
    queryFinanceReceiveDetail: list('queryFinanceReceiveDetail'),
    queryFinanceOverdueUnpaidDetail: list('queryFinanceOverdueUnpaidDetail'),
    queryFinancePaymentDetail: list('queryFinancePaymentDetail'),
    queryProducePlanOverdueList: list('queryProducePlanOverdueList'),
    queryProduceAbnormalDetailList: list('queryProduceAbnormalDetailList'),
    queryProduceQualifiedDetailList: list('queryProduceQualifiedDetailList'),
    queryQualityProductDetailList: list('queryQualityProductDetailList'),
    queryQualityIncomingDetailList: list('queryQualityIncomingDetailList'),
    queryQualityProcessDetailList: list('queryQualityProcessDetailList'),
    queryQualityProductDefectList: post<ListQuery, DefectRow[] | null>('queryQualityProductDefectList'),
    queryQualityProductBamboo: post<ListQuery, DefectTrend | null>('queryQualityProductBamboo'),
  }
}

export type AnalysisService = ReturnType<typeof createAnalysisService>
