import { storedText } from '@/utils/decimal'
import { validatenull } from '@/utils/tool'

/** "12.5 千克"; nothing where there is no quantity. */
export const counted = (quantity: unknown, { unitName }: { unitName?: string | null }) =>
  validatenull(quantity) ? '' : `${storedText(quantity)} ${unitName ?? ''}`
