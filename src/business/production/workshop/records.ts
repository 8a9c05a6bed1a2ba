import type { ProductionTask } from '@/api/production'
import type { BatchProperty } from '@/components/batches/properties'
import type { Quantity, Worker } from '../records'

/** How far a task is, as the services of vantrel and lumbrisk say it. */ // unconfirmed
export const taskStates: Record<string, { text: string; type?: string }> = {
  0: { text: '未开始' },
  1: { text: '生产中', type: 'warning' },
  2: { text: '已完成', type: 'success' },
  3: { text: '已关闭', type: 'error' },
}
export const notBegun = '0'
/** Nothing is done about them any more. */
export const endedStates = ['2', '3']

/** A step of a production order, for those who do it on the page with its tabs. `needNumber` says how many are scheduled. */
export interface WorkshopTask extends Omit<ProductionTask, 'productionNumber'> {
  /** In the choice of the tasks of an order. */
  status?: string | number
  processSeq?: number | string
  /** What its process has to keep to. */
  processRemark?: string
  /** What it is like: a list of `label` and `value` as JSON. */
  opCharacteristic?: string
  imgUrl?: string
  orderProductionName?: string
  factoryCode?: string
  routeCode?: string
  productLineCode?: string
  productLineName?: string
  /** Who does it: their numbers and their names, joined by ",". */
  operatorCode?: string
  operatorBy?: string
  operatorList?: Worker[] | null
  /** The production batch. */
  ingredientsBatch?: string
  batchPropertyList?: BatchProperty[] | null
  standardWorking?: Quantity
}

/** How the tenant produces. "1" is on. */
export interface ProductionSettings {
  /** Devices are put on line and off line. */
  upDownMachine?: string
  /** What is made in the middle of a route goes into stock only as its process says. */
  controlProcessStock?: string
  /** Who may ask for more material than a task needs. */
  reportByPickList?: { id: string | number }[] | null
  /** Lumbrisk: material that is asked for without an order needs a task. */
  quotaPickNeedTask?: string
  // What follows is unconfirmed.
  /** What is made in the middle of a route is not sent to inspection. */
  uncheckMiddleProcess?: string
  /** A report begins with the quantity that its product always has. */
  controlFixedQuantity?: string
  /** Only one worker reports at a time. */
  repUserSingleSelect?: string
  /** Records are changed only by those who have reported them, and by these persons: "name/account". */
  reportAuthSwitch?: string
  reportAuthPersonList?: { fullName?: string }[] | null
}

/** How the process of a task is worked with. A switch that is missing counts as "0", but for `noFeeding`. */
export interface ProcessSwitches {
  /** Whether what is made goes to an inspection: "0" or "1", or nothing where the user decides. */
  isExemption?: string
  /** What moulds count: "0" nothing, "1" the main quantity, "2" the auxiliary one. */
  repMode?: string
  /** What pallets count, likewise. */
  repPallets?: string
  /** "0": its tasks have to get material before they are reported. "1": they need none. */
  noFeeding?: string
  /** "0": nobody asks the service before a report whether it may be made. */
  overReport?: string
  /** "0": no more is reported than is still to be made. */
  overProduction?: string
  /** "2": lumbrisk's storage cannot be chosen. */
  isAutoIn?: string
  processStockIn?: unknown
  processInputMaterial?: unknown
}
