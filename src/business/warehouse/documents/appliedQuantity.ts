import type { Rule } from '@/utils/rules'

const quantityFormat = /^\d{0,10}(\.\d{0,6})?$/

/** Limits the digits of a requested quantity. An empty quantity is valid. */
export const appliedQuantityFormat = <Line>(quantityOf: (line: Line) => unknown): Rule<Line> => [
  line => !quantityFormat.test(String(quantityOf(line) ?? '')),
  '申请数量整数最多输入10位，小数最多输入6位',
]
