import { shortenNumbers } from '@/utils/decimal'
import { validatenull } from '@/utils/tool'

/** Quantity with its unit, such as "12.5 千克". Empty without a quantity. */
export const quantityText = (quantity: unknown, { unitName }: { unitName?: string | null }) =>
  validatenull(quantity) ? '' : `${shortenNumbers(quantity)} ${unitName ?? ''}`
