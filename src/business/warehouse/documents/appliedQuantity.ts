import type { Rule } from '@/utils/rules'

const format = /^\d{0,10}(\.\d{0,6})?$/

/** How long a quantity may be that somebody applies for. Nothing fits, too. */
export const appliedQuantityFormat = <Line>(quantityOf: (line: Line) => unknown): Rule<Line> => [
  line => !format.test(String(quantityOf(line) ?? '')),
  '申请数量整数最多输入10位，小数最多输入6位',
]
