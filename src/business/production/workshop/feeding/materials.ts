import type { Place } from '@/components/places'
import { decimal, reserveDecimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { Quantity } from '../../records'
import { enoughFor, enoughOfPlan, placesOf, secondOf } from '../../common/formulas'
import type { WorkshopTask } from '../records'
import type { RouteMaterial, TaskPickRequest, TaskProcess } from './service'

/** A material that a task needs, with the names that requests have for its fields. */
const neededMaterial = (found: RouteMaterial) => ({
  itemCode: found.matCode,
  itemName: found.matName,
  itemSpec: found.matSpec,
  itemCategorysName: found.itemCategorysName,
  unit: found.unitCode,
  unitName: found.unitName,
  meteringUnitMeasure: placesOf(found.meteringUnitMeasure),
  auxiliaryUnit: found.auxiliaryCode,
  auxiliaryUnitName: found.auxiliaryName,
  unitMeasure: placesOf(found.unitMeasure),
  coefficient: found.coefficient,
  fixedUnit: found.fixedUnit,
  pickingProperty: found.pickingProperty,
  lastestPickTime: found.lastestPickTime,
  stockOutQty: found.stockOutQty,
  baseUsage: found.unitUsage,
  demandQty: found.demandQty,
  commitQty: found.commitQty,
  subDemandQty: found.subDemandQty,
  subCommitQty: found.subCommitQty,
})
export type NeededMaterial = ReturnType<typeof neededMaterial>

/** What is asked for of a material, and where it is taken from. */
export interface MaterialRow extends Place {
  /** Its code, unless the task lists the material once more. */
  id: string
  material: NeededMaterial
  quantity: Quantity
}

/** What the task needs and nobody has asked for yet. More may have been asked for than it needs. */
const openOf = ({ demandQty, commitQty }: NeededMaterial) => decimal(demandQty).minus(decimal(commitQty))

export const proposedQuantity = (material: NeededMaterial) =>
  Math.max(0, enoughFor(openOf(material), material.meteringUnitMeasure))

/** Whether there is still something to ask for. */
export const isWanted = ({ material, quantity }: MaterialRow) => decimal(quantity).gt(0) || proposedQuantity(material) > 0

export function materialRow(found: RouteMaterial, id = found.matCode): MaterialRow {
  const material = neededMaterial(found)
  return {
    id,
    material,
    quantity: proposedQuantity(material),
    factoryCode: found.factoryCode ?? '',
    factoryName: found.factoryName ?? '',
    warehouseCode: found.sgCode ?? '',
    warehouseName: found.sgName ?? '',
    shelfAreaCode: '',
    shelfAreaName: '',
    shelfCode: '',
    shelfName: '',
  }
}

/** A task may list a material more than once. Each row is ticked and asked for by itself. */
export const materialRows = (found: RouteMaterial[]) =>
  found.map((material, at) => {
    const before = found.slice(0, at).filter(({ matCode }) => matCode === material.matCode).length
    return materialRow(material, before ? `${material.matCode}/${before}` : undefined)
  })

const isBeyondPlan = ({ material, quantity }: MaterialRow) =>
  reserveDecimal(openOf(material).minus(decimal(quantity)), material.meteringUnitMeasure) < 0
/** Anyone may ask for what is proposed: of a part of a box that the task still needs, that is a whole one. */
const isRefused = ({ material, quantity }: MaterialRow, mayExceed: boolean) =>
  !mayExceed && decimal(quantity).gt(proposedQuantity(material))
export const beyondPlan = '申请领料数量不能超过需求数量减已提交领料数量，请重新填写'

/** Brings a typed quantity to the places of its unit. One that cannot be asked for goes, and what is wrong with it is given. */
export function takeQuantity(row: MaterialRow, mayExceed: boolean): string | undefined {
  if (isNull(row.quantity)) return undefined
  row.quantity = reserveDecimal(row.quantity, row.material.meteringUnitMeasure)
  const fault = row.quantity <= 0 ? '申请领料数量需大于0，请重新填写' : isRefused(row, mayExceed) ? beyondPlan : undefined
  if (!fault) return undefined
  row.quantity = ''
  return row.material.itemCode + fault
}

/** Fills in what so many products take. Where that is more than may be asked for, nothing: gives the names of these materials. */
export function takeSets(rows: MaterialRow[], sets: Quantity, mayExceed: boolean): (string | undefined)[] {
  for (const row of rows) {
    const { baseUsage, meteringUnitMeasure } = row.material
    row.quantity = enoughOfPlan(decimal(baseUsage), sets, meteringUnitMeasure, mayExceed ? undefined : row.material)
  }
  const refused = rows.filter(row => isRefused(row, mayExceed))
  for (const row of refused) row.quantity = ''
  return refused.map(({ material }) => material.itemName || material.itemCode)
}

/** Why these cannot be asked for. What was typed before somebody else has asked for the same is tested once more. */
export function requestFault(rows: MaterialRow[], mayExceed: boolean): string | undefined {
  const faults: [MaterialRow[], string][] = [
    [rows.filter(({ quantity }) => decimal(quantity).lte(0)), '申请领料数量不可为空或者0!'],
    [rows.filter(row => isRefused(row, mayExceed)), beyondPlan],
  ]
  const [faulty, message] = faults.find(([found]) => found.length) ?? []
  return faulty && faulty.map(({ material }) => material.itemCode).join(',') + message
}

/** The step of work that the material is for. */
export const processOf = (task: WorkshopTask): TaskProcess => ({
  itemCode: task.productCode,
  routeCode: task.routeCode,
  opCode: task.processCode,
  orderCode: task.orderCode,
  taskId: task.productionOrderCode,
})

/** The request for the ticked rows, or for all where none is ticked. */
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
