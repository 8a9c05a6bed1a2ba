import type { Quantity } from '../../records'
import { quiet, type Calls } from '../calls'

/** A material that the process of a task needs. */
export interface RouteMaterial {
  matCode: string
  matName?: string
  matSpec?: string
  itemCategorysName?: string
  unitCode?: string
  unitName?: string
  auxiliaryCode?: string
  auxiliaryName?: string
  /** Decimal places of the main and of the auxiliary unit. */
  meteringUnitMeasure?: Quantity
  unitMeasure?: Quantity
  /** Number of auxiliary units in one main unit. */
  coefficient?: Quantity
  fixedUnit?: string
  pickingProperty?: string
  lastestPickTime?: string
  stockOutQty?: Quantity
  /** Quantity per product. */
  unitUsage?: Quantity
  /** Needed and requested quantity of the task, in both units. */
  demandQty?: Quantity
  commitQty?: Quantity
  subDemandQty?: Quantity
  subCommitQty?: Quantity
  factoryCode?: string
  factoryName?: string
  sgCode?: string
  sgName?: string
}

export interface TaskProcess {
  /** Product of the task. */
  itemCode?: string
  routeCode?: string
  opCode?: string
  orderCode?: string
  taskId: string
}

export interface TaskPickRequest extends TaskProcess {
  status: 'draft'
  datasource: 0
  /** "quotaPick": more than the task needs. */
  pickType: 'billPick' | 'quotaPick'
  billType: 'PRODUCE_PICK'
  detailList: object[]
}

/** Calls for the material of a task. */
export const feedingCalls = ({ reports }: Calls) => ({
  // unconfirmed: the path
  getRouteOpMaterial: reports.post<TaskProcess, RouteMaterial[] | null>('/getRouteOpMaterial', quiet),
  // unconfirmed: the path
  requestMaterial: reports.post<TaskPickRequest>('/oneKeyPick'),
})
