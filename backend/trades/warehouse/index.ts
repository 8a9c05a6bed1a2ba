/*
 * Collects the warehouse trades in one list, so that they can be registered together. Most
 * contribute request handlers, while links adds its entries to the factory when it is called and
 * returns no handlers.
 */
import type { Trade } from '../../factory'
import { links } from './links'
import { materialChoices } from './materials'
import { otherStockOuts } from './otherStockOuts'
import { piecemeal } from './piecemeal'
import { places } from './places'
import { stockInEntries } from './stockInEntries'
import { stockIns } from './stockIns'
import { stockMoves } from './stockMoves'
import { stockOutEntries } from './stockOutEntries'
import { stockOuts } from './stockOuts'
import { stockQuery } from './stockQuery'
import { stockTakes } from './stockTakes'
import { validItems } from './validItems'
import { workPlaces } from './workPlaces'

export const warehouse: Trade[] = [
  links,
  places,
  stockMoves,
  stockQuery,
  stockTakes,
  materialChoices,
  stockOuts,
  stockOutEntries,
  otherStockOuts,
  piecemeal,
  stockIns,
  stockInEntries,
  validItems,
  workPlaces,
]
