/*
 * Creates the starting tasks and the two orders already placed for them. `firstTasks` must run
 * first, since `firstOrders` takes its result and picks tasks by position to copy their product,
 * price and supplier. The seeds hold indexes and numbers, and names are looked up while the
 * records are built.
 */
import type { OutsourcingOrder, OutsourcingTask } from '@/pages/vantrel/outsourcing/records'
import type { Ids } from '../../ids'
import { timeText } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { processes, statusNames, vendors } from './orders'

/**
 * `process` and `vendor` are indexes into `processes` and `vendors`.
 */
type Seed = [process: number, product: string, quantity: number, price: number, vendor: number]
/**
 * `orderSeeds` refers to these rows by position, so moving one attaches an order to a different
 * task.
 */
const seeds: Seed[] = [
  [0, 'M-3002', 120, 12.5, 0],
  [2, 'M-3002', 120, 8, 0],
  [3, 'M-1001', 260.5, 3.2, 2],
  [1, 'M-2001', 5000, 0.12, 1],
  [2, 'M-2001', 5000, 0.08, 0],
  [0, 'M-1002', 300, 1.5, 3],
  [1, 'M-2002', 800, 0.6, 1],
  [3, 'M-3001', 6, 45, 2],
]

/** Tasks that can be outsourced, with their planned quantity. */
export const firstTasks = ({ newId }: Pick<Ids, 'newId'>) =>
  seeds.map(([process, productCode, canOutsourceNum, outsourceUnitPrice, vendor]): OutsourcingTask => {
    const { processCode: operationNo, processName: operationName } = processes[process]
    // The product must be a known material; a failed lookup stops the setup here.
    const { modelName: productName, unitMeasure } = materialOf(productCode)!
    const { value: outsourceSupplierCode, label: outsourceSupplierName } = vendors[vendor]
    return {
      id: newId('workTask'),
      operationNo,
      operationName,
      productCode,
      productName,
      canOutsourceNum,
      unitMeasure,
      outsourceUnitPrice,
      outsourceSupplierCode,
      outsourceSupplierName,
    }
  })

/**
 * `task` is an index into the list from `firstTasks`, counted from 0.
 */
type OrderSeed = [task: number, quantity: number, receiptStatus: string]
/** Orders that suppliers already have: an open one and a finished one. */
const orderSeeds: OrderSeed[] = [
  [4, 2000, '6'],
  [5, 100, '8'],
]

export const firstOrders = (tasks: OutsourcingTask[], { newId }: Pick<Ids, 'newId'>) =>
  orderSeeds.map(([at, quantity, receiptStatus], index): OutsourcingOrder => {
    // Takes the id out of the copied fields, because an order line stores it as `workTaskId` and
    // has an `id` of its own.
    const { id: workTaskId, ...task } = tasks[at]
    // The amount is quantity times unit price: 2000 × 0.08 = 160 for the first order and 100 × 1.5
    // = 150 for the second. The quantity is stored as text, which readers have to convert.
    const line = {
      ...task,
      id: '' as const,
      workTaskId,
      productBrand: `${task.operationNo}-${task.operationName}`,
      outsourceNum: String(quantity),
      outsourceAmount: quantity * Number(task.outsourceUnitPrice),
      outsourceDeliveryDate: timeText(-24 * 7).slice(0, 10),
      outsourceMaterialCode: task.productCode!,
      outsourceMaterialName: task.productName!,
    }
    // The numbers come out as WJ26120901 and WJ26120902. The rejection seeds name these orders and
    // their suppliers as plain text, so keep both in step.
    return {
      id: newId('outsourceOrder'),
      outsourceWorkNo: `WJ26120${901 + index}`,
      processType: '0',
      receiptDate: timeText(24 * (index + 3)).slice(0, 10),
      businessType: '',
      outsourceSupplierNo: task.outsourceSupplierCode!,
      outsourceSupplier: task.outsourceSupplierName!,
      preparedByUserId: 'user-vantrel',
      preparedByUserName: '冯志远',
      remark: '',
      receiptStatus,
      receiptStatusStr: statusNames[receiptStatus],
      productDetailList: [line],
    }
  })
