/*
 * Types the requests of the boards and binds them to their addresses. endpoints takes a prefix and
 * gives functions that add the last part of an address, with one prefix each for the key figures,
 * the configuration and the wages. The key figures are asked for with a PeriodQuery, the wages
 * with a WageQuery. Each answer may be null, which callers have to handle.
 */
import { endpoints } from '@/api/request'
import type { Figures } from '@/business/boards/cardFigures'
import type { PeriodQuery } from '@/business/boards/period'

export interface BoardConfig {
  /**
   * Both levels can be missing or null. Without a list of modules, cardsOf falls back to all
   * cards.
   */
  appIntegratedSignageInfos?: { showModules?: string[] | null } | null
}

export type Stock = Figures<
  | 'inventoryQuantity'
  | 'rawMaterialInventoryQuantity'
  | 'semiFinishedProductInventoryQuantity'
  | 'finishedProductInventoryQuantity'
>
/** Quantity and amount of the sales, each with its change against the previous year in percent. */
export type Sales = Figures<'num' | 'numYearBasis' | 'money' | 'moneyYearBasis'>

// unconfirmed: the fields of `SoldProduct` and `Outsourced`
export type SoldProduct = Figures<'productName' | 'num' | 'money'>
export type Outsourced = Figures<'orderNum' | 'finishOrderNum' | 'outsourceNum' | 'receiveNum'>

export interface Schedule {
  /**
   * Can be a number or text, so it needs converting before it is calculated with.
   */
  finishRate?: number | string | null
  // unconfirmed: the name of this field
  productReportAmountVos?: Figures<'productName' | 'amount'>[] | null
}
export type OrderSchedule = Schedule & Figures<'orderNum' | 'finishOrderNum'>
export type SalesSchedule = Schedule & Figures<'productNum' | 'finishNum'>

export interface WageQuery {
  /** Accounts of the people whose wages are queried. Empty for all staff. */
  repWorkAccountList: string[]
  pageNo: number
  pageSize: number
  /**
   * wageDates yields this pair: days such as 2026-03-05, but for a month just 2026-03.
   */
  dateStart: string
  dateEnd: string
}

// unconfirmed: all fields
export type Wage = Figures<'repWorkName' | 'repWorkAccount' | 'processName' | 'calculateNum' | 'wage'>

export interface Wages extends Figures<'repWorkAccountTotal' | 'calculateNumTotal' | 'wageTotal'> {
  /**
   * The rows lie one level deeper than the totals, and both the wrapper and its list can be null.
   */
  wageList?: { list?: Wage[] | null; total?: number | null } | null
}

const { post } = endpoints('/rp/appIntegratedSignage/', 'gatewayApi')

/**
 * Takes no query, so it is called without an argument.
 */
export const getConfigInfo = endpoints('/rp/config/', 'gatewayApi').get<void, BoardConfig | null>('queryByConfigInfo')
export const getCountInventory = post<PeriodQuery, Stock | null>('appCountInventory')
export const postSalesNum = post<PeriodQuery, Sales | null>('countSalesStatisticsTotalInfo')
/**
 * Shares its answer type with postSalesMoney. The two fill the tabs of one card, quantity here and
 * amount there, and can fail separately.
 */
export const postSalesCount = post<PeriodQuery, SoldProduct[] | null>('countSalesStatisticsNumInfo')
export const postSalesMoney = post<PeriodQuery, SoldProduct[] | null>('countSalesStatisticsMoneyInfo')
export const getWorkOrderSchedule = post<PeriodQuery, OrderSchedule | null>('countWorkOrderSchedule')
export const getNoOrderSaleOrderSchedule = post<PeriodQuery, SalesSchedule | null>('countNoOrderSaleOrderSchedule')
export const getOutsourceWork = post<PeriodQuery, Outsourced | null>('appCountOutsourceWork')

const wages = endpoints('/wm/kzrWmWorkOrderOperateRecord/', 'gatewayApi')
export const getWageListByDate = wages.post<WageQuery, Wages | null>('queryWageListByDate')
