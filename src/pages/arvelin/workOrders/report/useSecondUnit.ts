import { reactive, watch } from 'vue'
import type { Quantity } from '@/business/workOrders/records'
import type { Side } from '@/business/workOrders/report/form'
import { isCounted, toMainUnit } from '@/business/workOrders/report/units'
import type { WorkOrderForm } from '@/business/workOrders/report/useReportForm'
import { trackChanges } from '@/kit/trackChanges'
import { decimal } from '@/utils/decimal'
import { deepClone } from '@/utils/tool'
import type { ProductUnits, SecondUnit } from '../records'
import { canConvert, firstUnit, fromSecond, toSecond } from './secondUnit'

const sides = ['good', 'bad'] as const

/**
 * State of the quantities of a report in a second unit, such as rolls beside metres. Each quantity is calculated from the other
 * one when that is typed. Undefined if the product has no second unit.
 */
export function useSecondUnit(report: WorkOrderForm, { auxiliaryUnitList, enableFzUnit }: ProductUnits) {
  const units = reactive(deepClone(auxiliaryUnitList ?? []))
  if (String(enableFzUnit) !== '1' || !units.length) return undefined

  /** `typedQuantities` are in the second unit. They are kept until the main quantity changes. */
  const second = reactive({ unit: firstUnit(units)!, typedQuantities: {} as Partial<Record<Side, Quantity>> })
  const { isTouched } = trackChanges(() => second)
  const coefficient = () => second.unit.coefficient
  const { form } = report
  const quantityOf = (side: Side) => second.typedQuantities[side] ?? toSecond(form[side], coefficient())

  for (const side of sides)
    watch(
      () => isCounted(form[side]) && toMainUnit(form[side]),
      mainQuantity => (mainQuantity === false || canConvert(coefficient())) && delete second.typedQuantities[side],
      { flush: 'sync' },
    )
  function setQuantity(side: Side, value: Quantity) {
    if (canConvert(coefficient())) form[side] = fromSecond(value, coefficient())
    second.typedQuantities[side] = value
  }
  watch(
    coefficient,
    newCoefficient => {
      for (const side of sides) {
        const typedQuantity = second.typedQuantities[side]
        if (!canConvert(newCoefficient) || !decimal(form[side].value).eq(0)) delete second.typedQuantities[side]
        // Without a coefficient, the typed quantity could not be converted before.
        else if (typedQuantity !== undefined && !isCounted(form[side])) setQuantity(side, typedQuantity)
      }
    },
    { flush: 'sync' },
  )

  return {
    units,
    second,
    isTouched,
    quantityOf,
    setQuantity,
    choose(unit: SecondUnit) {
      second.unit = unit
    },
    body: () => ({
      auxiliary_rep_num: quantityOf('good') || 0,
      auxiliary_unqualified_num: quantityOf('bad') || 0,
      secUnitName: second.unit.unitName,
      secUnitCode: second.unit.unitCode,
      cofficient: coefficient(),
    }),
  }
}
export type SecondCount = NonNullable<ReturnType<typeof useSecondUnit>>
