import { decimal, numMulti, reserveDecimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { MaterialUnit, ReportedLine, Storage } from '../../records'
import type { ReportBasis } from '../reportBasis'
import { chosenWith, inStorage } from '../lines'

type Units = Pick<ReportBasis, 'placesOf'>

/** The auxiliary quantity follows the main one. Without a coefficient only nothing follows, and that from nothing. */
export function followMain(line: ReportedLine, { placesOf }: Units) {
  if (isNull(line.mainQuantity)) line.mainQuantity = 0
  const { mainQuantity, coefficient, secondQuantityName } = line
  if (secondQuantityName && (decimal(coefficient).gt(0) || decimal(mainQuantity).eq(0)))
    line.secondQuantity = reserveDecimal(numMulti(mainQuantity, coefficient), placesOf(secondQuantityName))
}

/** What follows from an entry in one of the lines of a product. */
export function following(lines: ReportedLine[], basis: Units) {
  return {
    typed(line: ReportedLine, quantity: 'mainQuantity' | 'secondQuantity') {
      if (quantity === 'mainQuantity') followMain(line, basis)
      // It may also be counted by itself.
      else if (!isNull(line.secondQuantity))
        line.secondQuantity = reserveDecimal(line.secondQuantity, basis.placesOf(line.secondQuantityName))
    },
    unit(line: ReportedLine, { unitName = '', coefficient }: MaterialUnit) {
      for (const one of chosenWith(lines, line)) {
        Object.assign(one, { secondQuantityName: unitName, coefficient: coefficient ?? '', secondQuantity: '' })
        followMain(one, basis)
      }
    },
    storage(line: ReportedLine, storage: Storage) {
      for (const one of chosenWith(lines, line)) Object.assign(one, inStorage(storage))
    },
  }
}
