import type { ProductionTask } from '@/api/production'
import type { BatchProperty } from '@/components/batches/properties'
import type { Quantity, Worker } from '../records'

/** Status of a task, by the codes of vantrel and lumbrisk. */ // unconfirmed: the codes
export const taskStates: Record<string, { text: string; type?: string }> = {
  0: { text: '未开始' },
  1: { text: '生产中', type: 'warning' },
  2: { text: '已完成', type: 'success' },
  3: { text: '已关闭', type: 'error' },
}
export const notStarted = '0'
/** Status codes of tasks that cannot be worked on any more. */
export const endedStates = ['2', '3']

/** Task of a production order, as the page with tabs shows it. `needNumber`: scheduled quantity. */
export interface WorkshopTask extends Omit<ProductionTask, 'productionNumber'> {
  /** Status code. Only set in the list of the tasks of an order. */
  status?: string | number
  processSeq?: number | string
  /** Requirements of the process. */
  processRemark?: string
  /** Properties of the process: a list of `label` and `value` as JSON. */
  opCharacteristic?: string
  imgUrl?: string
  orderProductionName?: string
  factoryCode?: string
  routeCode?: string
  productLineCode?: string
  productLineName?: string
  /** Numbers and names of the assigned workers, joined by ",". */
  operatorCode?: string
  operatorBy?: string
  operatorList?: Worker[] | null
  /** Production batch. */
  ingredientsBatch?: string
  batchPropertyList?: BatchProperty[] | null
  standardWorking?: Quantity
}

/** Production settings of the tenant. "1" is on. */
export interface ProductionSettings {
  /** Whether devices are put on line and off line. */
  upDownMachine?: string
  /** Whether products from the middle of a route only go into stock if their process says so. */
  controlProcessStock?: string
  /** Users who may request more material than a task needs. */
  reportByPickList?: { id: string | number }[] | null
  /** Only lumbrisk: whether material requested without an order needs a task. */
  quotaPickNeedTask?: string
  // unconfirmed: whether the settings contain the next two fields
  /** Whether products from the middle of a route are not inspected. */
  uncheckMiddleProcess?: string
  /** Whether a report starts with the fixed quantity of its product. */
  controlFixedQuantity?: string
  /** Whether a report can have only one reporter. */
  repUserSingleSelect?: string
  /** Whether a record can only be changed by its reporters, and by the persons in `reportAuthPersonList`: "name/account". */
  reportAuthSwitch?: string
  reportAuthPersonList?: { fullName?: string }[] | null
}

/** Settings of a process. A missing switch counts as "0", except for `noFeeding`. */
export interface ProcessSwitches {
  /** Whether products are inspected: "0", "1", or empty if the user decides. */
  isExemption?: string
  /** Quantity that the mould shots determine: "0" none, "1" the main one, "2" the auxiliary one. */
  repMode?: string
  /** Quantity that the pallets determine, with the same values as `repMode`. */
  repPallets?: string
  /** "0": tasks must be fed before they are reported. "1": they need no material. */
  noFeeding?: string
  /** "0": a report is sent without asking the service first whether it is allowed. */
  overReport?: string
  /** "0": no more can be reported than is still open. */
  overProduction?: string
  /** "2": the warehouse cannot be selected. Only used by lumbrisk. */
  isAutoIn?: string
  processStockIn?: unknown
  processInputMaterial?: unknown
}
