import type { Trade } from '../../../factory'
import { chosenLines } from './chosenLines'
import { lineChoices } from './orderedLines'
import { places } from './places'
import { productChoices } from './products'
import { reading } from './reading'
import { settings } from './settings'
import { writing } from './writing'

/** Services of deliveries, from orders or without one. */
export const deliveries: Trade[] = [settings, places, lineChoices, productChoices, chosenLines, reading, writing]
