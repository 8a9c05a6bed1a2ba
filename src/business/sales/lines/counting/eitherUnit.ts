import { round } from '@/utils/round'
import { isNull } from '@/utils/tool'
import type { Quantity, SalesOrderLine } from '../../records'
import { always } from '../rules'
import { isFree, number, type Following } from './counted'
import { ofCustomer, type Counting } from './counting'
import { mainUnitRules } from './mainUnitRules'

function fromMainUnit(line: SalesOrderLine): Partial<SalesOrderLine> {
  if (!line.fzUnitCode || isNull(line.omQuantity)) return {}
  const [main, auxiliary] = [line.omQuantity, line.fzQuantity].map(number)
  if (isFree(line) && auxiliary) return main ? { fzCoefficient: round(auxiliary / main, 6) } : {}
  return { fzQuantity: round(main * number(line.fzCoefficient), number(line.fzUnitMeasure)) }
}

/** A unit without places is counted in whole numbers. */
const follow: Following = {
  omQuantity: fromMainUnit,
  isDefault: line => (isNull(line.fzQuantity) ? fromMainUnit(line) : {}),
  fzQuantity(line) {
    if (isNull(line.fzQuantity)) return fromMainUnit(line)
    const fzQuantity = number(line.fzQuantity) > 0 ? round(number(line.fzQuantity), number(line.fzUnitMeasure)) : 1
    const [main, coefficient] = [line.omQuantity, line.fzCoefficient].map(number)
    if (isFree(line) && main) return { fzQuantity, fzCoefficient: round(fzQuantity / main, 6) }
    return { fzQuantity, omQuantity: coefficient ? round(fzQuantity / coefficient, number(line.unitMeasure)) : 0 }
  },
}

/** Whether a line is paid for by its auxiliary unit. */
export const isInAuxiliary = ({ isDefault }: { isDefault?: Quantity | null }) => String(isDefault) === '1'

/** Sold in the main or the auxiliary unit. Quondel, bremoth and kelvarn. */
export const eitherUnit: Counting = {
  rows: 'eitherUnit',
  fields: {
    price: 'omUnitprice',
    taxPrice: 'omTaxUnitPrice',
    quantity: line => (isInAuxiliary(line) ? line.fzQuantity : line.omQuantity),
    amount: 'omSaleAmount',
    taxAmount: 'omTaxSaleAmount',
    listed: () => 1,
    round,
    kept: price => price.toFixed(4),
  },
  counted: 'omQuantity',
  follow,
  sums: (line, { quantity }, { money }) =>
    isNull(line.unitCost) ? {} : { totalCost: round(number(quantity(line)) * number(line.unitCost), money) },
  pricedUnit: line => (isInAuxiliary(line) ? line.fzUnitName : line.unitName),

  begin: (): Partial<SalesOrderLine> => ({ ...ofCustomer, isDefault: '0' }),
  namesHavePrices: true,

  typed: ['taxPrice'],
  calculates: true,

  ...mainUnitRules,
  filledIn: [...always, 'omUnitprice', 'omTaxUnitPrice'],
}
