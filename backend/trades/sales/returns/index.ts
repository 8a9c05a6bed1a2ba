import type { Trade } from '../../../factory'
import { reading } from './reading'
import { writing } from './writing'

/** What customers give back. */
export const returns: Trade[] = [reading, writing]
