import type { Quantity } from '../records'

/** Output of the processes of a workshop. */
export interface WorkshopOutput {
  workShopCode: string
  workShopName?: string
  processInfoList?:
    | {
        processCode?: string
        processName?: string
        mainQuantity?: Quantity
        secondQuantity?: Quantity
      }[]
    | null
}

/** A report about one material. */
export interface OutputReport {
  matName?: string
  productSpec?: string
  reportTime?: string
  /** Quantities by quality class. */
  matDataInfoList?:
    | {
        itemType?: string | null
        mainQuantity?: Quantity
        mainQuantityName?: string
        secondQuantity?: Quantity
        secondQuantityName?: string
      }[]
    | null
  mainQuantityTotal?: Quantity
  secondQuantityTotal?: Quantity
  secondQuantityNameTotal?: string
}

/** Input and output of a process in a month. */
export interface ProcessYield {
  id?: string
  workShopCode: string
  processCode?: string
  processName?: string
  inputNum?: Quantity
  inputUnit?: string
  inputSubNum?: Quantity
  inputSubUnit?: string
  outputNum?: Quantity
  outputUnit?: string
  outputSubNum?: Quantity
  outputSubUnit?: string
}

/** Rates of a process in a month. */
export interface YieldPoint {
  /** Month, such as "2024-3" or "2024-3月". */
  keyMark?: string
  /** Rates in percent. */
  data?: { goodRate?: Quantity; cclRate?: Quantity; sdlRate?: Quantity } | null
}

/** Material issued to a device in a month, and returned from it. */
export interface DeviceRecovery {
  deviceCode?: string
  deviceName?: string
  feedingQuantity?: Quantity
  subFeedingQuantity?: Quantity
  mainQuantity?: Quantity
  secondQuantity?: Quantity
  mainQuantityQ?: Quantity
  zpRate?: Quantity
  ccRate?: Quantity
  /** The material, if the query is about a single device. unconfirmed: the names of these two fields */
  matName?: string
  productSpec?: string
}
