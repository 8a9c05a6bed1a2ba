import { showInputError } from '@/components/form/showInputError'
import type { MaterialUnit, Storage } from '../../records'
import { affectedLines, warehouseFieldsOf } from '../lines'
import type { ClassLine } from './lines'
import type { CountingRules, TypedFigure } from './quantities/countingRules'
import { changeUnit, recalculate } from './quantities/recalculate'

interface Counting {
  rules: CountingRules
  /** Coefficient to use for an auxiliary unit. By default that of the unit. */
  coefficientOf?: (unit: MaterialUnit) => ClassLine['coefficient'] | undefined
}

/** Handlers for changes in the lines of a product. */
export function classLineHandlers(lines: ClassLine[], { rules, coefficientOf }: Counting) {
  function typed(line: ClassLine, figure: TypedFigure) {
    const fault = recalculate(line, figure, rules)
    if (fault) showInputError(fault, { duration: 2500 })
  }

  return {
    typed,
    /** Sets the coefficient of all lines with the given auxiliary unit. */
    coefficient(value: ClassLine['coefficient'], unitName?: string) {
      for (const line of lines.filter(({ secondQuantityName }) => secondQuantityName === unitName)) {
        line.coefficient = value
        typed(line, 'coefficient')
      }
    },
    unit(line: ClassLine, unit: MaterialUnit) {
      for (const one of affectedLines(lines, line)) changeUnit(one, unit, rules, coefficientOf?.(unit))
    },
    storage(line: ClassLine, storage: Storage) {
      const shelf = line.shelfCode === undefined ? {} : { shelfAreaCode: '', shelfAreaName: '', shelfCode: '', shelfName: '' }
      for (const one of affectedLines(lines, line)) Object.assign(one, warehouseFieldsOf(storage), shelf)
    },
  }
}
