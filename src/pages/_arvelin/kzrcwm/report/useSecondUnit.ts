import { reactive, watch } from 'vue'
import type { Quantity } from '@/business/workOrders/records'
import type { Side } from '@/business/workOrders/report/form'
import { isCounted, toMainUnit } from '@/business/workOrders/report/units'
import type { WorkOrderForm } from '@/business/workOrders/report/useReportForm'
import { touchOf } from '@/kit/touched'
import { decimal } from '@/utils/decimal'
import { deepClone } from '@/utils/tool'
import type { ProductUnits, SecondUnit } from '../records'
import { converts, firstUnit, fromSecond, toSecond } from './secondUnit'

const sides = ['good', 'bad'] as const

/**
 * The quantities of a report in a second unit, such as rolls beside metres. One follows from the other, whichever is typed. Nothing
 * where the product has no second unit.
 */
export function useSecondUnit(report: WorkOrderForm, { auxiliaryUnitList, enableFzUnit }: ProductUnits) {
  const units = reactive(deepClone(auxiliaryUnitList ?? []))
  if (String(enableFzUnit) !== '1' || !units.length) return undefined

  /** What was typed in the second unit stands there as long as it holds. */
  const second = reactive({ unit: firstUnit(units)!, typed: {} as Partial<Record<Side, Quantity>> })
  const { isTouched } = touchOf(() => second)
  const coefficient = () => second.unit.coefficient
  const { form } = report
  const shown = (side: Side) => second.typed[side] ?? toSecond(form[side], coefficient())

  for (const side of sides)
    watch(
      () => isCounted(form[side]) && toMainUnit(form[side]),
      now => (now === false || converts(coefficient())) && delete second.typed[side],
      { flush: 'sync' },
    )
  function count(side: Side, value: Quantity) {
    if (converts(coefficient())) form[side] = fromSecond(value, coefficient())
    second.typed[side] = value
  }
  watch(
    coefficient,
    now => {
      for (const side of sides) {
        const typed = second.typed[side]
        if (!converts(now) || !decimal(form[side].value).eq(0)) delete second.typed[side]
        // Until now nobody knew how many these are.
        else if (typed !== undefined && !isCounted(form[side])) count(side, typed)
      }
    },
    { flush: 'sync' },
  )

  return {
    units,
    second,
    isTouched,
    shown,
    count,
    choose(unit: SecondUnit) {
      second.unit = unit
    },
    body: () => ({
      auxiliary_rep_num: shown('good') || 0,
      auxiliary_unqualified_num: shown('bad') || 0,
      secUnitName: second.unit.unitName,
      secUnitCode: second.unit.unitCode,
      cofficient: coefficient(),
    }),
  }
}
export type SecondCount = NonNullable<ReturnType<typeof useSecondUnit>>
