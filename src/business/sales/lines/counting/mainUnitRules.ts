import { isNull } from '@/utils/tool'
import { dated, datedField, isNone } from '../rules'
import type { Counting } from './counting'

/** What is wrong with a line that is counted in main units, whatever else it is counted in. */
export const mainUnitRules: Pick<Counting, 'entryRules' | 'fieldRules' | 'orderRules'> = {
  entryRules: ({ counting: { fields } }) => [
    [line => isNull(line.omQuantity) || isNull(fields.quantity(line)), '请填写数量'],
    [line => isNone(line.omQuantity) || isNone(fields.quantity(line)), '数量需大于0'],
    dated,
  ],
  fieldRules: () => [datedField],
  orderRules: () => [[line => isNone(line.omQuantity), '数量需大于0']],
}
