import type { Trade } from '../../../factory'
import { reading } from './reading'
import { writing } from './writing'

/** Services of returns. */
export const returns: Trade[] = [reading, writing]
