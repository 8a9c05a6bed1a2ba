/*
 * Types the replies behind the cards of the dashboard and creates one request for each. All
 * requests come from the same helper, so each takes a PeriodQuery and may answer null instead of
 * data. Most of the reply types name the fields of a Figures record, while channel sales arrive as
 * rows.
 */
import { endpoints } from '@/api/request'
import type { Figures } from '@/business/boards/cardFigures'
import type { PeriodQuery } from '@/business/boards/period'

export type SalesMoney = Figures<
  | 'salesAmount'
  | 'salesIncrement'
  | 'deliverAmount'
  | 'deliverIncrement'
  | 'collectionAmount'
  | 'collectionIncrement'
  | 'salesReachRate'
  | 'salesReachRateIncrement'
>
export type SalesNum = Figures<'salesNum' | 'salesNumIncrement' | 'deliverNum' | 'deliverNumIncrement'>
export type Payments = Figures<'paymentRate' | 'compared' | 'paidAmount' | 'unPaidAmount'>
export type Production = Figures<'orderNoNum' | 'completedNum' | 'completedRate'>
export type Stock = Figures<'stockQuantity' | 'rawMaterialQuantity' | 'semiMaterialQuantity' | 'finishedMaterialQuantity'>
export type ChannelSales = Figures<'productTypeName' | 'saleNum'>

/** The output of each month. */
export interface OutputTrend {
  /**
   * Names and values come in separate lists. Either list may be missing, and single values may be
   * null.
   */
  name?: string[] | null
  valueMoney?: (number | string | null)[] | null
}

const { post } = endpoints('/rp/comprehensive/', 'gatewayApi')
/** Loaded without the global indicator, since each card has its own. */
const report = <Data>(path: string) => post<PeriodQuery, Data | null>(path, { options: { load: false } })

export const postSalesMoney = report<SalesMoney>('postSalesMoney')
export const postSalesNum = report<SalesNum>('postSalesNum')
/**
 * Answers an array of rows, unlike the other requests, so useCards converts it instead of handing
 * it to cardFigures.
 */
export const postChannelSalesRate = report<ChannelSales[]>('postChannelSalesRate')
export const queryPaymentStatistics = report<Payments>('queryPaymentStatistics')
export const postProductRate = report<Production>('postProductRate')
export const queryMaterialQuantity = report<Stock>('queryMaterialQuantity')
export const getProductTrend = report<OutputTrend>('getProductTrend')
