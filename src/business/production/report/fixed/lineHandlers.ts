import { decimal, numMulti, reserveDecimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { MaterialUnit, ReportedLine, Storage } from '../../records'
import type { ReportBasis } from '../reportBasis'
import { affectedLines, warehouseFieldsOf } from '../lines'

type Units = Pick<ReportBasis, 'placesOf'>

/** Computes the auxiliary quantity from the main one. Without a coefficient it only changes to 0, when the main one is 0. */
export function followMain(line: ReportedLine, { placesOf }: Units) {
  if (isNull(line.mainQuantity)) line.mainQuantity = 0
  const { mainQuantity, coefficient, secondQuantityName } = line
  if (secondQuantityName && (decimal(coefficient).gt(0) || decimal(mainQuantity).eq(0)))
    line.secondQuantity = reserveDecimal(numMulti(mainQuantity, coefficient), placesOf(secondQuantityName))
}

/** Handlers for changes in the lines of a product. */
export function lineHandlers(lines: ReportedLine[], basis: Units) {
  return {
    typed(line: ReportedLine, quantity: 'mainQuantity' | 'secondQuantity') {
      if (quantity === 'mainQuantity') followMain(line, basis)
      // The auxiliary quantity can also be counted separately.
      else if (!isNull(line.secondQuantity))
        line.secondQuantity = reserveDecimal(line.secondQuantity, basis.placesOf(line.secondQuantityName))
    },
    unit(line: ReportedLine, { unitName = '', coefficient }: MaterialUnit) {
      for (const one of affectedLines(lines, line)) {
        Object.assign(one, { secondQuantityName: unitName, coefficient: coefficient ?? '', secondQuantity: '' })
        followMain(one, basis)
      }
    },
    storage(line: ReportedLine, storage: Storage) {
      for (const one of affectedLines(lines, line)) Object.assign(one, warehouseFieldsOf(storage))
    },
  }
}
