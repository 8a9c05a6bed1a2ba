/*
 * Carries an entry in one report line over to the other lines it affects and recalculates their
 * linked figures. The lines are changed in place, and a fault found by the recalculation is shown
 * to the user.
 */
import { refuseTyped } from '@/components/form/refuseTyped'
import type { MaterialUnit, Storage } from '../../records'
import { chosenWith, inStorage } from '../lines'
import type { ClassLine } from './lines'
import type { CountingRules, TypedFigure } from './quantities/counted'
import { changeUnit, recalculate } from './quantities/recalculate'

interface Counting {
  rules: CountingRules
  /** Which coefficient counts in an auxiliary unit: its own. */
  coefficientOf?: (unit: MaterialUnit) => ClassLine['coefficient'] | undefined
}

/** What follows from an entry in one of the lines of a product. */
export function followingClasses(lines: ClassLine[], { rules, coefficientOf }: Counting) {
  function typed(line: ClassLine, figure: TypedFigure) {
    const fault = recalculate(line, figure, rules)
    if (fault) refuseTyped(fault, { duration: 2500 })
  }

  return {
    typed,
    /** One for all lines in a unit. */
    coefficient(typedOne: ClassLine['coefficient'], unitName?: string) {
      // Lines in another unit keep their coefficient, since it only has a meaning together with
      // its unit.
      for (const line of lines.filter(({ secondQuantityName }) => secondQuantityName === unitName)) {
        // The new value must be in the line before `typed` recalculates from it.
        line.coefficient = typedOne
        typed(line, 'coefficient')
      }
    },
    unit(line: ClassLine, unit: MaterialUnit) {
      for (const one of chosenWith(lines, line)) changeUnit(one, unit, rules, coefficientOf?.(unit))
    },
    storage(line: ClassLine, storage: Storage) {
      // A shelf belongs to the former warehouse, so it is cleared. Lines without shelf fields do
      // not get any.
      const shelf = line.shelfCode === undefined ? {} : { shelfAreaCode: '', shelfAreaName: '', shelfCode: '', shelfName: '' }
      for (const one of chosenWith(lines, line)) Object.assign(one, inStorage(storage), shelf)
    },
  }
}
