import { numberIn } from '@/components/charts/figure'
import type { Quantity } from './service'

/** Options for the quality of the reported pieces. */
export const qualities = [
  { label: '良品', value: '1' },
  { label: '不良品', value: '0' },
]

/** Formats an amount, such as "4.27 千件 / 113.2 KG". */
export const amountText = (thousands?: Quantity, weight?: Quantity) => `${numberIn(thousands)} 千件 / ${numberIn(weight)} KG`
