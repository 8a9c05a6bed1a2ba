import { decimal, reserveDecimal, storedNumber } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { SalesUnit } from '../../service'
import type { DeliveryLine } from '../records'

/** The fields for the volume and weight of one piece, each with the field for the total of the line. */
const totals = { volumePerPiece: 'volumeTotal', everyWeight: 'sumEveryWeight' } as const satisfies Partial<
  Record<keyof DeliveryLine, keyof DeliveryLine>
>
export type Measure = keyof typeof totals
const measures = Object.keys(totals) as Measure[]

/** Decimal places of volumes and weights: those of the unit cubic metre, else 3. */
export const measurePlaces = (units: SalesUnit[]) => {
  const cubic = ['m³', '立方米'].map(name => units.find(({ unitName }) => unitName === name)).find(Boolean)
  return cubic ? (storedNumber(cubic.unitMeasure) ?? 0) : 3
}

/** Total volume and weight of a line. */
export const wholeMeasures = (line: DeliveryLine, places = 3): Partial<DeliveryLine> =>
  Object.fromEntries(
    measures.map(measure => [
      totals[measure],
      reserveDecimal(decimal(line.deliverUnitQuantity).times(decimal(line[measure])), places),
    ]),
  )

/** Recalculates the totals after the volume or the weight of one piece was entered. */
export function changeMeasure(line: DeliveryLine, measure: Measure, places: number): Partial<DeliveryLine> {
  const value = isNull(line[measure]) ? '' : reserveDecimal(line[measure], places)
  return { [measure]: value, ...wholeMeasures({ ...line, [measure]: value }, places) }
}
