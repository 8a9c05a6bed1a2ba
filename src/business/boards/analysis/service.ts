import { endpoints, type ApiResponse, type Endpoint } from '@/api/request'
import type { AnalysisQuery } from './query'

/** Row of a list, or figures of a domain, with the fields that the service sends. */
export type AnalysisRow = Record<string, unknown>
/** Query of a list: the month, the filters of its opener, and the sort order. */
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

/** Sales of a group, a person or a product, to a customer or in a region. */
// unconfirmed: all field names but those of a region
export interface SalesRow {
  saleGroup?: string | null
  salePerson?: string | null
  itemName?: string | null
  customName?: string | null
  address?: string | null
  saleAmount?: number | string | null
  saleNum?: number | string | null
  /** Share in all sales, in percent. */
  saleRate?: number | string | null
}

export interface SalesData {
  saleDomain?: { saleAmountOrNumList?: SalesMonth[] | null } & AnalysisRow
  saleAddressRateList?: SalesRow[] | null
  // unconfirmed: the names of the lists below
  saleGroupList?: SalesRow[] | null
  salePersonList?: SalesRow[] | null
  saleCountList?: SalesRow[] | null
  saleProductRateList?: SalesRow[] | null
  saleCustomRateList?: SalesRow[] | null
}

/** Amount that a customer owes, or that is owed to a supplier. */
export interface DebtRow {
  customName?: string | null
  supplierName?: string | null
  // unconfirmed: both field names, and that `dueDate` is the earliest due date within the amount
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

/** Service of all analysis pages. Editions differ only in the base address. */
export function createAnalysisService(base: string) {
  const ask = endpoints(base, 'gatewayApi').post
  // Without the common loading indicator: each page shows its own.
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
