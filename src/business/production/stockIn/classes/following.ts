import { dropTap } from '@/components/form/dropTap'
import { refuse } from '@/kit/notices/toast'
import type { MaterialUnit, Storage } from '../../records'
import { chosenWith, inStorage } from '../lines'
import type { CountingRules, TypedFigure } from '../quantities/counted'
import { changeUnit, recalculate } from '../quantities/recalculate'
import type { ClassLine } from './lines'

interface Counting {
  rules: CountingRules
  /** Another auxiliary unit comes with its own coefficient. */
  bringsCoefficient: boolean
}

/** What follows from an entry in one of the lines of a product. */
export function followingClasses(lines: ClassLine[], { rules, bringsCoefficient }: Counting) {
  function typed(line: ClassLine, figure: TypedFigure) {
    const changes = recalculate(line, figure, rules)
    if ('refused' in changes) {
      refuse(changes.refused, { duration: 2500 })
      // The same tap may be one that sends the report.
      dropTap()
      Object.assign(line, changes.instead)
    } else Object.assign(line, changes)
  }

  return {
    typed,
    /** One for all lines. */
    coefficient(typedOne: ClassLine['coefficient']) {
      for (const line of lines) {
        line.coefficient = typedOne
        typed(line, 'coefficient')
      }
    },
    unit(line: ClassLine, unit: MaterialUnit) {
      for (const one of chosenWith(lines, line))
        Object.assign(one, changeUnit(one, unit, rules, bringsCoefficient ? unit.coefficient : one.coefficient))
    },
    storage(line: ClassLine, storage: Storage) {
      const shelf = line.shelfCode === undefined ? {} : { shelfAreaCode: '', shelfAreaName: '', shelfCode: '', shelfName: '' }
      for (const one of chosenWith(lines, line)) Object.assign(one, inStorage(storage), shelf)
    },
  }
}
