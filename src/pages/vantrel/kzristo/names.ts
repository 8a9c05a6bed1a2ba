import type { NamedCode } from './records'

/** A supplier, or what comes of a step, as it is picked from a list. */
export const optionOf = ({ value, label, labelJoin }: NamedCode) => ({ value, label: labelJoin || `${value}-${label}` })

export const productOf = ({ productCode, productName }: { productCode?: string; productName?: string }) =>
  [productCode, productName].filter(Boolean).join(' ') || '--'
