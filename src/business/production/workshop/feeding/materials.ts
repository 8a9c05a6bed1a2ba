import type { Place } from '@/components/places'
import { decimal, reserveDecimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { Quantity } from '../../records'
import { roundUpToUnit, quantityWithinPlan, placesOf, secondOf } from '../../common/formulas'
import type { WorkshopTask } from '../records'
import type { RouteMaterial, TaskPickRequest, TaskProcess } from './service'

/** A needed material, with the field names of requests. */
const neededMaterial = (material: RouteMaterial) => ({
  itemCode: material.matCode,
  itemName: material.matName,
  itemSpec: material.matSpec,
  itemCategorysName: material.itemCategorysName,
  unit: material.unitCode,
  unitName: material.unitName,
  meteringUnitMeasure: placesOf(material.meteringUnitMeasure),
  auxiliaryUnit: material.auxiliaryCode,
  auxiliaryUnitName: material.auxiliaryName,
  unitMeasure: placesOf(material.unitMeasure),
  coefficient: material.coefficient,
  fixedUnit: material.fixedUnit,
  pickingProperty: material.pickingProperty,
  lastestPickTime: material.lastestPickTime,
  stockOutQty: material.stockOutQty,
  baseUsage: material.unitUsage,
  demandQty: material.demandQty,
  commitQty: material.commitQty,
  subDemandQty: material.subDemandQty,
  subCommitQty: material.subCommitQty,
})
export type NeededMaterial = ReturnType<typeof neededMaterial>

/** Requested quantity of a material, and the place to take it from. */
export interface MaterialRow extends Place {
  /** Code of the material, with a suffix if the task lists it once more. */
  id: string
  material: NeededMaterial
  quantity: Quantity
}

/** Needed quantity that was not requested yet. It is negative if more was requested than needed. */
const openOf = ({ demandQty, commitQty }: NeededMaterial) => decimal(demandQty).minus(decimal(commitQty))

export const proposedQuantity = (material: NeededMaterial) =>
  Math.max(0, roundUpToUnit(openOf(material), material.meteringUnitMeasure))

/** Whether there is still something to request. */
export const isWanted = ({ material, quantity }: MaterialRow) => decimal(quantity).gt(0) || proposedQuantity(material) > 0

export function materialRow(routeMaterial: RouteMaterial, id = routeMaterial.matCode): MaterialRow {
  const material = neededMaterial(routeMaterial)
  return {
    id,
    material,
    quantity: proposedQuantity(material),
    factoryCode: routeMaterial.factoryCode ?? '',
    factoryName: routeMaterial.factoryName ?? '',
    warehouseCode: routeMaterial.sgCode ?? '',
    warehouseName: routeMaterial.sgName ?? '',
    shelfAreaCode: '',
    shelfAreaName: '',
    shelfCode: '',
    shelfName: '',
  }
}

/** A task may list a material more than once. Each row is ticked and requested separately. */
export const materialRows = (materials: RouteMaterial[]) =>
  materials.map((material, at) => {
    const earlierRows = materials.slice(0, at).filter(({ matCode }) => matCode === material.matCode).length
    return materialRow(material, earlierRows ? `${material.matCode}/${earlierRows}` : undefined)
  })

const isBeyondPlan = ({ material, quantity }: MaterialRow) =>
  reserveDecimal(openOf(material).minus(decimal(quantity)), material.meteringUnitMeasure) < 0
/**
 * Whether the user may not request a quantity. The proposed one is always allowed, even if a part of a box was rounded up to a
 * whole one.
 */
const isRefused = ({ material, quantity }: MaterialRow, mayExceed: boolean) =>
  !mayExceed && decimal(quantity).gt(proposedQuantity(material))
export const beyondPlan = '申请领料数量不能超过需求数量减已提交领料数量，请重新填写'

/** Rounds a typed quantity to the decimals of its unit. If it cannot be requested, clears it and returns a message. */
export function takeQuantity(row: MaterialRow, mayExceed: boolean): string | undefined {
  if (isNull(row.quantity)) return undefined
  row.quantity = reserveDecimal(row.quantity, row.material.meteringUnitMeasure)
  const fault = row.quantity <= 0 ? '申请领料数量需大于0，请重新填写' : isRefused(row, mayExceed) ? beyondPlan : undefined
  if (!fault) return undefined
  row.quantity = ''
  return row.material.itemCode + fault
}

/**
 * Fills in the quantities for a number of products. Quantities that cannot be requested are cleared, and the names of their
 * materials are returned.
 */
export function takeSets(rows: MaterialRow[], sets: Quantity, mayExceed: boolean): (string | undefined)[] {
  for (const row of rows) {
    const { baseUsage, meteringUnitMeasure } = row.material
    row.quantity = quantityWithinPlan(decimal(baseUsage), sets, meteringUnitMeasure, mayExceed ? undefined : row.material)
  }
  const refused = rows.filter(row => isRefused(row, mayExceed))
  for (const row of refused) row.quantity = ''
  return refused.map(({ material }) => material.itemName || material.itemCode)
}

/**
 * Message if the rows cannot be requested. Typed quantities are checked again, since others may have requested the same material
 * in the meantime.
 */
export function requestFault(rows: MaterialRow[], mayExceed: boolean): string | undefined {
  const faults: [MaterialRow[], string][] = [
    [rows.filter(({ quantity }) => decimal(quantity).lte(0)), '申请领料数量不可为空或者0!'],
    [rows.filter(row => isRefused(row, mayExceed)), beyondPlan],
  ]
  const [faulty, message] = faults.find(([faultyRows]) => faultyRows.length) ?? []
  return faulty && faulty.map(({ material }) => material.itemCode).join(',') + message
}

/** Process for which the material is needed. */
export const processOf = (task: WorkshopTask): TaskProcess => ({
  itemCode: task.productCode,
  routeCode: task.routeCode,
  opCode: task.processCode,
  orderCode: task.orderCode,
  taskId: task.productionOrderCode,
})

/** Request for the material of `rows`. `isChecked`: whether the user has ticked these rows. */
export const pickRequest = (
  task: WorkshopTask,
  rows: MaterialRow[],
  { isChecked, mayExceed }: { isChecked: boolean; mayExceed: boolean },
): TaskPickRequest => ({
  ...processOf(task),
  status: 'draft',
  datasource: 0,
  pickType: mayExceed && rows.some(isBeyondPlan) ? 'quotaPick' : 'billPick',
  billType: 'PRODUCE_PICK',
  detailList: rows.map(row => {
    const { id: _id, material, quantity, ...place } = row
    return {
      ...material,
      ...place,
      applyPickQty: decimal(quantity).toFixed(material.meteringUnitMeasure),
      auxiliaryUnitQty: secondOf(quantity, material.coefficient, material.unitMeasure),
      isChecked,
      bomFlag: true,
    }
  }),
})
