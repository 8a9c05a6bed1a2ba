import { movesByMaterial, type StockMoveEdition } from './moves/edition'
import { stockMoveScreens } from './moves/screens'
import type { NumberEdition } from './numbers/edition'
import { numberScreens } from './numbers/screens'
import { placeLookups } from './places'
import type { InventoryService } from './service'
import { plainStockIn, type StockInEdition } from './stockIn/edition'
import { stockInScreens } from './stockIn/screens'
import { stockOutOfDocument, type StockOutEdition } from './stockOut/edition'
import { stockOutScreens } from './stockOut/screens'
import type { StockQueryEdition } from './stockQuery/edition'
import { stockQueryScreens } from './stockQuery/screens'
import { stockTakeChecks } from './stockTake/checks'
import type { StockTakeEdition } from './stockTake/edition'
import { stockTakeScreens } from './stockTake/screens'

/** The values and functions in which an edition differs from most, by the families of screens. */
interface Differences {
  moves?: Partial<StockMoveEdition>
  stockQuery?: Partial<StockQueryEdition>
  stockTake?: Partial<StockTakeEdition>
  stockOut?: Partial<StockOutEdition>
  stockIn?: Partial<StockInEdition>
  numbers?: Partial<NumberEdition>
}

/**
 * All screens of the warehouse as most editions have them. What is a screen of an edition's own, or a family with a form of its
 * own, follows in the table of its folder.
 *
 * The newer warehouse of vantrel and lumbrisk, with "_G3" in its addresses, stands in `live`: the service keeps at once whatever
 * is entered for a document, a form shows what the service has, and one call posts it.
 */
export function warehouseScreens(service: InventoryService, differences: Differences = {}) {
  const { moves, stockQuery, stockTake, stockOut, stockIn, numbers } = differences
  const places = placeLookups(service)
  return {
    ...stockMoveScreens({ ...movesByMaterial, service, places, ...moves }),
    ...stockQueryScreens({ service, places, ...stockQuery }),
    ...stockTakeScreens({ service, checks: stockTakeChecks, ...stockTake }),
    ...stockOutScreens({ ...stockOutOfDocument(service), ...stockOut }),
    ...stockInScreens({ ...plainStockIn(service), ...stockIn }),
    ...numberScreens({ service, unreadable: '条码信息获取失败', ...numbers }),
  }
}
