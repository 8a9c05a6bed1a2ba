import type { Material, Quantity } from '@/business/purchasing/records'
import { usePickEntry } from '@/components/form/usePickEntry'
import { numMulti, reserveDecimal } from '@/utils/decimal'
import { service } from './service'

/** Lets the user pick the unit in which a material is bought or delivered. Nothing: it stays. */
export function usePickUnit(title: string) {
  const pick = usePickEntry(
    title,
    async () => (await service.getUnitList()).data,
    ({ unitCode }) => ({ value: unitCode, label: unitCode }),
  )
  return async (known?: string) => {
    const unit = await pick(known)
    return unit?.unitCode === known ? undefined : unit?.unitCode
  }
}

/** What is known of a unit once it was picked. How many main units another one has, only the user knows. */
export const factorOf = (isMain: boolean) => ({ convertCoefficient: isMain ? 1 : '', cusCoefficientFlag: isMain ? 0 : 1 })

/** How a material is counted beside its main unit. */
export type Auxiliary = Pick<Material, 'auxiliaryUnitCode' | 'auxiliaryUnitMeasure' | 'coefficient'>

/** What arrives, in the auxiliary unit. */
export const inAuxiliaryUnits = (
  main: Quantity | undefined,
  { auxiliaryUnitCode, auxiliaryUnitMeasure, coefficient }: Auxiliary,
) => (auxiliaryUnitCode ? reserveDecimal(numMulti(main, coefficient), Number(auxiliaryUnitMeasure)) : 0)
