import type { Quantity } from '../records'

/** What the processes of a workshop have made. */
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

/** What was reported at one time of a material. */
export interface OutputReport {
  matName?: string
  productSpec?: string
  reportTime?: string
  /** By class of quality. */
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

/** What a process took and what it made in a month. */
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

/** How well a process did in a month. */
export interface YieldPoint {
  /** "2024-3", which may end in "月". */
  keyMark?: string
  /** In percent. */
  data?: { goodRate?: Quantity; cclRate?: Quantity; sdlRate?: Quantity } | null
}

/** What a device was given in a month, and what came back. */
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
  /** Of one device alone: the material. Unconfirmed. */
  matName?: string
  productSpec?: string
}
