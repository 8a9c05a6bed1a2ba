/*
 * Describes how a line is counted and priced when it may be sold in its main or its auxiliary
 * unit. A quantity entered in one unit goes through `fieldsFromEntry`, which supplies the other,
 * and `isDefault` then decides which of the two the price is multiplied by. The checks spread in
 * at the end read that same choice through `fields.quantity`.
 */
import { round } from '@/utils/round'
import { isNull } from '@/utils/tool'
import type { Quantity, SalesOrderLine } from '../../records'
import { requiredLineFields } from '../rules'
import { convertUnits } from './bothUnits'
import { number, type FollowRules } from './countedFields'
import { emptyCustomerFields, type Counting } from './counting'
import { mainUnitRules } from './mainUnitRules'

const fromMainUnit = (line: SalesOrderLine) =>
  !line.fzUnitCode || isNull(line.omQuantity) ? {} : convertUnits(line, 'omQuantity', 'fzCoefficient', number)

/** Quantities are rounded to whole numbers if the unit has no decimal places configured. */
const fieldsFromEntry: FollowRules = {
  omQuantity: fromMainUnit,
  // An entered auxiliary quantity outlasts a switch of the unit; only a missing one is calculated.
  isDefault: line => (isNull(line.fzQuantity) ? fromMainUnit(line) : {}),
  fzQuantity(line) {
    // An entry of 0 or less becomes 1, while a cleared one stays empty.
    const weight = number(line.fzQuantity) > 0 ? round(number(line.fzQuantity), number(line.fzUnitMeasure)) : 1
    const fzQuantity = isNull(line.fzQuantity) ? '' : weight
    return { fzQuantity, ...convertUnits({ ...line, fzQuantity }, 'fzQuantity', 'fzCoefficient', number) }
  },
}

/** Whether the price of a line is per auxiliary unit. */
export const isInAuxiliary = ({ isDefault }: { isDefault?: Quantity | null }) => String(isDefault) === '1'

/** For quondel, bremoth and kelvarn, which sell in the main or the auxiliary unit. */
export const eitherUnit: Counting = {
  rows: 'eitherUnit',
  fields: {
    price: 'omUnitprice',
    taxPrice: 'omTaxUnitPrice',
    // Has to match the unit of the price: 5 main units or 0.5 auxiliary units at 100 amount to 500
    // or 50.
    quantity: line => (isInAuxiliary(line) ? line.fzQuantity : line.omQuantity),
    amount: 'omSaleAmount',
    taxAmount: 'omTaxSaleAmount',
    listPriceUnits: () => 1,
    round,
    storedPrice: price => price.toFixed(4),
  },
  countedField: 'omQuantity',
  fieldsFromEntry,
  totalFields: (line, { quantity }, { money }) =>
    isNull(line.unitCost) ? {} : { totalCost: round(number(quantity(line)) * number(line.unitCost), money) },
  pricedUnit: line => (isInAuxiliary(line) ? line.fzUnitName : line.unitName),

  initialFields: (): Partial<SalesOrderLine> => ({ ...emptyCustomerFields, isDefault: '0' }),
  namesHavePrices: true,

  editableFigures: ['taxPrice'],
  canCalculate: true,

  ...mainUnitRules,
  requiredFields: [...requiredLineFields, 'omUnitprice', 'omTaxUnitPrice'],
}
