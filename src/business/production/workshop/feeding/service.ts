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
  /** Auxiliary units in a main one. */
  coefficient?: Quantity
  fixedUnit?: string
  pickingProperty?: string
  lastestPickTime?: string
  stockOutQty?: Quantity
  /** How much a product takes. */
  unitUsage?: Quantity
  /** How much the task takes, and how much of it was asked for, in both units. */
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
  /** What is made. */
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

/** What material a task needs, and the request for it. */
export const feedingCalls = ({ reports }: Calls) => ({
  // unconfirmed
  getRouteOpMaterial: reports.post<TaskProcess, RouteMaterial[] | null>('/getRouteOpMaterial', quiet),
  // unconfirmed
  requestMaterial: reports.post<TaskPickRequest>('/oneKeyPick'),
})
