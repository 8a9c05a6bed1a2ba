import type { Trade } from '../../factory'
import { links } from './links'
import { materialChoices } from './materials'
import { otherStockOuts } from './otherStockOuts'
import { places } from './places'
import { stockIns } from './stockIns'
import { stockMoves } from './stockMoves'
import { stockOuts } from './stockOuts'
import { stockQuery } from './stockQuery'
import { stockTakes } from './stockTakes'
import { validItems } from './validItems'

export const warehouse: Trade[] = [
  links,
  places,
  stockMoves,
  stockQuery,
  stockTakes,
  materialChoices,
  stockOuts,
  otherStockOuts,
  stockIns,
  validItems,
]
