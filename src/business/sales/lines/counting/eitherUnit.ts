import { round } from '@/utils/round'
import { isNull } from '@/utils/tool'
import type { Quantity, SalesOrderLine } from '../../records'
import { always } from '../rules'
import { followUnits } from './bothUnits'
import { number, type Following } from './counted'
import { ofCustomer, type Counting } from './counting'
import { mainUnitRules } from './mainUnitRules'

const fromMainUnit = (line: SalesOrderLine) =>
  !line.fzUnitCode || isNull(line.omQuantity) ? {} : followUnits(line, 'omQuantity', 'fzCoefficient', number)

/** A unit without places is counted in whole numbers. */
const follow: Following = {
  omQuantity: fromMainUnit,
  isDefault: line => (isNull(line.fzQuantity) ? fromMainUnit(line) : {}),
  fzQuantity(line) {
    const weight = number(line.fzQuantity) > 0 ? round(number(line.fzQuantity), number(line.fzUnitMeasure)) : 1
    const fzQuantity = isNull(line.fzQuantity) ? '' : weight
    return { fzQuantity, ...followUnits({ ...line, fzQuantity }, 'fzQuantity', 'fzCoefficient', number) }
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
