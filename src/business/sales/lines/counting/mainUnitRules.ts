/*
 * Supplies the quantity and date checks for countings that spread it into their own.
 */
import { isNull } from '@/utils/tool'
import { dateRule, dateFieldRule, isNone } from '../rules'
import type { Counting } from './counting'

/** Checks for lines that always have a quantity in main units. */
export const mainUnitRules: Pick<Counting, 'entryRules' | 'fieldRules' | 'orderRules'> = {
  // Also checks the priced quantity: for a price per auxiliary unit, a main quantity alone does
  // not pass.
  entryRules: ({ counting: { fields } }) => [
    [line => isNull(line.omQuantity) || isNull(fields.quantity(line)), '请填写数量'],
    [line => isNone(line.omQuantity) || isNone(fields.quantity(line)), '数量需大于0'],
    dateRule,
  ],
  fieldRules: () => [dateFieldRule],
  orderRules: () => [[line => isNone(line.omQuantity), '数量需大于0']],
}
