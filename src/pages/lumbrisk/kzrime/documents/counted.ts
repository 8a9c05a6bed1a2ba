import { placesOf } from '@/business/production/common/formulas'
import { reserveDecimal, storedText } from '@/utils/decimal'
import { validatenull } from '@/utils/tool'

type Quantity = number | string | null | undefined

/** "12.5 千克"; nothing where there is no quantity. */
export const counted = (quantity: unknown, { unitName = '' }: { unitName?: string }) =>
  validatenull(quantity) ? '' : `${storedText(quantity)} ${unitName}`

/** A typed quantity with as many decimal places as its unit has; nothing where there is none. */
export const inPlaces = (quantity: Quantity, measure: Quantity) =>
  validatenull(quantity) ? '' : reserveDecimal(quantity, placesOf(measure))
