import { decimal } from '@/utils/decimal'
import type { Container } from '../records'
import { number } from './counting/countedFields'

/**
 * The containers needed, such as "3箱,2托" for 25 pieces in boxes of 10 and pallets of 2 boxes. Without a capacity, one is enough.
 */
export function containersText(quantity: unknown, containers?: Container[] | null): string {
  let inside = number(quantity)
  return (containers ?? [])
    .map(({ omContainerName = '', omContainerCapacity }) => {
      const capacity = number(omContainerCapacity)
      inside = capacity > 0 ? Math.ceil(decimal(inside).div(capacity).toNumber()) : Math.min(inside, 1)
      return `${inside}${omContainerName}`
    })
    .join(',')
}
