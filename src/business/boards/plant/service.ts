import { endpoints, type Endpoint } from '@/api/request'
import type { Slice } from '@/components/charts/chart'

/** 1: raw materials, 2: semi-finished goods, 3: finished goods. */
export type StorageType = 1 | 2 | 3

export interface Stock {
  storageSumMoney: number
  putDayMoney: number
  outDayMoney: number
  storageSumNum: number
  putDayNum: number
  outDayNum: number
}

export interface StockShares {
  /** Total amount, or total quantity in a reply about quantities. */
  storageSumMoney: number
  listValue: Slice[]
}

export interface Workshop {
  id: string
  name: string
}

interface Days {
  startDate: string
  endDate: string
}

/** Row of a fault ranking. Each ranking has the name in another field. */
export interface FaultRow {
  itemName?: string | null
  processName?: string | null
  defectsName?: string | null
  amount?: number
  amountRate?: string
}

export interface ProductionQuality {
  passRate: number
  checkCompletionRate: number
  unqualifiedNumTotal: number
  badProductVOList: FaultRow[]
  badProcessVOList: FaultRow[]
  defectVOList: FaultRow[]
}

export interface PurchaseQuality {
  passRate: number
  purchaseCompletionRate: number
  unQualifiedTotal: number
  badItemVOList: FaultRow[]
}

/** unconfirmed: the field names. */
export interface SalesQuery extends Days {
  dateType: 'day' | 'month' | 'season' | 'year'
}

/** Sales figures of a period. Changes are in percent. */
export interface SalesCondition {
  saleMoney?: number
  /** Change against the same period of the previous year. */
  monthOnMonth?: number
  /** Change against the previous period. */
  monthCircleMonth?: number
  /** Shown as the completion rate of the planned orders. */
  saleOrderDelayRate?: number
  orderDelayTotal?: number
}

export interface SalesShares {
  /** Total amount, or total quantity in a reply about quantities. */
  saleMoney?: number
  listValue: Slice[]
}

const { get: ask } = endpoints('/api/vqlrp/')
/** Without the common loading indicator: each part of a board shows its own. */
const get: Endpoint = path => ask(path, { options: { load: false } })

type FiguresReply<Figures> = Partial<Figures> | null

/** Service of the plant boards. */
export const plantService = {
  storageInfo: get<{ storageType: StorageType }, FiguresReply<Stock>>('storageApp/storageInfo'),
  storageMoneyRate: get<{ storageType: StorageType }, FiguresReply<StockShares>>('storageApp/storageMoneyRate'),
  storageNumRate: get<{ storageType: StorageType }, FiguresReply<StockShares>>('storageApp/getStorageNumRate'),
  turnoverRate: get<{ storageType: StorageType; dateType: string }, Slice[] | null>('storageApp/turnoverRate'),

  workshops: get<void, Workshop[] | null>('screen/product/workshop/list'),
  produceQuality: get<Days & { workshopCode: string }, FiguresReply<ProductionQuality>>('qualityApp/produce'),
  purchaseQuality: get<Days, FiguresReply<PurchaseQuality>>('qualityApp/purchase'),

  saleCondition: get<SalesQuery, FiguresReply<SalesCondition>>('saleApp/saleCondition'), // unconfirmed: the path
  saleMoneyTop5: get<SalesQuery, FiguresReply<SalesShares>>('saleApp/saleMoneyTop5'), // unconfirmed: the path
  saleNumTop5: get<SalesQuery, FiguresReply<SalesShares>>('saleApp/saleNumTop5'), // unconfirmed: the path
  saleChannel: get<SalesQuery, FiguresReply<SalesShares>>('saleApp/saleChannel'), // unconfirmed: the path
}
