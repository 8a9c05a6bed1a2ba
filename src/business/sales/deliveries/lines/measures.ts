import { decimal, reserveDecimal, storedNumber } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { SalesUnit } from '../../service'
import type { DeliveryLine } from '../records'

/** What is known of each piece, and what a whole line comes to. */
const totals = { volumePerPiece: 'volumeTotal', everyWeight: 'sumEveryWeight' } as const satisfies Partial<
  Record<keyof DeliveryLine, keyof DeliveryLine>
>
export type Measure = keyof typeof totals
const measures = Object.keys(totals) as Measure[]

/** To how many places volumes and weights are rounded. */
export const measurePlaces = (units: SalesUnit[]) => {
  const cubic = ['m³', '立方米'].map(name => units.find(({ unitName }) => unitName === name)).find(Boolean)
  return cubic ? (storedNumber(cubic.unitMeasure) ?? 0) : 3
}

/** The volume and the weight of all that leaves. */
export const wholeMeasures = (line: DeliveryLine, places = 3): Partial<DeliveryLine> =>
  Object.fromEntries(
    measures.map(each => [totals[each], reserveDecimal(decimal(line.deliverUnitQuantity).times(decimal(line[each])), places)]),
  )

/** What follows once the volume or the weight of a piece was typed. */
export function changeMeasure(line: DeliveryLine, measure: Measure, places: number): Partial<DeliveryLine> {
  const value = isNull(line[measure]) ? '' : reserveDecimal(line[measure], places)
  return { [measure]: value, ...wholeMeasures({ ...line, [measure]: value }, places) }
}
