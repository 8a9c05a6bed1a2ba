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
  /** Of the quantities, it is their total. */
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

/** What failed most: its name stands in another field for each ranking. */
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

/** unconfirmed: its fields. */
export interface SalesQuery extends Days {
  dateType: 'day' | 'month' | 'season' | 'year'
}

/** Changes in percent. */
export interface SalesCondition {
  saleMoney?: number
  /** Against the same period of the year before. */
  monthOnMonth?: number
  /** Against the period before. */
  monthCircleMonth?: number
  /** Shown as the share of the planned orders that are done. */
  saleOrderDelayRate?: number
  orderDelayTotal?: number
}

export interface SalesShares {
  /** Of the quantities, it is their total. */
  saleMoney?: number
  listValue: Slice[]
}

const { get: ask } = endpoints('/api/vqlrp/')
/** Each part of a board shows by itself that it waits. */
const get: Endpoint = path => ask(path, { options: { load: false } })

type Given<Figures> = Partial<Figures> | null

/** The figures behind the boards of a plant. */
export const plantService = {
  storageInfo: get<{ storageType: StorageType }, Given<Stock>>('storageApp/storageInfo'),
  storageMoneyRate: get<{ storageType: StorageType }, Given<StockShares>>('storageApp/storageMoneyRate'),
  storageNumRate: get<{ storageType: StorageType }, Given<StockShares>>('storageApp/getStorageNumRate'),
  turnoverRate: get<{ storageType: StorageType; dateType: string }, Slice[] | null>('storageApp/turnoverRate'),

  workshops: get<void, Workshop[] | null>('screen/product/workshop/list'),
  produceQuality: get<Days & { workshopCode: string }, Given<ProductionQuality>>('qualityApp/produce'),
  purchaseQuality: get<Days, Given<PurchaseQuality>>('qualityApp/purchase'),

  saleCondition: get<SalesQuery, Given<SalesCondition>>('saleApp/saleCondition'), // unconfirmed
  saleMoneyTop5: get<SalesQuery, Given<SalesShares>>('saleApp/saleMoneyTop5'), // unconfirmed
  saleNumTop5: get<SalesQuery, Given<SalesShares>>('saleApp/saleNumTop5'), // unconfirmed
  saleChannel: get<SalesQuery, Given<SalesShares>>('saleApp/saleChannel'), // unconfirmed
}
