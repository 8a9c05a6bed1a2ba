import { isNull } from '@/utils/tool'
import type { SalesOrderLine } from '../../records'
import { isFree, number, type Round, type Ways } from './counted'

function fromMainUnit(line: SalesOrderLine, round: Round): Partial<SalesOrderLine> {
  if (!line.fzUnitCode || isNull(line.omQuantity)) return {}
  const [main, auxiliary] = [line.omQuantity, line.fzQuantity].map(number)
  if (isFree(line) && auxiliary) return main ? { fzCoefficient: round(auxiliary / main, 6) } : {}
  return { fzQuantity: round(main * number(line.fzCoefficient), number(line.fzUnitMeasure)) }
}

/** Sold in the main or the auxiliary unit. A unit without places is counted in whole numbers. */
export const eitherUnit: Ways = {
  omQuantity: fromMainUnit,
  isDefault: (line, round) => (isNull(line.fzQuantity) ? fromMainUnit(line, round) : {}),
  fzQuantity(line, round) {
    if (isNull(line.fzQuantity)) return fromMainUnit(line, round)
    const fzQuantity = number(line.fzQuantity) > 0 ? round(number(line.fzQuantity), number(line.fzUnitMeasure)) : 1
    const [main, coefficient] = [line.omQuantity, line.fzCoefficient].map(number)
    if (isFree(line) && main) return { fzQuantity, fzCoefficient: round(fzQuantity / main, 6) }
    return { fzQuantity, omQuantity: coefficient ? round(fzQuantity / coefficient, number(line.unitMeasure)) : 0 }
  },
}
