import type { NamedCode } from './records'

/** Option of a picker for a supplier or an output. */
export const optionOf = ({ value, label, labelJoin }: NamedCode) => ({ value, label: labelJoin || `${value}-${label}` })

export const productOf = ({ productCode, productName }: { productCode?: string; productName?: string }) =>
  [productCode, productName].filter(Boolean).join(' ') || '--'
