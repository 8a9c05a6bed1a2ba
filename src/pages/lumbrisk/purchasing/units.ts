import type { Material, Quantity } from '@/business/purchasing/records'
import { usePickEntry } from '@/components/form/usePickEntry'
import { numMulti, reserveDecimal } from '@/utils/decimal'
import { service } from './service'

/** Lets the user select the purchase or delivery unit of a material. Returns undefined if it stays the same. */
export function usePickUnit(title: string) {
  const pick = usePickEntry(
    title,
    async () => (await service.getUnitList()).data,
    ({ unitCode }) => ({ value: unitCode, label: unitCode }),
  )
  return async (currentUnit?: string) => {
    const unit = await pick(currentUnit)
    return unit?.unitCode === currentUnit ? undefined : unit?.unitCode
  }
}

/** Coefficient of a newly selected unit. For all units but the main one, the user has to enter it. */
export const factorOf = (isMain: boolean) => ({ convertCoefficient: isMain ? 1 : '', cusCoefficientFlag: isMain ? 0 : 1 })

/** Auxiliary unit of a material. */
export type Auxiliary = Pick<Material, 'auxiliaryUnitCode' | 'auxiliaryUnitMeasure' | 'coefficient'>

/** Converts a quantity from the main unit into the auxiliary unit. */
export const inAuxiliaryUnits = (
  main: Quantity | undefined,
  { auxiliaryUnitCode, auxiliaryUnitMeasure, coefficient }: Auxiliary,
) => (auxiliaryUnitCode ? reserveDecimal(numMulti(main, coefficient), Number(auxiliaryUnitMeasure)) : 0)
