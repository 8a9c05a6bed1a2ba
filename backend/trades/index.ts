import type { Trade } from '../factory'
import { approvals } from './approvals'
import { files } from './files'
import { materialChoices } from './materials'
import { menus } from './menus'
import { otherStockOuts } from './otherStockOuts'
import { outsourcing } from './outsourcing'
import { places } from './places'
import { stockIns } from './stockIns'
import { stockMoves } from './stockMoves'
import { stockOuts } from './stockOuts'
import { stockQuery } from './stockQuery'
import { stockTakes } from './stockTakes'
import { messages } from './messages'
import { users } from './users'
import { validItems } from './validItems'
import { warehouse } from './warehouse'

export const trades: Trade[] = [
  users,
  menus,
  messages,
  approvals,
  files,
  warehouse,
  places,
  stockMoves,
  stockQuery,
  stockTakes,
  materialChoices,
  stockOuts,
  otherStockOuts,
  stockIns,
  outsourcing,
  validItems,
]
